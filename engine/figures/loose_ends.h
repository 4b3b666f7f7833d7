/// What trails behind a moving figure: hair, capes, ears and tails swing after it and come to rest.
#pragma once
#include "engine/figures/figure_model.h"

namespace Engine {

class LooseEnds {
public:
  /// Swings one joint, given in the world; to be called for all loose ones of the figure, in the same order each time.
  void Swing(const FigureModel::Joint& joint, Affine& place, size_t number);
  /// How much time has passed since the last picture.
  void Begin(int frame, float time);

private:
  struct End {
    Vec3 at{0}, speed{0};
    bool isNew = true;
  };
  std::vector<End> ends;
  int lastFrame = -1;
  float step = 0;
};

}  // namespace Engine
