#pragma once
#include "game/economy/rewards/paged_reward_panel.h"

namespace Varnholt {

class GearItemUI;
struct GearData;

/// Lays new gear before the player, as many pieces at a time as a merge can bring.
class ShowSummaryGearPanel : public PagedRewardPanel {
public:
  void ShowListReward(std::vector<std::shared_ptr<GearData>> listRewards, Callback<> acClose, bool isIap);

private:
  void ShowPage(size_t first, size_t last) override;

  Ref<GearItemUI> tile;  // a template
  Ref<Node> iapImg, normalImg;
  FIELDS(ShowSummaryGearPanel, tile, iapImg, normalImg)

  std::vector<std::shared_ptr<GearData>> gears;
};

}  // namespace Varnholt
