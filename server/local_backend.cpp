#include "server/local_backend.h"

#include "engine/base/log.h"
#include "game/backend/backend_settings.h"
#include "server/backend.h"

namespace Server {

constexpr int port = 9095;  // of the one that games share
constexpr auto pause = std::chrono::milliseconds(300);

static std::unique_ptr<Backend> backend;
static std::atomic<bool> isOpen = false;

Backend* LocalBackend::Running() { return isOpen ? backend.get() : nullptr; }

void LocalBackend::Open(const AppOptions& options) {
  BackendSettings& settings = BackendSettings::Get();
  if (!options.backend.empty()) {
    const size_t colon = options.backend.rfind(':');
    settings.rootUrl = options.backend;
    settings.socketHost = options.backend.substr(0, colon);
    if (colon != std::string::npos) settings.socketPort = std::atoi(&options.backend[colon + 1]);
  }
  if (!settings.rootUrl.empty()) return;

  if (!backend) {
    const Keys keys{settings.apiKey, settings.localToken, settings.socketKeyWord};
    const int ours = isAlone ? 0 : port;
    backend = std::make_unique<Backend>(Settings{.folder = folder,
                                                 .port = ours,
                                                 .socketPort = ours,
                                                 .keys = keys,
                                                 .providers = StandIns(),
                                                 .replacesDamaged = true});
    starter = std::thread([this, hasPorts = backend->FindPorts()] { Start(hasPorts); });
  }
  settings.scheme = "http";
  settings.rootUrl = backend->Address();
  settings.socketHost = "127.0.0.1";
  settings.socketPort = backend->SocketPort();
}

void LocalBackend::Start(bool hasPorts) {
  for (bool isNews = true; !isLeaving; std::this_thread::sleep_for(pause)) try {
      hasPorts = hasPorts || backend->FindPorts();
      if (!hasPorts) continue;
      backend->Open();
      isOpen = true;
      return;
    } catch (const std::exception& error) {  // a full disk, for example
      if (std::exchange(isNews, false)) LogWarning(std::string("the backend of this machine waits: ") + error.what());
    }
}

LocalBackend::~LocalBackend() {
  isLeaving = true;
  if (starter.joinable()) starter.join();
  isOpen = false;
  backend.reset();
}

}  // namespace Server
