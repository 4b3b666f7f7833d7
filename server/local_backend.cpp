#include "server/local_backend.h"

#include "game/backend/backend_settings.h"
#include "server/backend.h"

namespace Server {

constexpr int port = 9095;  // of the one that games share
constexpr auto pause = std::chrono::milliseconds(300);

LocalBackend::LocalBackend() = default;

void LocalBackend::Open(const AppOptions& options) {
  BackendSettings& settings = BackendSettings::Get();
  if (!options.backend.empty()) {
    const size_t colon = options.backend.rfind(':');
    settings.rootUrl = options.backend;
    settings.socketHost = options.backend.substr(0, colon);
    if (colon != std::string::npos) settings.socketPort = std::atoi(&options.backend[colon + 1]);
  }
  if (!settings.rootUrl.empty()) return;

  const bool isAlone = !options.session.empty();  // it meets nobody, and begins with nothing
  if (isAlone) folder = Files::Persistent() + "-backend";
  isKept = !isAlone || !options.data.empty();
  const Keys keys{settings.apiKey, settings.localToken, settings.socketKeyWord};
  backend = std::make_unique<Backend>(Settings{folder, isAlone ? 0 : port, isAlone ? 0 : port, keys});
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
