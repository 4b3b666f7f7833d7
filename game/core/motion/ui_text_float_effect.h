#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// A text that grows, rises and fades, and is gone then.
class UITextFloatEffect : public Component {
public:
  /// `position` counts from where its anchors hold it.
  void Init(const std::string& textStr, Color color, Vec2 position);

  void OnDisable() override { Destroy(node); }

private:
  Routine Float(float showTime);
  Routine ScaleAndFade(float showTime);

  Ref<Label> text;
  float minShowTime = 0.6f, maxShowTime = 0.9f, scaleTime = 0.15f, fadeTime = 0.4f;  // seconds
  float distance = 260;
  FIELDS(UITextFloatEffect, text, minShowTime, maxShowTime, scaleTime, fadeTime, distance)
};

}  // namespace Varnholt
