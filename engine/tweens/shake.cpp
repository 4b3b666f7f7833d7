#include "engine/tweens/shake.h"

namespace Engine {

/// From -1 to 1, the same for the same numbers: a shake must not draw from the sources that the game draws from.
static float Chance(uint32_t seed, uint32_t number) {
  uint32_t bits = seed * 0x9E3779B9u + number * 0x85EBCA6Bu;
  bits = (bits ^ bits >> 15) * 0x2C1B3C6Du;
  bits = (bits ^ bits >> 12) * 0x297A2D39u;
  return float(bits >> 8) / float(1 << 23) - 1;
}

ShakePath::ShakePath(Vec3 strength, float seconds, Tween::Shaking how)
    : strength(strength), how(how), jerks(std::max(2, int(float(how.vibrato) * seconds))) {
  static uint32_t shakes = 0;
  seed = ++shakes;
}

/// Where it turns round after so many jerks.
Vec3 ShakePath::Turning(int jerk) const {
  if (jerk <= 0 || jerk >= jerks) return Vec3(0);
  float side = jerk % 2 ? 1 : -1;
  float across = (Chance(seed, 0) * 180 + Chance(seed, 2 * jerk) * how.randomness) * toRadians;
  float deep = (Chance(seed, 1) * 180 + Chance(seed, 2 * jerk + 1) * how.randomness) * toRadians;
  float left = how.fadeOut ? 1 - float(jerk) / float(jerks) : 1;
  return strength * Vec3(std::cos(across), std::sin(across), std::sin(deep)) * (side * left);
}

Vec3 ShakePath::At(float progress) const {
  float place = std::clamp(progress, 0.0f, 1.0f) * float(jerks);
  int jerk = int(place);
  float share = Eased(Ease::InOutSine, place - float(jerk));
  Vec3 offset = Turning(jerk) + (Turning(jerk + 1) - Turning(jerk)) * share;
  return how.snapping ? glm::round(offset) : offset;
}

}  // namespace Engine
