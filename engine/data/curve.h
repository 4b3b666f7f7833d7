/// Values and colours that change along a line of keys. Before the first key and after the last one they stay.
#pragma once
#include "engine/reflection/type.h"

namespace Engine {

/// In content: [[0, 0], [0.3, 1.2], [1, 1]], each key a time and a value. Lines between them are straight, unless a
/// key has a slope: [0.3, 1.2, 0] levels out there.
class Curve {
public:
  struct Key {
    float time = 0, value = 0;
    std::optional<float> slope;       // in value per time, on both sides
    std::optional<float> slopeAfter;  // where it leaves in another direction than it came
    FIELDS(Key, time, value, slope, slopeAfter)
  };

  Curve() = default;
  Curve(std::vector<Key> keys) : keys(std::move(keys)) {}

  /// 0 without keys.
  float At(float time) const;
  float LastTime() const { return keys.empty() ? 0 : keys.back().time; }
  bool IsEmpty() const { return keys.empty(); }

  std::vector<Key> keys;  // by time
  FIELDS(Curve, keys)
};

/// In content: [[0, white], [1, "#ff880000"]]
class Gradient {
public:
  struct Key {
    float time = 0;
    Color color;
    FIELDS(Key, time, color)
  };

  Gradient() = default;
  Gradient(std::vector<Key> keys) : keys(std::move(keys)) {}

  /// White without keys.
  Color At(float time) const;

  std::vector<Key> keys;  // by time
  FIELDS(Gradient, keys)
};

}  // namespace Engine
