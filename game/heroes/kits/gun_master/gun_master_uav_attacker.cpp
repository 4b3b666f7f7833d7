/*
 * Runs a drone through two phases: following its owner while shooting, and then its end. SetData
 * arms the attack and schedules AutoDestroy. From then on OnFrame times the shots and OnLate keeps
 * the drone near the hero, except while a shot is being prepared. AutoDestroy stops the following
 * and leads, directly or by way of a dive, to CauseDmg, which deals the blast and removes the
 * node.
 */
#include "game/heroes/kits/gun_master/gun_master_uav_attacker.h"

#include "engine/animation/animator.h"
#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/heroes/kits/gun_master/gun_master_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

constexpr float diveEndsWithin = 0.01f;  // metres

void GunMasterUavAttacker::SetData(GunMasterHeroController& attacker, float secondsBetweenShots, float speed,
                                   float speedFollow, float time, float range, float rateDmg, float explosionRange,
                                   float rateDmgAoe, float rangeFollow) {
  owner = &attacker;
  asp = secondsBetweenShots;
  moveSpeed = speed;
  moveSpeedAttack = speedFollow;
  rangeAttack = range;
  dmg = rateDmg;
  rangeAoe = explosionRange;
  dmgAoe = rateDmgAoe;
  distanceToFollow = rangeFollow;
  // Zero lets the next OnFrame try a shot at once.
  attackCooldown = 0;
  canAttack = true;
  // AutoDestroy is called by name, so a new name has to be changed here and in the header's
  // METHODS list too.
  After("AutoDestroy", time);
}

void GunMasterUavAttacker::OnStart() { node->SetForward(-forward); }

void GunMasterUavAttacker::OnFrame() {
  if (canAttack && !owner) return Destroy(node);  // he has left the squad
  if (!canAttack) return;
  attackCooldown -= Time::Frame();
  if (attackCooldown > 0) return;
  CastNormalAttack();
  // Also applies when nobody was found, so the search runs once per asp seconds, not in each
  // frame. After a real shot ShowDmg sets it again: with asp 1 and timeShoot 0.2, the next aim
  // comes about 1.2 seconds after this one.
  attackCooldown = asp;
}

void GunMasterUavAttacker::OnLate() {
  if (isAttacking || islastFace || !owner) return;
  const Vec3 place = node->Position(), hero = owner->Position();
  if (glm::distance(place, hero) <= distanceToFollow) return;
  // The point on the line from hero to drone at exactly the allowed distance. With the hero at 0,
  // the drone at 4 and a limit of 1.5, it is 1.5; at speed 5 a frame of 0.02 seconds moves the
  // drone to 3.9.
  const Vec3 closest = hero + Normalized(place - hero) * distanceToFollow;
  node->SetPosition(MoveToward(place, closest, moveSpeed * Time::Frame()));
  LookAt(hero);
}

void GunMasterUavAttacker::LookAt(Vec3 place) {
  // A place straight above or below leaves no flat direction, so the drone keeps its facing.
  if (const Vec3 direction = Flat(place - node->Position()); direction != Vec3(0)) node->SetForward(direction);
}

// ---- its shots

void GunMasterUavAttacker::CastNormalAttack() {
  // The exchange sets the flag and returns its old value, so a call during a pending shot starts
  // no second routine.
  if (!std::exchange(isAttacking, true)) StartRoutine(ShowDmg());
}

Routine GunMasterUavAttacker::ShowDmg() {
  if (IDamageable* target = FindTarget()) {
    const float speed = owner->characterStasController->generalConfig.attackProjectileSpeed;
    // Copied before the wait, after which the target may be gone. The bullet flies to where the
    // target stood at the aim.
    const Vec3 place = target->Position();
    if (animator) animator->SetTrigger("shoot");
    LookAt(place);
    co_await Seconds(timeShoot);
    // The owner can vanish during the wait, and SpawnDmg needs him.
    if (owner) SpawnDmg(dmg, speed, place);
    attackCooldown = asp;
  }
  isAttacking = false;
}

IDamageable* GunMasterUavAttacker::FindTarget() const {
  // Takes the first body that passes, in the order of the search; no distances are compared.
  for (Collider* body : OverlapSphere(node->Position(), rangeAttack, targetLayerMask))
    if (CheckCanAttackCharacter(*body->node)) return body->Get<IDamageable>();
  return nullptr;
}

bool GunMasterUavAttacker::CheckCanAttackCharacter(Node& other) const {
  auto* target = other.Get<IDamageable>();
  // The target must carry targetTag, must not be the drone itself, and must differ from the drone
  // in tag.
  return target && other.tag == targetTag && target->Transform() != node && CanAttackThis(*target);
}

bool GunMasterUavAttacker::CanAttackThis(const IDamageable& attacker) const {
  return attacker.Transform() && attacker.Transform()->tag != node->tag;
}

void GunMasterUavAttacker::SpawnDmg(float rateDmg, float speed, Vec3 targetPos) {
  const Vec3 muzzle = spawnBulletPoint->Position(), direction = targetPos - muzzle;
  ArrowAttackBox* bullet = PrefabPoolSpawner::instance->Spawn(prefab, muzzle, LookRotation(direction));
  bullet->SetData(rateDmg, owner.Get(), nullptr);
  bullet->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  bullet->MoveToTarget(direction, speed);
  // The flight range is that of the hero's skill1; rangeAttack only limits the search for a
  // target.
  bullet->SetMaxDistanceMove(owner->skill1->skillData->ConvertProjectileRange());
}

// ---- its end

void GunMasterUavAttacker::AutoDestroy() {
  // Set before the dive, or OnLate would pull the drone back towards the hero.
  islastFace = true;
  IDamageable* target = owner ? owner->TargetAttack() : nullptr;
  // With nobody alive to dive at, it explodes where it is.
  if (!target || target->IsDead()) return CauseDmg();
  if (animator) animator->SetTrigger("dive");
  // The position is passed by value, so the dive ends where the target stood when it began.
  StartRoutine(MoveTo(target->Position(), moveSpeedAttack, &GunMasterUavAttacker::CauseDmg));
}

Routine GunMasterUavAttacker::MoveTo(Vec3 targetPos, float speed, void (GunMasterUavAttacker::*onMoveDone)()) {
  while (glm::distance(node->Position(), targetPos) > diveEndsWithin) {
    node->SetPosition(MoveToward(node->Position(), targetPos, speed * Time::Frame()));
    LookAt(targetPos);
    co_await NextFrame();
  }
  (this->*onMoveDone)();
}

void GunMasterUavAttacker::CauseDmg() {
  const Vec3 place = node->Position();
  VFXPoolManager::SpawnVFXSafe(explosionVFX, place);
  // Without an owner there is nobody to compute damage for, so the loop gets an empty list and
  // only the effect and the removal remain.
  for (Collider* body : owner ? OverlapSphere(place, rangeAoe) : Found<Collider*>()) {
    auto* victim = body->Get<IDamageable>();
    if (!victim || !owner->CheckCanAttackCharacter(*body->node)) continue;
    const Vec3 struck = victim->Position();
    bool isCrit = false;
    const float damage = owner->GetFinalDamage(dmgAoe, true, isCrit);
    victim->CheckTakeDamage(damage, true, isCrit, owner.Get());
    ShowImpactVFX(struck);
    owner->characterAttackLogic->OnAttackOtherCharacter();
  }
  Destroy(node);
}

void GunMasterUavAttacker::ShowImpactVFX(Vec3 position) const {
  VFXPoolManager::SpawnVFXSafe(impactVfxPrefab, position, node->Rotation());
}

}  // namespace Varnholt
