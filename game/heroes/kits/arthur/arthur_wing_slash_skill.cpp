/*
 * Launches slash projectiles from the prefab pool partway through a cast animation. UseSkill runs
 * the shared skill code and then starts the Show routine, which waits for the clip's strike, calls
 * SpawnSlash for one holder or for three, and hands the rest of the clip to Finish. The signature
 * flag is read at each spawn, so either prefab may be needed and OnStart registers both.
 */
#include "game/heroes/kits/arthur/arthur_wing_slash_skill.h"

#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr int slashesAtOnce = 3;

void ArthurWingSlashSkill::OnStart() {
  if (!PrefabPoolSpawner::instance) return;
  PrefabPoolSpawner::instance->RegisterPrefab(slashPrefab, slashesAtOnce);
  PrefabPoolSpawner::instance->RegisterPrefab(slashPrefabUpgrade, slashesAtOnce);
}

void ArthurWingSlashSkill::UseSkill() {
  ArthurSkill::UseSkill();
  StartRoutine(Show());
}

Routine ArthurWingSlashSkill::Show() {
  const float length = baseHeroOwner->PlaySkillAnim(isFreeToUse ? anim_wingslash_fast : skillData->skillName);
  // The wait must belong to the clip chosen above: the fast clip has a strike time of its own.
  const float wait = isFreeToUse ? timeEnableAttackColliderFast : timeEnableAttackCollider;
  co_await Seconds(wait);

  if (SoundManager::instance) SoundManager::instance->PlayWingSlash();
  SpawnSlash(*slashTransform);
  if (isUnlockedMythicLevel) {
    SpawnSlash(*slashTransform2);
    SpawnSlash(*slashTransform3);
  }
  // He stops counting as attacking at the launch, not at the end of the clip. With a clip of 1.2 s
  // and a wait of 0.4 s, Finish still gets 0.8 s.
  baseHeroOwner->SetIsAttacking(false);
  co_await Finish(length - wait);
}

void ArthurWingSlashSkill::SpawnSlash(const Node& holder) {
  ArrowAttackBox* slash = PrefabPoolSpawner::instance->Spawn(hasUnlockSignature ? slashPrefabUpgrade : slashPrefab,
                                                             holder.Position(), holder.Rotation());
  // A pooled slash may have flown before, so damage, effects, speed and range are set afresh on
  // each spawn.
  slash->SetData(skillData->rateDamage, baseHeroOwner.Get(), nullptr);
  slash->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  slash->SetMove(skillData->damageProjectileSpeed);
  slash->SetMaxDistanceMove(hasUnlockSignature ? signatureProjectileRange : projectileRange);
  slash->hasKnockedBackAfterDeath = true;
}

void ArthurWingSlashSkill::ShowCastVfx() {
  const Vec3 place = castParent->Position();
  VFXPoolManager::SpawnVFXSafe(castVfxCirclePrefab, place, node->Rotation());
  const Ref<Node>& cast = hasUnlockSignature ? castSignatureVfxPrefab : castVfxPrefab;
  VFXPoolManager::SpawnVFXSafe(cast, place, node->Rotation());
  if (!isUnlockedMythicLevel) return;
  VFXPoolManager::SpawnVFXSafe(cast, place, slashTransform2->Rotation());
  VFXPoolManager::SpawnVFXSafe(cast, place, slashTransform3->Rotation());
}

}  // namespace Varnholt
