/*
 * Lends the hero speed, and at the mythic level damage and a shield, then takes the same amounts
 * back. The cast waits in a routine, Begin adds the buffs and sets a timer, and EndSkill undoes
 * them when the timer or another caller asks. isActivated ties the two together, so that what was
 * added is taken off once.
 */
#include "game/heroes/kits/tesla/overcharge_skill.h"

#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/kits/tesla/tesla_health_component.h"

namespace Varnholt {

constexpr float overchargeHumDelay = 2;  // seconds after it has begun

TeslaHealthComponent& OverchargeSkill::HealthComponent() const {
  return dynamic_cast<TeslaHealthComponent&>(*baseHeroOwner->characterHeath);
}

void OverchargeSkill::UnlockSignature(float newAsMultiplier, float newMsMultiplier) {
  hasUnlockSignature = true;
  asMultiplier = newAsMultiplier;
  msMultiplier = newMsMultiplier;
}

void OverchargeSkill::UnlockMythic(float newShieldRate) {
  isUnlockedMythicLevel = true;
  shieldRate = newShieldRate;
}

void OverchargeSkill::OnFrame() {
  if (!isActivated) BaseHeroSkill::OnFrame();
}

void OverchargeSkill::UseSkill() {
  baseHeroOwner->Idle();
  BaseHeroSkill::UseSkill();
  baseHeroOwner->PlaySkillAnim("Electric Field");
  cast = StartRoutine(Show());
}

Routine OverchargeSkill::Show() {
  co_await Seconds(timeEnableAttackCollider);
  baseHeroOwner->SetIsAttacking(false);
  Begin();
}

void OverchargeSkill::BreakOff() {
  // EndSkill does nothing before Begin has run, so the waiting routine must be stopped too, or the
  // buffs would still come.
  cast.Stop();
  EndSkill();
}

void OverchargeSkill::Begin() {
  // The old amounts go back before the new ones overwrite them; otherwise they could no longer be
  // taken off.
  if (isActivated) EndSkill();
  isActivated = true;
  // Kept for EndSkill: 0.4 with a multiplier of 1.5 adds 0.6, and later exactly -0.6 is passed,
  // even if the row has changed meanwhile.
  curBuffAs = skillData->aspExtra * asMultiplier;
  curBuffMs = skillData->movementSpeedExtra * msMultiplier;
  GetCharacterAttackLogic().SetBuffAtkSpeed(curBuffAs);
  baseHeroOwner->characterMovementController->Buff(curBuffMs);
  vfx->SetActive(true);
  After("EndSkill", skillData->timeActiveSkill);
  if (isUnlockedMythicLevel) {
    currDmgBuff = buffAtkDmgRate * baseHeroOwner->GetBasicDamage();
    baseHeroOwner->characterStasController->IncreaseAtkDmg(currDmgBuff);
    HealthComponent().SetOverchargeShield(shieldRate);
  }
  if (SoundManager::instance) SoundManager::instance->PlayOverchargeCast();
  After("PlaySoundLoop", overchargeHumDelay);
}

void OverchargeSkill::PlaySoundLoop() { sfx->SetActive(true); }

void OverchargeSkill::EndSkill() {
  if (!std::exchange(isActivated, false)) return;
  // When it ends early, a timer left waiting would cut the next overcharge short.
  CancelCalls("EndSkill");
  CancelCalls("PlaySoundLoop");
  GetCharacterAttackLogic().SetBuffAtkSpeed(-curBuffAs);
  baseHeroOwner->characterMovementController->Buff(-curBuffMs);
  baseHeroOwner->characterStasController->IncreaseAtkDmg(-currDmgBuff);
  curBuffAs = curBuffMs = currDmgBuff = 0;
  ResetCooldown();
  vfx->SetActive(false);
  sfx->SetActive(false);
  if (isUnlockedMythicLevel) HealthComponent().RemoveOverchargeShield();
}

}  // namespace Varnholt
