/// Vectors, rotations and colours. Y is up, z forward, x right; angles that people read or write are degrees.
#pragma once
#include <glm/ext/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace Engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Int2 = glm::ivec2;
using Quat = glm::quat;
using Mat4 = glm::mat4;

constexpr float pi = 3.14159265358979f;
constexpr float toRadians = pi / 180, toDegrees = 180 / pi;
constexpr Vec3 up{0, 1, 0}, right{1, 0, 0}, forward{0, 0, 1};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  bool operator==(const Color&) const = default;
  /// 0xRRGGBB
  static constexpr Color Hex(uint32_t rgb, float alpha = 1) {
    return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
  }
  Color Faded(float alpha) const { return {r, g, b, a * alpha}; }
};

struct Bounds {
  Vec3 min{0}, max{0};

  bool operator==(const Bounds&) const = default;
  Vec3 Center() const { return (min + max) * 0.5f; }
  Vec3 Size() const { return max - min; }
  bool Contains(Vec3 point) const {
    return point.x >= min.x && point.y >= min.y && point.z >= min.z && point.x <= max.x && point.y <= max.y &&
           point.z <= max.z;
  }
  bool Overlaps(const Bounds& other) const {
    return min.x <= other.max.x && max.x >= other.min.x && min.y <= other.max.y && max.y >= other.min.y &&
           min.z <= other.max.z && max.z >= other.min.z;
  }
  void Include(const Bounds& other) {
    min = glm::min(min, other.min);
    max = glm::max(max, other.max);
  }
};

/// A rectangle of the screen, of a canvas or of a picture; y up.
struct Rect {
  Vec2 min{0}, size{0};

  bool operator==(const Rect&) const = default;
  Vec2 Max() const { return min + size; }
  Vec2 Center() const { return min + size * 0.5f; }
  bool Contains(Vec2 point) const {
    return point.x >= min.x && point.y >= min.y && point.x < min.x + size.x && point.y < min.y + size.y;
  }
  /// Smaller by `edge` on every side.
  Rect Inset(float edge) const { return {min + edge, size - 2 * edge}; }
};

struct Ray {
  Vec3 origin{0}, direction{0, 0, 1};
  Vec3 At(float distance) const { return origin + direction * distance; }
};

inline float Lerp(float from, float to, float t) { return from + (to - from) * std::clamp(t, 0.0f, 1.0f); }
inline Vec3 Lerp(Vec3 from, Vec3 to, float t) { return from + (to - from) * std::clamp(t, 0.0f, 1.0f); }
inline float LengthSquared(Vec3 v) { return glm::dot(v, v); }
/// Zero stays zero.
inline Vec3 Normalized(Vec3 v) {
  float length = glm::length(v);
  return length > 1e-5f ? v / length : Vec3(0);
}
inline Vec3 Flat(Vec3 v) { return {v.x, 0, v.z}; }
Vec3 MoveToward(Vec3 from, Vec3 to, float atMost);
float MoveToward(float from, float to, float atMost);

/// Turned about z, then x, then y.
Quat FromDegrees(Vec3 degrees);
/// Each angle in [0, 360).
Vec3 ToDegrees(Quat rotation);
Quat TurnAbout(Vec3 axis, float degrees);
/// Looks along `direction`; a zero direction gives no rotation.
Quat LookRotation(Vec3 direction, Vec3 upward = up);
float DegreesBetween(Vec3 a, Vec3 b);
float DegreesBetween(Quat a, Quat b);
Quat TurnToward(Quat from, Quat to, float degreesAtMost);
Vec3 TurnToward(Vec3 from, Vec3 to, float degreesAtMost, float growAtMost = 0);

/// Follows a target like a well damped spring; `speed` is carried from call to call.
float SmoothDamp(float current, float target, float& speed, float time, float step, float fastest = 1e9f);
Vec3 SmoothDamp(Vec3 current, Vec3 target, Vec3& speed, float time, float step, float fastest = 1e9f);

}  // namespace Engine
