/*
 * Fills a league row: what the rows share goes to Fill, with the stars as the score, and the win
 * rate is added here.
 */
#include "game/pvp/league/item_ui_player_league.h"

#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

void ItemUIPlayerLeague::SetData(const std::string& playerName, int rank, int star, float winRate, int avatarId,
                                 bool isMyPlayer) {
  Fill(playerName, rank, std::to_string(star), avatarId, isMyPlayer);
  // The rate is a fraction: 0.567 times 100 is 56.7, shown as 57.
  txtWinRate->SetText(Localized("LEAGUE_WIN_RATE", {int(std::nearbyint(winRate * 100))}));
}

void ItemUIPlayerLeague::UpdateContent(const BoardEntry& entry) {
  BoardRow::UpdateContent(entry);
  SetData(entry.nickName, entry.rank, entry.score, entry.winRate, entry.avatarId, entry.isMyPlayer);
}

}  // namespace Varnholt
