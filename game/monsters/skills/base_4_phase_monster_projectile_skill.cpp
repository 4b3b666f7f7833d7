/*
 * Fires one aimed shot over the phases of the base skill. Charging fixes the target point, makes
 * the monster stand fast and may lay a mark; casting shoots at the stored point and then takes the
 * mark away and frees the movement. targetAttack carries the aim between them, so a hero who moves
 * on meanwhile doesn't draw the shot after him.
 */
#include "game/monsters/skills/base_4_phase_monster_projectile_skill.h"

#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/core/sound/sound_manager.h"
#include "game/monsters/animation/instanced_animation_controller.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

constexpr float chargeGlowsOn = 1;  // seconds after the shot

void Base4PhaseMonsterProjectileSkill::SetData(const SkillData& data) {
  Base4PhaseMonsterSkill::SetData(data);
  indicatorSize = {2 * radius, 1, length};
  rateDmg = data.rateDamage;
}

void Base4PhaseMonsterProjectileSkill::ChargingPhase() {
  const Node* hero = GetNearestHeroTransform();
  // Without a hero it aims straight ahead: at z = 2, facing along z with a length of 8, at z = 10.
  targetAttack = hero ? hero->Position() : monster->Position() + monster->node->Forward() * length;
  // Forced, since a monster may refuse a wide turn otherwise.
  monster->LookAt(targetAttack, true);
  Base4PhaseMonsterSkill::ChargingPhase();
  if (auto* clips = AnimatorController()) clips->PlayAnimation(chargeAnimation);
  // The call left over from an earlier shot would put out the new glow.
  CancelCalls("HideChargeVFX");
  ShowChargingVFX();
  StandFast();
  if (isShowIndicatorWhenCharging) Announce(AOEIndicatorType::LONG, radius, length);
}

void Base4PhaseMonsterProjectileSkill::EnterSkillPhase() {
  if (auto* clips = AnimatorController()) clips->PlayAnimation(shootAnimation);
}

void Base4PhaseMonsterProjectileSkill::CastAttackPhase() {
  ShakeCamera();
  if (SoundManager::instance) SoundManager::instance->PlayAvengerShot();
  // Measured from where the projectile leaves, not from the monster's own position, so that its
  // path leads over the target point.
  SpawnAvengeArrow(Normalized(targetAttack - rootProjectile->Position()), rateDmg, attackProjectileSpeed);
  RemoveIndicator();
  monster->ReleaseMovement();
  After("HideChargeVFX", chargeGlowsOn);
  ReturnIdleDelay(delayReturnIdleAfterSkill);
}

void Base4PhaseMonsterProjectileSkill::SpawnAvengeArrow(Vec3 direction, float rate, float speed) {
  if (!PrefabPoolSpawner::instance) return;
  PrefabPoolSpawner::instance->RegisterPrefab(projectilePrefab, 1);
  // The direction is flattened, so a muzzle higher than the target doesn't tilt the arrow
  // downwards.
  ArrowAttackBox* arrow =
      PrefabPoolSpawner::instance->Spawn(projectilePrefab, rootProjectile->Position(), LookRotation(Flat(direction)));
  arrow->SetData(rate, monster.Get(), nullptr);
  arrow->SetMove(speed);
}

}  // namespace Varnholt
