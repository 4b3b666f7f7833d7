#include "engine/app/app.h"

#include <SDL2/SDL_messagebox.h>

#include <iostream>
#include <thread>

#include "engine/audio/speakers.h"
#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/base/terminal.h"
#include "engine/files/device.h"
#include "engine/files/files.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/window.h"
#include "engine/input/listen.h"
#include "engine/loop/loop.h"
#include "engine/net/web_request.h"
#include "engine/scenes/layer_table.h"

namespace Engine {

constexpr float fastFrame = 1 / 60.0f;

/// Signing out empties the game's folder, so it is one of its own in that which was named. Players from before have the
/// named one itself, and stay there.
static void KeepFilesIn(const std::string& named) {
  Files::SetPersistent(named);
  if (!Files::Exists(Files::Persistent() + "/GlobalData.data")) Files::SetPersistent(Files::Persistent() + "/varnholt");
}

App::App(AppOptions given) : options(std::move(given)) {
  if (options.developer || options.verbose) Terminal::ShowAllLines();
  if (!options.data.empty()) KeepFilesIn(options.data);
  if (!Window::Open({options.title, options.size, options.offscreen}))
    throw std::runtime_error("This device can't draw the game.");
}

App::~App() {
  CloseAll();
  Speakers::Close();
  Window::Close();
}

void App::Begin() {
  isShown = isWarm = false;
  if (options.fast) Time::SetFixedFrame(fastFrame);
  if (!options.fast && !options.offscreen) Speakers::Open();
  ChooseQuality();
  SetDeveloperRun(options.developer);
  GetAsset<LayerTable>("layers");
  if (options.prepare) options.prepare(options);
  if (!SceneExists(options.scene)) throw std::runtime_error("There is no scene " + options.scene + ".");
  firstScene = LoadScene(options.scene);
  while (!isShown && RunOneFrame()) {
  }
}

/// A game that asks for the memory of the device comes to the same answer.
void App::ChooseQuality() {
  const bool isFast = Window::HasGraphicsProcessor();
  const bool isHigh = options.quality.empty() ? isFast : options.quality == "high";
  if (!isFast && !isHigh && !options.offscreen) LimitResolution(resolutionInSoftware);
  SetQuality(isHigh ? Quality() : Quality::Low());
  const bool pretends = !isHigh || !options.quality.empty();
  Device::SetVideoMemory(pretends ? std::optional(isHigh ? 16000 : 0) : std::nullopt);
}

bool App::RunOneFrame() {
  ListenToDevice();
  if (IsQuitting()) return false;
  bool isOpen = firstScene.IsDone();
  RunFrame();
  if (isOpen && !std::exchange(isShown, true)) Log("first picture of the scene " + options.scene);
  // Not at the start: screens without a world need none of it, and a scene with one comes behind a curtain.
  if (isOpen && MainCamera() && !std::exchange(isWarm, true)) WarmUpDrawing();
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

static int Play(const AppOptions& options) try {
  App app(options);
  app.Begin();
  while (app.RunOneFrame()) {
  }
  return 0;
} catch (const std::exception& error) {
  LogError(error.what());
  if (!options.offscreen) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, options.title.c_str(), error.what(), nullptr);
  return 1;
}

int RunApp(AppOptions defaults, int argumentCount, char** arguments) {
  AppOptions options = ReadOptions(defaults, {arguments + 1, arguments + argumentCount});
  if (options.wantsHelp) return std::cout << DescribeOptions(), 0;
  if (options.problem.empty()) return Play(options);
  std::cerr << options.problem << "\n" << DescribeOptions();
  return 2;
}

}  // namespace Engine
