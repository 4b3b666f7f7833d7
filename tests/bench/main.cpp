/*
 * Holds the list of measurements, the tools they share and the program that runs them. Entries add
 * themselves before main begins. Called without a name, the program starts itself once for each
 * entry in alphabetical order; called with one, it runs that entry and prints the value, unless an
 * error was logged meanwhile. The replaced operator new counts allocations for the whole program.
 */
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "engine/graphics/frame_costs.h"
#include "engine/graphics/window.h"
#include "tests/bench/bench.h"
#include "tests/engine/error_watch.h"

static long allocations = 0;
void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void* operator new(size_t size, const std::nothrow_t&) noexcept { return ++allocations, std::malloc(size); }
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace Bench {

long Allocations() { return allocations; }

struct Measurement {
  std::string name;
  double (*measure)();
};
// The list is made at its first use, because entries in other files may register before this
// file's own globals are set up.
static std::vector<Measurement>& All() {
  static std::vector<Measurement> all;
  return all;
}
Entry::Entry(const char* name, double (*measure)()) { All().push_back({name, measure}); }

std::vector<double> SortedMs(int calls, const std::function<void()>& work, const std::function<void()>& between) {
  using Clock = std::chrono::steady_clock;
  // Untimed calls warm things up first: 31 of them for 300 timed ones.
  for (int i = 0; i < calls / 10 + 1; ++i) work();
  std::vector<double> times;
  for (int i = 0; i < calls; ++i) {
    auto begin = Clock::now();
    work();
    times.push_back(std::chrono::duration<double, std::milli>(Clock::now() - begin).count());
    // Runs after the time is taken, so its cost stays out of the result.
    if (between) between();
  }
  std::sort(times.begin(), times.end());
  return times;
}

double BusyMs() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

void OpenWindow() {
  setenv("LP_NUM_THREADS", std::to_string(std::thread::hardware_concurrency()).c_str(), true);
  Engine::Window::Open({"", {540, 960}, true});
}

int MostTriangles(int frames, const std::function<void()>& frame) {
  // Of every 40 frames the first five are watched, and the count is read at the fifth. Fewer than
  // five frames in all give 0.
  constexpr int pause = 40, inARow = 5;
  int most = 0;
  for (int i = 0; i < frames; ++i) {
    Engine::Window::SetWatched(i % pause < inARow);
    frame();
    if (i % pause == inARow - 1) most = std::max(most, Engine::CostsOfFrame().triangles);
  }
  Engine::Window::SetWatched(true);
  return most;
}

}  // namespace Bench

/// Each in a process of its own, so that none finds the memory that another left behind.
static bool RunAlone(const char* program, const std::string& name) {
  return std::system(("'" + std::string(program) + "' " + name).c_str()) == 0;
}

int main(int count, char** arguments) {
  auto& all = Bench::All();
  std::sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.name < b.name; });
  if (count < 2) {
    bool fine = true;
    // No short cut with &&: after a failure the remaining measurements still run.
    for (auto& one : all) fine &= RunAlone(arguments[0], one.name);
    // Turns success into exit code 0, which is also what RunAlone looks for.
    return !fine;
  }
  for (auto& one : all) {
    if (one.name != arguments[1]) continue;
    Engine::ErrorWatch watch;
    double value = one.measure();
    if (!watch.TakeUnexpected().empty())
      return std::fprintf(stderr, "%s has met an error, and counts for nothing.\n", one.name.c_str()), 1;
    // Three significant digits below 100, whole numbers from there on: 3.14159 becomes 3.14, and
    // 250.6 becomes 251.
    std::printf(value < 100 ? "%s %.3g\n" : "%s %.0f\n", one.name.c_str(), value);
    return 0;
  }
  std::fprintf(stderr, "There is no measurement called %s. These are:\n", arguments[1]);
  for (auto& one : all) std::fprintf(stderr, "%s\n", one.name.c_str());
  return 1;
}
