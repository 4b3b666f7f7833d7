#pragma once
#include "game/core/singleton.h"

namespace Qov {

/// Uploads every few seconds what the player did, and sees to it that nothing is lost when the app leaves the screen:
/// the device may end it there.
class SyncProfileWorker : public FastSingleton<SyncProfileWorker> {
public:
  void OnFrame() override;
  void OnFocus(bool focused) override;
  void OnPause(bool paused) override;
  void OnQuit() override;

private:
  void Check();
  void Leave(const char* how, float longest);

  float time = 5;      // seconds between checks
  float cooldown = 0;  // since the last one
  float daily = 3;     // checks in a row that pass over changes which can wait
  int syncCount = 0;   // passed over so far
  bool isLostConnected = false;
  FIELDS(SyncProfileWorker, time, daily)
};

}  // namespace Qov
