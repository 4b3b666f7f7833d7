/*
 * Flies an arrow that jumps between enemies. A hit goes on record first, then the nearest enemy in
 * reach that isn't on record becomes the next target, and the arrow turns to it at once or, when
 * it chases, a little on each frame. It returns to its pool once maxNumJump have been hit or
 * nobody is left. SetData must come before the flight, and OnDisable wipes the record so that a
 * pooled arrow can hit the same enemies next time.
 */
#include "game/heroes/kits/lunar/ricochet_arrow_attack_box.h"

#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/data/heroes/skill_data.h"

namespace Varnholt {

constexpr float searchRadius = 20;  // metres

void RicochetArrowAttackBox::SetData(const SkillData& skillData, BaseCharacterController& character, bool chase) {
  SetData(skillData.rateDamage, &character, nullptr);
  // Counts hits, the first included: with 3, the arrow hops on after the first and second hit and
  // ends at the third.
  maxNumJump = skillData.minTarget;
  chaseTarget = chase;
  target = character.TargetAttack();
  rotateSpeed = rotateStartSpeed;
}

void RicochetArrowAttackBox::OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) {
  if (!canMove || HasHit(dmgAble)) return;
  ArrowAttackBox::OnHitTarget(dmgAble, contactPoint, isSkill);
  // Must come before the search, or the one just struck could be the nearest again.
  listAttackedTargets.push_back(&dmgAble);
  if (onHit) onHit(dmgAble.Transform(), node->Position());
  target = int(listAttackedTargets.size()) < maxNumJump ? GetNearestTarget() : nullptr;
  if (!target) return ReturnToPool();
  if (!chaseTarget) TurnToTarget(180);
}

// ---- whom it flies to

bool RicochetArrowAttackBox::HasHit(const IDamageable& dmgAble) const {
  return std::ranges::any_of(listAttackedTargets, [&](const Ref<IDamageable>& hit) { return hit == &dmgAble; });
}

bool RicochetArrowAttackBox::MayHopTo(const Collider& volume) const {
  const auto* dmgAble = volume.Get<IDamageable>();
  return dmgAble && !dmgAble->IsDead() && !HasHit(*dmgAble) && owner->CheckCanAttackCharacter(*volume.node);
}

IDamageable* RicochetArrowAttackBox::GetNearestTarget() {
  rotateSpeed = rotateStartSpeed;
  if (!owner) return nullptr;
  const bool isAroundSquad = chaseTarget && BattleController::instance;
  // A chasing arrow looks around the squad but still takes the enemy nearest to itself, so one 25
  // metres from the arrow counts if it is within 20 of the squad's centre.
  const Vec3 center = isAroundSquad ? BattleController::instance->GetHeroesCenterPoint() : node->Position();
  Collider* nearest = nullptr;
  float least = std::numeric_limits<float>::max();
  for (Collider* volume : OverlapSphere(center, searchRadius, owner->characterAttackLogic->targetLayerMask)) {
    const float distance = LengthSquared(volume->node->Position() - node->Position());
    if (distance < least && MayHopTo(*volume)) nearest = volume, least = distance;
  }
  return nearest ? nearest->Get<IDamageable>() : nullptr;
}

// ---- its flight

void RicochetArrowAttackBox::OnFrame() {
  if (chaseTarget && canMove && !Chase()) return ReturnToPool();
  ArrowAttackBox::OnFrame();
}

bool RicochetArrowAttackBox::Chase() {
  if (!target || target->IsDead()) target = GetNearestTarget();
  if (!target) return false;
  // From 90 with a growth of 60, a frame of 0.02 s gives 91.2 degrees per second and a turn of
  // about 1.8.
  rotateSpeed += rotateAcceleration * Time::Frame();
  TurnToTarget(rotateSpeed * Time::Frame());
  return true;
}

void RicochetArrowAttackBox::TurnToTarget(float degreesAtMost) {
  const Vec3 way = Flat(target->Position() - node->Position());
  // A target straight above or below gives no flat direction, so the arrow keeps its heading.
  if (Normalized(way) != Vec3(0)) node->SetRotation(TurnToward(node->Rotation(), LookRotation(way), degreesAtMost));
}

void RicochetArrowAttackBox::ReturnToPool() { PrefabPoolSpawner::instance->Despawn(this); }

void RicochetArrowAttackBox::OnDisable() {
  ArrowAttackBox::OnDisable();
  canMove = false;
  listAttackedTargets.clear();
  onHit = nullptr;
}

}  // namespace Varnholt
