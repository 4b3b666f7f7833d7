#pragma once
#include "engine/ui/rectangle.h"

namespace Engine {

/// Shows a value as a length: health, experience, a load.
class Bar : public Component {
public:
  float Value() const { return value; }
  void SetValue(float value);
  void SetRange(float least, float most);
  /// The value as a part of the range.
  float Part() const { return most > least ? (value - least) / (most - least) : 0; }

  void OnWake() override { Show(); }
  void OnEdited() override { SetValue(value); }

private:
  void Show();

  float least = 0, most = 1, value = 0;
  Ref<Rectangle> fill;  // as long as the value, from the left or from the bottom
  Ref<Rectangle> knob;  // at its end
  bool upward = false;
  FIELDS(Bar, least, most, value, fill, knob, upward)
};

}  // namespace Engine
