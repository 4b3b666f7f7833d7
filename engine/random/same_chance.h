#pragma once
#include "engine/random/random.h"

namespace Engine {

/// While it lives, `engineRandom` gives what belongs to a seed; afterwards it goes on where it was. Never across a
/// wait.
class SameChance {
public:
  explicit SameChance(uint64_t seed);
  SameChance(const SameChance&) = delete;
  ~SameChance() { engineRandom = before; }

private:
  RandomSource before = engineRandom;
};

}  // namespace Engine
