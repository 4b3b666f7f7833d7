/*
 * Shows the rewards of a whole draw at once. The base class keeps the chest and price, while
 * `pages` lays out the cells, holds the callback for the end and answers whether the panel is
 * closing.
 */
#include "game/economy/rewards/show_group_gacha_reward_panel.h"

#include "engine/base/log.h"
#include "game/economy/rewards/gacha_reward_pages.h"

namespace Varnholt {

void ShowGroupGachaRewardPanel::Init() {
  BaseShowGachaRewardPanel::Init();
  pages->Init();
}

void ShowGroupGachaRewardPanel::ShowListReward(const std::vector<GameResource>& listRewards, Callback<> acClose,
                                               bool isIap, ChestType chestType, const GameResource& price) {
  std::string names;
  for (const GameResource& reward : listRewards) names += (names.empty() ? "" : ", ") + reward.ToString();
  Log("Show list reward: " + names);
  SetInfo(chestType, price);
  InitReward();
  // Exactly one of the two images is on, and both are set each time because the panel is used
  // again.
  iapImg->SetActive(isIap);
  normalImg->SetActive(!isIap);
  pages->Show(listRewards, std::move(acClose));
  UpdatePrice();
}

void ShowGroupGachaRewardPanel::PutAway() {
  pages->Finish();
  node->SetActive(false);
}

bool ShowGroupGachaRewardPanel::IsClosing() const { return pages->IsClosing(); }

}  // namespace Varnholt
