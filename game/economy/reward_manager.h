#pragma once
#include "engine/assets/asset.h"
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "game/core/singleton.h"
#include "game/data/game_resource.h"

namespace Varnholt {

enum class ChestType : int;
struct GearData;
struct ProcessRewardResult;
class ShowGachaRewardPanel;
class ShowGroupGachaRewardPanel;
class ShowRewardPanel;
class ShowSummaryGearPanel;
class UnlockHeroPanel;

/// Shows the player what was just received, and knows which new heroes still wait to be shown. Each panel is loaded
/// when it is first needed. Each callback runs once: when the player has seen everything, or when it can't be shown.
class RewardManager : public Singleton<RewardManager> {
public:
  /// With `isIap` the panel thanks for a purchase. `listFeatures` are features that opened on the way.
  void ShowListReward(std::vector<GameResource> listRewards, bool isShowX2 = false, Callback<> acClose = nullptr,
                      bool isIap = false, std::vector<std::string> listFeatures = {});
  void ShowSummaryGearReward(std::vector<std::shared_ptr<GearData>> listRewards, Callback<> acClose = nullptr,
                             bool isIap = false);

  // Draws from chests. First they are rolled, then the caller takes the price and grants them, then they are opened.
  Task<ProcessRewardResult> ProcessGacha(ChestType chestType, int amount);
  /// Ends when the player begins to see what came out.
  Task<> OpenGacha(std::vector<GameResource> rs, ChestType chestType, GameResource gemPrice, bool isFirst,
                   bool initPrice);
  void ShowSummaryGachaReward(std::vector<GameResource> listRewards, ChestType chestType, GameResource gemPrice,
                              Callback<> acClose = nullptr, bool isIap = false);

  /// A hero waits once, however often it is named.
  void StoreUnlockHero(int heroId);
  bool CheckUnlockHero() const { return !_queueUnlockHeroIds.empty(); }
  /// Takes the hero who has waited longest. `cb` never runs when nobody waits.
  void ShowUnlockHero(Callback<> cb = nullptr);
  /// The next player has nothing to do with the heroes who wait.
  void OnUserSignOut() { _queueUnlockHeroIds.clear(); }

  /// What is on the screen may still be on its way to the player; so long no panel can be closed.
  static Until WaitWhileHandlingRewards();

  /// One of its panels is open, or on its way.
  bool IsShowing() const;

  /// The panels go with the scene that used them, by themselves; the heroes wait on.
  void ClearAllOnChangeScene();

  void OnStart() override;

private:
  template <class Panel>
  Task<Panel*> Load(Ref<Panel>& panel, const AssetId<Node>& model);
  template <class Panel, class Show>
  Task<> ShowIn(Ref<Panel>& panel, const AssetId<Node>& model, Callback<> acClose, Show show);

  AssetId<Node> showRewardPanelRef, showSummaryGachaRewardPanelRef, showGachaRewardPanelRef, unlockHeroPanelRef,
      showSummaryGearPanelRef;
  FIELDS(RewardManager, showRewardPanelRef, showSummaryGachaRewardPanelRef, showGachaRewardPanelRef, unlockHeroPanelRef,
         showSummaryGearPanelRef)

  // None until it was needed.
  Ref<ShowRewardPanel> showRewardPanel;
  Ref<ShowGroupGachaRewardPanel> showSummaryGachaRewardPanel;
  Ref<ShowGachaRewardPanel> showGachaRewardPanel;
  Ref<UnlockHeroPanel> unlockHeroPanel;
  Ref<ShowSummaryGearPanel> showSummaryGearPanel;
  std::vector<int> _queueUnlockHeroIds;
  int panelsLoading = 0;
};

}  // namespace Varnholt
