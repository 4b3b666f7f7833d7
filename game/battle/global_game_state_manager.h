#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Marks a scene for tests: there heroes keep the skills and the looks of their templates.
class GlobalGameStateManager : public FastSingleton<GlobalGameStateManager> {
public:
  static bool IsInCampaignTestScene();
  static bool IsFtueChapter() { return false; }

private:
  FIELDS(GlobalGameStateManager)
};

}  // namespace Varnholt
