/*
 * Takes a fire ball from its flight to its bursts. A jumping ball leaves the base class's flight
 * at its first burst; from then on the JumpToTarget coroutine moves it in arcs, bursts it at each
 * landing and destroys it after the last. The original ball also spawns two more that start
 * leaping at once and are marked so that they don't split again.
 */
#include "game/heroes/kits/ariel/fire_ball_attack_able.h"

#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/combat/attacks/area_attack_dmg.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/kits/ariel/ariel_fire_ball_skill.h"
#include "game/heroes/kits/ariel/ariel_hero_controller.h"

namespace Varnholt {

constexpr int splitInto = 2;

void FireBallAttackAble::SetMaxDistanceMove(float distance) {
  if (isJumpingBall) speed = mythicSpeed;
  BlastAttackBox::SetMaxDistanceMove(distance);
}

void FireBallAttackAble::OnFrame() {
  // Once it leaps, the coroutine sets the position, and the base class's movement would pull
  // against it.
  if (!hasTriggerJump) BlastAttackBox::OnFrame();
}

void FireBallAttackAble::OnHitTarget(IDamageable&, Vec3, bool) {
  // Touching several bodies still makes one burst.
  if (!std::exchange(hasExplored, true)) Explore();
}

void FireBallAttackAble::Explore() {
  if (!isJumpingBall) {
    BlastAttackBox::Explore();
    return CauseDmg();
  }
  CauseDmg();
  VFXPoolManager::SpawnVFXSafe(disappearVFX, node->Position());
  // A ball that is already leaping bursts here but doesn't start a second series of leaps.
  if (hasTriggerJump) return;
  Jump(NextGoal(), duration);
  if (isOriginBall) Split();
}

// ---- its bursts

void FireBallAttackAble::CauseDmg() {
  BurnGround();
  Blast(atkRadius);
}

void FireBallAttackAble::BurnGround() {
  const auto* ariel = dynamic_cast<ArielHeroController*>(owner.Get());
  // leavesNoArea keeps skill null, which ends the method before any ground burns.
  const ArielFireBallSkill* skill = ariel && !leavesNoArea ? ariel->GetFireBallSkill() : nullptr;
  if (!skill || !(skill->skillData->isAddAreaAttack || isJumpingBall)) return;
  const SkillData& data = *skill->skillData;
  AreaAttackDmg* area = Copy(areaAttackDmg, node->Position(), Quat(1, 0, 0, 0), BaseHeroSkill::EnvironmentRoot());
  area->SetData(data.areaRateDmgAttack, owner.Get(), impactVfxPrefab, data.areaTimeAttack, data.areaTimeAttackInterval,
                data.areaAttackRange);
}

void FireBallAttackAble::DisableAreaAttack() {
  leavesNoArea = true;
  VFXPoolManager::SpawnVFXSafe(explosionVFX, node->Position());
}

// ---- its leaps

void FireBallAttackAble::Split() {
  const auto* ariel = dynamic_cast<ArielHeroController*>(owner.Get());
  ArielFireBallSkill* skill = ariel ? ariel->GetFireBallSkill() : nullptr;
  for (int i = 0; skill && i < splitInto; ++i) {
    FireBallAttackAble& ball = *skill->SpawnFireBall();
    ball.node->SetPosition(node->Position());
    ball.isOriginBall = false;
    ball.Jump(ball.RandomGoal(), duration);
  }
}

IDamageable* FireBallAttackAble::GetNearestTarget() {
  if (!owner) return nullptr;
  IDamageable* nearest = nullptr;
  float least = endless;
  for (Collider* body : OverlapSphere(node->Position(), scanRadius, owner->characterAttackLogic->targetLayerMask)) {
    auto* target = body->Get<IDamageable>();
    if (!target || target->IsDead() || std::ranges::count(listAttackedTargets, target)) continue;
    const float distance = glm::distance(target->Position(), node->Position());
    if (distance < least) least = distance, nearest = target;
  }
  // Noted when chosen, not when hit: an enemy caught only by a blast isn't on the list and can
  // still be a later goal.
  if (nearest) listAttackedTargets.push_back(nearest);
  return nearest;
}

Vec3 FireBallAttackAble::NextGoal() {
  const IDamageable* target = GetNearestTarget();
  return target ? target->Position() : RandomGoal();
}

Vec3 FireBallAttackAble::RandomGoal() const {
  const Vec3 middle = (ownerTransform ? *ownerTransform : *node).Position();
  // Flattening a unit vector shortens it, so goals fall anywhere within scanRadius and not just on
  // its edge.
  return middle + Flat(Normalized(engineRandom.InBall())) * scanRadius;
}

void FireBallAttackAble::Jump(Vec3 end, float time) {
  hasTriggerJump = hasExplored = true;  // whoever it touches on its way doesn't count
  StopAutoDestroy();
  StartRoutine(JumpToTarget(node->Position(), end, time));
}

Routine FireBallAttackAble::JumpToTarget(Vec3 start, Vec3 end, float time) {
  // The count goes up before the body runs. With numJump at 3 there are three leaps, and the check
  // below looks for a new goal after the first and second only, so no enemy is noted for a leap
  // that never comes.
  while (currNumJump++ < numJump) {
    const Vec3 top = (start + end) * 0.5f + up * jumpHeight;
    for (float elapsed = 0; elapsed < time; elapsed += Time::Frame()) {
      const float t = elapsed / time;
      // A quadratic Bezier curve, which top pulls upwards without being reached: on level ground a
      // jumpHeight of 5 lifts the ball 2.5 at t = 0.5.
      node->SetPosition((1 - t) * (1 - t) * start + 2 * t * (1 - t) * top + t * t * end);
      co_await NextFrame();
    }
    // The loop ends before t reaches 1, so this puts the burst exactly on the goal.
    node->SetPosition(end);
    CauseDmg();
    start = end;
    if (currNumJump < numJump) end = NextGoal();
    time = duration;
  }
  Destroy(node);
}

}  // namespace Varnholt
