/*
 * Runs the gun master's shots, his drones and the ending of his casts. An attack starts one
 * routine for its sound and one for each bullet, each with its own delay; a bullet that leaves may
 * also call the drones, and one marked as last ends the attack. Pistol bullets and those of the
 * mythic barrage share Fire, which takes them from a pool and sets them up. Death, victory, defeat
 * and a change of stage all go through EndCasts before the base class acts.
 */
#include "game/heroes/kits/gun_master/gun_master_hero_controller.h"

#include "engine/input/keys.h"
#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "engine/scenes/scenes.h"
#include "engine/time/clock.h"
#include "game/combat/character/character_animator_control.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/kits/gun_master/gun_master_skill.h"
#include "game/heroes/kits/gun_master/gun_master_skill1_particle.h"
#include "game/heroes/kits/gun_master/gun_master_uav_attacker.h"
#include "game/heroes/kits/gun_master/guns_master_attack_logic.h"
#include "game/heroes/skills/hero_ability_configs.h"

namespace Varnholt {

constexpr int leftGun = 0, rightGun = 1;
constexpr int bulletsAtOnce = 6, fanBulletsAtOnce = 40;
constexpr float burstRadius = 1, burstTime = 3;  // metres around each pellet's strike; seconds
constexpr float nextDroneFurther = 0.5f;         // or they would fly inside one another
constexpr float dronesAppearWithin = 2;          // metres

GunsMasterAttackLogic& GunMasterHeroController::GetGunsMasterAttackLogic() const {
  return dynamic_cast<GunsMasterAttackLogic&>(*characterAttackLogic);
}

void GunMasterHeroController::OnStart() {
  BaseHeroController::OnStart();
  if (!PrefabPoolSpawner::instance) return;
  // Fire spawns both of these from the pool: the pistol bullet, and the mythic barrage's, which
  // gets the larger count.
  PrefabPoolSpawner::instance->RegisterPrefab(normalBullet, bulletsAtOnce);
  PrefabPoolSpawner::instance->RegisterPrefab(skill1PrefabMythic, fanBulletsAtOnce);
}

void GunMasterHeroController::OnFrame() {
  BaseHeroController::OnFrame();
  // It may run far below zero; readiness is tested as zero or less, so no clamp is needed.
  if (isUnlockRedButtonSkill) currentCooldownRedButtonSkill -= Time::Frame();
  if (WasKeyPressed(Key::F1)) UseWildFireSkill();
  if (WasKeyPressed(Key::U)) ManualUseUltimate();
  // The key goes straight to the spawn, past the unlock, the cooldown and the roll in
  // CheckRedButtonSkill.
  if (WasKeyPressed(Key::R)) SpawnUavRedButtonSkill();
}

// ---- his pistols

void GunMasterHeroController::ProcessLogicNormalAttack() {
  if (isCancelAllActionByMove) return;
  const GunsMasterAttackLogic& logic = GetGunsMasterAttackLogic();
  // The sound goes with the first bullet, so it needs the time of whichever attack is chosen
  // below.
  StartRoutine(SoundShot(logic.maxTarget <= 1 ? logic.timeAttackFrame : timeUpgradeAttackFrame1));
  // `maxTarget` decides the attack. Up to 1 is a single shot from the gun the animation shows, or
  // the right one if there is no such control. 2 fires left, then right; 3 and 4 each add another
  // shot from the right.
  if (logic.maxTarget <= 1) {
    auto* control = dynamic_cast<CharacterAnimatorControl*>(characterVisual->animatorControl.Get());
    return Shoot(logic.timeAttackFrame, control ? control->IndexAttackAnim() : rightGun, 1);
  }
  // Not the last, or the attack would end while the other bullets still wait for their time.
  Shoot(timeUpgradeAttackFrame1, leftGun, 1, false);
  Shoot(timeUpgradeAttackFrame2, rightGun, extraAttackRateDmg);
  if (logic.maxTarget >= 3) Shoot(timeUpgradeAttackFrame3, rightGun, extraAttackRateDmg);
  if (logic.maxTarget >= 4) Shoot(timeUpgradeAttackFrame4, rightGun, extraAttackRateDmg);
}

/// Once for all bullets of an attack.
Routine GunMasterHeroController::SoundShot(float time) {
  co_await Seconds(time);
  if (SoundManager::instance) SoundManager::instance->PlayBowAttack();
}

void GunMasterHeroController::Shoot(float time, int indexAttackAnim, float rateDmg, bool isLast) {
  StartRoutine(IESpawnNormalBullet(time, indexAttackAnim, rateDmg, isLast));
}

Routine GunMasterHeroController::IESpawnNormalBullet(float time, int indexAttackAnim, float rateDmg, bool isLast) {
  co_await Seconds(time);
  const Node& gun = indexAttackAnim == leftGun ? *gunLeft : *gunRight;
  // Taken after the wait, so a target that moved or vanished meanwhile is accounted for. It turns
  // only the muzzle flash; the bullet flies along his own rotation.
  const Vec3 aim = HasTarget() ? characterAttackLogic->DirectionToTarget() : node->Forward();
  VFXPoolManager::SpawnVFXSafe(muzzleNormalAttack, gun.Position(), LookRotation(aim));
  Fire(normalBullet, gun, node->Rotation(), rateDmg, nullptr);
  // Each bullet rolls, so an attack of four shots has up to four chances. A spawn restarts the
  // cooldown, which then holds back the shots after it.
  CheckRedButtonSkill();
  if (isLast) characterAttackLogic->EndAttack();
}

void GunMasterHeroController::Fire(const Ref<ArrowAttackBox>& prefab, const Node& gun, Quat rotation, float rateDmg,
                                   const Ref<AttackData>& data) {
  // A bullet from the pool may have flown before, so damage, owner, effects, speed and range are
  // all set again for each shot.
  ArrowAttackBox* bullet = PrefabPoolSpawner::instance->Spawn(prefab, gun.Position(), rotation);
  const HeroAttackLogic& logic = *GetHeroAttackLogic();
  bullet->SetData(rateDmg, this, data);
  bullet->SetImpactVFX(logic.impactVfxPrefab, logic.critImpactVfxPrefab);
  bullet->SetMove(characterStasController->generalConfig.attackProjectileSpeed);
  // The range is that of the normal attack, for the mythic barrage's bullets too.
  bullet->SetMaxDistanceMove(heroSkillConfig->normalAttack.ConvertProjectileRange());
}

// ---- shotgun barrage

void GunMasterHeroController::SpawnSkill1Particle(float skillDataRateDamage, int bonusNumBullet) {
  // It hangs under the environment root, not under him, so a burst once fired does not move or
  // turn with him.
  GunMasterSkill1Particle* burst =
      Copy(skill1VFXPrefab, gunSkill1Transform->Position(), node->Rotation(), BaseHeroSkill::EnvironmentRoot());
  burst->SetOwner(*this, burstRadius, skillDataRateDamage, burstTime);
  burst->AddNumBullet(bonusNumBullet);
}

const Node& GunMasterHeroController::Barrel(int pos) const {
  // A `pos` that counts up changes barrels with each shot: 0 and 2 use the third transform, 1 and
  // 3 the second.
  return pos % 2 == 1 ? *gunSkill1Transform2 : *gunSkill1Transform3;
}

// Takes the same `pos` as the shot, so that flash and bullet come from one barrel.
void GunMasterHeroController::ShowMuzzleFlash(int pos) const {
  VFXPoolManager::SpawnVFXSafe(muzzleNormalAttack, Barrel(pos).Position(), node->Rotation());
}

void GunMasterHeroController::SpawnSkill1ParticleMythic(float skillDataRateDamage, const Ref<AttackData>& data,
                                                        Quat offset, int pos) {
  // The offset is applied within his own rotation: a bullet set 15 degrees aside stays 15 degrees
  // off his facing wherever he looks.
  Fire(skill1PrefabMythic, Barrel(pos), node->Rotation() * offset, skillDataRateDamage, data);
}

// ---- his drones

void GunMasterHeroController::CheckAndUnlockAbilitySkill() {
  BaseHeroController::CheckAndUnlockAbilitySkill();
  // Without a row for the ability the drones stay as they were, locked if never learned.
  if (const auto* row = AbilityRow(gunMasterRedButtonSkillConfig->listGunMasterRedButtonSkillLevel))
    LearnRedButton(*row);
}

void GunMasterHeroController::LearnRedButton(const GunMasterRedButtonSkillLevel& row) {
  isUnlockRedButtonSkill = true;
  // Ready at once: the next bullet that wins the roll brings the drones. The other values are read
  // at each spawn, so drones already out are not told of a new row.
  currentCooldownRedButtonSkill = 0;
  amountUav = row.amount;
  cooldownRedButtonSkill = row.cooldown;
  rateActiveRedButtonSkill = row.rateActive;
  timeAliveRedButtonSkill = row.timeAlive;
  aspRedButtonSkill = row.asp;
  rateDmgRedButtonSkill = row.rateDmg;
  speedMoveRedButtonSkill = row.speedMove;
  speedFollowRedButtonSkill = row.speedFollow;
  rangeAoeExploreRedButtonSkill = row.rangeAoeExplore;
  rateDmgExploreRedButtonSkill = row.rateDmgExplore;
  distanceToFollow = row.distanceToFollow;
}

void GunMasterHeroController::CheckRedButtonSkill() {
  // The roll comes last and is made only when the drones are unlocked and ready.
  if (isUnlockRedButtonSkill && currentCooldownRedButtonSkill <= 0 && engineRandom.Chance(rateActiveRedButtonSkill))
    SpawnUavRedButtonSkill();
}

void GunMasterHeroController::SpawnUavRedButtonSkill() {
  // Set here and not in CheckRedButtonSkill, so drones called by the key restart the cooldown as
  // well.
  currentCooldownRedButtonSkill = cooldownRedButtonSkill;
  // Each drone follows from further off: with a distance of 2, three drones keep 2, 3 and 4. Their
  // starting points are random ones near him.
  for (int i = 0; i < amountUav; ++i) {
    GunMasterUavAttacker* drone = Copy(uavAttacker, GetRandomPointOnNavMesh(dronesAppearWithin), Quat(1, 0, 0, 0),
                                       BaseHeroSkill::EnvironmentRoot());
    drone->SetData(*this, aspRedButtonSkill, speedMoveRedButtonSkill, speedFollowRedButtonSkill,
                   timeAliveRedButtonSkill, characterStasController->generalConfig.range, rateDmgRedButtonSkill,
                   rangeAoeExploreRedButtonSkill, rateDmgExploreRedButtonSkill,
                   distanceToFollow * (1 + nextDroneFurther * float(i)));
  }
}

// ---- what ends his casts

void GunMasterHeroController::EndCasts(void (GunMasterSkill::*end)()) {
  // Once he is dead his casts have been ended, and a later victory or change of stage must not set
  // the trigger again. Only this method returns; the callers still do the rest of their work.
  if (isDead) return;
  // `end` is the method to call on each cast, OnDeath when he dies and BreakOff otherwise. Skills
  // that are not a GunMasterSkill are passed over.
  for (const Ref<BaseHeroSkill>& skill : GetListSkill())
    if (auto* cast = dynamic_cast<GunMasterSkill*>(skill.Get())) (cast->*end)();
  SetIsAttacking(false);
  SetTrigger("EndUltimate");
}

void GunMasterHeroController::Dead(DeathType deathType) {
  // Must come before the base call: EndCasts does nothing once `isDead` is set.
  EndCasts(&GunMasterSkill::OnDeath);
  BaseHeroController::Dead(deathType);
}

void GunMasterHeroController::Victory() {
  EndCasts(&GunMasterSkill::BreakOff);
  BaseHeroController::Victory();
}

void GunMasterHeroController::Lose() {
  EndCasts(&GunMasterSkill::BreakOff);
  BaseHeroController::Lose();
}

void GunMasterHeroController::UnloadStuffWhenChangeStage() {
  EndCasts(&GunMasterSkill::BreakOff);
  // The drones hang under the environment root and would outlast the stage. The test of the owner
  // spares those of another gun master, and the loop runs even if he is dead.
  for (const auto& drone : FindAll<GunMasterUavAttacker>())
    if (drone->owner == this) Destroy(drone->node);
  BaseHeroController::UnloadStuffWhenChangeStage();
}

}  // namespace Varnholt
