/// A device on which the game is started again and again, and a real backend.
#pragma once
#include "engine/net/web_request.h"
#include "game/backend/backend_settings.h"
#include "game/backend/qov_app.h"
#include "server/backend.h"
#include "tests/backend/network_frame.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

namespace Qov {

struct PlayedDevice {
  PlayedDevice() { backend.Start(); }
  ~PlayedDevice() { BackendSettings::Get().rootUrl = ""; }

  /// The run before ends without a word, wherever it was: nobody there hears the answers that are still to come.
  void StartAnew() {
    for (; RequestsUnderWay() > 0; std::this_thread::yield()) RoutineRunner::RunMainThreadActions();
    run.reset();
    run.emplace();
    BackendSettings& settings = BackendSettings::Get();
    settings.scheme = "http", settings.rootUrl = backend.Address();
    settings.apiKey = "key of the game", settings.localToken = "local token";
    settings.socketHost = "127.0.0.1", settings.socketPort = backend.SocketPort();
    settings.socketKeyWord = "word of the game";
  }
  void Run(const std::function<bool()>& isOver, int mostFrames = 100'000) {
    for (; !isOver() && mostFrames > 0; --mostFrames) RunFrameWithNetwork();
  }
  template <class T>
  T Await(Task<T> task) {
    Run([&] { return task.IsDone(); });
    return task.await_resume();
  }
  QovApp& App() { return QovApp::Instance(); }

  DataFolder folder;
  std::optional<TestLoop> run{std::in_place};
  Server::Backend backend{{Files::Persistent() + "-backend",
                           0,
                           0,
                           {"key of the game", "local token", "word of the game"},
                           Server::StandIns()}};
};

}  // namespace Qov
