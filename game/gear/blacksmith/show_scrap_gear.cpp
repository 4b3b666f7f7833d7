/*
 * Lets the player gather gear, shows what it would bring, and trades it in. Changes to the picks
 * end in SetPicks, which adds up the resources, refreshes the entries and sets isOld; OnFrame then
 * marks the list once it has loaded. Scrap gives GearManager the same ReturnsOf that fed the
 * preview, so both count alike, and then sends icons flying to a counter.
 */
#include "game/gear/blacksmith/show_scrap_gear.h"

#include "engine/graphics/textures/texture.h"
#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/core/widgets/counters/target_show_eff_fly_currentcy.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/gear/blacksmith/gear_scrap_data.h"
#include "game/gear/blacksmith/item_scrap_ui.h"
#include "game/gear/gear_manager.h"
#include "game/gear/views/gear_list_scroll_view.h"

namespace Varnholt {

constexpr const char* scrapFilterKey = "scrap_rarity_filters";
// Caps the icons of one flight, not the amount: 3 gained sends 3 icons, 250 sends 10.
constexpr int mostIcons = 10;
constexpr float iconSize = 30, iconSpread = 250;

void ShowScrapGear::OnWake() {
  FastSingleton::OnWake();
  gearListScrollView->Setup({.hideUpgradeTag = true,
                             .hideBlackSmith = true,
                             .onGearSelected = [this](const auto& gear) { OnClickScrollViewGearItem(gear); },
                             .onFilterRarities =
                                 [this](const auto& rarities) {
                                   SaveRarities(scrapFilterKey, rarities);
                                   // A new filter empties the picks, so no piece stays picked that
                                   // the list may no longer show.
                                   SetPicks({});
                                 },
                             .onFilterSlot = [this](GearType) { SetPicks({}); },
                             .currentRarityFilter = SavedRarities(scrapFilterKey)});
}

void ShowScrapGear::OnStart() {
  btnScrap->clicked.Add(this, &ShowScrapGear::Scrap);
  btnSelectAll->clicked.Add(this, &ShowScrapGear::SelectAll);
  btnDeselectAll->clicked.Add(this, &ShowScrapGear::DeselectAll);
}

void ShowScrapGear::OnFrame() {
  if (!isOld || !gearListScrollView->Loaded()) return;
  isOld = false;
  // The marks are wiped first, because gearData holds the present picks and doesn't tell which
  // ones were dropped.
  gearListScrollView->ResetStatus();
  for (const auto& gear : gearData) gearListScrollView->ShowToggleGear(gear->uniqueID);
}

void ShowScrapGear::OnDisable() {
  BlacksmithTab::OnDisable();
  Close();
}

// ---- picking

void ShowScrapGear::OnClickScrollViewGearItem(const std::shared_ptr<GearData>& gear) {
  // std::erase returns how many it removed, so a piece already picked leaves here without a
  // question. ShowScrap gets a copy, which SetPicks moves back into gearData.
  if (std::erase(gearData, gear)) return ShowScrap(gearData);
  AskIfWorn(*gear, "SMITH_SCRAP_WORN", [=, this] { Pick(gear); });
}

void ShowScrapGear::Pick(const std::shared_ptr<GearData>& gear) {
  gearListScrollView->ShowRarity(gear->GearRarity());
  gearData.push_back(gear);
  ShowScrap(gearData);
}

void ShowScrapGear::SelectAll() {
  // Worn pieces are passed over, so there is nothing to ask, and those already picked aren't added
  // twice. A worn piece picked by hand before stays in.
  for (const auto& gear : gearListScrollView->GetAllGearItemUI())
    if (gear->ownerId == -1 && std::ranges::find(gearData, gear) == gearData.end()) gearData.push_back(gear);
  ShowScrap(gearData);
}

void ShowScrapGear::DeselectAll() { ShowScrap({}); }

void ShowScrapGear::Close() {
  SetPicks({});
  gearListScrollView->Close();
}

// ---- what it brings

std::vector<GameResource> ShowScrapGear::ReturnsOf(const GearData& gear) const {
  const GearManager& manager = *GearManager::Instance();
  std::vector<GameResource> returns;
  // A rarity without a row brings no shards or scrolls, but the upgrade costs below are still
  // returned.
  if (const GearScrap* row = gearScrapData->Find(gear.mergeRarity)) {
    returns = {manager.GetResourceTypeOfShardGear(gear.uniqueID),
               manager.GetResourceTypeOfScrollSmithGear(gear.uniqueID)};
    returns[0].amount = row->shard;
    returns[1].amount = row->scrollSmith;
  }
  std::ranges::copy(manager.GetCostUpgradeToLevel(gear), std::back_inserter(returns));
  return returns;
}

void ShowScrapGear::ShowScrap(GearList data) {
  CoreAnalytic::SafeLogEvent(false, EventName::scrap_confirm_popup_appear);
  SetPicks(std::move(data));
}

void ShowScrapGear::SetPicks(GearList picks) {
  gearData = std::move(picks);
  isOld = true;
  resources.clear();
  // Summed anew from all picks instead of adjusted, so adding and removing need no separate sums.
  // Amounts of zero or less are left out and get no entry.
  for (const auto& gear : gearData)
    for (const GameResource& part : ReturnsOf(*gear))
      if (part.amount > 0) MergeReward(resources, part);

  while (entries.size() < resources.size()) entries.push_back(Copy(itemScrapUI, parentListShard.Get()));
  // By now there are at least as many entries as resources. Spare ones are hidden, not destroyed:
  // going from five resources to three hides two, which are used again later.
  for (size_t i = 0; i < entries.size(); ++i)
    i < resources.size() ? entries[i]->SetData(resources[i]) : entries[i]->node->SetActive(false);
  hint->SetActive(gearData.empty());
  btnScrap->SetInteractable(!gearData.empty());
}

// ---- scrapping

void ShowScrapGear::Scrap() {
  if (gearData.empty()) return;
  // Picks and resources are both set aside first, because Close clears them through SetPicks while
  // the event and the flights still need them.
  const GearList picked = std::exchange(gearData, {});
  const std::vector<GameResource> returns = resources;
  auto has = [&](GameRarity rarity) {
    return std::ranges::find(picked, rarity, &GearData::GearRarity) != picked.end();
  };
  CoreAnalytic::SafeLogEvent(false, EventName::bc_scrap_popup_confirm_click,
                             {{EventParam::total_gear, int(GearManager::Instance()->GetAllItemGear().size())},
                              {EventParam::total_scrap, int(picked.size())},
                              {EventParam::is_legendary_item, has(GameRarity::Legendary)},
                              {EventParam::is_epic_item, has(GameRarity::Epic)}});
  const bool isScrapped =
      GearManager::Instance()->ScrapGears(picked, [this](const GearData& gear) { return ReturnsOf(gear); });
  Close();
  // On failure the list is rebuilt, and no effect, event or flight follows.
  if (!isScrapped) return gearListScrollView->InitListGear();
  ShowEffect();
  EventDispatcher::PostEvent(EventID::ScrapGear, this, int(picked.size()));
  ShowFlights(returns).Forget();
}

// Takes its list by value, because Scrap doesn't wait for it and its own copy is gone by the time
// this resumes.
Task<> ShowScrapGear::ShowFlights(std::vector<GameResource> returns) {
  for (const GameResource& gained : returns) {
    // Taken to include the gain already: with 500 held and 40 gained, the flight is given 460 to
    // start from and 40 to add.
    const int held = CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType(gained.id));
    Ref<Sprite> icon = co_await SpriteDataManager::Instance()->GetIconGamResource(gained);
    const Ref<TargetShowEffFlyCurrentcy> target = Find<TargetShowEffFlyCurrentcy>(true);
    // The screen may have been closed or destroyed while the icon was loading, so this is checked
    // after the wait and before node is used. It ends the remaining flights too.
    if (!IsAlive() || !node->IsActive() || !target) co_return;
    CurrencyEffectManager::Instance()->AddCurrencyEffCoinTextMesh(
        node->Position(), target->node->Position(), held - gained.amount, gained.amount,
        std::min(gained.amount, mostIcons), icon, iconSize, iconSpread, target->text);
  }
}

}  // namespace Varnholt
