/// Values that show as a length: bars, and sliders that a finger sets.
#pragma once
#include "engine/events/bound_call.h"
#include "engine/events/event.h"
#include "engine/ui/controls/control.h"

namespace Engine {

class Bar : public Component {
public:
  float Value() const { return value; }
  void SetValue(float value);
  /// Tells nobody.
  void SetValueSilently(float value);
  void SetRange(float least, float most);
  float Least() const { return least; }
  float Most() const { return most; }
  /// The value as a part of the range.
  float Part() const { return most > least ? (value - least) / (most - least) : 0; }
  Event<float> changed;

  void OnWake() override { Show(); }
  void OnEdited() override { SetValueSilently(value); }

protected:
  void Show();

private:
  float least = 0, most = 1, value = 0;
  bool wholeNumbers = false;
  Ref<Rectangle> fill;  // as long as the value, from the left or from the bottom
  Ref<Rectangle> knob;  // at its end
  bool upward = false;
  BoundCalls change;
  FIELDS(Bar, least, most, value, wholeNumbers, fill, knob, upward, change)
  METHODS(Bar, SetValue)
  friend class Slider;
};

class Slider : public Bar, public Pressable {
public:
  bool interactable = true;

  bool KeepsFinger() const override { return true; }
  void OnPress(const Pointer& pointer) override { Follow(pointer); }
  void OnMove(const Pointer& pointer) override { Follow(pointer); }

private:
  void Follow(const Pointer& pointer);
  FIELDS(Slider, interactable)
};

}  // namespace Engine
