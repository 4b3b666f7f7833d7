#pragma once
#include "server/content.h"
#include "server/http.h"
#include "server/routes.h"
#include "server/store.h"

namespace Server {

struct Settings {
  std::string folder;  // of its store
  int port = 0;        // 0 takes a free one
  Keys keys;
};

/// The game backend, in threads of its own: accounts, profiles and all that players share. Made on the main thread.
class Backend {
public:
  explicit Backend(Settings settings);
  ~Backend() { Kill(); }

  /// "127.0.0.1:18080"
  std::string Address() const;

  // For tests and developers; players have no way to them.

  /// As if the power went: requests under way get no answer. Whatever was confirmed is there after `Start`, which takes
  /// the same ports again.
  void Kill();
  void Start();
  void SetFaults(const Faults& faults) { faultsNow = faults, http->SetFaults(faults); }
  /// Its clock goes forward: tokens run out, seasons end.
  void PassTime(TimeSpan span) { ahead += span.ticks; }

private:
  Reply Answer(const Request& request);
  std::string CarryOut(const Route& route, const Request& request, std::string part);
  Call NewCall(Database& data);
  void Run();

  Settings settings;
  Content content;
  RandomSource random;
  std::atomic<int64_t> ahead = 0;  // ticks before the clock of this machine
  Faults faultsNow;
  std::unique_ptr<Store> store;
  std::unique_ptr<Http> http;
  std::atomic<bool> isRunning = false;
  std::thread thread;
};

}  // namespace Server
