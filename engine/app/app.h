/// The running program: opens the window, runs frame after frame, and closes everything in the right order.
#pragma once
#include "engine/app/options.h"
#include "engine/scenes/scenes.h"

namespace Engine {

/// The whole of a game's `main`: gives the exit code.
int RunApp(AppOptions defaults, int argumentCount, char** arguments);

/// For a program that runs the frames itself. What keeps the game from being shown is thrown.
class App {
public:
  explicit App(AppOptions options);
  /// A game that is still there says goodbye.
  ~App();

  /// Runs until the first scene is on the screen. After `CloseAll` it may begin again.
  void Begin();
  /// False once the game wants to end.
  bool RunOneFrame();

private:
  void ChooseQuality();
  void WaitForNextFrame();

  const AppOptions options;
  SceneLoad firstScene;
  std::chrono::steady_clock::time_point nextFrame{};
  bool isShown = false, isWarm = false;
};

}  // namespace Engine
