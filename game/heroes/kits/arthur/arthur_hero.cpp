/*
 * Runs the knight's sword attack, his rescue from death and the giant state of his ultimate. The
 * ultimate's checker calls UseUltimateSkill, then ScaleUp, then EndUltimate. Growth finishes in
 * OnGrown, which puts up the extra health layer; shrinking finishes in ForceEndUltimate, which
 * takes it down. Both share one routine handle, so a new change of size replaces the one in
 * progress.
 */
#include "game/heroes/kits/arthur/arthur_hero.h"

#include "engine/input/keys.h"
#include "engine/time/clock.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/character/character_animator_control.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/kits/arthur/arthur_hero_health_component.h"
#include "game/heroes/kits/arthur/arthur_holy_aura_skill_config.h"
#include "game/heroes/kits/arthur/arthur_ultimate_skill_checker.h"
#include "game/heroes/kits/arthur/grand_cross_skill.h"

namespace Varnholt {

constexpr float longestAttack = 3;  // seconds; one that lasts longer is stuck

// The cast is to a reference, so it throws if skill3 is of another type.
GrandCrossSkill& ArthurHero::GetGrandCrossSkill() const { return dynamic_cast<GrandCrossSkill&>(*skill3); }

ArthurUltimateSkillChecker& ArthurHero::UltimateSkillChecker() const {
  return dynamic_cast<ArthurUltimateSkillChecker&>(*ultimateSkill);
}

void ArthurHero::LoadCharacterStats(int newLevel, GameLimitBreak limitBreak, const CharacterStasConfig* newConfig,
                                    bool isNpc) {
  BaseHeroController::LoadCharacterStats(newLevel, limitBreak, newConfig, isNpc);
  const HeroAttackLogic& logic = *GetHeroAttackLogic();
  for (const Ref<AttackBox>& box : attackBoxs) {
    box->SetData(1, this, nullptr);
    box->SetImpactVFX(logic.impactVfxPrefab, logic.critImpactVfxPrefab);
  }
  heathHero = characterHeath->Get<ArthurHeroHealthComponent>();
  heathHero->SetData(characterStasController->generalConfig.hp, ultimateSkill->skillData->hpExtra, *this);
}

void ArthurHero::OnWake() {
  BaseHeroController::OnWake();
  // SetSize multiplies this stored place, not the current one, so repeated resizing does not
  // compound: a height of 2 at scale 1.5 is 3.
  placeOfBar = characterHeath->node->LocalPosition();
}

void ArthurHero::OnFrame() {
  // While he is stunned, the timer for stuck attacks neither counts nor resets.
  if (IsStunned) return;
  EndStuckAttack();
  if (WasKeyReleased(Key::E)) NormalAttack();
  if (WasKeyReleased(Key::R)) UsePowerStrike();
  if (WasKeyReleased(Key::T)) UseWingSlash();
  if (WasKeyReleased(Key::Y)) UseGrandCross();
  if (WasKeyReleased(Key::U)) ManualUseUltiamte();
}

// ---- his sword

void ArthurHero::NormalAttack() {
  BaseHeroController::NormalAttack();
  if (auto* control = dynamic_cast<CharacterAnimatorControl*>(characterVisual->animatorControl.Get()))
    ShowAnew(control->IndexAttackAnim() != 0 ? *attack2VFX : *attack1VFX);
}

// The signature box that CastAttack switches on stays up until the delayed SetDoneAttack hides it,
// timeWaitCallEndAttack seconds later.
void ArthurHero::LogicOnAttackFrame() {
  if (isCancelAllActionByMove) return;
  CastAttack();
  if (SoundManager::instance) SoundManager::instance->PlaySwordImpact();
  After("SetDoneAttack", timeWaitCallEndAttack);
}

void ArthurHero::CastAttack() {
  if (GetHeroAttackLogic()->hasUnlockedSignatureAttack) {
    GetCurrentAttackBox().node->SetActive(true);
    ShowAnew(*signatureAttackVFX);
  } else {
    characterAttackLogic->CastNormalAttack(1, false);
  }
}

void ArthurHero::SetDoneAttack() {
  SetIsAttacking(false);
  HideAttackBox();
}

void ArthurHero::EndAttackNew() {
  BaseHeroController::EndAttackNew();
  HideAttackBox();
}

// One frame without attacking puts the counter back to 0, so only an unbroken run of more than 3
// seconds is cut off.
void ArthurHero::EndStuckAttack() {
  counterInIsAttacking = IsAttacking() ? counterInIsAttacking + Time::Frame() : 0;
  if (counterInIsAttacking > longestAttack) EndAttackNew();
}

AttackBox& ArthurHero::GetCurrentAttackBox() const {
  // The signature attack needs a second entry in attackBoxs.
  return *attackBoxs[GetHeroAttackLogic()->hasUnlockedSignatureAttack ? 1 : 0];
}

void ArthurHero::HideAttackBox() { GetCurrentAttackBox().node->SetActive(false); }

// ---- holy aura, and death

void ArthurHero::CheckAndUnlockAbilitySkill() {
  BaseHeroController::CheckAndUnlockAbilitySkill();
  if (const auto* row = AbilityRow(holyAuraSkillConfig->listArthurHolyAuraSkillLevel)) LearnHolyAura(*row);
}

void ArthurHero::LearnHolyAura(const ArthurHolyAuraSkillLevel& row) {
  isUnlockHolyAura = true;
  isActiveHolyAura = false;
  rateHealingHp = row.rateHealingHp;
  timeActiveHolyAura = row.timeActive;
}

// False keeps him alive. The first rescue sets isActiveHolyAura, and from then on the base
// decides, until LearnHolyAura clears the flag.
bool ArthurHero::CheckCharacterCanDie() {
  if (!isUnlockHolyAura || isActiveHolyAura) return BaseHeroController::CheckCharacterCanDie();
  isActiveHolyAura = true;
  characterHeath->BuffShield();
  characterHeath->ResetHp(1);
  characterHeath->HealingByPercentage(rateHealingHp);
  After("EndImmortal", timeActiveHolyAura);
  holyAuraVFX->SetActive(true);
  return false;
}

void ArthurHero::EndImmortal() {
  characterHeath->EndBuffShield();
  holyAuraVFX->SetActive(false);
}

/// Death stops his calls and routines: what they would have ended ends here.
void ArthurHero::Dead(DeathType deathType) {
  if (isDead) return;
  HideAttackBox();
  if (IsCallPending("EndImmortal")) EndImmortal();
  BreakOffUltimate();
  // BreakOffUltimate stops a change of size wherever it stands, so his own size has to be set
  // here.
  SetSize(Vec3(1));
  BaseHeroController::Dead(deathType);
}

// ---- the ultimate state

void ArthurHero::UseUltimateSkill() {
  isInUltimateState = isSwordRaised = true;
  SetIsAttacking(true);
  utilSkillVFX->SetActive(true);
}

void ArthurHero::ScaleUp(float scaleRate) { Resize(scaleRate, &ArthurHero::OnGrown); }

void ArthurHero::OnGrown() {
  LowerSword();
  // ForceEndUltimate can end the state without stopping the growth; he then still reaches full
  // size, but gets no layer.
  if (isInUltimateState) heathHero->UseUltimate();
}

void ArthurHero::LowerSword() {
  // OnGrown and ForceEndUltimate both come here. The exchange lets only the first of them end the
  // cast's animation and reset the cooldown.
  if (!std::exchange(isSwordRaised, false)) return;
  characterAttackLogic->SetDoneActing();
  characterVisual->animatorControl->SetEndTrigger(AnimatorParameter::TRIGGER_END_ULT);
  ResetCooldown();
}

void ArthurHero::EndUltimate() {
  // When the layer breaks early, the timed EndSkill is still pending; left alone, it could end a
  // later cast.
  UltimateSkillChecker().CancelCalls("EndSkill");
  UltimateSkillChecker().Close();
  Resize(1, &ArthurHero::ForceEndUltimate);
}

void ArthurHero::BreakOffUltimate() {
  UltimateSkillChecker().CancelCalls("EndSkill");
  resizing.Stop();
  // Either flag can be set alone: isActive between the cast and ActionUtilSkill, isInUltimateState
  // while he shrinks after Close.
  if (isInUltimateState || ultimateSkill->isActive) ForceEndUltimate();
}

void ArthurHero::ForceEndUltimate() {
  UltimateSkillChecker().Close();
  LowerSword();
  isInUltimateState = false;
  utilSkillVFX->SetActive(false);
  heathHero->SetNormalHealthBar();
  UltimateSkillChecker().HideAuraMythic();
}

void ArthurHero::Resize(float targetScale, void (ArthurHero::*onComplete)()) {
  // Stopping the old routine also drops its onComplete, so a growth that is cut short never
  // reaches OnGrown.
  resizing.Stop();
  resizing = StartRoutine(ScaleUpRoutine(targetScale, duration, onComplete));
}

Routine ArthurHero::ScaleUpRoutine(float targetScale, float seconds, void (ArthurHero::*onComplete)()) {
  // It starts from the size he has now, so shrinking halfway through a growth does not jump. From
  // 1 to 2 in 0.5 seconds, 0.1 seconds in gives 1.2. The fraction is capped at 1, and a duration
  // of 0 skips the loop and goes straight to the end size.
  const Vec3 start = transScale->LocalScale(), end(targetScale);
  for (float elapsed = 0; elapsed < seconds;) {
    elapsed += Time::Frame();
    SetSize(start + (end - start) * std::min(elapsed / seconds, 1.0f));
    co_await NextFrame();
  }
  SetSize(end);
  (this->*onComplete)();
}

/// His bar stays above his head.
void ArthurHero::SetSize(Vec3 size) {
  transScale->SetLocalScale(size);
  characterHeath->node->SetLocalPosition(placeOfBar * size);
}

void ArthurHero::ForceRefreshUltimate() {
  if (!isInUltimateState) BaseHeroController::ForceRefreshUltimate();
}

void ArthurHero::UnloadStuffWhenChangeStage() {
  EndUltimate();
  BaseHeroController::UnloadStuffWhenChangeStage();
}

}  // namespace Varnholt
