/*
 * Turns calls from a fight into tints on the figures gathered at wake, effect children switched on
 * or off, and clips asked of the animation control. Poison and stun run as routines that undo
 * themselves in time: a new poison replaces the running one, while stuns may overlap. A count of
 * deaths tells a waiting stun that it has been overtaken.
 */
#include "game/combat/character/character_visual.h"

#include "engine/graphics/outline_renderer.h"
#include "engine/time/clock.h"
#include "game/combat/character/base_character_controller.h"

namespace Varnholt {

static void Show(const Ref<Node>& part, bool isShown) {
  if (part) part->SetActive(isShown);
}

void CharacterVisual::OnWake() {
  if (!animatorControl) animatorControl = Get<BaseAnimatorControl>();
  // Figures below the ice effect are left out, so neither tints nor the outline reach them.
  for (Figure* figure : node->GetAllInChildren<Figure>(true))
    if (!freezeVFX || !figure->node->IsChildOf(*freezeVFX)) renderers.push_back(figure);
  if (auto* outline = Get<OutlineRenderer>())
    for (const Ref<Figure>& figure : renderers) outline->AddTarget(*figure);
}

void CharacterVisual::OnDisable() {
  ResetVisual();
  Show(stunVFX, false);
}

// ---- tints

void CharacterVisual::SetAll(float Figure::* tint, float value) {
  for (const Ref<Figure>& figure : renderers)
    if (figure) *figure.*tint = value;
}

void CharacterVisual::SetMaterialFreezedValue(float value) {
  // With `keepsColors` the tint is held at 0, yet the effect still follows `value`.
  SetAll(&Figure::frozen, keepsColors ? 0 : value);
  Show(slowdownVFX, value == 1);
}

void CharacterVisual::TriggerGetHitTintColor() {
  if (timeStopHitConfig) Flash();
}

Task<> CharacterVisual::Flash() {
  SetMaterialHitValue(flashStrength);
  // Seconds become whole milliseconds: 0.08 waits 80.
  co_await Delay(int(timeStopHitConfig->Value() * 1000));
  SetMaterialHitValue(0);
}

void CharacterVisual::GetPoisoned(float duration) {
  // The old timer has to go first, or it would clear the tint of the new poison: 5 s, given again
  // after 3 s, lasts until 8 s.
  StopRoutine(poisonRoutine);
  if (node->IsActive()) poisonRoutine = StartRoutine(IEPoisoned(duration));
}

Routine CharacterVisual::IEPoisoned(float duration) {
  SetMaterialPoisonedValue(1);
  co_await Seconds(duration);
  SetMaterialPoisonedValue(0);
}

Material* CharacterVisual::NormalMaterial() const {
  return !renderers.empty() && renderers[0] ? &renderers[0]->GetMaterial() : nullptr;
}

// ---- frozen, stunned, hidden

void CharacterVisual::Freeze() {
  Show(freezeVFX, true);
  Play(&Control::PauseAnimator);
}

void CharacterVisual::UnFreeze() {
  Show(freezeVFX, false);
  ResumeAnimator();
}

void CharacterVisual::PlayStun(float duration, const Ref<const Object>& holder) {
  if (node->IsActive()) StartRoutine(IEStun(duration, holder));
}

Routine CharacterVisual::TimeOfStun(float duration, Ref<const Object> holder) {
  // Without a holder only time counts. With one the earlier end wins: a stun of 3 s whose holder
  // is gone after 1 s lasts 1 s.
  if (holder.IsNone()) {
    co_await Seconds(duration);
  } else {
    const double end = Time::Game() + duration;
    co_await Until([&] { return !holder || Time::Game() >= end; });
  }
}

Routine CharacterVisual::IEStun(float duration, Ref<const Object> holder) {
  // A count outlasts a revival where a flag might not: a stun begun at 0 deaths finds 1 and leaves
  // the next life alone.
  int deathsBefore = deaths;
  const auto* owner = Get<BaseCharacterController>();
  const bool reels = !owner || owner->ReelsWhenStunned();
  if (reels) PlayIdleAnimation(), PlayStunAnimation();
  Show(stunVFX, true);
  co_await TimeOfStun(duration, holder);
  if (deaths != deathsBefore) co_return;  // its trigger would take back that of the death
  Show(stunVFX, false);
  if (reels) Play(&Control::EndStunAnimation);
}

void CharacterVisual::EnableRenderer() {
  // A hiding still scheduled by name would otherwise switch the model off again.
  CancelCalls("DisableRenderer");
  ToggleRenderer(true);
  if (renderer) renderer->SetLocalScale(1);
}

void CharacterVisual::ToggleRenderer(bool isShow) { Show(renderer, isShow); }

// ---- animation

float CharacterVisual::PlayDeathAnimation(DeathType type) {
  // Counted even without an animation control, since a waiting stun relies on it.
  ++deaths;
  Show(stunVFX, false);
  return animatorControl ? animatorControl->PlayDeathAnimation(type) : 0;
}

float CharacterVisual::PlaySkillAnim(std::string_view skillName) {
  float length = SetTrigger(skillName);
  PlayIdleAnimation();
  return length;
}

void CharacterVisual::SetTrigger(int hash) {
  if (animatorControl) animatorControl->SetTrigger(hash);
}

void CharacterVisual::SetBool(std::string_view name, bool value) {
  if (animatorControl) animatorControl->SetBool(name, value);
}

void CharacterVisual::SetInt(std::string_view name, int value) {
  if (Animator* animator = StateMachine()) animator->SetInt(name, value);
}

void CharacterVisual::PlayAnimation(std::string_view name) {
  if (Animator* animator = StateMachine()) animator->PlayState(name);
}

}  // namespace Varnholt
