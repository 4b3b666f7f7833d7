/*
 * Takes the campaign's progress from the app's current profile, without waiting.
 */
#include "game/progression/adventure_log_manager.h"

#include "game/backend/qov_app.h"

namespace Varnholt {

RpgIndex AdventureLogManager::GetMedal() { return Qov::QovApp::Instance().profile->CompleteRpgIndex(); }

}  // namespace Varnholt
