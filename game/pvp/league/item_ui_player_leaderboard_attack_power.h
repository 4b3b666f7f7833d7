#pragma once
#include "game/pvp/league/board_row.h"

namespace Varnholt {

/// A player's place among the strongest teams.
class ItemUIPlayerLeaderboardAttackPower : public BoardRow {
public:
  void SetData(const std::string& playerName, int rank, int power, int avatarId, bool isMyPlayer);

  void UpdateContent(const BoardEntry& entry) override;

private:
  FIELDS(ItemUIPlayerLeaderboardAttackPower)
};

}  // namespace Varnholt
