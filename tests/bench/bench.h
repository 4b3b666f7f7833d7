/// Measurements, printed as `name value` lines by ./bench:
///
///   BENCH(paths_200_ms) {
///     Island island;
///     return MedianMs(50, [&] { island.FindPaths(200); });
///   }
#pragma once
#include "engine/precompiled.h"

namespace Bench {

struct Entry {
  Entry(const char* name, double (*measure)());
};

/// Time of one call in milliseconds, in ascending order, after a few that warm up. `between` them is not counted.
std::vector<double> SortedMs(int calls, const std::function<void()>& work, const std::function<void()>& between = {});
inline double MedianMs(int calls, const std::function<void()>& work, const std::function<void()>& between = {}) {
  return SortedMs(calls, work, between)[calls / 2];
}
/// What the slowest percent takes at least.
inline double WorstMs(int calls, const std::function<void()>& work) { return SortedMs(calls, work)[calls * 99 / 100]; }

/// How often memory was asked for since the start.
long Allocations();

}  // namespace Bench

#define BENCH(name)                                   \
  static double name();                               \
  static const Bench::Entry name##Entry(#name, name); \
  static double name()
