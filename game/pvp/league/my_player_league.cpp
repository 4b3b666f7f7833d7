/*
 * Fills the row as the player's own and moves it each frame to where the target row is, with the
 * height held between two limits.
 */
#include "game/pvp/league/my_player_league.h"

namespace Varnholt {

void MyPlayerLeague::SetData(const std::string& playerName, int rank, int star, float winRate, int avatar,
                             const Ref<ItemUIPlayerLeague>& tg, float top, float bot) {
  miny = bot;
  maxy = top;
  target = tg;
  ItemUIPlayerLeague::SetData(playerName, rank, star, winRate, avatar, true);
}

void MyPlayerLeague::OnFrame() {
  if (!target) return;
  Vec3 pos = target->node->Position();
  // std::clamp needs an upper limit that isn't below the lower one.
  pos.y = std::clamp(pos.y, miny, std::max(miny, maxy));
  node->SetPosition(pos);
}

}  // namespace Varnholt
