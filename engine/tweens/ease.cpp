#include "engine/tweens/ease.h"

namespace Engine {

constexpr float backSwing = 1.70158f;  // goes a tenth of the way back first
constexpr float swingPeriod = 0.3f;    // of elastic and punch
constexpr int flashes = 5;             // there and back again, ending there

/// Falls from 1 to the ground at 0; read backwards, it leaps up higher and higher.
static float Bounce(float t) {
  struct Leap {
    float until, middle, height;
  };
  constexpr Leap leaps[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {2.75f, 2.625f, 0.984375f}};
  float place = (1 - t) * 2.75f;
  for (Leap leap : leaps)
    if (place < leap.until) return 1 - (place - leap.middle) * (place - leap.middle) - leap.height;
  return 0;
}

static float Elastic(float t) {
  return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - swingPeriod / 4) * 2 * pi / swingPeriod);
}

static float Flash(float t) {
  float swing = std::abs(std::fmod(flashes * t + 1, 2.0f) - 1);
  return swing * swing;
}

/// The "in" form of each family, in the order of the enumeration; the others are made of it.
static float In(int family, float t) {
  switch (family) {
    case 0:
      return t * t;
    case 1:
      return t * t * t;
    case 2:
      return t * t * t * t;
    case 3:
      return t * t * t * t * t;
    case 4:
      return 1 - std::cos(t * pi / 2);
    case 5:
      return std::exp2(10 * (t - 1)) - 0.0009765625f * (1 - t);
    case 6:
      return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
    case 7:
      return Bounce(t);
    case 8:
      return t * t * ((backSwing + 1) * t - backSwing);
    case 9:
      return Elastic(t);
    default:
      return Flash(t);
  }
}

static float Spring(float t) {
  return (std::sin(t * pi * (0.2f + 2.5f * t * t * t)) * std::pow(1 - t, 2.2f) + t) * (1 + 1.2f * (1 - t));
}

static float Punch(float t) { return std::exp2(-10 * t) * std::sin(t * 2 * pi / swingPeriod); }

float Eased(Ease ease, float t) {
  if (t <= 0) return 0;
  if (t >= 1) return ease == Ease::Punch ? 0 : 1;
  switch (ease) {
    case Ease::Linear:
      return t;
    case Ease::Spring:
      return Spring(t);
    case Ease::Punch:
      return Punch(t);
    default:
      break;
  }
  int family = int(ease) / 3, form = int(ease) % 3;
  if (form == 0) return In(family, t);
  if (form == 1) return 1 - In(family, 1 - t);
  return t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
}

}  // namespace Engine
