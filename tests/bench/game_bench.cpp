#include <sys/resource.h>

#include <cstdio>
#include <filesystem>

#include "tests/bench/bench.h"

/// Runs the game itself as a player's machine does, and reads its log.
class RunningGame {
public:
  explicit RunningGame(const std::string& options) : begin(Clock::now()) {
    std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "varnholt";
    log = popen(("'" + program + "' --offscreen " + options + " 2>&1").c_str(), "r");
  }
  /// Milliseconds from before it existed until this line.
  double UntilLine(const std::string& wanted) {
    char line[1000];
    while (std::fgets(line, sizeof line, log))
      if (std::string_view(line).find(wanted) != std::string_view::npos)
        return std::chrono::duration<double, std::milli>(Clock::now() - begin).count();
    throw std::runtime_error("the game did not say: " + wanted);
  }
  /// Waits for its end.
  ~RunningGame() { pclose(log); }

private:
  using Clock = std::chrono::steady_clock;
  Clock::time_point begin;
  FILE* log;
};

BENCH(first_frame_ms) {
  std::vector<double> times;
  for (int i = 0; i < 5; ++i)
    times.push_back(RunningGame("--session tests/bench/one_second.txt").UntilLine("first picture"));
  std::sort(times.begin(), times.end());
  return times[times.size() / 2];
}

BENCH(peak_memory_mb) {
  RunningGame("--scene crowd --fast --session tests/bench/one_second.txt");
  rusage used;
  getrusage(RUSAGE_CHILDREN, &used);
  return used.ru_maxrss / 1024.0;
}
