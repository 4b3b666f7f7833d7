/*
 * Shoots a single bolt along a line that is fixed when the charge begins and marked from then on.
 * Charging picks the place and the direction, the skill phase plays the shot, and the cast sends
 * the bolt and releases his movement. The derived shots change single steps: that of the executors
 * can take its figures from the boss, and the one after a dash keeps him turned to his aim.
 */
#include "game/bosses/cross_bone/cross_bone_long_shots.h"

#include "game/bosses/cross_bone/cross_bone_boss_animator_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/core/sound/sound_manager.h"
#include "game/monsters/bones/cross_bone.h"
#include "game/monsters/phases/base_skill_config_new.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

constexpr float glowAfterShot = 1;  // seconds

void CrossBoneLongShot::Configure(const Value& params) {
  Base4PhaseMonsterSkill::Configure(params);
  rateDmg = SkillConfigExtensions::RateDmg(params);
}

void CrossBoneLongShot::Configure(const BaseSkillConfig_New& config) {
  Base4PhaseMonsterSkill::Configure(config);
  rateDmg = config.rateDmg;
}

CrossBone& CrossBoneLongShot::Shooter() const { return static_cast<CrossBone&>(*monster); }

CrossBoneBossAnimatorController& CrossBoneLongShot::Animator() const {
  return static_cast<CrossBoneBossAnimatorController&>(*AnimatorController());
}

void CrossBoneLongShot::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  const Node* hero = GetNearestHeroTransform();
  // Without a hero he aims just ahead of himself, and so keeps his direction.
  targetAttack = hero ? hero->Position() : node->Position() + node->Forward();
  monster->LookAt(targetAttack, true);
  // Taken after the turn and then kept: the bolt flies this way even if he is turned during the
  // charge.
  attackDir = node->Forward();
  Animator().PlayChargeShootLoop();
  ShowChargingVFX();
  StandFast();
  Announce(AOEIndicatorType::LONG, radius, length);
}

void CrossBoneLongShot::EnterSkillPhase() { Animator().PlayAvengerShootAttack(); }

void CrossBoneLongShot::CastAttackPhase() {
  if (SoundManager::instance) SoundManager::instance->PlayAvengerShot();
  ShakeCamera();
  Shoot();
  RemoveIndicator();
  monster->ReleaseMovement();
  After("HideChargeVFX", glowAfterShot);
  ReturnIdleAfterSkill();
}

void CrossBoneLongShot::Shoot() {
  ArrowAttackBox& bolt = *Copy(projectilePrefab, Shooter().GetPosSpawnArrow()->Position(), LookRotation(attackDir));
  bolt.SetData(rateDmg, monster.Get(), nullptr);
  bolt.SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  bolt.SetMove(attackProjectileSpeed);
  // The same length as the mark, so that the bolt doesn't fly beyond what was announced.
  bolt.SetMaxDistanceMove(length);
}

// ---- together with the executors

void CrossBoneExecutorAttackSkill::Configure(const Value& params) {
  CrossBoneLongShot::Configure(params);
  // Zero counts as not given, and leaves the charging time as it was.
  if (jsonChargeTime != 0) timeCharging = jsonChargeTime;
}

void CrossBoneExecutorAttackSkill::SetDataFromCrossBoneBoss(float rateDamage, float projectileRange, float damageRadius,
                                                            float speed) {
  rateDmg = rateDamage;
  // Governs both the mark and the flight of the bolt.
  length = projectileRange;
  radius = damageRadius;
  attackProjectileSpeed = speed;
}

void CrossBoneExecutorAttackSkill::PassDataTo(CrossBoneExecutorAttackSkill& other) const {
  other.SetDataFromCrossBoneBoss(rateDmg, length, radius, attackProjectileSpeed);
}

void CrossBoneExecutorAttackSkill::EnterSkillPhase() {
  // The glow ends as the shot begins, not only some time after the cast.
  HideChargeVFX();
  CrossBoneLongShot::EnterSkillPhase();
}

void CrossBoneExecutorAttackSkill::Shoot() {
  CrossBoneLongShot::Shoot();
  Shooter().ResetNormalAtkCooldown();
}

// ---- after a dash

void CrossBoneBossAvengeShot::OnFrame() {
  CrossBoneLongShot::OnFrame();
  // Towards the place chosen at the start of the charge, not to where the hero is by now.
  if (isCharging) monster->LookAt(targetAttack, true);
}

void CrossBoneBossAvengeShot::ChargingPhase() {
  CrossBoneLongShot::ChargingPhase();
  isCharging = true;
}

void CrossBoneBossAvengeShot::CastAttackPhase() {
  isCharging = false;
  CrossBoneLongShot::CastAttackPhase();
}

void CrossBoneBossAvengeShot::PutAway() {
  CrossBoneLongShot::PutAway();
  // A shot broken off in its charge doesn't reach the cast, so the flag must fall here too, or
  // `OnFrame` would go on turning him.
  isCharging = false;
}

}  // namespace Varnholt
