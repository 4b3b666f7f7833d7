/*
 * Runs the whole game and its backend inside one program, frame by frame. Option words become a
 * `TestbedOptions`; the constructor clears away what an earlier game left, makes the app and the
 * backend and, unless the game is to stay closed, opens it. `Prepare` is the app's hook at a
 * start, and closing resets all statics so that the same object can open again. In fast mode each
 * frame is followed by a wait for requests, files and main-thread actions, which keeps runs with
 * one seed alike.
 */
#include "tests/drivers/testbed.h"

#include <unistd.h>

#include <charconv>
#include <filesystem>
#include <sstream>
#include <thread>

#include "engine/app/app.h"
#include "engine/app/platform.h"
#include "engine/base/log.h"
#include "engine/figures/portrait.h"
#include "engine/files/files.h"
#include "engine/format/clock_ahead.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "engine/net/web_request.h"
#include "engine/random/random.h"
#include "engine/reflection/static.h"
#include "engine/routines/runner.h"
#include "game/battle/battle_controller.h"
#include "server/backend.h"
#include "server/local_backend.h"
#include "tests/drivers/clocks.h"
#include "tests/drivers/few_or_many.h"

using namespace Engine;

// ---- options

struct KnownOption {
  const char *name, *value, *help;
  void (*apply)(Testbed& game, const std::string& value);
};
static std::vector<KnownOption>& DriverOptions() {
  static std::vector<KnownOption> known;
  return known;
}
DriverOption::DriverOption(const char* name, const char* value, const char* help,
                           void (*apply)(Testbed& game, const std::string& value)) {
  DriverOptions().push_back({name, value, help, apply});
}

static std::vector<void (*)(Testbed&)>& Preparations() {
  static std::vector<void (*)(Testbed&)> known;
  return known;
}
AtEveryStart::AtEveryStart(void (*prepare)(Testbed& game)) { Preparations().push_back(prepare); }

// The lambdas refer to `all` and to the entries of `DriverOptions()`, so both have to stay in
// place as long as the list is used.
static std::vector<Option> OptionsInto(TestbedOptions& all) {
  using Text = const std::string&;
  std::vector<Option> options = {
      {"--scene", "NAME", "start in this scene", [](AppOptions& app, Text name) { return app.scene = name, true; }},
      {"--session", "FILE", "let a file play, step by step",
       [&](AppOptions&, Text file) { return all.session = file, all.isAlone = true; }},
      {"--fast", nullptr, "don't wait for the clock: each frame counts as 1/60 s",
       [](AppOptions& app, Text) { return app.fast = true; }},
      {"--closed", nullptr, "the game waits for the step `open`",
       [&](AppOptions&, Text) { return all.isClosed = true; }},
      {"--long", nullptr, "of a session's counts such as 20|500, the second",
       [](AppOptions&, Text) { return setenv("LONG_TESTS", "1", true) == 0; }},
      {"--seed", "NUMBER", "the same random numbers every time",
       [&](AppOptions&, Text number) {
         // The number has to reach to the end of the word: "12x" stops at the x and is refused, as
         // is one too large for an int.
         const char* end = number.data() + number.size();
         return std::from_chars(number.data(), end, all.seed.emplace()) == std::from_chars_result{end, std::errc()};
       }},
  };
  for (const KnownOption& its : DriverOptions())
    options.push_back({its.name, its.value, its.help,
                       [&](AppOptions&, Text value) { return all.ofDrivers[its.name] = value, all.isAlone = true; }});
  return options;
}

TestbedOptions::TestbedOptions(const std::vector<std::string>& words) {
  app = ReadOptions(app, words, OptionsInto(*this));
}

// The list can't be built without an object for its lambdas to refer to, so one made from no words
// serves.
std::string TestbedOptions::Describe() {
  TestbedOptions none({});
  return DescribeOptions(OptionsInto(none));
}

// The given words come last and so win: "--seed 7" beats the "--seed 1" in front of it.
static TestbedOptions OptionsOfTest(const std::string& words) {
  TestbedOptions options(WordsOf("--offscreen --fast --seed 1 " + words));
  if (!options.app.problem.empty()) throw Problem(options.app.problem);
  options.isAlone = true;
  return options;
}

