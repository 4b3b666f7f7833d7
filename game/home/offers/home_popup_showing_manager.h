#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Shows by itself what has waited for the player to come home, one thing after the other: so far heroes who are new.
class HomePopupShowingManager : public FastSingleton<HomePopupShowingManager> {
public:
  /// Once nothing else is being presented. Within a second of the last time it does nothing.
  void CheckAndShowHomePopup();

private:
  void SetCanShow() { canShow = true; }
  Routine ShowWhenFree();

  bool canShow = true;
  FIELDS(HomePopupShowingManager)
  METHODS(HomePopupShowingManager, SetCanShow)
};

}  // namespace Varnholt
