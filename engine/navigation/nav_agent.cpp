/*
 * Ties an object to a spot on the navigation mesh and keeps a way from there to its destination.
 * Questions and moves go through Locate, which compares the object's move number and the ground's
 * numbers with those it last saw and renews `spot` and `way` only when something differs. FindWay
 * fills `way`; Corners turns it into points and keeps them while they still fit.
 */
#include "engine/navigation/nav_agent.h"

#include "engine/navigation/navigation.h"
#include "engine/time/clock.h"

namespace Engine {

constexpr float besideDestination = 10;  // from where the nearest ground is taken instead
constexpr float atCorner = 0.05f;

/// Whether it is on the ground, after following whatever happened to its object and to the ground.
bool NavAgent::Locate() {
  const Ground& ground = CurrentGround();
  if (!IsActive() || !ground.mesh) return false;
  bool isNewGround = std::exchange(groundNumber, ground.number) != ground.number;
  bool isPatched = std::exchange(groundPatches, ground.patches) != ground.patches && !isNewGround;
  // Must run before `spot` is cleared: only an object still close to its old spot is put beside a
  // new obstacle, not one that was moved elsewhere.
  if (isPatched && spot && glm::distance(spot.place, node->Position()) <= besideGround) StepOutOfObstacles();
  if (isNewGround || isPatched) spot = {}, way.clear();
  if (!isNewGround && !isPatched && moveNumber == node->MoveNumber()) return bool(spot);
  moveNumber = node->MoveNumber();
  if (spot && spot.place == node->Position()) return true;  // it has only turned
  spot = ground.mesh->Follow(spot, node->Position(), besideGround, way);
  cornersFrom = 0;
  // A way lost to new or patched ground is looked for again, as long as there is a destination.
  if (spot && destination && way.empty()) FindWay();
  return bool(spot);
}

void NavAgent::StepOutOfObstacles() {
  const NavMesh& mesh = *CurrentGround().mesh;
  if (mesh.Under(node->Position(), besideGround)) return;
  if (NavMesh::Spot beside = mesh.Nearest(node->Position(), besideDestination)) node->SetPosition(beside.place);
}

bool NavAgent::IsOnGround() { return Locate(); }

void NavAgent::Move(Vec3 step) {
  if (!Locate()) return;
  spot = CurrentGround().mesh->Move(spot, step, way);
  node->SetPosition(spot.place);
  // Its own move counts as seen, so the next Locate needn't follow it.
  moveNumber = node->MoveNumber();
}

void NavAgent::SetDestination(Vec3 place) {
  if (!IsActive()) return;
  askedInFrame = Time::FrameCount();
  bool isOnGround = Locate();
  destination = place;
  way.clear();
  if (isOnGround) FindWay();
}

void NavAgent::FindWay() {
  const NavMesh& mesh = *CurrentGround().mesh;
  cornersFrom = 0;
  NavMesh::Spot goal = mesh.Nearest(*destination, besideDestination);
  if (!goal) return;
  end = mesh.FindWay(spot, goal, way).place;
  // The way stops short of the goal when the ground doesn't connect. Without a goal this keeps its
  // old value, which is why DeadEnd also looks at `way`.
  isDeadEnd = end != goal.place;
}

bool NavAgent::IsPathPending() const { return askedInFrame == Time::FrameCount(); }

std::span<const Vec3> NavAgent::Corners() {
  if (!Locate() || way.empty()) return {};
  auto isAt = [this](Vec3 corner) { return LengthSquared(corner - spot.place) < atCorner * atCorner; };
  // Found anew in another polygon, after FindWay has set `cornersFrom` to 0, or within 5 cm of the
  // next corner.
  if (cornersFrom != spot.polygon || corners.size() < 2 || isAt(corners[1])) {
    CurrentGround().mesh->FindCorners(spot, end, way, corners);
    while (corners.size() > 2 && isAt(corners[1])) corners.erase(corners.begin() + 1);
    cornersFrom = spot.polygon;
  }
  // The kept corners begin where the object stood when they were found.
  if (!corners.empty()) corners[0] = node->Position();
  return corners;
}

std::optional<Vec3> NavAgent::DeadEnd() {
  if (!isDeadEnd || !Locate()) return std::nullopt;  // which may find a way on new ground
  return isDeadEnd && !way.empty() ? std::optional(end) : std::nullopt;
}

void NavAgent::ResetPath() {
  destination.reset();
  way.clear();
  askedInFrame = -1;
}

}  // namespace Engine
