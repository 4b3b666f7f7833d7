#pragma once
#include "engine/events/shared.h"
#include "engine/figures/figure.h"
#include "game/combat/character/base_animator_control.h"

namespace Varnholt {

/// All that a fight changes in the look of a character: tints, whether it shows, and what it plays. A character
/// without a model or an animation control takes every call, and its clips have length 0.
class CharacterVisual : public Component {
public:
  // Tints, from 0 to 1, on all its figures.
  void SetMaterialHitValue(float value) { SetAll(&Figure::hit, value); }
  void SetMaterialPoisonedValue(float value) { SetAll(&Figure::poisoned, keepsColors ? 0 : value); }
  void SetMaterialOpacity(float opacity) { SetAll(&Figure::opacity, opacity); }
  /// The frost of whoever is slowed; at exactly 1 with its effect.
  void SetMaterialFreezedValue(float value);
  /// A flash, in real time.
  void TriggerGetHitTintColor();
  void GetPoisoned(float duration);
  void TestSetMaterialPoisonedValue() { SetMaterialPoisonedValue(1); }
  void ResetVisual() { SetMaterialPoisonedValue(0); }
  /// Of its first figure; none without one.
  Material* NormalMaterial() const;
  const std::vector<Ref<Figure>>& Renderers() const { return renderers; }

  void Freeze();
  void UnFreeze();
  /// With stars around its head.
  void PlayStun(float duration, const Ref<const Object>& holder = nullptr);
  /// So long, or until there was a holder and it is gone.
  static Routine TimeOfStun(float duration, Ref<const Object> holder);

  /// Also gives the model its size back.
  void EnableRenderer();
  void DisableRenderer() { ToggleRenderer(false); }
  void ToggleRenderer(bool isShow);

  void PlayIdleAnimation() { Play(&Control::PlayIdleAnimation); }
  void PlayHitAnimation() { Play(&Control::PlayHitAnimation); }
  void PlayAttackAnimation() { Play(&Control::PlayAttackAnimation); }
  void PlayRunAnimation() { Play(&Control::PlayRunAnimation); }
  void PlayMoveAnim(bool isWalking) { Play(isWalking ? &Control::PlayWalkAnimation : &Control::PlayRunAnimation); }
  void PlayVictoryAnimation() { Play(&Control::PlayVictoryAnimation); }
  void PlayIdleShop() { Play(&Control::PlayIdleShop); }
  virtual void PlaySummonAnimation() { Play(&Control::PlaySummonAnimation); }
  float PlayDeathAnimation(DeathType type = DeathType::Normal);
  float PlayStunAnimation() { return Play(&Control::PlayStunAnimation); }
  float PlayRevivalAnimation() { return Play(&Control::PlayRevivalAnimation); }
  float PlayAttackMeleeAnimation() { return Play(&Control::PlayAttackMeleeAnimation); }
  float PlayAttackRangedAnimation() { return Play(&Control::PlayAttackRangedAnimation); }
  void PlayRevivalAnim() { Play(&Control::PlayRevivalAnim); }
  void PlayLoseAnim() { Play(&Control::PlayLoseAnimation); }
  void PlayTrapAnim() { SetTrigger("Trap"); }
  float PlaySkillAnim(std::string_view skillName);
  void ResumeAnimator() { Play(&Control::ResumeAnimator); }

  float SetTrigger(std::string_view trigger) { return animatorControl ? animatorControl->SetTrigger(trigger) : 0; }
  void SetTrigger(int hash);
  void SetBool(std::string_view name, bool value);
  void SetInt(std::string_view name, int value);
  /// That state of the state machine, at once.
  void PlayAnimation(std::string_view name);

  void OnWake() override;
  void OnDisable() override;

  Ref<Node> renderer;  // the child that holds the model
  Ref<BaseAnimatorControl> animatorControl;
  Ref<FloatVariable> timeStopHitConfig;       // seconds of a flash
  float flashStrength = 1;                    // 1 is all white
  bool keepsColors = false;                   // in frost and poison
  Ref<Node> freezeVFX, slowdownVFX, stunVFX;  // children

private:
  using Control = BaseAnimatorControl;
  template <class Result>
  Result Play(Result (Control::*animation)()) {
    return animatorControl ? (*animatorControl.*animation)() : Result();
  }
  Animator* StateMachine() const { return animatorControl ? animatorControl->animator.Get() : nullptr; }
  void SetAll(float Figure::* tint, float value);
  Task<> Flash();
  Routine IEPoisoned(float duration);
  Routine IEStun(float duration, Ref<const Object> holder);

  FIELDS(CharacterVisual, renderer, animatorControl, timeStopHitConfig, flashStrength, keepsColors, freezeVFX,
         slowdownVFX, stunVFX)
  METHODS(CharacterVisual, DisableRenderer, TestSetMaterialPoisonedValue)

  std::vector<Ref<Figure>> renderers;
  RoutineHandle poisonRoutine;
  int deaths = 0;
};

}  // namespace Varnholt
