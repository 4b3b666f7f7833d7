#pragma once
#include "engine/assets/asset.h"
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "game/core/singleton.h"
#include "game/data/game_resource.h"

namespace Varnholt {

struct GearData;
class ShowRewardPanel;

/// Shows the player what was just received, and knows which new heroes still wait to be shown. It grants nothing. Each
/// callback runs once: when the player has seen everything, or when it can't be shown.
class RewardManager : public Singleton<RewardManager> {
public:
  /// With `isIap` the panel thanks for a purchase. `listFeatures` are features that opened on the way.
  void ShowListReward(std::vector<GameResource> listRewards, bool isShowX2 = false, Callback<> acClose = nullptr,
                      bool isIap = false, std::vector<std::string> listFeatures = {});
  void ShowSummaryGearReward(std::vector<std::shared_ptr<GearData>> listRewards, Callback<> acClose = nullptr,
                             bool isIap = false);

  /// A hero waits once, however often it is named.
  void StoreUnlockHero(int heroId);
  bool CheckUnlockHero() const { return !_queueUnlockHeroIds.empty(); }
  /// Takes the hero who has waited longest. `cb` never runs when nobody waits.
  void ShowUnlockHero(Callback<> cb = nullptr);

  /// The panels go with the home screen that used them; the heroes wait on.
  void ClearAllOnChangeScene();

private:
  Task<> LoadListPanel(std::vector<GameResource> listRewards, Callback<> acClose);

  AssetId<Node> showRewardPanelRef;
  FIELDS(RewardManager, showRewardPanelRef)

  std::vector<int> _queueUnlockHeroIds;
};

}  // namespace Varnholt
