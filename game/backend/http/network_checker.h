#pragma once
#include "game/core/singleton.h"

namespace Qov {

/// Asks once a minute whether the internet can be reached.
class NetworkChecker : public Singleton<NetworkChecker> {
public:
  /// The latest answer; false before the first.
  bool IsNetworkAvailable() const { return isNetworkAvailable; }

  void OnStart() override;
  void OnQuit() override { ct.Cancel(); }

private:
  Task<> CheckEveryMinute();
  Task<> ReportOnce();

  std::string urlToCheckConnection = "/";
  FIELDS(NetworkChecker, urlToCheckConnection)

  bool isNetworkAvailable = false;
  bool logged = false;  // in this run
  Cancellation ct;
};

}  // namespace Qov
