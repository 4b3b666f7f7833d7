/*
 * Gives out random numbers from sources held in one object that a reset builds anew. Each number
 * starts in Draw, which first uses up the values scripted for its kind and then steps the source's
 * own state; the other methods shape it into integers, ranges and points. Seeding steps one state
 * three times, so a single number decides both named sources and all fresh ones.
 */
#include "engine/random/random.h"

#include <random>

#include "engine/random/same_chance.h"
#include "engine/reflection/static.h"

namespace Engine {

/// Another one each time the program runs, yet the same whenever a test begins afresh.
static uint64_t FirstSeed() {
  static uint64_t next = std::random_device()();
  // The first call returns the device's number and leaves 1 behind, so each later call returns 1.
  return std::exchange(next, 1);
}

/// A step of "splitmix64": every state gives a good number, so neighbouring seeds do no harm.
static uint64_t Next(uint64_t& state) {
  uint64_t bits = state += 0x9E3779B97F4A7C15u;
  bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9u;
  bits = (bits ^ bits >> 27) * 0x94D049BB133111EBu;
  return bits ^ bits >> 31;
}

class RandomSources {
public:
  RandomSources() { Seed(FirstSeed()); }

  void Seed(uint64_t seed) {
    engine = RandomSource(RandomKind::Engine, Next(seed));
    shared = RandomSource(RandomKind::Shared, Next(seed));
    fresh = Next(seed);
  }

  void SeedEngine(uint64_t seed) { engine = RandomSource(RandomKind::Engine, seed); }

  struct Script {
    std::vector<double> draws;
    size_t next = 0;
  };
  RandomSource engine{RandomKind::Engine, 0}, shared{RandomKind::Shared, 0};
  uint64_t fresh = 0;  // where the seeds of fresh sources come from
  std::array<Script, 3> scripts;
};

static Static<RandomSources> sources;
// A reset rebuilds the sources in the same storage, so these references stay good.
RandomSource &engineRandom = sources->engine, &sharedRandom = sources->shared;

void SeedRandom(uint64_t seed) { sources->Seed(seed); }
void ScriptRandom(RandomKind kind, std::vector<double> draws) { sources->scripts[int(kind)] = {std::move(draws), 0}; }

SameChance::SameChance(uint64_t seed) { sources->SeedEngine(seed); }

RandomSource::RandomSource() : state(Next(sources->fresh)) {}

double RandomSource::Draw() {
  RandomSources::Script& script = sources->scripts[int(kind)];
  if (script.next < script.draws.size()) return script.draws[script.next++];
  // The upper 53 of 64 bits times 2^-53 give 0 up to, but not including, 1.
  return double(Next(state) >> 11) * 0x1p-53;
}

// A scripted draw may be 1; it is cut to the largest double below it.
double RandomSource::Double() { return std::min(Draw(), 1 - 0x1p-53); }

int RandomSource::Int(int from, int below) {
  // Worked out in double and 64 bits, since `below - from` can overflow an int. (3, 7) with 0.5
  // gives 3 + 2 = 5.
  return below <= from ? from : int(from + int64_t(Double() * (double(below) - from)));
}

float RandomSource::Float(float from, float to) { return float(from + (double(to) - from) * Draw()); }

Vec2 RandomSource::InDisc() {
  // The root spreads points evenly over the area; without it they would crowd at the centre.
  double angle = Draw() * 2 * pi, radius = std::sqrt(Draw());
  return {float(std::cos(angle) * radius), float(std::sin(angle) * radius)};
}

Vec3 RandomSource::InBall() {
  double angle = Draw() * 2 * pi, height = Draw() * 2 - 1, radius = std::cbrt(Draw());
  double across = std::sqrt(1 - height * height) * radius;
  return {float(std::cos(angle) * across), float(height * radius), float(std::sin(angle) * across)};
}

}  // namespace Engine
