#include "engine/app/app.h"

#include <SDL2/SDL_messagebox.h>

#include <unistd.h>

#include <iostream>
#include <thread>

#include "engine/app/session.h"
#include "engine/audio/speakers.h"
#include "engine/base/log.h"
#include "engine/files/device.h"
#include "engine/files/files.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/window.h"
#include "engine/input/keys.h"
#include "engine/input/listen.h"
#include "engine/loop/loop.h"
#include "engine/net/web_request.h"
#include "engine/random/random.h"
#include "engine/reflection/static.h"
#include "engine/routines/runner.h"
#include "engine/scenes/layer_table.h"
#include "engine/scenes/scenes.h"

namespace Engine {

constexpr float fastFrame = 1 / 60.0f;

class App {
public:
  explicit App(const AppOptions& options) : options(options) {}
  int Run();

private:
  void Prepare();
  void ShowFirstScene();
  void Play();
  void Restart();
  std::string DataFolder() const;
  void ChooseQuality();
  /// False once the game has ended.
  bool RunOneFrame();
  void WaitForNextFrame();
  /// For the player: a box on the screen, or a line in the terminal when there is no screen.
  void Complain(const std::string& problem);

  const AppOptions& options;
  SceneLoad firstScene;
  std::chrono::steady_clock::time_point nextFrame{};
  bool isShown = false;
  bool hasFailed = false;
};

int App::Run() {
  if (!options.data.empty() || !options.session.empty()) Files::SetPersistent(DataFolder());
  if (!Window::Open({options.title, options.size, options.offscreen})) {
    Complain("This device can't draw the game.");
    return 1;
  }
  try {
    Prepare();
    Play();
  } catch (const std::exception& error) {
    Complain(error.what());
  }
  CloseAll();
  Speakers::Close();
  Window::Close();
  if (!options.session.empty() && options.data.empty())
    for (const std::string& folder : {Files::Persistent(), Device::Folder()}) Files::Delete(folder);
  return hasFailed;
}

void App::Play() {
  auto runFrame = [this] { return RunOneFrame(); };
  int drawEvery = options.fast && options.offscreen ? 10 : 1;
  ShowFirstScene();
  if (!options.session.empty()) {
    hasFailed = !PlaySession(options.session, runFrame, drawEvery, [this] { Restart(); });
    return;
  }
  while (runFrame()) {
  }
}

void App::ShowFirstScene() {
  while (!isShown && RunOneFrame()) {
  }
}

/// Nothing is left of the run before but what lies in the data folder.
void App::Restart() {
  CloseAll();
  AnyStatic::ResetAll();
  RoutineRunner::ForgetWaits();
  isShown = false;
  Prepare();
  ShowFirstScene();
}

/// A session plays as a new player, whoever plays beside it.
std::string App::DataFolder() const {
  if (!options.data.empty()) return options.data;
  return Files::Temporary() + "/session" + std::to_string(getpid());
}

/// A game that asks for the memory of the device comes to the same answer.
void App::ChooseQuality() {
  bool isHigh = options.quality.empty() ? Window::HasGraphicsProcessor() : options.quality == "high";
  if (!isHigh) SetQuality(Quality::Low());
  if (!isHigh || !options.quality.empty()) Device::SetVideoMemory(isHigh ? 16000 : 0);
}

void App::Prepare() {
  if (options.fast) Time::SetFixedFrame(fastFrame);
  if (!options.fast && !options.offscreen) Speakers::Open();
  if (options.seed) SeedRandom(uint64_t(*options.seed));
  ChooseQuality();
  Keyboard::AnswerShortcuts(options.developer);
  GetAsset<LayerTable>("layers");
  if (options.prepare) options.prepare(options);
  if (!SceneExists(options.scene)) throw std::runtime_error("There is no scene " + options.scene + ".");
  firstScene = LoadScene(options.scene);
}

bool App::RunOneFrame() {
  ListenToDevice();
  if (IsQuitting()) return false;
  bool isOpen = firstScene.IsDone();
  RunFrame();
  if (isOpen && !std::exchange(isShown, true)) {
    Log("first picture of the scene " + options.scene);
    WarmUpDrawing();
  }
  if (!options.fast || RequestsUnderWay() > 0) WaitForNextFrame();  // nobody hurries the network
  if (firstScene.HasFailed()) throw std::runtime_error("The scene " + options.scene + " can't be shown.");
  return !IsQuitting();
}

/// Sleeps through what is left of this frame's time, less a little: a screen with a rhythm of its own is not kept
/// waiting.
void App::WaitForNextFrame() {
  using namespace std::chrono;
  std::this_thread::sleep_until(nextFrame - 1ms);
  duration<double> length(1.0 / std::max(CurrentQuality().framesPerSecond, 1));
  nextFrame = std::max(nextFrame, steady_clock::now()) + duration_cast<steady_clock::duration>(length);
}

void App::Complain(const std::string& problem) {
  hasFailed = true;
  LogError(problem);
  if (!options.offscreen)
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, options.title.c_str(), problem.c_str(), nullptr);
}

/// What the command line says counts more than what a session says.
static AppOptions ReadAllOptions(const AppOptions& defaults, const std::vector<std::string>& arguments) {
  AppOptions options = ReadOptions(defaults, arguments);
  if (options.session.empty() || !options.problem.empty()) return options;
  return ReadOptions(ReadOptions(defaults, ReadSessionOptions(options.session)), arguments);
}

int RunApp(AppOptions defaults, int argumentCount, char** arguments) {
  AppOptions options = ReadAllOptions(defaults, {arguments + 1, arguments + argumentCount});
  if (options.wantsHelp) return std::cout << DescribeOptions(), 0;
  if (options.problem.empty()) return App(options).Run();
  std::cerr << options.problem << "\n" << DescribeOptions();
  return 2;
}

}  // namespace Engine
