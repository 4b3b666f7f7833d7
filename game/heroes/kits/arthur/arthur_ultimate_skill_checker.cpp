/*
 * Carries the ultimate from cast to end. UseSkill clears away an earlier one and starts the cast,
 * whose callback ActionUtilSkill schedules the growth and the end. The hero keeps the size and the
 * ultimate state, while isActive here runs from the cast until Close.
 */
#include "game/heroes/kits/arthur/arthur_ultimate_skill_checker.h"

#include "game/battle/battle_controller.h"
#include "game/combat/attacks/area_attack_dmg.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/kits/arthur/arthur_hero.h"

namespace Varnholt {

constexpr float mythicScaleRate = 2;
constexpr float auraRange = 1;  // tiles

void ArthurUltimateSkillChecker::SetData(SkillData& data, BaseHeroController& character, AttackType atkType) {
  BaseHeroSkill::SetData(data, character, atkType);
  hero = &dynamic_cast<ArthurHero&>(character);
  cooldown *= character.characterStasController->ultimateCdrPercent;
  areaAttackDmg->SetData(mythicUltimateAtkDmg, &character, mythicBurnImpactVFX, 0, burnInterval, auraRange);
}

void ArthurUltimateSkillChecker::OnFrame() {
  // There is no hero until SetData has run, and frames before that do nothing.
  if (hero && !hero->IsInUltimateState()) BaseHeroSkill::OnFrame();
}

bool ArthurUltimateSkillChecker::IsCooldownReady() const {
  return !hero->IsInUltimateState() && BaseHeroSkill::IsCooldownReady();
}

bool ArthurUltimateSkillChecker::CanUseSkill() {
  return !BattleController::IsBlockUsingSkillAfterChooseCard() && !IsLocked() && IsCooldownReady();
}

bool ArthurUltimateSkillChecker::CanTargetUnit() {
  return hero->IsInUltimateState() ? hero->skill1->CanTargetUnit() : BaseHeroSkill::CanTargetUnit();
}

void ArthurUltimateSkillChecker::UnlockMythic(float additionalCooldown, float customMythicDmgRate) {
  BaseHeroSkill::UnlockMythic(additionalCooldown, customMythicDmgRate);
  scaleRate = mythicScaleRate;
}

void ArthurUltimateSkillChecker::UseSkill() {
  // This must come before isActive is set and the aura is scheduled: it closes whatever is active,
  // and would cancel the new cast's calls as well.
  hero->BreakOffUltimate();
  BaseHeroSkill::UseSkill();
  isActive = true;
  if (isUnlockedMythicLevel) After("ShowAuraMythic", delayShowExplosionMythic);
  CastUltimate([this] { ActionUtilSkill(); });
}

void ArthurUltimateSkillChecker::ActionUtilSkill() {
  if (hero->IsInUltimateState()) return;             // cast twice under one banner
  if (!isActive || BattleController::IsGameEnd()) {  // ended under it, or the fight has
    hero->SetIsAttacking(false);
    return EndSkill();
  }
  hero->UseUltimateSkill();
  hero->PlaySkillAnim(skillData->skillName);
  // Both delays count from this moment, so growing uses up active time: with 10 seconds active and
  // the growth called at 1, 9 remain until EndSkill.
  After("ScaleUp", UltimateSkillStartAnimTime);
  After("EndSkill", skillData->timeActiveSkill);
}

void ArthurUltimateSkillChecker::ScaleUp() {
  hero->ScaleUp(scaleRate);
  if (onSkillDone) onSkillDone();
  if (!isUnlockLv4) return;
  ShowAnew(*mythicVFX);
  SphereCheck(node->Position(), ultimateAtkRange);
}

void ArthurUltimateSkillChecker::EndSkill() { hero->EndUltimate(); }

void ArthurUltimateSkillChecker::Close() {
  // EndUltimate closes first, and ForceEndUltimate comes again after the shrinking; the exchange
  // keeps that second call from resetting the cooldown once more.
  if (!std::exchange(isActive, false)) return;
  CancelCalls("ScaleUp");
  CancelCalls("ShowAuraMythic");
  ResetCooldown();
  // The burning area is left on here; HideAuraMythic switches it off when the state ends.
  auraMythicLevel->SetActive(false);
}

void ArthurUltimateSkillChecker::ShowAuraMythic() {
  auraMythicLevel->SetActive(true);
  if (!isForceDisableBurnEffect) areaAttackDmg->node->SetActive(true);
}

void ArthurUltimateSkillChecker::HideAuraMythic() {
  auraMythicLevel->SetActive(false);
  areaAttackDmg->node->SetActive(false);
}

void ArthurUltimateSkillChecker::DisableAuraCollider() { areaAttackDmg->DisableCollider(); }

}  // namespace Varnholt
