/// Keeps somebody on the ground and knows the way.
#pragma once
#include "engine/navigation/nav_mesh.h"
#include "engine/scenes/node.h"

namespace Engine {

/// Answers, and leaves the walking to others: its object moves only inside Move, and never turns. Whoever writes the
/// object's position takes the agent along. Switched off, it ignores everything.
class NavAgent : public Component {
public:
  bool IsOnGround();
  /// Moves its object along the ground, and along the edge where the ground ends. Off the ground it does nothing.
  void Move(Vec3 step);

  void SetDestination(Vec3 place);
  /// Until the next frame, however quickly the way was found.
  bool IsPathPending() const;
  /// The turns on the way to the destination, beginning with its own place; empty without a way.
  std::span<const Vec3> Corners();
  /// The end of its way, when no ground leads on from there to the destination.
  std::optional<Vec3> DeadEnd();
  void ResetPath();

private:
  bool Locate();
  void StepOutOfObstacles();
  void FindWay();

  NavMesh::Spot spot;
  uint32_t moveNumber = 0, groundNumber = 0, groundPatches = 0;  // for which `spot` is right

  std::optional<Vec3> destination;
  Vec3 end{0};  // as near to it as the way leads
  bool isDeadEnd = false;
  NavMesh::Way way;
  std::vector<Vec3> corners;
  uint32_t cornersFrom = 0;  // the polygon in which they were found
  int askedInFrame = -1;
  FIELDS(NavAgent)
};

}  // namespace Engine
