/*
 * Draws one line of a board. UpdateContent only names the node; a derived row calls Fill with the
 * score as text.
 */
#include "game/pvp/league/board_row.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

void BoardRow::Fill(const std::string& playerName, int rank, const std::string& score, int avatarId, bool isMyPlayer) {
  node->SetActive(true);
  txtPlayerName->SetText(playerName);
  txtPlayerRank->SetText(std::to_string(rank));
  txtPlayerStar->SetText(score);
  playerAvatar->SetSprite(SpriteDataManager::Instance()->GetAvatarPlayer(avatarId));
  // The player's own look goes before that of the first place, though the badge below still shows
  // rank 1.
  bg->SetLook(isMyPlayer ? bgMyPlayer : rank == 1 ? bgTop1Player : bgOtherPlayer);
  bgStar->SetLook(isMyPlayer ? bgStarMyPlayer : rank == 1 ? bgStarTop1MyPlayer : bgStarOtherPlayer);
  bgRankTop1->SetActive(rank == 1);
  bgRankTop2->SetActive(rank == 2);
  bgRankTop3->SetActive(rank == 3);
  // A rank of 0 or less gets no badge at all.
  bgRankNormal->SetActive(rank > 3);
}

/// What it shows is up to its board.
void BoardRow::UpdateContent(const BoardEntry& entry) {
  node->name = entry.isMyPlayer ? "MyPlayer" : std::to_string(entry.playerId) + "-" + entry.nickName;
}

}  // namespace Varnholt
