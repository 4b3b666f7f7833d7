/*
 * Moves, turns and eases values by limited steps, and converts between quaternions and degrees.
 * The straight moves give the goal itself once it is within reach, so repeated calls arrive
 * exactly.
 */
#include "engine/base/math.h"

namespace Engine {

Vec3 MoveToward(Vec3 from, Vec3 to, float atMost) {
  Vec3 way = to - from;
  float distance = glm::length(way);
  return distance <= atMost || distance == 0 ? to : from + way / distance * atMost;
}

float MoveToward(float from, float to, float atMost) {
  return std::abs(to - from) <= atMost ? to : from + (to > from ? atMost : -atMost);
}

Quat FromDegrees(Vec3 degrees) {
  Vec3 angles = degrees * toRadians;
  // Read from the right: first about `forward`, then `right`, then `up`. ToDegrees takes a
  // rotation apart by the same order, so the two must change together.
  return glm::angleAxis(angles.y, up) * glm::angleAxis(angles.x, right) * glm::angleAxis(angles.z, forward);
}

static float Positive(float degrees) {
  degrees = std::fmod(degrees, 360.0f);
  if (degrees < 0) degrees += 360;
  // A tiny negative such as -0.000001 plus 360 rounds to 360 itself, which has to count as 0.
  return degrees >= 360 ? 0 : degrees;
}

Vec3 ToDegrees(Quat rotation) {
  glm::mat3 m = glm::mat3_cast(rotation);
  float sine = std::clamp(-m[2][1], -1.0f, 1.0f);
  if (std::abs(sine) > 0.99999f)  // straight up or down: all turning is about y
    return {sine > 0 ? 90.0f : 270.0f, Positive(std::atan2(-m[0][2], m[0][0]) * toDegrees), 0};
  return {Positive(std::asin(sine) * toDegrees), Positive(std::atan2(m[2][0], m[2][2]) * toDegrees),
          Positive(std::atan2(m[0][1], m[1][1]) * toDegrees)};
}

Quat TurnAbout(Vec3 axis, float degrees) { return glm::angleAxis(degrees * toRadians, Normalized(axis)); }

Quat LookRotation(Vec3 direction, Vec3 upward) {
  Vec3 z = Normalized(direction);
  if (z == Vec3(0)) return Quat(1, 0, 0, 0);
  Vec3 x = Normalized(glm::cross(upward, z));
  // The direction runs along `upward`, which leaves x undefined; an axis that isn't parallel to it
  // steps in.
  if (x == Vec3(0)) x = Normalized(glm::cross(std::abs(z.y) > 0.9f ? forward : up, z));
  return glm::normalize(glm::quat_cast(glm::mat3(x, glm::cross(z, x), z)));
}

float DegreesBetween(Vec3 a, Vec3 b) {
  a = Normalized(a), b = Normalized(b);
  // atan2 stays precise for angles near 0 and 180, where acos of the dot product loses digits.
  return std::atan2(glm::length(glm::cross(a, b)), glm::dot(a, b)) * toDegrees;
}

// A quaternion and its negative are the same rotation, hence the absolute value. Rounding could
// lift the dot product just above 1, where acos gives NaN.
float DegreesBetween(Quat a, Quat b) { return 2 * std::acos(std::min(std::abs(glm::dot(a, b)), 1.0f)) * toDegrees; }

Quat TurnToward(Quat from, Quat to, float degreesAtMost) {
  float angle = DegreesBetween(from, to);
  return angle <= degreesAtMost || angle == 0 ? to : glm::slerp(from, to, degreesAtMost / angle);
}

Vec3 TurnToward(Vec3 from, Vec3 to, float degreesAtMost, float growAtMost) {
  // Length and direction have limits of their own: from length 2 towards 5 with `growAtMost` 1
  // gives 3, however far it turns.
  float length = MoveToward(glm::length(from), glm::length(to), growAtMost);
  float angle = DegreesBetween(from, to);
  if (angle <= degreesAtMost) return Normalized(to) * length;
  Vec3 axis = glm::cross(from, to);
  if (LengthSquared(axis) < 1e-10f)  // right behind: around by the side, as whoever stands on the ground does
    axis = glm::cross(glm::cross(from, std::abs(from.y) < 0.9f * glm::length(from) ? up : right), from);
  return TurnAbout(axis, degreesAtMost) * Normalized(from) * length;
}

// A critically damped spring. `fade` approximates exp(-x), so a long step still settles instead of
// blowing up: time 0.5 and step 0.1 give x = 0.4 and a fade of about 0.67.
template <class T>
static T Damp(T current, T target, T& speed, float time, float step) {
  time = std::max(time, 0.0001f);
  float omega = 2 / time, x = omega * step;
  float fade = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  T change = current - target;
  T pull = (speed + change * omega) * step;
  speed = (speed - pull * omega) * fade;
  return target + (change + pull) * fade;
}

float SmoothDamp(float current, float target, float& speed, float time, float step, float fastest) {
  if (step <= 0) return current;
  float farthest = fastest * time;
  // Limits the speed by pulling the goal nearer: with `fastest` 10 and time 0.5 it is at most 5
  // away.
  float goal = current - std::clamp(current - target, -farthest, farthest);
  float result = Damp(current, goal, speed, time, step);
  // When both comparisons agree, the result has reached or passed the target, so it lands there
  // and the speed is dropped.
  if ((target > current) != (result > target)) return result;
  speed = 0;
  return target;
}

Vec3 SmoothDamp(Vec3 current, Vec3 target, Vec3& speed, float time, float step, float fastest) {
  if (step <= 0) return current;
  Vec3 goal = MoveToward(current, target, fastest * time);
  Vec3 result = Damp(current, goal, speed, time, step);
  // The same test in space: a positive dot product means the result lies beyond the target.
  if (glm::dot(target - current, result - target) <= 0) return result;
  speed = Vec3(0);
  return target;
}

}  // namespace Engine
