/*
 * Runs a flame that shoots fire balls on its owner's behalf until its time is up. OnFrame counts
 * the cooldown down and starts Attack, a coroutine that gathers the bodies in range and shoots
 * once or, for the mythic flame, several times. isAttacking spans that coroutine: it blocks a
 * second one and holds the mythic flame still, which OnLate otherwise moves after the owner. Speed
 * and range of each shot come from the owner's first skill.
 */
#include "game/heroes/kits/ariel/holy_flame_attacker.h"

#include "engine/animation/animator.h"
#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/heroes/kits/ariel/ariel_hero_controller.h"
#include "game/heroes/kits/ariel/fire_ball_attack_able.h"
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

constexpr float widestMiss = 30;  // degrees

void HolyFlameAttacker::SetData(ArielHeroController& attacker, float speed, float time, float range, float rateDmg,
                                bool followHero) {
  owner = &attacker;
  asp = speed;
  rangeAttack = range;
  dmg = rateDmg;
  attackCooldown = 0;
  canAttack = true;
  isMythic = followHero;
  After("AutoDestroy", time);
}

void HolyFlameAttacker::AutoDestroy() { Destroy(node); }

void HolyFlameAttacker::OnStart() { node->SetForward(-forward); }

void HolyFlameAttacker::OnFrame() {
  if (!canAttack) return;
  if (!owner) return AutoDestroy();
  attackCooldown -= Time::Frame();
  if (attackCooldown > 0) return;
  CastNormalAttack(1);
  // This is the pause when nobody is found. A completed attack sets it again at its end, so the
  // full pause follows the last shot.
  attackCooldown = asp;
}

void HolyFlameAttacker::OnLate() {
  if (!isMythic || isAttacking || !owner) return;
  const Vec3 toAriel = Flat(owner->Position() - node->Position());
  const float distance = glm::length(toAriel);
  if (distance <= distanceToFollow) return;
  // Never goes past the edge of the allowed distance: at 5 metres with 3 allowed, a step is at
  // most 2.
  const float step = std::min(moveSpeed * Time::Frame(), distance - distanceToFollow);
  node->SetPlace(node->Position() + toAriel / distance * step, LookRotation(toAriel));
}

// ---- its attacks

void HolyFlameAttacker::CastNormalAttack(float) {
  if (!std::exchange(isAttacking, true)) StartRoutine(Attack());
}

Routine HolyFlameAttacker::Attack() {
  // The list lives in this coroutine until the awaited one is done, which is why both shooters can
  // take it by reference.
  if (const Targets targets = FindTargets(); !targets.empty()) {
    if (isMythic)
      co_await ShootAtSeveral(targets);
    else
      co_await ShootOnce(targets);
  }
  isAttacking = false;
}

Routine HolyFlameAttacker::ShootOnce(const Targets& targets) {
  HollyFlame->GetInChildren<Animator>()->SetTrigger(engineRandom.Chance(0.5f) ? "Attack" : "Attack2");
  co_await Seconds(timeAttack);
  // Checked after the wind-up, since a body found earlier may have died or gone by now; the first
  // one still valid is shot at.
  const auto target = std::ranges::find_if(targets, [&](const auto& body) { return IsValidTarget(body); });
  if (target == targets.end()) co_return;
  ShootAt(**target);
  co_await Seconds(timeEndAttack);
  attackCooldown = asp;
}

Routine HolyFlameAttacker::ShootAtSeveral(const Targets& targets) {
  int count = 0;
  for (const Ref<Collider>& body : targets) {
    if (count == maxMythicAttack) break;
    if (!IsValidTarget(body)) continue;
    PlayNextAttack();
    co_await Seconds(timeAttack);
    // The body may have vanished during the wait, and then the shot whose animation has played
    // goes off at random.
    body ? ShootAt(*body) : ShootAnywhere();
    ++count;
  }
  // Fills up the volley: with a maximum of 3 and one valid target, two more shots fly at random.
  // With no valid target count stays 0 and none are fired.
  for (; count > 0 && count < maxMythicAttack; ++count) {
    PlayNextAttack();
    co_await Seconds(timeAttack);
    ShootAnywhere();
  }
  co_await Seconds(timeEndAttack);
  attackCooldown = asp;
}

HolyFlameAttacker::Targets HolyFlameAttacker::FindTargets() {
  Targets targets;
  for (Collider* body : OverlapSphere(node->Position(), rangeAttack, targetLayerMask))
    if (body->Get<IDamageable>()) targets.push_back(body);
  return targets;
}

bool HolyFlameAttacker::IsValidTarget(const Ref<Collider>& body) const {
  if (!body || !body->IsActive() || body->node->tag != targetTag || body->node->tag == node->tag) return false;
  const auto* target = body->Get<IDamageable>();
  return target && !target->IsDead();
}

void HolyFlameAttacker::PlayNextAttack() {
  HollyFlame->GetInChildren<Animator>()->SetTrigger(currentAttackAnim == 1 ? "Attack2" : "Attack");
  // Flipped before Shoot picks the hand: "Attack2", played at 1, leaves 0 and fires from the left,
  // while "Attack" fires from the right.
  currentAttackAnim = 1 - currentAttackAnim;
}

void HolyFlameAttacker::ShootAt(const Collider& target) {
  const Vec3 direction = Normalized(Flat(target.node->Position() - node->Position()));
  // A target straight above or below gives no level direction, so the flame keeps its facing.
  if (direction != Vec3(0)) node->SetForward(direction);
  Shoot(node->Forward());
}

void HolyFlameAttacker::ShootAnywhere() {
  Shoot(TurnAbout(up, engineRandom.Float(-widestMiss, widestMiss)) * node->Forward());
}

void HolyFlameAttacker::Shoot(Vec3 direction) {
  if (!owner) return;
  const Ref<Node>& hand = currentAttackAnim == 1 ? fireballSpawnPointRight : fireballSpawnPointLeft;
  FireBallAttackAble* shot = Copy(prefab, hand->Position(), LookRotation(direction), BaseHeroSkill::EnvironmentRoot());
  shot->SetData(dmg, owner.Get(), nullptr);
  shot->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  shot->MoveToTarget(direction, owner->skill1->skillData->damageProjectileSpeed);
  shot->DisableAreaAttack();
  shot->SetMaxDistanceMove(owner->heroSkillConfig->skill1.ConvertProjectileRange());
}

}  // namespace Varnholt
