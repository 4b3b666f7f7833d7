#pragma once
#include "engine/events/callback.h"
#include "game/economy/rewards/base_show_gacha_reward_panel.h"

namespace Varnholt {

class GachaRewardPages;

/// All that came out of many chests. The next draw puts it away, and brings it back when there is none.
class ShowGroupGachaRewardPanel : public BaseShowGachaRewardPanel {
public:
  void Init() override;
  void ShowListReward(const std::vector<GameResource>& listRewards, Callback<> acClose, bool isIap, ChestType chestType,
                      const GameResource& price);

private:
  void PutAway() override;
  bool IsClosing() const override;

  Ref<GachaRewardPages> pages;
  Ref<Node> iapImg, normalImg;
  FIELDS(ShowGroupGachaRewardPanel, pages, iapImg, normalImg)
};

}  // namespace Varnholt
