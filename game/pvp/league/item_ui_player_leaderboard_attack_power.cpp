/*
 * Adapts a board entry to the common row, with the team's power as a whole number in the score's
 * place.
 */
#include "game/pvp/league/item_ui_player_leaderboard_attack_power.h"

namespace Varnholt {

void ItemUIPlayerLeaderboardAttackPower::SetData(const std::string& playerName, int rank, int power, int avatarId,
                                                 bool isMyPlayer) {
  Fill(playerName, rank, std::to_string(power), avatarId, isMyPlayer);
}

void ItemUIPlayerLeaderboardAttackPower::UpdateContent(const BoardEntry& entry) {
  // This only names the node, so SetData has to fill the row.
  BoardRow::UpdateContent(entry);
  SetData(entry.nickName, entry.rank, entry.score, entry.avatarId, entry.isMyPlayer);
}

}  // namespace Varnholt
