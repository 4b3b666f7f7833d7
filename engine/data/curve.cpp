/*
 * Finds the two keys around a time and blends between them, by a line or a cubic for Curve and
 * channel by channel for Gradient. Both need keys sorted by time.
 */
#include "engine/data/curve.h"

namespace Engine {

namespace {

/// The keys on both sides of a time, and how far it is between them; the same key twice beyond the ends.
template <class Key>
struct Neighbours {
  Neighbours(const std::vector<Key>& keys, float time) {
    // Strictly later, so a key exactly at this time becomes a. The list must not be empty.
    auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.time > time; });
    b = next == keys.end() ? &keys.back() : &*next;
    a = next == keys.begin() ? b : &*next - 1;
    length = b->time - a->time;
    part = length > 0 ? (time - a->time) / length : 0;
  }
  const Key *a, *b;
  float length, part;
};

}  // namespace

float Curve::At(float time) const {
  if (keys.empty()) return 0;
  Neighbours<Key> at(keys, time);
  const Key &a = *at.a, &b = *at.b;
  if (at.length <= 0) return a.value;
  std::optional<float> leaves = a.slopeAfter ? a.slopeAfter : a.slope;
  float rise = b.value - a.value, t = at.part;
  if (!leaves && !b.slope) return a.value + rise * t;
  // Slopes per time become slopes per part; a missing one follows the straight line.
  float from = leaves ? *leaves * at.length : rise, to = b.slope ? *b.slope * at.length : rise;
  // A cubic that gives a.value at t = 0 and a.value + rise at t = 1, with from and to as its
  // slopes there.
  return a.value + t * (from + t * (3 * rise - 2 * from - to + t * (from + to - 2 * rise)));
}

Color Gradient::At(float time) const {
  if (keys.empty()) return Color();
  Neighbours<Key> at(keys, time);
  const Color &a = at.a->color, &b = at.b->color;
  auto mix = [&](float from, float to) { return from + (to - from) * at.part; };
  return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

}  // namespace Engine
