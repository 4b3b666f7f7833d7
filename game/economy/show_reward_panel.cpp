/*
 * Copies the cell template once per reward and holds the close button back for a moment, so that a
 * hurried tap can't skip the rewards.
 */
#include "game/economy/show_reward_panel.h"

#include "engine/ui/controls/control.h"
#include "game/core/sound/sound_manager.h"
#include "game/economy/item_reward_battle.h"

namespace Varnholt {

constexpr float rewardsStayFor = 0.7f;  // seconds in which no tap closes them

void ShowRewardPanel::ShowListReward(const std::vector<GameResource>& listRewards, Callback<> acClose) {
  onClosed = std::move(acClose);
  btnClose->node->SetActive(false);
  for (const GameResource& reward : listRewards) Copy(cell, cells.Get())->SetData(reward, false, true, false);
  if (SoundManager::instance) SoundManager::instance->PlayRewards();
  StartRoutine(OfferClose());
}

Routine ShowRewardPanel::OfferClose() {
  co_await RealSeconds(rewardsStayFor);
  btnClose->node->SetActive(true);
}

void ShowRewardPanel::Collect() {
  Destroy(node);
  // The callback leaves the field before it runs, so that it can't run twice, and the panel is
  // given up already.
  std::exchange(onClosed, nullptr)();
}

}  // namespace Varnholt
