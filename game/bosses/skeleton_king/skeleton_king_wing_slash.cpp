/*
 * Charges a wing slash and sends it off as a pooled projectile. If a movement skill is assigned he
 * moves first, and the charge begins when that is done. Charging marks the lane ahead, entering
 * the skill plays the swing, and the cast spawns the slash.
 */
#include "game/bosses/skeleton_king/skeleton_king_wing_slash.h"

#include "game/bosses/skeleton_king/skeleton_king_animator_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_refactor.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/core/sound/sound_manager.h"
#include "game/monsters/skills/base_movement_skill.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void SkeletonKingWingSlash::Configure(const Value& params) {
  Base4PhaseSkeletonKingMonsterSkill::Configure(params);
  rateDmg = SkillConfigExtensions::RateDmg(params);
  TakeChargeTime();
}

void SkeletonKingWingSlash::SetData(const SkillData& data) {
  Base4PhaseSkeletonKingMonsterSkill::SetData(data);
  // The radius is half the width: radius 1.5 and length 8 give {3, 0, 8}.
  indicatorSize = {2 * radius, 0, length};
}

void SkeletonKingWingSlash::UseSkill() {
  if (!skeletonKingMovementSkill) return Base4PhaseSkeletonKingMonsterSkill::UseSkill();
  ResetCooldown();  // also when he finds nowhere to go
  // The base class is named outright, because a plain UseSkill would come back here and start the
  // move over.
  skeletonKingMovementSkill->SetOnSkillDone([this] { Base4PhaseSkeletonKingMonsterSkill::UseSkill(); });
  skeletonKingMovementSkill->UseSkill();
}

void SkeletonKingWingSlash::ChargingPhase() {
  Base4PhaseSkeletonKingMonsterSkill::ChargingPhase();
  ShowChargingVFX();
  Announce(AOEIndicatorType::LONG, radius, length);
  SkeletonKing().AnimatorControl().PlayWingSlashChargeStart();
}

void SkeletonKingWingSlash::EnterSkillPhase() {
  Base4PhaseSkeletonKingMonsterSkill::EnterSkillPhase();
  SkeletonKing().AnimatorControl().PlayWingSlashAtk();
  // The effect waits on its own clock and doesn't decide when the projectile leaves.
  StartRoutine(ShowSlash());
}

Routine SkeletonKingWingSlash::ShowSlash() {
  co_await Seconds(delayShowWingSlashVFX);
  Show(wingSlashVFX, true);
}

void SkeletonKingWingSlash::CastAttackPhase() {
  if (SoundManager::instance) SoundManager::instance->PlayHeavyStrike();
  PrefabPoolSpawner* pools = PrefabPoolSpawner::instance.Get();
  if (!pools) return;
  // Registered before each spawn, so the pool knows the prefab from the first cast on.
  pools->RegisterPrefab(slashPrefab, 1);
  ArrowAttackBox* slash = pools->Spawn(slashPrefab, slashTransform->Position(), node->Rotation());
  // A pooled slash may have flown before, so its damage, impact effect, speed and reach are set
  // afresh after each spawn.
  slash->SetData(rateDmg, monster.Get(), nullptr);
  slash->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  slash->SetMove(projectileSpeed);
  slash->SetMaxDistanceMove(maxProjectileDistance);
}

}  // namespace Varnholt
