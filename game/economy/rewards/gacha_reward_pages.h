#pragma once
#include "game/data/game_resource.h"
#include "game/economy/rewards/paged_reward_panel.h"

namespace Varnholt {

class ItemRewardBattle;

/// All that came out of many chests, on small tiles that land one after the other.
class GachaRewardPages : public PagedRewardPanel {
public:
  void Show(std::vector<GameResource> drawn, Callback<> acClose);
  /// No tile is still to land.
  void Finish();

private:
  void ShowPage(size_t first, size_t last) override;
  bool IsPageComplete() const override { return !revealing.IsRunning(); }
  Routine Reveal(size_t first);

  Ref<ItemRewardBattle> tile;   // a template
  float delayEachItem = 0.07f;  // seconds
  int mostLarge = 12;           // more of them are small
  float smallScale = 0.68f;
  FIELDS(GachaRewardPages, tile, delayEachItem, mostLarge, smallScale)

  std::vector<GameResource> rewards;
  std::vector<Ref<ItemRewardBattle>> tiles;  // of this page
  RoutineHandle revealing;
};

}  // namespace Varnholt
