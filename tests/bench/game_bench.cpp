#include <sys/resource.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>

#include "engine/base/log.h"
#include "engine/files/files.h"
#include "tests/bench/bench.h"

/// Runs the game itself as a player's machine does, and reads its log.
class RunningGame {
public:
  explicit RunningGame(const std::string& options) : begin(Clock::now()) {
    const auto program =
        std::filesystem::relative(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "testbed");
    log = popen((program.string() + " --offscreen --verbose " + options + " 2>&1").c_str(), "r");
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
  ~RunningGame() {
    while (std::fgetc(log) != EOF) {
    }
    if (pclose(log) != 0) Engine::LogError("the game has failed");
  }

private:
  using Clock = std::chrono::steady_clock;
  Clock::time_point begin;
  FILE* log;
};

static double MedianOfFive(const std::function<double()>& measure) {
  std::array<double, 5> times;
  std::ranges::generate(times, measure);
  std::ranges::sort(times);
  return times[2];
}

BENCH(first_frame_ms) {
  return MedianOfFive([] { return RunningGame("--session tests/bench/one_second.txt").UntilLine("first picture"); });
}

/// On a device and a backend that were new before the first run, with their files on the disk.
static double SignedInMs(int run) {
  const std::string folder = Engine::Files::Temporary() + "/signed_in" + std::to_string(getpid());
  double time = 0;
  for (int i = 1; i <= run; ++i) {
    RunningGame game("--session tests/bench/sign_in.txt --data '" + folder + "/data'");
    time = game.UntilLine("the player is signed in");
  }
  Engine::Files::Delete(folder);
  return time;
}

BENCH(signed_in_first_run_ms) {
  return MedianOfFive([] { return SignedInMs(1); });
}
BENCH(signed_in_ms) {
  return MedianOfFive([] { return SignedInMs(2); });
}

BENCH(peak_memory_mb) {
  RunningGame("--scene crowd --fast --session tests/bench/one_second.txt");
  rusage used;
  getrusage(RUSAGE_CHILDREN, &used);
  return used.ru_maxrss / 1024.0;
}
