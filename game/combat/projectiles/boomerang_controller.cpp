/*
 * Runs the flight in stages, moved on by OnFrame: out to a point fixed when the stage begins, a
 * halt there or at a shield, then either another flight toward the nearest target or the way back.
 * The halt is ended by a delayed call by name, and the return ends in the catch and the object's
 * destruction. SetData launches at once, so listeners that want to hear of the first stage must be
 * added before it.
 */
#include "game/combat/projectiles/boomerang_controller.h"

#include "engine/particles/particles.h"
#include "engine/particles/trail.h"
#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/data/heroes/skill_data.h"

namespace Varnholt {

void BoomerangController::SetData(const SkillData& skillData, Node* from, LayerMask targets,
                                  std::function<void(Vec3)> caught, float stay) {
  speed = skillData.damageProjectileSpeed;
  range = skillData.ConvertProjectileRange();
  thrower = from;
  targetLayerMask = targets;
  stayDuration = stay;
  onCatch = std::move(caught);
  ChangeGoingState();
}

void BoomerangController::SetScale(float scale) {
  // Multiplies the sizes as they are now, so calls add up: 2 and then 2 again gives four times the
  // size.
  if (auto* box = Get<BoxCollider>()) box->SetSize(box->Size() * scale);
  for (Particles* effect : node->GetAllInChildren<Particles>()) effect->SetStartSize(effect->StartSize() * scale);
  for (Trail* trail : node->GetAllInChildren<Trail>()) trail->SetWidth(trail->Width() * scale);
}

void BoomerangController::OnDestroy() {
  onReachTarget.RemoveAll();
  onChangeStayState.RemoveAll();
  onExitStayState.RemoveAll();
}

// ---- its stages

void BoomerangController::ChangeGoingState() {
  curState = BoomerangState::GOING;
  // Taken once from the present facing, so whoever starts this stage must have turned the node
  // first, as ChangeStayState does.
  destination = node->Position() + node->Forward() * range;
  onExitStayState();
}

void BoomerangController::ChangeStayState() {
  curState = BoomerangState::STAY;
  CancelCalls();  // a shield may halt what is halting already
  HitAnew();
  // With a move number of 2, the first halt leaves 1 and looks for a target, and the second leaves
  // 0 and leads home.
  Node* next = --numMove > 0 ? FindNearestTarget() : nullptr;
  if (next) {
    node->SetForward(Flat(next->Position() - node->Position()));
    onReachTarget();
  } else if (returnImmediatelyOnLastMove) {
    return ChangeReturnState();
  }
  onChangeStayState();
  After(next ? "ChangeGoingState" : "ChangeReturnState", stayDuration);
}

void BoomerangController::ChangeReturnState() {
  curState = BoomerangState::RETURN;
  HitAnew();
  onExitStayState();
}

void BoomerangController::HitAnew() {
  if (!col) return;
  // Switching the volume off and on makes its contacts begin again, so what it touched in the last
  // stage can be hit in this one.
  col->SetEnabled(false);
  col->SetEnabled(true);
}

Node* BoomerangController::FindNearestTarget() const {
  Node* nearest = nullptr;
  float least = endless;
  for (Collider* near : OverlapSphere(node->Position(), range, targetLayerMask))
    if (float distance = glm::distance(node->Position(), near->node->Position()); distance < least)
      nearest = near->node, least = distance;
  return nearest;
}

// ---- shields

bool BoomerangController::HaltAt(Collider& shield) {
  if (std::ranges::count(haltedBy, Ref<Collider>(&shield))) return false;
  haltedBy.push_back(&shield);
  ChangeStayState();
  return true;
}

/// With any of its volumes, also one that waits for the next stage. They go off and on too often to trust their exits.
bool BoomerangController::Touches(const Collider& shield) const {
  return WalkTree(*node, true, [&](Node& part) {
    auto* volume = part.Get<Collider>();
    return volume && Overlap(volume->WorldBody(), shield.WorldBody());
  });
}

// ---- its flight

void BoomerangController::OnFrame() {
  if (curState == BoomerangState::RETURN)
    FlyBack();
  else if (curState == BoomerangState::GOING && MoveToward(destination, false, 0))
    ChangeStayState();
  // A shield is forgotten once it is gone or no part touches it after this frame's move, and from
  // then on it can halt the flight again.
  std::erase_if(haltedBy, [&](const Ref<Collider>& shield) { return !shield || !Touches(*shield); });
}

void BoomerangController::FlyBack() {
  // With its thrower gone there is nobody to catch it, so it ends without calling onCatch.
  if (!thrower) return Destroy(node);
  if (!MoveToward(thrower->Position(), true, distanceToStop)) return;
  curState = BoomerangState::STOP;
  if (onCatch) onCatch(node->Position());
  Destroy(node);
}

bool BoomerangController::MoveToward(Vec3 point, bool turns, float stopDistance) {
  Vec3 way = point - node->Position();
  float step = speed * Time::Frame();
  if (turns) node->SetForward(way);
  // With 1 left to go, a stop distance of 0.8 and a step of 0.3, the step exceeds the remaining
  // 0.2, so it is set exactly 0.8 short of the point instead of overshooting.
  bool arrives = step > glm::length(way) - stopDistance;
  node->SetPosition(arrives ? point - Normalized(way) * stopDistance : node->Position() + Normalized(way) * step);
  return arrives;
}

}  // namespace Varnholt
