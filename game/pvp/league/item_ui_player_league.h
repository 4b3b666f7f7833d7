#pragma once
#include "game/pvp/league/board_row.h"

namespace Varnholt {

/// A player's place in the league.
class ItemUIPlayerLeague : public BoardRow {
public:
  void SetData(const std::string& playerName, int rank, int star, float winRate, int avatarId, bool isMyPlayer);

  void UpdateContent(const BoardEntry& entry) override;

private:
  Ref<Label> txtWinRate;
  FIELDS(ItemUIPlayerLeague, txtWinRate)
};

}  // namespace Varnholt
