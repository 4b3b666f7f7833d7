/*
 * Strikes a circle on the ground whose place is settled when the charge begins. ChargingPhase
 * stores the spot in targetAttack and marks it; CastAttackPhase hits that same spot, wherever the
 * heroes are by then. Between the two, isCharging keeps the boss turned towards it, and PutAway
 * clears the flag when the skill is cut short.
 */
#include "game/bosses/shaman/shaman_boss_hand_of_desert.h"

#include "game/bosses/shaman/shaman_animator_controller.h"
#include "game/bosses/shaman/shaman_boss.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

constexpr float chargeGlowsOn = 1;  // seconds after the blow

ShamanBoss& ShamanBossHandOfDesert::Boss() const { return static_cast<ShamanBoss&>(*monster); }

void ShamanBossHandOfDesert::Configure(const Value& params) {
  Base4PhaseMonsterSkill::Configure(params);
  SetRateDmg(SkillConfigExtensions::RateDmg(params));
  TakeChargeTime();
}

void ShamanBossHandOfDesert::OnFrame() {
  Base4PhaseMonsterSkill::OnFrame();
  if (isCharging) monster->LookAt(targetAttack, true);
}

void ShamanBossHandOfDesert::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  const Node* hero = GetNearestHeroTransform();
  // With no hero to be found, the squad's position serves instead.
  targetAttack = hero ? hero->Position() : SquadPosition();
  isCharging = true;
  StandFast();
  Boss().AnimatorControl().PlayHandOfDesertStart();
  // The glow of the last blow may still be waiting to go out; that call would put out the glow of
  // this charge.
  CancelCalls("HideChargeVFX");
  ShowChargingVFX();
  // Gets the charge time and the time to the attack frame together, so that the mark lasts until
  // the blow.
  Mark(targetAttack, Quat(1, 0, 0, 0), AOEIndicatorType::CIRCLE, radius * ConstValue::TILE_TO_MET, 1,
       timeCharging + timeFrameAttack);
}

void ShamanBossHandOfDesert::EnterSkillPhase() { Boss().AnimatorControl().PlayHandOfDesertEnd(); }

void ShamanBossHandOfDesert::CastAttackPhase() {
  if (SoundManager::instance) SoundManager::instance->PlayAvengerShot();
  ShakeCamera();
  SphereCheck(targetAttack, radius * ConstValue::TILE_TO_MET);
  VFXPoolManager::SpawnVFXSafe(skillEffectPrefab, targetAttack);
  isCharging = false;
  RemoveIndicator();
  monster->ReleaseMovement();
  After("HideChargeVFX", chargeGlowsOn);
  ReturnIdleAfterSkill();
}

void ShamanBossHandOfDesert::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  isCharging = false;
}

}  // namespace Varnholt
