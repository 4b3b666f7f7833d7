#include "game/home/offers/character_pack_controller.h"

#include "engine/files/preferences.h"
#include "game/backend/qov_app.h"

namespace Varnholt {

constexpr const char* showingCountKey = "CharacterPackShowingCount";

int CharacterPackController::CharacterPackShowingCount() const { return Preferences::GetInt(showingCountKey); }
void CharacterPackController::SetCharacterPackShowingCount(int count) { Preferences::SetInt(showingCountKey, count); }

void CharacterPackController::SetupCharacterPack(int today) {
  if (today != Qov::QovApp::Instance().profile->dayOpenApp) SetCharacterPackShowingCount(0);
}

}  // namespace Varnholt
