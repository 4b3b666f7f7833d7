#include "game/combat/projectiles/high_arc.h"

namespace Varnholt {

constexpr float tiny = 0.0001f;

/// In radians, toward a point that far away and that much higher.
static float LaunchAngle(float speed, float distance, float rise, float gravity) {
  if (distance <= tiny) return pi / 4;
  float square = speed * speed;
  float toSpare = square * square - gravity * (gravity * distance * distance + 2 * rise * square);
  return std::atan2(square + std::sqrt(std::max(toSpare, 0.0f)), gravity * distance);
}

HighArc::HighArc(Vec3 start, Vec3 target, float speed, float gravity) : gravity(gravity) {
  Vec3 way = Flat(target - start);
  float distance = glm::length(way);
  speed = std::max(speed, tiny);
  float angle = LaunchAngle(speed, distance, target.y - start.y, gravity);
  velocity = ((distance > tiny ? way / distance : forward) * std::cos(angle) + up * std::sin(angle)) * speed;
}

/// Where it never gets so high, until it is back at the height of its start.
float HighArc::TimeToComeDown(float rise) const {
  const float square = velocity.y * velocity.y - 2 * gravity * rise;
  return (velocity.y + (square > 0 ? std::sqrt(square) : velocity.y)) / gravity;
}

Vec3 HighArc::Advance(float seconds) {
  velocity.y -= gravity * seconds;
  return velocity * seconds;
}

}  // namespace Varnholt
