#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// Lets the letters of a label grow out of nothing, and thin out again.
class TextMeshAppearEffect : public Component {
public:
  void OnWake() override;
  void FadeIn();
  void FadeOut();

private:
  Routine Grow();
  Routine ThinOut();
  void SetDilation(float value);

  float fadeSpeed = 0.05f;  // a frame at normal speed
  FIELDS(TextMeshAppearEffect, fadeSpeed)
  METHODS(TextMeshAppearEffect, FadeIn, FadeOut)

  Ref<Label> label;
};

}  // namespace Varnholt
