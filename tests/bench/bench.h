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

/// What this thread has taken of the processor so far: what else the machine does would drown a single frame.
double BusyMs();

/// One of 540 by 960, which the software renderer draws on all cores.
void OpenWindow();
/// Of the dearest picture in so many frames. Between a few in a row, time passes unseen.
int MostTriangles(int frames, const std::function<void()>& frame);

/// How often memory was asked for since the start.
long Allocations();

}  // namespace Bench

#define BENCH(name)                                   \
  static double name();                               \
  static const Bench::Entry name##Entry(#name, name); \
  static double name()
