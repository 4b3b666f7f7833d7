/*
 * Runs the log as a carousel of cards, with one set of reward slots and a claim button for the
 * card in the middle. InitListLevel builds the cards in order of level, so that a page number is
 * also an index into hssList. A change of page puts that card's level into adventureLogSelected,
 * which the button and ClaimReward go by. After a claim the list of claimed levels is read again,
 * and GoOn moves to the next level with something left to do.
 */
#include "game/progression/adventure/ui_adventure_log_manager_v2.h"

#include "engine/ui/controls/carousel.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/layout.h"
#include "game/economy/item_reward_battle.h"
#include "game/economy/reward_claim.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/progression/adventure/adventure_log_manager.h"
#include "game/progression/adventure/item_level_adventure_log_ui_v2.h"

namespace Varnholt {

constexpr float nextCardTime = 0.66f;  // seconds

void UIAdventureLogManagerV2::OnStart() {
  AdventureLogScreen::OnStart();
  hss->pageChanged.Add(this, &UIAdventureLogManagerV2::OnSelectionPageChangedEvent);
  activeClaimBtn->clicked.Add(this, &UIAdventureLogManagerV2::OnClickClaimBtn);
}

Task<> UIAdventureLogManagerV2::InitListLevel() {
  lst = co_await AdventureLogManager::GetListClaimedAsync();
  if (!IsAlive()) co_return;
  for (const auto& card : hssList) Destroy(card->node);
  hssList.clear();
  const RpgIndex progress = AdventureLogManager::GetMedal();
  std::vector<AdventureLogLevelData> levels = Levels();
  std::ranges::sort(levels, {}, &AdventureLogLevelData::level);
  for (const AdventureLogLevelData& level : levels) {
    hssList.emplace_back(Copy(itemLevel, parentListLevel.Get()))->SetData(*this, level);
    if (progress.CompareTo(level.UnlockIndex()) > 0) ReportPassed(level);
  }
  FinishOpening();
  Layout::Rebuild(AreaOf(*hss->node));
  const int page = FindStartPage();
  hss->JumpTo(page);
  // Called directly, so the rewards of the first page don't depend on the jump raising an event.
  OnSelectionPageChangedEvent(page);
  TutorialCanvas::SetRayCastBlock(false);
}

bool UIAdventureLogManagerV2::CanBeClaimed(const AdventureLogLevelData& level) const {
  return AdventureLogManager::HasPassLevel(level.UnlockIndex()) && std::ranges::count(lst, level.level) == 0;
}

int UIAdventureLogManagerV2::FindStartPage() const {
  auto isDone = [this](const auto& card) {
    return AdventureLogManager::HasPassLevel(card->Data().UnlockIndex()) && !CanBeClaimed(card->Data());
  };
  // With levels 1 to 3 claimed this is page 3, the card of level 4, whether that is waiting to be
  // claimed or not passed yet.
  return int(std::ranges::find_if_not(hssList, isDone) - hssList.begin());
}

void UIAdventureLogManagerV2::OnSelectionPageChangedEvent(int currentPage) {
  // The page can be one past the last card, and the last one is shown then.
  if (!hssList.empty()) SetRewards(hssList[std::clamp(currentPage, 0, int(hssList.size()) - 1)]->Data());
}

void UIAdventureLogManagerV2::SetRewards(const AdventureLogLevelData& level) {
  adventureLogSelected = level;
  SetButtonClaim(CanBeClaimed(level));
  // Slots without a reward are hidden, and rewards beyond the number of slots aren't shown.
  for (size_t i = 0; i < itemRewards.size(); ++i) {
    const bool isUsed = i < level.listReward.size();
    itemRewards[i]->node->SetActive(isUsed);
    if (isUsed) itemRewards[i]->SetData(level.listReward[i], false, false, false);
  }
}

void UIAdventureLogManagerV2::SetButtonClaim(bool enable) {
  activeClaimBtn->node->SetActive(enable);
  deactiveClaimBtn->SetActive(!enable);
}

void UIAdventureLogManagerV2::OnClickClaimBtn() {
  if (CanBeClaimed(adventureLogSelected)) ClaimReward();
}

Task<> UIAdventureLogManagerV2::ClaimReward() {
  // A copy, since the player can turn to another card while the payment is under way. The button
  // afterwards goes by the card that is chosen then.
  const AdventureLogLevelData level = adventureLogSelected;
  const auto paid = co_await AdventureLogManager::PayReward(level);
  if (!IsAlive()) co_return;
  lst = AdventureLogManager::GetListClaimed();
  SetButtonClaim(CanBeClaimed(adventureLogSelected));
  if (paid)
    ShowClaimed(*paid, &AreaOf(*activeClaimBtn->node), {this, &UIAdventureLogManagerV2::GoOn}, level.featureEnables);
}

void UIAdventureLogManagerV2::GoOn() {
  if (const int page = FindStartPage(); page > 0) hss->MoveTo(page, nextCardTime);
}

float UIAdventureLogManagerV2::CalculateScale(const ItemLevelAdventureLogUIV2& card) const {
  // With anchors 400 apart, a card 100 from the middle gets 0.75, and one 200 away would get 0.5
  // but is held at a sizeScale of 0.6. The anchors must not share the same x, as their distance is
  // the divisor.
  const float middle = centerAnchor->Position().x, step = std::abs(middle - leftAnchor->Position().x);
  return std::max(sizeScale, 1 - std::abs(card.Place() - middle) / step);
}

}  // namespace Varnholt
