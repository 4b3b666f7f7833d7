#include "game/progression/adventure/adventure_log_manager.h"

#include "game/backend/qov_app.h"

namespace Varnholt {

RpgIndex AdventureLogManager::GetMedal() { return Qov::QovApp::Instance().profile->CompleteRpgIndex(); }

Task<std::vector<int>> AdventureLogManager::GetListClaimedAsync() {
  co_return Qov::QovApp::Instance().profile->claimedAdventureProgressionLevels;
}

}  // namespace Varnholt
