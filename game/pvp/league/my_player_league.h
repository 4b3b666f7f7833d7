#pragma once
#include "game/pvp/league/item_ui_player_league.h"

namespace Varnholt {

/// The own row once more: it lies over another one, and stays in sight when that scrolls away.
class MyPlayerLeague : public ItemUIPlayerLeague {
public:
  /// `top` and `bot` are the heights between which it stays.
  void SetData(const std::string& playerName, int rank, int star, float winRate, int avatar,
               const Ref<ItemUIPlayerLeague>& tg, float top, float bot);

  void OnFrame() override;

private:
  FIELDS(MyPlayerLeague)

  Ref<ItemUIPlayerLeague> target;
  float miny = 0, maxy = 0;
};

}  // namespace Varnholt
