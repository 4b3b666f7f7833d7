/*
 * Takes a list through its pages. `ShowPages` resets the panel and lays out the first page,
 * `OfferClose` brings in the button once that page is complete, and each click goes to `Close`,
 * which turns the page or shrinks the panel away. `shown` counts the entries laid out so far; when
 * it reaches `count`, the next click closes. `Init` must run first, since it connects the button.
 */
#include "game/economy/rewards/paged_reward_panel.h"

#include "engine/ui/controls/control.h"
#include "game/economy/reward_manager.h"

namespace Varnholt {

constexpr float growTime = 0.35f, shrinkTime = 0.15f;  // seconds
constexpr float pauseBeforeHero = 0.25f;

void PagedRewardPanel::Init() {
  btnClose->clicked.Add(this, &PagedRewardPanel::Close);
  btnClose->node->SetActive(false);
  content->SetLocalScale(0);
}

void PagedRewardPanel::ShowPages(size_t entries, Callback<> acClose) {
  // If the panel was still shrinking, the tween that would have run the earlier callback is
  // stopped below, so that callback is taken out here and run at the end. If it wasn't closing,
  // the earlier callback is dropped.
  const bool isLastOver = std::exchange(isClosing, false);
  const Callback<> onLastClosed = isLastOver ? std::move(actionOnClose) : nullptr;
  scaling.Stop();
  StopAllRoutines();
  node->SetActive(true);
  actionOnClose = std::move(acClose);
  shown = 0;
  count = entries;
  btnClose->node->SetActive(false);
  content->SetLocalScale(0);
  ShowNextPage();
  scaling = Tween::Scale(content, 1, growTime).With(Ease::OutBack).InRealTime();
  StartRoutine(OfferClose());
  onLastClosed();  // last: it may bring the next list
}

void PagedRewardPanel::ShowNextPage() {
  // With 20 entries and a chunk of 9 the pages cover 0 to 9, 9 to 18 and 18 to 20, the end being
  // excluded.
  const size_t first = std::exchange(shown, std::min(shown + size_t(chunk), count));
  for (Node* cell : parentListRw->Children()) Destroy(cell);
  ShowPage(first, shown);
}

Routine PagedRewardPanel::OfferClose() {
  co_await RealSeconds(growTime);
  co_await Until([this] { return IsPageComplete(); });
  co_await RewardManager::WaitWhileHandlingRewards();
  RewardManager& manager = *RewardManager::Instance();
  if (manager.CheckUnlockHero()) {
    co_await RealSeconds(pauseBeforeHero);
    manager.ShowUnlockHero();
  }
  btnClose->node->SetActive(true);
}

void PagedRewardPanel::Close() {
  if (isClosing) return;
  if (shown < count) return ShowNextPage();
  isClosing = true;
  scaling = Tween::Scale(content, 0, shrinkTime).With(Ease::InQuad).InRealTime().OnEnd([this] {
    isClosing = false;
    btnClose->node->SetActive(false);
    node->SetActive(false);
    // Emptied before it runs, so a callback that opens a new list doesn't have its own one wiped.
    std::exchange(actionOnClose, nullptr)();
  });
}

}  // namespace Varnholt
