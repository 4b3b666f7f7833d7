/*
 * Moves a shot, hits what it touches and ends its flight. OnFrame flies it straight or lets it
 * fall, then HitOnTheWay tests the stretch just covered. Contacts go through OnContactEnter to
 * OnHitTarget, and dictTargets keeps one volume from being hit again during the same overlap. The
 * flight ends in Explore, which is reached by a hit of a single-target shot, by the ieMove timer,
 * or some time after Land. Explore gives the node back to its pool or destroys it, and OnDisable
 * clears the state of the flight.
 */
#include "game/combat/projectiles/arrow_attack_box.h"

#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

constexpr float longestLeap = 1.2f;  // whoever can be hit is as thick, together with the shot

// ---- its flight

void ArrowAttackBox::SetMove(float spd) {
  speed = spd;
  canMove = true;
}

void ArrowAttackBox::MoveToTarget(Vec3 direction, float spd) {
  node->SetForward(direction);
  SetMove(spd);
}

void ArrowAttackBox::ShootAt(Vec3 place, float spd) {
  isFollowDirection = true;
  MoveToTarget(Normalized(place - node->Position()), spd);
}

void ArrowAttackBox::SetRenderRotation(Quat rotation) {
  if (render) render->SetRotation(rotation);
}

void ArrowAttackBox::OnEnable() {
  velocityY = 0;
  OnVisualStarted();
  // A maxTimeMove of 0 means no limit: the shot flies until something else ends it.
  if (maxTimeMove != 0) ieMove = StartRoutine(IEDestroyAfterMaxTimeMove(maxTimeMove));
}

void ArrowAttackBox::OnFrame() {
  float seconds = Time::Frame();
  if (!canMove || seconds == 0) return;
  const Vec3 before = node->Position();
  if (isFollowDirection)
    node->SetPosition(node->Position() + node->Forward() * speed * seconds);
  else
    Fall(seconds);
  HitOnTheWay(before);
}

/// A long frame would carry it through them. Whoever it touches at the end of the way learns of it as ever.
void ArrowAttackBox::HitOnTheWay(Vec3 from) {
  const Vec3 to = node->Position();
  // For example, 3 units in one frame give 3 / 1.2 = 2 leaps, and the loop stops at 1/3 and 2/3 of
  // the way, at 1 and 2 units, so that no gap is longer than longestLeap.
  const int leaps = int(glm::length(to - from) / longestLeap);
  const Collider* volume = leaps > 0 ? Get<Collider>() : nullptr;
  if (!volume) return;
  auto touched = [&] {
    const auto found = OverlapBody(volume->WorldBody(), LayersThatMeet(node->GetLayer()));
    return std::vector<Ref<Collider>>(found.begin(), found.end());
  };
  std::vector<Ref<Collider>> known = touched();
  // Whatever it touched at the start or still overlaps has had its contact, so only newcomers are
  // hit on the way.
  for (const Overlap& one : dictTargets) known.push_back(one.volume);
  for (int leap = 1; leap <= leaps; ++leap) {
    node->SetPosition(glm::mix(from, to, float(leap) / float(leaps + 1)));
    for (const Ref<Collider>& other : touched()) {
      if (!other || other->node == node || std::ranges::count(known, other) > 0) continue;
      OnContactEnter(*other);
      // The hit may have ended the shot, and moving it on would then shift a parked copy.
      if (!IsActive() || !canMove) return;
      // Closes the contact made above, so that its record doesn't stay in dictTargets.
      OnContactExit(*other);
      known.push_back(other);
    }
  }
  node->SetPosition(to);
}

void ArrowAttackBox::Fall(float seconds) {
  velocityY -= g * seconds;
  Vec3 velocity = Flat(node->Forward()) * speed + node->Up() * velocityY;
  Vec3 position = node->Position() + velocity * seconds;
  position.y = std::max(position.y, groundY);
  node->SetPlace(position, updateRotByVel ? LookRotation(velocity) : node->Rotation());
}

