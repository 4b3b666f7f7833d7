/// How windows come and go.
#pragma once
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"

namespace Engine {

class AlphaGroup;

/// Springs in whenever its object is activated, in the player's time.
class PopIn : public Component {
public:
  /// Shrinks away, then deactivates its object.
  void Close();

  void OnEnable() override;

private:
  void Show(float progress);

  Ref<Node> body;  // what springs; all of it fades
  float seconds = 0.28f;
  float smallest = 0.7f;
  FIELDS(PopIn, body, seconds, smallest)
  METHODS(PopIn, Close)

  Tween running;
};

}  // namespace Engine
