/*
 * Fires piercing shots from a pool, one per cast or, while isFreeToUse is set, a timed series.
 * Show plays the aim and then takes one of the two branches, which both lead to EndCast. OnDeath
 * reads isShootingOn to tell a series, which it stops, from a single shot, which it lets finish.
 */
#include "game/heroes/kits/gun_master/gun_master_skill2.h"

#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/heroes/kits/gun_master/gun_master_hero_controller.h"

namespace Varnholt {

constexpr int shotsAtOnce = 2;

void GunMasterSkill2::OnStart() {
  if (PrefabPoolSpawner::instance) PrefabPoolSpawner::instance->RegisterPrefab(prefabPiercingShot, shotsAtOnce);
}

void GunMasterSkill2::OnDeath() {
  if (isShootingOn) BreakOff();
}

Routine GunMasterSkill2::Show() {
  BaseHeroController& hero = *baseHeroOwner;
  // A series that was broken off never cleared the flag. Left set, it would make a death during a
  // later single shot stop that shot.
  isShootingOn = false;
  hero.SetIsAttacking(true);
  hero.PlaySkillAnim(skillData->skillName);
  co_await Seconds(timeEnableChargeVFX);
  if (!hero.IsDead()) ShowAnew(*buildUpVFX);
  co_await Seconds(timeAim);

  if (isFreeToUse) {
    co_await ShootOn();
  } else {
    if (!hero.IsDead()) hero.SetTrigger("Shoot");
    co_await Seconds(timeEnableAttackCollider);
    SpawnPiercingShot();
    hero.SetIsAttacking(false);
    co_await Seconds(timeEndSkillAfterFrameAttack);
  }
  EndCast();
}

/// Counts what each step is meant to take, so that the number of shots is always the same.
Routine GunMasterSkill2::ShootOn() {
  BaseHeroController& hero = *baseHeroOwner;
  isShootingOn = true;
  hero.SetTrigger("Shoot_Loop");
  // The limit is checked only before a pass, so a pass once begun is completed. With timeFreeUse
  // 4.5 and passes of 1 second, shots start at 0, 1, 2, 3 and 4: five in all.
  for (float counter = 0; counter < timeFreeUse;) {
    hero.ChooseTargetAttack(attackType);
    // Aims anew for each shot; without a target he keeps his facing and still fires.
    if (hero.HasTarget()) hero.LookAt(GetCharacterAttackLogic().GetTargetAttackPosition());
    co_await Seconds(timeEnableAttackCollider);
    SpawnPiercingShot();
    co_await Seconds(timeEndSkillAfterFrameAttack);
    counter += timeEndSkillAfterFrameAttack + timeEnableAttackCollider;
    co_await Seconds(piercingAllInterval);
    counter += piercingAllInterval;
  }
  hero.SetTrigger("Shoot_Loop_End");
  hero.SetIsAttacking(false);
  isShootingOn = false;
}

void GunMasterSkill2::SpawnPiercingShot() {
  ArrowAttackBox* shot =
      PrefabPoolSpawner::instance->Spawn(prefabPiercingShot, GunMaster().GunSkill2Position(), node->Rotation());
  // Set on every spawn, since a pooled shot may still carry the values of its last use.
  shot->node->SetLocalScale(scale);
  shot->SetData(skillData->rateDamage, baseHeroOwner.Get(), attackData);
  shot->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  shot->SetMove(skillData->damageProjectileSpeed);
  shot->SetMaxDistanceMove(skillData->ConvertProjectileRange());
  shot->hasKnockedBackAfterDeath = true;
  ShakeCamera();
}

}  // namespace Varnholt
