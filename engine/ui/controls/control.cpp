/*
 * Shows presses as a depth from 0 at rest to 1 fully sunk, and builds buttons and toggles on it. A
 * press and a release each start a tween from the depth reached so far, and ShowPress turns each
 * step into a picture. Clicks come separately and ask IsInteractable themselves. The tweens run in
 * real time, whatever the speed of the game.
 */
#include "engine/ui/controls/control.h"

namespace Engine {

constexpr float sinkTime = 0.06f, riseTime = 0.22f;  // seconds
constexpr float squeeze = 0.06f;                     // how much smaller it gets without a lip to sink into
constexpr float slideTime = 0.15f;

// ---- pressing

bool Control::IsInteractable() const {
  // Starts at the control's own object, and a single enabled group that says no is enough, however
  // far out.
  for (const Node* outer = node; outer; outer = outer->Parent())
    if (AlphaGroup* group = outer->Get<AlphaGroup>(); group && group->IsEnabled() && !group->interactable) return false;
  return interactable;
}

void Control::OnWake() { SetInteractable(interactable); }

void Control::SetInteractable(bool on) {
  interactable = on;
  // Only the control's own flag greys the surface; a group around it that says no does not.
  if (Panel* surface = Get<Panel>(); surface && greyWhenOff) surface->SetGrey(!on);
}

void Control::ShowPress(float next) {
  depth = next;
  Panel* surface = Get<Panel>();
  float lip = surface && surface->Look() ? surface->Look()->lip : 0;
  // The face sinks with the surface: with a lip of 10 and a depth of 0.5 it lies at -5.
  if (lip > 0) {
    surface->SetPressed(depth);
    if (face) face->SetAnchoredPosition({face->AnchoredPosition().x, -lip * depth});
  } else {
    node->SetLocalScale(restingScale * (1 - squeeze * depth));
  }
}

void Control::OnPress(const Pointer&) {
  if (!IsInteractable()) return;
  // Read only at full rest. A press during the rise would take the squeezed scale for the resting
  // one: 0.94 would sink to 0.88, and the control would shrink with quick taps.
  if (!pressing.IsRunning() && depth == 0) restingScale = node->LocalScale().x;
  pressing.Stop();
  pressing = Tween::Value(this, depth, 1.0f, sinkTime, [this](float next) { ShowPress(next); }).InRealTime();
}

void Control::OnRelease(const Pointer&) {
  // Does not ask whether it is interactable: one switched off while pressed must still come up.
  if (depth == 0 && !pressing.IsRunning()) return;
  pressing.Stop();
  // OutBack overshoots, so the depth dips below 0 for a moment and the control rises a little
  // beyond its rest.
  pressing = Tween::Value(this, depth, 0.0f, riseTime, [this](float next) { ShowPress(next); })
                 .With(Ease::OutBack)
                 .InRealTime();
}

// ---- buttons

void Button::Click() {
  click.Run(*node);
  clicked();
}

void Button::OnClick(const Pointer&) {
  if (IsInteractable() && !(careful && IsRepeatedTap())) Click();
}

// ---- toggles

void Toggle::OnWake() {
  Control::OnWake();
  Show(true);
}

void Toggle::OnClick(const Pointer&) {
  if (IsInteractable()) SetOn(!on);
}

void Toggle::SetOn(bool isOn) {
  // Lets a listener set the same state again without starting another round of calls.
  if (on == isOn) return;
  SetOnSilently(isOn);
  change.Run(*node, on);
  changed(on);
}

void Toggle::SetOnSilently(bool isOn) {
  on = isOn;
  // The knob slides only on an active object; otherwise it is put in place at once.
  Show(!IsActive());
}

void Toggle::Show(bool atOnce) {
  if (mark) mark->SetActive(on);
  if (Panel* surface = Get<Panel>(); surface && onLook) surface->SetLook(on ? onLook : offLook);
  if (!knob) return;
  float place = on ? 1 : 0;
  auto put = [this](float at) { knob->SetAnchors({{at, 0.5f}, {at, 0.5f}}); };
  if (atOnce)
    put(place);
  else
    Tween::Value(this, knob->GetAnchors().min.x, place, slideTime, put).With(Ease::OutQuad).InRealTime();
}

}  // namespace Engine
