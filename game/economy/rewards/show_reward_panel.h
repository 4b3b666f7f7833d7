#pragma once
#include "game/data/game_resource.h"
#include "game/economy/rewards/paged_reward_panel.h"

namespace Engine {
class Label;
}

namespace Varnholt {

class ItemRewardShowUI;

/// One entry of the panel: something received, or the name of a feature that is open now.
struct RewardWrapper {
  std::optional<GameResource> reward;
  std::string feature;
};

/// Lays what was just received before the player, one cell after the other.
class ShowRewardPanel : public PagedRewardPanel {
public:
  void ShowListReward(const std::vector<GameResource>& listRewards, Callback<> acClose, bool isIap,
                      const std::vector<std::string>& listFeatures);

  void OnEnable() override;

private:
  void ShowPage(size_t first, size_t last) override;
  bool IsPageComplete() const override { return !revealing.IsRunning(); }
  Ref<ItemRewardShowUI> MakeCell(const RewardWrapper& entry);
  Routine Reveal(std::vector<Ref<ItemRewardShowUI>> cells);

  Ref<Node> header;
  Ref<Label> txtTitle;
  Ref<ItemRewardShowUI> cell;  // a template
  float delayEachItem = 0.1f;  // seconds
  FIELDS(ShowRewardPanel, header, txtTitle, cell, delayEachItem)

  std::vector<RewardWrapper> entries;
  RoutineHandle revealing;
};

}  // namespace Varnholt
