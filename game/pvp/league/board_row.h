#pragma once
#include "engine/ui/controls/recycling_grid.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
class Label;
class Panel;
class PanelLook;
}  // namespace Engine

namespace Varnholt {

/// A player's place on a board, by what counts there.
struct BoardEntry {
  int rank = 0, score = 0;
  float winRate = 0;  // 0 to 1, where raids count
  int64_t playerId = 0;
  int avatarId = 0;
  std::string nickName;
  bool isMyPlayer = false;
};

/// One line of a board. The first three places have badges of their own.
class BoardRow : public GridCell<BoardEntry, std::monostate> {
public:
  void UpdateContent(const BoardEntry& entry) override;

protected:
  void Fill(const std::string& playerName, int rank, const std::string& score, int avatarId, bool isMyPlayer);

private:
  Ref<Label> txtPlayerRank, txtPlayerName, txtPlayerStar;
  Ref<ImageView> playerAvatar;
  Ref<Panel> bg, bgStar;
  Ref<Node> bgRankTop1, bgRankTop2, bgRankTop3, bgRankNormal;
  Ref<PanelLook> bgMyPlayer, bgTop1Player, bgOtherPlayer, bgStarMyPlayer, bgStarTop1MyPlayer, bgStarOtherPlayer;
  FIELDS(BoardRow, txtPlayerRank, txtPlayerName, txtPlayerStar, playerAvatar, bg, bgStar, bgRankTop1, bgRankTop2,
         bgRankTop3, bgRankNormal, bgMyPlayer, bgTop1Player, bgOtherPlayer, bgStarMyPlayer, bgStarTop1MyPlayer,
         bgStarOtherPlayer)
};

}  // namespace Varnholt
