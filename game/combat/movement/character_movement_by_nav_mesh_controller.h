#pragma once
#include "engine/navigation/nav_agent.h"
#include "game/combat/character/damageable.h"
#include "game/combat/movement/character_movement_controller.h"

namespace Varnholt {

/// How soon a walker gets its next path; `High` never waits.
ENUM(AgentPriority, Low, Medium, High)

/// Walks on the ground, around whatever stands in the way.
class CharacterMovementByNavMeshController : public CharacterMovementController {
public:
  NavAgent* Agent() const { return agent.Get(); }
  void ToggleAgent(bool state);

  /// Walks through these places by itself, while the battle is playing.
  void SetMovePath(const std::vector<Vec3>& listPositions, float speed);
  void ClearMovePath() { listPathCorners.clear(); }
  void SetSpeed(float speed) { pathSpeed = speed; }
  /// Whether the path that it walks no longer ends near that place.
  bool CheckTargetMoveFarAway(Vec3 targetPos) const;

  /// Whether no way leads within `reach` of that place. It goes on looking for one.
  bool IsShutOffFrom(Vec3 place, float reach);

  void StopMove() override;
  bool IsControllerEnabled() const override { return agent && agent->IsEnabled(); }
  void ControllerMove(Vec3 dir) override;
  void MoveToTarget(Vec3 destination, float speed) override;
  void SetEnabledController(bool isEnable) override;

  void OnWake() override { agent = Get<NavAgent>(); }
  void OnStart() override { owner = Get<IDamageable>(); }
  void OnFrame() override;

  AgentPriority priority = AgentPriority::Low;
  bool isDebug = false;

private:
  void FollowPath();

  FIELDS(CharacterMovementByNavMeshController, priority, isDebug)

  Ref<NavAgent> agent;
  Ref<IDamageable> owner;
  std::vector<Vec3> listPathCorners;
  float pathSpeed = 0;
};

/// Flies straight, over everything.
class CharacterMovementByFlyController : public CharacterMovementByNavMeshController {
public:
  bool CheckGround() const override { return true; }
  void ControllerMove(Vec3 dir) override { node->SetPosition(node->Position() + dir); }
  void MoveToTarget(Vec3 destination, float speed) override;

  void OnEnable() override { ToggleAgent(false); }

  FIELDS(CharacterMovementByFlyController)
};

}  // namespace Varnholt
