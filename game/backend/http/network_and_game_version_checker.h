#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Label;
}

namespace Qov {

/// Tells the player, while it finds out, whether the network and this version of the game will do.
class NetworkAndGameVersionChecker : public FastSingleton<NetworkAndGameVersionChecker> {
public:
  bool IsNetworkAvailable() const { return isNetworkAvailable; }
  bool DoneCheckingGameVersion() const { return doneCheckingGameVersion; }
  /// Dots that move until the version is checked.
  Routine IEUpdateCheckingGameVersionTxt();

  void OnStart() override { Check(); }

private:
  Task<> Check();

  Ref<Label> txtLoading;
  FIELDS(NetworkAndGameVersionChecker, txtLoading)

  bool isNetworkAvailable = false, doneCheckingGameVersion = false;
};

}  // namespace Qov
