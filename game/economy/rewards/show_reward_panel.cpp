/*
 * Joins rewards and features into one list of entries and lets the base class cut it into pages.
 * For each page `ShowPage` makes hidden cells and starts `Reveal`, which uncovers them one at a
 * time. The base class asks `IsPageComplete`, which holds once that routine has ended, before it
 * offers the button. `entries` must be filled before `ShowPages`, which lays out the first page at
 * once.
 */
#include "game/economy/rewards/show_reward_panel.h"

#include "engine/base/log.h"
#include "engine/ui/label.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/economy/rewards/item_reward_show_ui.h"
#include "game/economy/shop/shop_sprite_manager.h"

namespace Varnholt {

constexpr float pauseBeforeCells = 0.1f;  // seconds
constexpr float loneScale = 1.3f;         // of a cell that is alone
constexpr float pitchStep = 0.06f;        // from cell to cell

void ShowRewardPanel::OnEnable() { header->SetActive(false); }

void ShowRewardPanel::ShowListReward(const std::vector<GameResource>& listRewards, Callback<> acClose, bool isIap,
                                     const std::vector<std::string>& listFeatures) {
  std::string names;
  for (const GameResource& reward : listRewards) names += (names.empty() ? "" : ", ") + reward.ToString();
  Log("Show list reward: " + names);

  entries.clear();
  for (const GameResource& reward : listRewards) entries.push_back({reward, ""});
  for (const std::string& feature : listFeatures) entries.push_back({{}, feature});
  txtTitle->SetText(Localized(isIap ? "THANK_YOU" : "REWARDS"));
  header->SetActive(false);
  ShowPages(entries.size(), std::move(acClose));
}

void ShowRewardPanel::ShowPage(size_t first, size_t last) {
  std::vector<Ref<ItemRewardShowUI>> cells;
  for (size_t i = first; i < last; ++i)
    if (entries[i].reward || !entries[i].feature.empty()) cells.push_back(MakeCell(entries[i]));
  // Set for each page: with 10 entries and 9 to a page, the last cell stands alone at 1.3.
  parentListRw->SetLocalScale(cells.size() == 1 ? loneScale : 1);
  // The button stays up after the first page, so a click can turn a page whose cells are still
  // being uncovered.
  revealing.Stop();
  revealing = StartRoutine(Reveal(std::move(cells)));
}

/// Only the home has backgrounds of its own for rewards.
static Ref<PanelLook> BackgroundOf(ItemCategory category, int id) {
  return ShopSpriteManager::Exists() ? ShopSpriteManager::Instance()->GetIconBgReward(category, id) : nullptr;
}

Ref<ItemRewardShowUI> ShowRewardPanel::MakeCell(const RewardWrapper& entry) {
  // The copy starts unseen, and `Reveal` shows it later. A feature borrows the background of the
  // Gem currency.
  Ref<ItemRewardShowUI> made = Copy(cell, parentListRw.Get());
  if (entry.reward)
    made->SetData(*entry.reward, BackgroundOf(entry.reward->itemCategory, entry.reward->id));
  else
    made->SetData(entry.feature, BackgroundOf(ItemCategory::Currency, int(CurrencyType::Gem)));
  return made;
}

Routine ShowRewardPanel::Reveal(std::vector<Ref<ItemRewardShowUI>> cells) {
  co_await RealSeconds(pauseBeforeCells);
  header->SetActive(true);
  float pitch = 1;
  for (const Ref<ItemRewardShowUI>& shown : cells) {
    // Cells can be destroyed during the waits, and those that are gone make no sound and take no
    // time.
    if (!shown) continue;
    shown->SetVisual(true);
    if (SoundManager::instance) SoundManager::instance->PlayRewardLands(shown->IsPrecious(), pitch);
    // Cells sound at 1, 1.06, 1.12 and so on, starting over at 1 on each page.
    pitch += pitchStep;
    co_await RealSeconds(delayEachItem);
  }
}

}  // namespace Varnholt
