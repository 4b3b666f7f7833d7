/*
 * Lets the player pick a main piece and its ingredients from a list and merges them, or merges
 * whatever FindAutoMerges finds. The three picks are the shared state: clicks change them and set
 * isOld, and OnFrame redraws the tab from them once the list has loaded. Scrap and HandleAutoMerge
 * pass the pieces to GearManager, clear the picks, and then either show what came of it or rebuild
 * the list.
 */
#include "game/gear/blacksmith/show_merge_gear.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/data/gear/gear_configs.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/economy/reward_manager.h"
#include "game/gear/blacksmith/show_merge_successful.h"
#include "game/gear/gear_manager.h"
#include "game/gear/gear_merging.h"
#include "game/gear/views/gear_item_ui.h"
#include "game/gear/views/gear_list_scroll_view.h"

namespace Varnholt {

constexpr const char* mergeFilterKey = "merge_rarity_filters";

void ShowMergeGear::OnWake() {
  gearListScrollView->Setup({.hideUpgradeTag = true,
                             .hideNoti = false,
                             .hideBlackSmith = true,
                             .onGearSelected = [this](const auto& gear) { OnClickScrollViewGearItem(gear); },
                             .onFilterRarities =
                                 [this](const auto& rarities) {
                                   // Stored under the key from which OnWake reads the first
                                   // filter, so the choice outlasts the tab. The picks stay; only
                                   // the marks are drawn again.
                                   SaveRarities(mergeFilterKey, rarities);
                                   isOld = true;
                                 },
                             .onFilterSlot = [this](GearType) { isOld = true; },
                             .currentRarityFilter = SavedRarities(mergeFilterKey)});
}

void ShowMergeGear::OnStart() {
  btnMerge->clicked.Add(this, &ShowMergeGear::Scrap);
  btnAutoMerge->clicked.Add(this, &ShowMergeGear::HandleAutoMerge);
  // The slots report to the same handler as the list, so a tap on a filled slot takes its piece
  // out again.
  for (const Ref<GearItemUI>& slot : {mainIngredientGear, firstIngredientGear, secondIngredientGear})
    slot->Setup({.hideUpgradeTag = true,
                 .hideIconHero = true,
                 .hidetxtLevel = true,
                 .onClick = {this, &ShowMergeGear::OnClickScrollViewGearItem}});
  gearResult->Setup({.hideUpgradeTag = true, .hideIconHero = true, .hidetxtLevel = true});
}

void ShowMergeGear::OnEnable() {
  CoreAnalytic::SafeLogEvent(false, EventName::merge_scene_appear);
  isOld = true;
}

void ShowMergeGear::OnFrame() {
  // Several changes in one frame cost one redraw. isOld stays set while the list is loading, so a
  // change made in that time is drawn later and not lost.
  if (isOld && gearListScrollView->Loaded()) UpdateAllUI();
}

void ShowMergeGear::OnDisable() {
  BlacksmithTab::OnDisable();
  Close();
}

// ---- picking

void ShowMergeGear::SetPick(Pick pick, const std::shared_ptr<GearData>& gear) {
  this->*pick = gear;
  isOld = true;
}

// A second click on a picked piece undoes the pick. The main piece takes the ingredients with it,
// because they were chosen to fit it, while an ingredient goes alone. Another piece fills the
// first empty place it fits, in the order main, first, second; if it fits none, nothing happens.
void ShowMergeGear::OnClickScrollViewGearItem(const std::shared_ptr<GearData>& data) {
  if (data == mainIngredientData) return ResetData();
  for (Pick pick : {&ShowMergeGear::firstIngredientData, &ShowMergeGear::secondIngredientData})
    if (data == this->*pick) return SetPick(pick, nullptr);

  if (!mainIngredientData) {
    // Gear without a formula can't become the main piece. IsComplete and ShowPicks rely on this
    // when they dereference FormularFor without a check.
    if (GearMerging::FormularFor(*data)) SetPick(&ShowMergeGear::mainIngredientData, data);
  } else if (!firstIngredientData && GearMerging::FitsSlot1(*data, *mainIngredientData)) {
    // The lambda copies the shared pointer, so the piece stays alive even if the answer comes
    // after this function has returned.
    AskIfWorn(*data, "SMITH_USE_WORN", [=, this] { SetPick(&ShowMergeGear::firstIngredientData, data); });
  } else if (!secondIngredientData && GearMerging::FitsSlot2(*data, *mainIngredientData)) {
    AskIfWorn(*data, "SMITH_USE_WORN", [=, this] { SetPick(&ShowMergeGear::secondIngredientData, data); });
  }
}

void ShowMergeGear::ResetData() {
  mainIngredientData = firstIngredientData = secondIngredientData = nullptr;
  isOld = true;
}

void ShowMergeGear::Close() {
  ResetData();
  gearListScrollView->Close();
}

bool ShowMergeGear::IsComplete() const {
  if (!mainIngredientData || !firstIngredientData) return false;
  // The second ingredient is needed only if the formula has a slot2. Without one, the main piece
  // and the first ingredient are enough.
  return secondIngredientData || !GearMerging::FormularFor(*mainIngredientData)->slot2;
}

// ---- what it shows

void ShowMergeGear::UpdateAllUI() {
  // Cleared before the work, so a change made during the redraw brings another one in a later
  // frame.
  isOld = false;
  mergeContainer->SetActive(mainIngredientData != nullptr);
  hint->SetActive(!mainIngredientData);
  if (mainIngredientData) ShowPicks();
  MarkList();
  ShowBtnMerge();
}

void ShowMergeGear::ShowPicks() {
  // Must be called with a main piece set, which UpdateAllUI checks.
  const GameGearMergeFormular& formular = *GearMerging::FormularFor(*mainIngredientData);
  mainIngredientGear->LoadOnlyVisual(mainIngredientData);
  // A preview: the main piece is drawn with the rarity the formula leads to, while its data stays
  // untouched.
  gearResult->LoadOnlyVisual(mainIngredientData, formular.merge);
  txtResult->SetText(GameRarityExtensions::ToLocalizedName(formular.merge));
  txtResult->SetColor(
      SpriteDataManager::Instance()->GetColorByRarity(GameLimitBreakConfig::ToGameRarity(formular.merge)));
  secondIngredientWrapper->SetActive(formular.slot2.has_value());
  for (const auto& [view, gear] :
       {std::pair(&firstIngredientGear, &firstIngredientData), {&secondIngredientGear, &secondIngredientData}}) {
    (*view)->node->SetActive(*gear != nullptr);
    if (*gear) (*view)->LoadOnlyVisual(*gear);
  }
}

void ShowMergeGear::MarkList() {
  const bool isComplete = IsComplete();
  auto canBePicked = [&](const GearData& gear) {
    if (!mainIngredientData) return true;
    // isComplete has to be asked as well. With a formula without slot2, secondIngredientData stays
    // empty after the last pick, so the empty place alone wouldn't tell that the merge is full.
    return !isComplete && ((!firstIngredientData && GearMerging::FitsSlot1(gear, *mainIngredientData)) ||
                           (!secondIngredientData && GearMerging::FitsSlot2(gear, *mainIngredientData)));
  };
  for (const auto& gear : gearListScrollView->GetAllGearItemUI()) {
    // Compared by pointer, so the list has to hand out the same objects that its clicks delivered.
    const bool isPicked = gear == mainIngredientData || gear == firstIngredientData || gear == secondIngredientData;
    if (isPicked)
      gearListScrollView->ShowToggleGear(gear->uniqueID);
    else if (canBePicked(*gear))
      gearListScrollView->HideToggleGear(gear->uniqueID);
    else
      gearListScrollView->ShowBlockGear(gear->uniqueID);
  }
}

void ShowMergeGear::ShowBtnMerge() {
  const bool isComplete = IsComplete();
  const bool isAnyAutoMerge = !GearMerging::FindAutoMerges(gearListScrollView->GetAllGearItemUI(), 1).empty();
  // The two buttons take turns: the manual one while the picks are complete, the automatic one
  // otherwise. The latter stays visible with nothing to merge, but shows its disabled image, and
  // HandleAutoMerge then returns early.
  btnMerge->node->SetActive(isComplete);
  btnAutoMerge->node->SetActive(!isComplete);
  notiAutoMerge->SetActive(isAnyAutoMerge);
  imgAutoMergeDisableState->SetActive(!isAnyAutoMerge);
}

// ---- merging

void ShowMergeGear::Scrap() {
  if (!IsComplete()) return;
  CoreAnalytic::SafeLogEvent(false, EventName::bc_merge);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_merge_popup_confirm_click,
                             {{EventParam::total_gear, int(GearManager::Instance()->GetAllItemGear().size())},
                              {EventParam::total_scrap, 0},
                              {EventParam::is_legendary_item, false},
                              {EventParam::is_epic_item, false}});
  const MergeGearResult merged =
      GearManager::Instance()->MergeGear(mainIngredientData, firstIngredientData, secondIngredientData);
  // The picks are dropped whether or not the merge worked. This has to come after MergeGear, which
  // reads them; the result lives on in merged.
  ResetData();
  if (!merged.success) return gearListScrollView->InitListGear();
  ShowEffect();
  EventDispatcher::PostEvent(EventID::MergeGear, this, 0);
  showMergeSuccessful->Show(merged.item);
}

void ShowMergeGear::HandleAutoMerge() {
  const std::vector<GearMerge> merges = GearMerging::FindAutoMerges(gearListScrollView->GetAllGearItemUI());
  if (merges.empty()) return;
  CoreAnalytic::SafeLogEvent(false, EventName::bc_quick_merge);
  GearList risen;
  // Each merge stands for itself: one that fails is left out of risen and the others still run.
  for (const GearMerge& merge : merges)
    if (auto merged = GearManager::Instance()->MergeGear(merge.main, merge.slot1, merge.slot2, false); merged.success)
      risen.push_back(merged.item);
  ResetData();
  if (risen.empty()) return gearListScrollView->InitListGear();
  ShowEffect();
  // Done once after the loop, and only if at least one merge worked.
  Qov::QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Heroes, true);
  Qov::QovApp::Instance().SyncChangedData();
  EventDispatcher::PostEvent(EventID::MergeGear, this, 0);
  // Highest rarity first. The sort is stable, so pieces of the same rarity stay in the order in
  // which they were merged.
  std::ranges::stable_sort(risen, std::greater(), &GearData::mergeRarity);
  RewardManager::Instance()->ShowSummaryGearReward(std::move(risen));
}

}  // namespace Varnholt