// ---- from start to end

void Testbed::WaitForAnswers() {
  using namespace std::chrono;
  for (auto end = steady_clock::now() + 10s; RequestsUnderWay() > 0 && steady_clock::now() < end;) {
    std::this_thread::sleep_for(200us);
    // No frame runs here to do it, so the loop itself has to run what is queued for the main
    // thread.
    RoutineRunner::RunMainThreadActions();
  }
}

// Pending files, answers and actions are run out before the statics are reset, or a late one could
// write into the state of the next start.
static void ForgetTheGame() {
  HoldRequests(false);  // the last frame may have thrown
  ClearAway();
  Files::FinishBackground();
  Testbed::WaitForAnswers();  // to requests that were cancelled
  RoutineRunner::RunMainThreadActions();
  AnyStatic::ResetAll();
  // Once more, for writes that may have begun since the first call.
  Files::FinishBackground();
}

Testbed::Testbed(const std::string& options, std::function<void()> prepare)
    : Testbed(OptionsOfTest(options), std::move(prepare)) {}

Testbed::Testbed(TestbedOptions given, std::function<void()> prepare)
    : options(std::move(given)), prepare(std::move(prepare)), folderBefore(Files::Persistent()) {
  ForgetTheGame();
  if (Window::IsOpen()) Window::Close();
  AppOptions forApp = options.app;
  // The hook holds `this` and is used at later starts too, so it must not outlive the testbed.
  forApp.prepare = [this](const AppOptions& given) { Prepare(given); };
  // Only without `--data` is there a folder to delete at the end. The process id keeps programs
  // that run side by side apart, and what an earlier one with the same id left is removed first.
  if (options.isAlone && forApp.data.empty()) {
    ownFolder = Files::Temporary() + "/testbed" + std::to_string(getpid());
    Files::Delete(ownFolder);
    forApp.data = ownFolder + "/data";
  }
  if (options.isAlone) Varnholt::BeginInTheMorning();
  if (!options.isAlone) backend = std::make_unique<Server::LocalBackend>();
  try {
    app = std::make_unique<App>(forApp);
    // Waits for the app, as the folder is named after the persistent one that holds by now.
    if (options.isAlone) backend = std::make_unique<Server::LocalBackend>(Files::Persistent() + "-backend");
    // Without a start `Prepare` doesn't run, so a closed game has its backend opened here.
    options.isClosed ? backend->Open(forApp) : Open();
  } catch (...) {
    // No destructor runs for an object whose constructor throws.
    TakeDown();
    throw;
  }
}

Testbed::~Testbed() { TakeDown(); }

// The game closes while app and backend still exist, and the folder goes only after both. Window,
// clock, time zone and persistent folder belong to the whole program, so they are put back for
// whoever comes next.
void Testbed::TakeDown() {
  Close();
  kept.clear();
  backend.reset();
  app.reset();
  Window::SetWatched(true);
  SetClockAhead({});
  Varnholt::SetTimeZone("");
  if (!ownFolder.empty()) Files::Delete(ownFolder);
  Files::SetPersistent(folderBefore);
}

void Testbed::Open() {
  // Set before `Begin`, so that `Close` clears up even after a start that threw.
  if (std::exchange(isOpen, true)) throw Problem("the game is open already");
  app->Begin();
}

void Testbed::Prepare(const AppOptions& given) {
  // Every start draws the game's random numbers from the beginning again, while `dice`, the
  // player's chance, runs on.
  if (options.seed) SeedRandom(uint64_t(*options.seed));
  if (options.isAlone) Device::SetBrowser([](const std::string& address) { Log("the browser opens " + address); });
  backend->Open(given);
  // Options apply in the order in which they were registered, not in that of the command line, and
  // not again at later starts.
  if (starts++ == 0)
    for (const KnownOption& option : DriverOptions())
      if (auto said = options.ofDrivers.find(option.name); said != options.ofDrivers.end())
        option.apply(*this, said->second);
  for (auto preparation : Preparations()) preparation(*this);
  // Last, so the caller can overrule options and preparations.
  if (prepare) prepare();
}

