/// Chance. Game code draws from three kinds of source, which never disturb each other:
///
///   engineRandom.Int(0, count)    // the engine's own, which most of the game draws from
///   sharedRandom.Below(count)     // one more for the whole program
///   RandomSource fresh;           // one of your own, another sequence each time
///
/// One seed decides all of them, and a test can say what each kind will draw.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

enum class RandomKind { Engine, Shared, Fresh };

class RandomSource {
public:
  RandomSource();

  /// `below` itself never comes; `from` when nothing lies between.
  int Int(int from, int below);
  int Below(int count) { return Int(0, count); }
  /// Both ends may come.
  float Float(float from, float to);
  /// 1 never comes.
  double Double();
  /// Any that is not negative.
  int Integer() { return int(Double() * 2147483648.0); }
  bool Chance(float probability) { return Double() < probability; }

  /// Anywhere within a radius of 1.
  Vec2 InDisc();
  Vec3 InBall();

private:
  friend class RandomSources;
  RandomSource(RandomKind kind, uint64_t seed) : state(seed), kind(kind) {}
  double Draw();

  uint64_t state;
  RandomKind kind = RandomKind::Fresh;
};

extern RandomSource &engineRandom, &sharedRandom;

/// After the same seed all sources give the same again, fresh ones too.
void SeedRandom(uint64_t seed);
/// The next draws of that kind, each from 0 for the lowest to 1 for the highest. A point in a disc takes two, in a ball
/// three.
void ScriptRandom(RandomKind kind, std::vector<double> draws);

}  // namespace Engine
