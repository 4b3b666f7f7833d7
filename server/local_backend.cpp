/*
 * Points the game's settings at a backend, either the one named in the options or one hosted in
 * this process. Open fills in the addresses at once, while a thread keeps trying to get the ports
 * and open the backend. Until that succeeds, Running gives null and the shared trouble text may
 * say why.
 */
#include "server/local_backend.h"

#include "engine/base/log.h"
#include "engine/net/httplib.h"
#include "game/backend/backend_settings.h"
#include "server/backend.h"

namespace Server {

constexpr auto pause = std::chrono::milliseconds(300);

static std::unique_ptr<Backend> backend;
static std::atomic<bool> isOpen = false;

Backend* LocalBackend::Running() { return isOpen ? backend.get() : nullptr; }

void LocalBackend::Open(const AppOptions& options) {
  BackendSettings& settings = BackendSettings::Get();
  if (!options.backend.empty()) {
    // "host:8080" gives socket host "host" and port 8080; without a colon the whole text is the
    // host and the port stays as it was.
    const size_t colon = options.backend.rfind(':');
    settings.rootUrl = options.backend;
    settings.socketHost = options.backend.substr(0, colon);
    if (colon != std::string::npos) settings.socketPort = std::atoi(&options.backend[colon + 1]);
  }
  if (!settings.rootUrl.empty()) return;

  if (!backend) {
    const Keys keys{settings.apiKey, settings.localToken, settings.socketKeyWord};
    backend = std::make_unique<Backend>(Settings{.folder = folder,
                                                 .port = port,
                                                 .socketPort = port,
                                                 .keys = keys,
                                                 .providers = StandIns(),
                                                 .replacesDamaged = true});
    // The capture runs FindPorts on the calling thread, so it has been tried before the addresses
    // are read below.
    starter = std::thread([this, hasPorts = backend->FindPorts()] { Start(hasPorts); });
  }
  settings.scheme = "http";
  settings.rootUrl = backend->Address();
  settings.socketHost = "127.0.0.1";
  settings.socketPort = backend->SocketPort();
}

/// Whether it is another game that has the port.
static bool IsServed(int port) {
  httplib::Client client("127.0.0.1", port);
  client.set_read_timeout(1);  // seconds
  const auto answer = client.Get("/");
  return answer && answer->body == "Varnholt";
}

void LocalBackend::Start(bool hasPorts) {
  std::atomic<const char*>& trouble = BackendSettings::trouble;
  bool isServed = false;
  // Both `continue` and a caught exception pass through the pause; ports once found are kept, so
  // only opening is retried.
  for (bool isNews = true; !isLeaving; std::this_thread::sleep_for(pause)) try {
      hasPorts = hasPorts || backend->FindPorts();
      if (!hasPorts) {
        // One matching answer is remembered, and the port is not asked again.
        isServed = isServed || IsServed(port);
        trouble = isServed ? nullptr : "NOTIF_PORT_TAKEN";
        continue;
      }
      backend->Open();
      trouble = nullptr;
      isOpen = true;
      return;
    } catch (const std::exception& error) {  // a full disk, for example
      trouble = "NOTIF_NO_ROOM";
      if (std::exchange(isNews, false)) LogWarning(std::string("the backend of this machine waits: ") + error.what());
    }
}

LocalBackend::~LocalBackend() {
  isLeaving = true;
  // The thread uses the backend, so it must end before the reset.
  if (starter.joinable()) starter.join();
  isOpen = false;
  BackendSettings::trouble = nullptr;
  backend.reset();
}

}  // namespace Server
