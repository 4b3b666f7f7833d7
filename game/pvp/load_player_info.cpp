/*
 * Fills in one side of a raid: the name and power go in as text, and the avatar's id is looked up
 * as a sprite.
 */
#include "game/pvp/load_player_info.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

void LoadPlayerInfo::LoadDataPlayer(const std::string& playerName, int avatarId, int power) {
  txtPlayerName->SetText(playerName);
  txtPower->SetText(std::to_string(power));
  imgAvatar->SetSprite(SpriteDataManager::Instance()->GetAvatarPlayer(avatarId));
}

}  // namespace Varnholt
