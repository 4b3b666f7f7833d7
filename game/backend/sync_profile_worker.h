#pragma once
#include "game/core/singleton.h"

namespace Qov {

/// Sees to it that nothing the player did is lost when the app leaves the screen: the device may end it there.
class SyncProfileWorker : public Component {
public:
  void OnPause(bool paused) override;
  void OnQuit() override;

private:
  FIELDS(SyncProfileWorker)
};

}  // namespace Qov
