#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// The shop's tab: sections of packs under each other, and the chests.
class UIShopManager : public Singleton<UIShopManager> {
public:
  /// Anew, after one of them was bought.
  Task<> UpdateCharacterPacks();
  void ScrollToGemPacks();

private:
  FIELDS(UIShopManager)
};

}  // namespace Varnholt
