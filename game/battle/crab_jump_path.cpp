/*
 * Describes a jump as a Bezier curve from A to B whose control point is raised above their middle.
 * The points are worked out anew at each call, so the arc follows ends that move. GetApproxLength
 * adds up straight pieces between such points.
 */
#include "game/battle/crab_jump_path.h"

#include "engine/scenes/node.h"
#include "game/core/motion/curves/bezier.h"

namespace Varnholt {

constexpr float shortestUpDir = 0.00001f, usualJump = 5;

Vec3 CrabJumpPath::ControlPoint() const {
  if (!A || !B) return node->Position();
  const float length = glm::length(upDir);
  // A zero upDir stands for the usual up, while one that is merely too short to normalize gives no
  // lift, which leaves a straight line.
  const Vec3 upward = upDir == Vec3(0) ? up : length <= shortestUpDir ? Vec3(0) : upDir / length;
  // With the ends 10 apart, arcByDistance 0.4 and arcAdd 1 the height is 5; the curve itself rises
  // only half as far as its control point.
  const float height = arcAdd + glm::distance(A->Position(), B->Position()) * std::max(arcByDistance, 0.0f);
  return (A->Position() + B->Position()) / 2.0f + upward * height;
}

Vec3 CrabJumpPath::GetPoint(float t) const {
  return A && B ? Bezier::GetPoint({A->Position(), ControlPoint(), B->Position()}, t) : node->Position();
}

float CrabJumpPath::GetApproxLength(int samples) const {
  // At least two pieces, since a single one would measure the straight way from A to B and miss
  // the arc.
  const float pieces = float(std::max(samples, 2));
  float length = 0;
  for (float i = 0; i < pieces; ++i) length += glm::distance(GetPoint(i / pieces), GetPoint((i + 1) / pieces));
  return length;
}

void CrabJumpPath::Reset() {
  if (!A) A = NewNode("A", node);
  if (B) return;
  B = NewNode("B", node);
  B->SetLocalPosition(right * usualJump);
}

}  // namespace Varnholt
