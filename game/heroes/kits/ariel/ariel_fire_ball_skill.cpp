/*
 * Casts Ariel's fire ball as a routine: animation, wind-up, release, then the rest of the
 * animation before she idles and the cooldown restarts. Balls come from the shared pool, which
 * must exist by the time one is released. The mythic level swaps the prefab, and free use changes
 * how the cast starts and, below mythic, its speed.
 */
#include "game/heroes/kits/ariel/ariel_fire_ball_skill.h"

#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/kits/ariel/fire_ball_attack_able.h"

namespace Varnholt {

constexpr int ballsAtOnce = 3;

void ArielFireBallSkill::OnStart() {
  // Zero counts as not set; it is replaced so that the skill can't be cast without a pause.
  if (cooldown == 0) cooldown = timeCooldownCounter = MIN_COOLDOWN;
  if (!PrefabPoolSpawner::instance) return;
  PrefabPoolSpawner::instance->RegisterPrefab(prefabFireBallAttack, ballsAtOnce);
  PrefabPoolSpawner::instance->RegisterPrefab(prefabFireBallMythicAttack, ballsAtOnce);
}

void ArielFireBallSkill::UseSkill() {
  isFreeToUse ? baseHeroOwner->StartUseContinousSkill() : ShowCastVfx();
  StartRoutine(Cast());
}

Routine ArielFireBallSkill::Cast() {
  baseHeroOwner->SetIsAttacking(true);
  // A mythic cast keeps the usual animation and wind-up even when it is free.
  const bool isFast = isFreeToUse && !isUnlockedMythicLevel;
  const float length = baseHeroOwner->PlaySkillAnim(isFast ? skill_fast : skillData->skillName);
  if (SoundManager::instance) SoundManager::instance->PlayFireBall();
  co_await Seconds(isFast ? timeEnableFireBallFast : timeEnableAttackCollider);

  // Spawned only after the wind-up, so the ball takes the place and direction she has at release,
  // not those from the start of the cast.
  SpawnFireBall();
  GetCharacterAttackLogic().EndAttack();
  co_await Finish(length - timeEnableAttackCollider);
  baseHeroOwner->IdleWhenDoneSkill();
  // Must stay last: resetting earlier would let the cooldown run during the animation.
  ResetCooldown();
}

FireBallAttackAble* ArielFireBallSkill::SpawnFireBall() {
  FireBallAttackAble* ball = PrefabPoolSpawner::instance->Spawn(
      isUnlockedMythicLevel ? prefabFireBallMythicAttack : prefabFireBallAttack, node->Position(), node->Rotation());
  ball->SetData(skillData->rateDamage, baseHeroOwner.Get(), nullptr);
  // The same effect serves for both kinds of impact.
  ball->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  // The aim is fixed here as a direction; no enemy is handed over to follow.
  ball->MoveToTarget(node->Forward(), skillData->damageProjectileSpeed);
  ball->SetMaxDistanceMove(skillData->ConvertProjectileRange());
  ball->ownerTransform = node;
  ball->hasKnockedBackAfterDeath = true;
  return ball;
}

}  // namespace Varnholt
