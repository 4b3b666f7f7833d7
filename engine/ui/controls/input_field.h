/// A line of text that the player types.
#pragma once
#include "engine/events/bound_call.h"
#include "engine/input/keys.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"

namespace Engine {

ENUM(Typed, Anything, Digits, Number)

/// A tap begins the typing; a tap elsewhere or Return ends it.
class InputField : public Control {
public:
  const std::string& Text() const { return text; }
  void SetText(std::string text);
  bool IsFocused() const { return isFocused; }
  void Focus();
  void Leave();
  Event<const std::string&> changed;  // with each letter
  Event<const std::string&> ended;    // when the typing is over

  void OnWake() override;
  void OnPress(const Pointer&) override {}  // it does not give way
  void OnRelease(const Pointer&) override {}
  void OnClick(const Pointer&) override;
  void OnFrame() override;
  void OnDisable() override { Leave(); }

private:
  void Take(std::string_view typed);
  void Erase(size_t from, size_t to);
  void Answer(Key key);
  bool Fits(char letter) const;
  void Show();
  void ShowCaret();

  std::string text;
  int longest = 0;  // letters; 0 is as many as one likes
  Typed accepts = Typed::Anything;
  Ref<Label> label, hint;  // the hint shows while the field is empty
  Ref<Rectangle> caret;
  BoundCalls change, end;
  FIELDS(InputField, text, longest, accepts, label, hint, caret, change, end)
  METHODS(InputField, Focus)

  size_t place = 0;  // of the caret, in bytes
  bool isFocused = false;
  float blink = 0;
};

}  // namespace Engine
