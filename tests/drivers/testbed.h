#pragma once
#include <map>
#include <random>

#include "engine/app/options.h"
#include "tests/drivers/steps.h"

namespace Engine {
class App;
}
namespace Server {
class Backend;
class LocalBackend;
}  // namespace Server

struct TestbedOptions {
  /// Later words count more than earlier ones. Whether they were understood stands in `app.problem`.
  explicit TestbedOptions(const std::vector<std::string>& words);
  static std::string Describe();

  Engine::AppOptions app{.title = "Varnholt", .scene = "start"};
  std::string session;
  std::optional<int> seed;
  std::map<std::string, std::string> ofDrivers;
  bool isClosed = false;  // until somebody opens it
  bool isAlone = false;   // a new device, unless `--data` names one, and a backend that nobody else meets
};

/// The whole game with its backend, run frame by frame by a session, a test or a bench:
///
///   Testbed game("--scene kit");
///   game.Do("tap Buy");
class Testbed {
public:
  /// Alone, offscreen, fast and with seed 1. `prepare` runs before the first scene of every start.
  explicit Testbed(const std::string& options = "", std::function<void()> prepare = nullptr);
  explicit Testbed(TestbedOptions options, std::function<void()> prepare = nullptr);
  ~Testbed();

  /// Steps as in a session, one a line. Throws the `Problem` of the first that fails.
  void Do(const std::string& steps);

  /// False once the game wants to end.
  bool RunOneFrame();
  /// While nobody looks, one of so many is drawn. None: as few as will do for the tests.
  std::optional<int> framesToPicture;
  /// These throw when the game ends meanwhile. Seconds are the player's.
  void RunFrames(int count = 1);
  void RunFor(double seconds);
  /// False when the time ran out first.
  bool RunUntil(const std::function<bool()>& holds, double seconds);
  /// No frame runs meanwhile. Gives up after some seconds of the machine's own time.
  static void WaitForAnswers();
  /// Of one more frame, or of the first that lacks no portrait.
  bool TakePicture(const std::string& file);

  /// The game says goodbye. Nothing is left of it but what lies on the device; the backend lives on.
  void Close();
  /// The same without any quit hook. `Kill` is more: it also takes back what last hooks did.
  void CloseWithoutGoodbye();
  /// Runs until the first scene is on the screen.
  void Open();
  bool IsOpen() const { return isOpen; }

  /// Throws when the game plays on one that runs elsewhere.
  Server::Backend& Backend();
  /// What a driver remembers from start to start: one of each type.
  template <class T>
  T& Kept() {
    std::shared_ptr<void>& one = kept[typeid(T)];
    if (!one) one = std::make_shared<T>();
    return *static_cast<T*>(one.get());
  }

  /// Of the player: all that the drivers decide by chance, and so the same after the same seed.
  double Chance();
  int Any(size_t count) { return int(Chance() * double(count)); }

  const TestbedOptions options;
  /// Runs after each frame, before the disk and the network are waited for. It may throw.
  std::function<void()> afterFrame;

private:
  void Prepare(const Engine::AppOptions& given);
  void TakeDown();
  void WaitForTheWorld();

  std::function<void()> prepare;
  std::string folderBefore, ownFolder;
  std::unique_ptr<Server::LocalBackend> backend;
  std::unique_ptr<Engine::App> app;
  std::map<std::type_index, std::shared_ptr<void>> kept;
  std::mt19937 dice{unsigned(options.seed.value_or(0))};
  int starts = 0, frames = 0;
  bool isOpen = false;
};
