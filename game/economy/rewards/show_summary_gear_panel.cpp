/*
 * Shows gear rewards page by page. `ShowListReward` keeps the list and gives the inherited
 * `ShowPages` only its length, and `ShowPage` turns a range of indexes back into tiles.
 */
#include "game/economy/rewards/show_summary_gear_panel.h"

#include "engine/base/log.h"
#include "game/core/sound/sound_manager.h"
#include "game/data/gear/gear_data.h"
#include "game/gear/views/gear_item_ui.h"

namespace Varnholt {

constexpr float tileScale = 1.2f;

void ShowSummaryGearPanel::ShowListReward(std::vector<std::shared_ptr<GearData>> listRewards, Callback<> acClose,
                                          bool isIap) {
  std::string names;
  for (const auto& gear : listRewards) names += (names.empty() ? "" : ", ") + gear->nameGear;
  Log("Show list reward: " + names);

  // Has to come after the names are read, as the move empties `listRewards`, and before
  // `ShowPages`, as `ShowPage` looks the pieces up in `gears`.
  gears = std::move(listRewards);
  iapImg->SetActive(isIap);
  normalImg->SetActive(!isIap);
  ShowPages(gears.size(), std::move(acClose));
}

void ShowSummaryGearPanel::ShowPage(size_t first, size_t last) {
  // `last` is not part of the page: 0 and 3 give the pieces 0, 1 and 2.
  for (size_t i = first; i < last; ++i) {
    Ref<GearItemUI> shown = Copy(tile, parentListRw.Get());
    shown->node->SetLocalScale(tileScale);
    shown->Setup({.hideUpgradeTag = true, .hideIconHero = true, .hidetxtLevel = true, .loadStaticOnSetData = true});
    shown->LoadOnlyVisual(gears[i]);
  }
  if (SoundManager::instance) SoundManager::instance->PlayRewardLands(true, 1);
}

}  // namespace Varnholt