// ---- what it touches

void ArrowAttackBox::OnContactEnter(Collider& other) {
  static const Tag ground = "Ground";
  if (IsSpent()) return;
  if (shouldCheckCollideGround && other.node->tag == ground && !triggerGroundedExplo) return Land();
  IDamageable* target = other.Get<IDamageable>();
  if (!target || !MayHit(*other.node)) return;

  std::erase_if(dictTargets, [](const Overlap& one) { return !one.IsStillOn(); });
  for (Overlap& one : dictTargets)
    if (one.volume == &other) return void(++one.count);
  // Recorded before the hit, because OnHitTarget may end the shot, and OnDisable then clears the
  // list.
  dictTargets.push_back({Touched(other)});
  OnHitTarget(*target, other.ClosestPoint(node->Position()), isSkillAttackBox);
}

void ArrowAttackBox::OnContactExit(Collider& other) {
  auto known = std::ranges::find_if(dictTargets, [&](const Overlap& one) { return one.volume == &other; });
  // Enter counts up for a volume that is already known, so the record goes only when as many exits
  // have come.
  if (known != dictTargets.end() && --known->count == 0) dictTargets.erase(known);
}

bool ArrowAttackBox::MayHit(Node& other) const {
  if (targetSkip && targetSkip->Transform() == &other) return false;
  return !owner || owner->CheckCanAttackCharacter(other);
}

void ArrowAttackBox::OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) {
  AttackBox::OnHitTarget(dmgAble, contactPoint, isSkill);
  if (!isSingleTarget) return;
  targetSkip = &dmgAble;
  Explore();
}

void ArrowAttackBox::Land() {
  if (!owner) return;
  canMove = false;
  hasCastDamage = triggerGroundedExplo = true;
  // The flight timer must not end it early: from here on groundedExplodeTime decides.
  ieMove.Stop();
  GroundedExplore();
  OnVisualGrounded();
}

// ---- its end

void ArrowAttackBox::SetMaxDistanceMove(float distance) {
  // For example, 12 units at a speed of 8 give 1.5 seconds. The timer is started anew below, since
  // OnEnable may have started one with the old limit.
  maxTimeMove = speed > 0 ? distance / speed : 0;  // one that can't fly would hang in the air for ever
  maxDistanceMove = distance;
  StopAllRoutines();
  ieMove = StartRoutine(IEDestroyAfterMaxTimeMove(maxTimeMove));
}

void ArrowAttackBox::StopAutoDestroy() {
  maxTimeMove = 0;
  ieMove.Stop();
}

Routine ArrowAttackBox::IEDestroyAfterMaxTimeMove(float seconds) {
  co_await Seconds(seconds);
  Explore();
}

void ArrowAttackBox::GroundedExplore() { After("Explore", groundedExplodeTime); }

void ArrowAttackBox::Explore() {
  StopAllRoutines();
  VFXPoolManager::SpawnVFXSafe(disappearVFX, node->Position());
  if (PrefabPoolSpawner::instance)
    PrefabPoolSpawner::instance->Despawn(this);
  else
    Destroy(node);
  ForgetFlight();
}

void ArrowAttackBox::OnDisable() {
  AttackBox::OnDisable();
  CancelCalls();
  ForgetFlight();
  dictTargets.clear();
  // Taken out before the call, so that it runs once and a new hook that it may set is kept.
  if (auto hidden = std::exchange(onHide, {})) hidden();
  velocityY = 0;
  OnVisualCompleted();
}

void ArrowAttackBox::ForgetFlight() {
  targetSkip = nullptr;
  hasCastDamage = hasExplored = triggerGroundedExplo = false;
}

void ArrowAttackBox::TellVisuals(void (IArrowVisual::*signal)()) {
  if (!render) return;
  for (IArrowVisual* visual : render->GetAll<IArrowVisual>()) (visual->*signal)();
}

}  // namespace Varnholt
