/*
 * Moves characters over the ground with a NavAgent, each step going through the inherited Move to
 * ControllerMove. MoveToTarget steers by the corners of the agent's path, which PathFindingManager
 * is asked to renew, while SetMovePath stores a path in listPathCorners that OnFrame then walks
 * off. StopMove drops both paths. The flying kind at the end steers straight for its destination
 * instead.
 */
#include "game/combat/movement/character_movement_by_nav_mesh_controller.h"

#include "engine/base/log.h"
#include "engine/navigation/navigation.h"
#include "game/battle/battle_controller.h"
#include "game/combat/movement/path_finding_manager.h"

namespace Varnholt {

constexpr float farFromPathEnd = 3;
constexpr float groundWithin = 10;
constexpr float flownThereSquared = 0.01f;

void CharacterMovementByNavMeshController::ToggleAgent(bool state) {
  if (agent) agent->SetEnabled(state);
}

void CharacterMovementByNavMeshController::SetEnabledController(bool isEnable) {
  ToggleAgent(isEnable);
  if (isDebug && agent) Log(isEnable ? "Set agent state True" : "Set agent state False");
}

void CharacterMovementByNavMeshController::StopMove() {
  if (!agent) return;
  agent->ResetPath();
  ClearMovePath();
}

/// Whoever came or was put where no ground is, as under a tower, first walks back to it.
void CharacterMovementByNavMeshController::ControllerMove(Vec3 dir) {
  if (!agent) return;
  const bool isBesideGround = IsControllerEnabled() && !agent->IsOnGround();
  // With no ground within groundWithin, the step goes to the agent as usual.
  if (const std::optional<Vec3> ground = isBesideGround ? NearestGround(node->Position(), groundWithin) : std::nullopt)
    return node->SetPosition(MoveToward(node->Position(), *ground, glm::length(dir)));
  agent->Move(dir);
}

void CharacterMovementByNavMeshController::MoveToTarget(Vec3 destination, float speed) {
  if (!agent) return;
  if (PathFindingManager::instance) PathFindingManager::instance->CalculatePath(*this, destination);
  std::span<const Vec3> corners = agent->Corners();
  // The first corner is taken as the start of the path, so the second is the next turn. Until a
  // path has two corners, it heads straight for the destination.
  Vec3 aim = corners.size() >= 2 ? corners[1] : destination;
  Move(Flat(aim - node->Position()), speed);
}

bool CharacterMovementByNavMeshController::IsShutOffFrom(Vec3 place, float reach) {
  const std::optional<Vec3> deadEnd = agent ? agent->DeadEnd() : std::nullopt;
  if (!deadEnd || glm::distance(*deadEnd, place) <= reach) return false;
  // Asking on each call is cheap below High priority, because the manager drops requests that come
  // too soon.
  if (PathFindingManager::instance) PathFindingManager::instance->CalculatePath(*this, place);
  return true;
}

// ---- a path of its own

void CharacterMovementByNavMeshController::SetMovePath(const std::vector<Vec3>& listPositions, float speed) {
  pathSpeed = speed;
  ClearMovePath();
  // A single place is walked to directly, without a search.
  if (listPositions.size() == 1) return listPathCorners.push_back(listPositions[0]);
  Vec3 from = node->Position();
  for (Vec3 to : listPositions) {
    // Each leg starts where the one before was to end: from P through A and B the searches are P
    // to A, then A to B. The first corner of a leg is skipped, as the walker is there by then.
    Found<Vec3> leg = FindPath(std::exchange(from, to), to);
    if (!leg.empty()) listPathCorners.insert(listPathCorners.end(), leg.begin() + 1, leg.end());
  }
}

bool CharacterMovementByNavMeshController::CheckTargetMoveFarAway(Vec3 targetPos) const {
  // An empty list counts as far away, so a walker that has finished its path is due for a new one.
  return listPathCorners.empty() || glm::distance(targetPos, listPathCorners.back()) > farFromPathEnd;
}

void CharacterMovementByNavMeshController::OnFrame() {
  if (!BattleController::IsGamePlaying()) return;
  // A dead owner still finishes a slide under way; only then is the agent switched off.
  if (!isSlipping && owner && owner->IsDead()) return ToggleAgent(false);
  CharacterMovementController::OnFrame();
  if (!listPathCorners.empty() && !isSlipping && IsControllerEnabled()) FollowPath();
}

void CharacterMovementByNavMeshController::FollowPath() {
  Vec3 way = Flat(listPathCorners.front() - node->Position());
  if (isDebug) Log("Moving to (" + std::to_string(way.x) + ", 0, " + std::to_string(way.z) + ")");
  // Move also gives true when nothing is left of the flat way, so a corner right above or below is
  // dropped rather than blocking the rest.
  if (Move(way, pathSpeed)) listPathCorners.erase(listPathCorners.begin());
}

// ---- in the air

void CharacterMovementByFlyController::MoveToTarget(Vec3 destination, float speed) {
  Vec3 way = destination - node->Position();
  // The limit is squared, so within 0.1 of the place it stays still.
  if (LengthSquared(way) >= flownThereSquared) Move(Normalized(way), speed);
}

}  // namespace Varnholt