void Testbed::Close() {
  if (isOpen) CloseAll();
  CloseWithoutGoodbye();
}

void Testbed::CloseWithoutGoodbye() {
  // A second call does nothing, which lets the destructor follow an explicit `Close`.
  if (!std::exchange(isOpen, false)) return;
  Varnholt::LetClocksCatchUp();
  ForgetTheGame();
}

// Divides by 2 to the 32nd, one more than the largest throw, so 1 is never reached and `Any(2)`
// gives 0 or 1.
double Testbed::Chance() { return dice() / 4294967296.0; }

Server::Backend& Testbed::Backend() {
  using namespace std::chrono;
  // These 20 seconds are the machine's, and no frame runs in them.
  for (auto end = steady_clock::now() + 20s; !Server::LocalBackend::Running(); std::this_thread::sleep_for(1ms))
    if (steady_clock::now() > end) throw Problem("the backend doesn't run in this program");
  return *Server::LocalBackend::Running();
}

// ---- frames

void Testbed::Do(const std::string& steps) {
  std::istringstream lines(steps);
  for (std::string line; std::getline(lines, line);) try {
      if (WordsOf(line).empty()) continue;
      // Each line is read when its turn comes: a misspelt third line fails after the first two
      // have been played.
      const Step step = ReadStep(line);
      step.act(*this, step);
    } catch (const Problem& problem) {
      throw Problem(line + ": " + problem.what());
    }
}

bool Testbed::RunOneFrame() {
  // With `framesToPicture` 5, frames 5, 10 and 15 count as watched and those between don't.
  if (options.app.fast && options.app.offscreen)
    Window::SetWatched(++frames % framesToPicture.value_or(FewOrMany(300, 10)) == 0);
  if (!isOpen) return false;
  HoldRequests(options.app.fast);  // or one could be answered in the frame that sends it
  const bool goesOn = app->RunOneFrame();
  // The backend looks how long a raid has taken.
  if (options.app.fast && Varnholt::BattleController::IsMode(Varnholt::BattleMode::Pvp)) Varnholt::LetClocksCatchUp();
  HoldRequests(false);
  // Requests are released by now, so a throw from here leaves none held.
  if (afterFrame) afterFrame();
  if (options.app.fast) WaitForTheWorld();
  return goesOn;
}

/// Disk and backend take no time of the game, however busy the machine is: so a seed gives the same run again. An
/// answer may write a file, and a written file send the next request. Only for a backend that is meant to be late, the
/// frames go on.
void Testbed::WaitForTheWorld() {
  const Server::Backend* own = Server::LocalBackend::Running();
  const bool isLate = own && own->GetFaults().late != 0;
  // Goes round as long as actions were run, since each may have begun new files or requests.
  do {
    if (!isLate) WaitForAnswers();
    Files::FinishBackground();
  } while (RoutineRunner::RunMainThreadActions());
}

void Testbed::RunFrames(int count) {
  for (; count > 0; --count)
    if (!RunOneFrame()) throw Problem("the game has ended");
}

void Testbed::RunFor(double seconds) {
  RunUntil([] { return false; }, seconds);
}

bool Testbed::RunUntil(const std::function<bool()>& holds, double seconds) {
  // The condition is asked before the time, so it counts even with 0 seconds. The time is the
  // game's: with `--fast`, half a second is about 30 frames.
  for (double end = Time::Unscaled() + seconds; !holds(); RunFrames())
    if (Time::Unscaled() >= end) return false;
  return true;
}

bool Testbed::TakePicture(const std::string& file) {
  if (!isOpen) return false;
  Window::SetWatched(true);
  // Calls the app directly, so `afterFrame` stays out of it and the window remains watched.
  do app->RunOneFrame();
  while (TakeMissingPortraits());  // the frames before were hardly drawn
  return Files::MakeFolder(std::filesystem::absolute(file).parent_path()) && Window::SavePicture(file);
}
