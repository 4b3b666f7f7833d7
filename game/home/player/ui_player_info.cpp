/*
 * Fills a display of name, power and avatar, and keeps the one for the local player up to date.
 * Both LoadDataPlayer overloads end in the one that takes plain values. UIMyPlayerInfo::ShowMe
 * feeds it from the app's profile, and runs on enabling, on UpdateProfile events and on language
 * changes.
 */
#include "game/home/player/ui_player_info.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/profile/battle_records.h"
#include "game/data/service_container.h"
#include "game/data/sprite_data_manager.h"
#include "game/home/player/player_name.h"

namespace Varnholt {

void UIPlayerInfo::LoadDataPlayer(const std::string& playerName, int avatarId, int power) {
  // Each widget is optional, so a layout may leave out what it has no room for.
  if (txtPlayerName) txtPlayerName->SetText(playerName);
  if (txtPower) txtPower->SetText(std::to_string(power));
  if (imgAvatar) imgAvatar->SetSprite(SpriteDataManager::Instance()->GetAvatarPlayer(avatarId));
}

void UIPlayerInfo::LoadDataPlayer(const PlayerProfileOverview& player, int power) {
  LoadDataPlayer(player.nickName, player.avatarId, power);
}

void UIMyPlayerInfo::OnStart() {
  EventDispatcher::RegisterListener(EventID::UpdateProfile, this, &UIMyPlayerInfo::ShowMe);
  if (const auto& texts = LocalizationManager::instance) texts->onLanguageChange.Add(this, &UIMyPlayerInfo::ShowMe);
}

void UIMyPlayerInfo::ShowMe() {
  const Qov::QovApp& app = Qov::QovApp::Instance();
  // Without a profile the widgets keep what they show until a later call finds one.
  if (!app.profile) return;
  LoadDataPlayer(PlayerName::Own(), app.AvatarId(),
                 ServiceContainer::instance->heroCollectionDataManagementService->GetTeamPower());
}

}  // namespace Varnholt
