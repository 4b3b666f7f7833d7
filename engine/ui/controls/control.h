/// What fingers work with.
#pragma once
#include "engine/events/bound_call.h"
#include "engine/events/event.h"
#include "engine/tweens/tween.h"
#include "engine/ui/panel.h"
#include "engine/ui/pointer.h"

namespace Engine {

/// Answers to fingers while it is interactable. Pressed, it sinks: its surface into its lip, or else all of it.
class Control : public Component, public Pressable {
public:
  /// Its own flag, and that of the groups around it.
  bool IsInteractable() const;
  void SetInteractable(bool on);

  void OnWake() override;
  void OnPress(const Pointer&) override;
  void OnRelease(const Pointer&) override;

protected:
  bool interactable = true;
  bool greyWhenOff = true;  // shows that it is not interactable
  Ref<Rectangle> face;      // what lies on its surface and sinks with it
  FIELDS(Control, interactable, greyWhenOff, face)

private:
  void ShowPress(float depth);

  Tween pressing;
  float depth = 0;
  float restingScale = 1;
};

class Button : public Control {
public:
  /// Listeners that are added while the game runs. Those that content binds (`click: GoHome`) are a list of their own,
  /// which runs first and which nobody empties.
  Event<> clicked;
  void Bind(BoundCall call) { click.calls.push_back(std::move(call)); }
  /// Runs both lists, also when fingers get no answer.
  void Click();

  void OnClick(const Pointer&) override;

private:
  BoundCalls click;
  bool careful = false;  // spends or gives up something: quick taps don't reach it that were meant for what lay there
  FIELDS(Button, click, careful)
  METHODS(Button, Click)
};

/// On or off; a tap changes it.
class Toggle : public Control {
public:
  bool IsOn() const { return on; }
  void SetOn(bool isOn);
  /// Tells nobody.
  void SetOnSilently(bool isOn);
  Event<bool> changed;

  void OnWake() override;
  void OnClick(const Pointer&) override;

private:
  void Show(bool atOnce);

  bool on = false;
  Ref<Node> mark;                  // there only while it is on
  Ref<Rectangle> knob;             // slides from the left to the right end
  Ref<PanelLook> onLook, offLook;  // of its surface
  BoundCalls change;
  FIELDS(Toggle, on, mark, knob, onLook, offLook, change)
  METHODS(Toggle, SetOn)
};

}  // namespace Engine
