#include "server/local_backend.h"

#include "game/backend/backend_settings.h"
#include "server/backend.h"

namespace Server {

constexpr int port = 18095, socketPort = 9095;  // of the one that games share
constexpr auto pause = std::chrono::milliseconds(300);

LocalBackend::LocalBackend() = default;

void LocalBackend::Open(const AppOptions& options) {
  BackendSettings& settings = BackendSettings::Get();
  if (!options.backend.empty()) {
    settings.rootUrl = options.backend;
    settings.socketHost = options.backend.substr(0, options.backend.rfind(':'));
  }
  if (!settings.rootUrl.empty()) return;

  const bool isAlone = !options.session.empty();  // it meets nobody, and begins with nothing
  if (isAlone) folder = Files::Persistent() + "-backend";
  isKept = !isAlone || !options.data.empty();
  const Keys keys{settings.apiKey, settings.localToken, settings.socketKeyWord};
  backend = std::make_unique<Backend>(Settings{folder, isAlone ? 0 : port, isAlone ? 0 : socketPort, keys});
  if (!backend->Start()) successor = std::thread([this] { TakeOver(); });
  settings.scheme = "http";
  settings.rootUrl = backend->Address();
  settings.socketHost = "127.0.0.1";
  settings.socketPort = backend->SocketPort();
}

void LocalBackend::TakeOver() {
  while (!isLeaving && !backend->Start()) std::this_thread::sleep_for(pause);
}

LocalBackend::~LocalBackend() {
  isLeaving = true;
  if (successor.joinable()) successor.join();
  backend.reset();
  if (!isKept) Files::Delete(folder);
}

}  // namespace Server
