#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Sprite;
}

namespace Varnholt {

/// The stars that were earned in a battle, in a row.
class StarUIGroup : public Component {
public:
  int currentStar = 0;

  void UpdateUI();
  /// The newest one flies to its place from the middle of the screen.
  void ShowStarEffect();

private:
  std::vector<Ref<Node>> starsActiveImg;
  Ref<Sprite> starSprite;
  FIELDS(StarUIGroup, starsActiveImg, starSprite)
};

}  // namespace Varnholt
