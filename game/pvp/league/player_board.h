#pragma once
#include "game/pvp/league/board_row.h"

namespace Varnholt {

/// A list of players from the first place down. Their own row comes to the middle by itself.
class PlayerBoard : public RecyclingGrid<BoardRow> {
public:
  void Show(std::vector<BoardEntry> entries);

  /// Who is signed in goes by the name and avatar of this device.
  template <class Player>
  static BoardEntry EntryOf(const Player& player, int score) {
    BoardEntry entry{player.rank, score, 0, player.playerId, player.avatarId, player.nickName};
    TakeOwnProfile(entry);
    return entry;
  }

private:
  static void TakeOwnProfile(BoardEntry& entry);
  Routine ScrollTo(int item);
  FIELDS(PlayerBoard)
};

}  // namespace Varnholt
