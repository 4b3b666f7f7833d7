#include "engine/app/app.h"

#include <SDL2/SDL_messagebox.h>

#include <unistd.h>

#include <iostream>
#include <thread>

#include "engine/app/session.h"
#include "engine/audio/speakers.h"
#include "engine/base/log.h"
#include "engine/files/files.h"
#include "engine/graphics/window.h"
#include "engine/input/keys.h"
#include "engine/input/listen.h"
#include "engine/loop/loop.h"
#include "engine/net/web_request.h"
#include "engine/random/random.h"
#include "engine/scenes/layer_table.h"
#include "engine/scenes/scenes.h"

namespace Engine {

constexpr std::chrono::duration<float> frame(1 / 60.0f);  // of fast play

class App {
public:
  explicit App(const AppOptions& options) : options(options) {}
  int Run();

private:
  void Prepare();
  std::string DataFolder() const;
  /// False once the game has ended.
  bool RunOneFrame();
  /// For the player: a box on the screen, or a line in the terminal when there is no screen.
  void Complain(const std::string& problem);

  const AppOptions& options;
  SceneLoad firstScene;
  bool hasFailed = false;
};

int App::Run() {
  if (!Window::Open({options.title, options.size, options.offscreen})) {
    Complain("This device can't draw the game.");
    return 1;
  }
  try {
    Prepare();
    if (options.session.empty())
      while (RunOneFrame()) {
      }
    else
      hasFailed |= !PlaySession(options.session, [this] { return RunOneFrame(); });
  } catch (const std::exception& error) {
    Complain(error.what());
  }
  CloseAll();
  Speakers::Close();
  Window::Close();
  if (!options.session.empty() && options.data.empty()) Files::Delete(DataFolder());
  return hasFailed;
}

/// A session plays as a new player, whoever plays beside it.
std::string App::DataFolder() const {
  if (!options.data.empty()) return options.data;
  return Files::Temporary() + "/session" + std::to_string(getpid());
}

void App::Prepare() {
  if (options.fast) Time::SetFixedFrame(frame.count());
  if (!options.fast && !options.offscreen) Speakers::Open();
  if (options.seed) SeedRandom(uint64_t(*options.seed));
  if (!options.data.empty() || !options.session.empty()) Files::SetPersistent(DataFolder());
  Keyboard::AnswerShortcuts(options.developer);
  GetAsset<LayerTable>("layers");
  if (!SceneExists(options.scene)) throw std::runtime_error("There is no scene " + options.scene + ".");
  firstScene = LoadScene(options.scene);
}

bool App::RunOneFrame() {
  ListenToDevice();
  if (IsQuitting()) return false;
  RunFrame();
  if (options.fast && RequestsUnderWay() > 0) std::this_thread::sleep_for(frame);  // nobody can hurry the network
  if (firstScene.HasFailed()) throw std::runtime_error("The scene " + options.scene + " can't be shown.");
  return !IsQuitting();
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
  if (options.problem.empty()) return App(options).Run();
  std::cerr << options.problem << "\n" << DescribeOptions();
  return 2;
}

}  // namespace Engine
