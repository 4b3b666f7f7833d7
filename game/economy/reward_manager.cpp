/*
 * Brings up the reward panels on demand and keeps the queue of new heroes who wait to be shown.
 * The list methods and ShowUnlockHero go through ShowIn, which gets the panel from Load and lets a
 * small function fill it; the two chest draws call Load directly. Load reuses a panel that exists
 * and counts in `panelsLoading` while it fetches one, which IsShowing reads along with the open
 * panels. A change of scene clears the panels but not the queue.
 */
#include "game/economy/reward_manager.h"

#include "engine/base/log.h"
#include "engine/scenes/scenes.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/rewards/show_gacha_reward_panel.h"
#include "game/economy/rewards/show_group_gacha_reward_panel.h"
#include "game/economy/rewards/show_reward_panel.h"
#include "game/economy/rewards/show_summary_gear_panel.h"
#include "game/economy/rewards/unlock_hero_panel.h"

namespace Varnholt {

void RewardManager::OnStart() {
  activeSceneChanged.Add(this, [this](const std::string&) { ClearAllOnChangeScene(); });
}

Until RewardManager::WaitWhileHandlingRewards() {
  // Without a ChestDataManager the condition is false, and the wait ends at once.
  return While([] { return ChestDataManager::Exists() && ChestDataManager::Instance()->IsHandlingRewards(); });
}

// ---- panels

template <class Panel>
Task<Panel*> RewardManager::Load(Ref<Panel>& panel, const AssetId<Node>& model) {
  if (panel) co_return panel.Get();
  auto toggleLoading = [this](bool isLoading) {
    // A count and not a flag, because loads can overlap: with two under way it goes from 2 to 1
    // when the first ends, and IsShowing stays true.
    panelsLoading += isLoading ? 1 : -1;
    LoadingFX::ToggleIfThere(isLoading);
  };
  toggleLoading(true);
  Ref<Node> loaded;
  try {
    loaded = co_await InSceneAssetManager::Instance()->LoadAssetAsync(model);
  } catch (...) {
    // The count has to come down on failure as well, or IsShowing would stay true and whoever
    // waits for it to end would wait forever.
    toggleLoading(false);
    throw;
  }
  toggleLoading(false);
  if (!IsAlive()) throw Cancelled();
  if (!panel) {  // else somebody who asked for it meanwhile was faster
    panel = Copy(*loaded, node)->Get<Panel>();
    panel->Init();
  }
  co_return panel.Get();
}

template <class Panel, class Show>
Task<> RewardManager::ShowIn(Ref<Panel>& panel, const AssetId<Node>& model, Callback<> acClose, Show show) {
  try {
    show(*co_await Load(panel, model));
    // The panel now holds `acClose` and runs it on closing. Leaving here keeps the call at the end
    // for failures, so it isn't made twice.
    co_return;
  } catch (const Cancelled&) {  // the scene has gone
  } catch (...) {
    LogError("while rewards were shown", std::current_exception());
    // A panel that failed halfway is thrown away, so the next Load makes a fresh copy.
    if (panel) Destroy(panel->node);
  }
  acClose();
}

bool RewardManager::IsShowing() const {
  const std::initializer_list<Ref<Component>> panels = {showRewardPanel, showSummaryGachaRewardPanel,
                                                        showGachaRewardPanel, unlockHeroPanel, showSummaryGearPanel};
  auto isOpen = [](const Ref<Component>& panel) { return panel && panel->node->IsActive(); };
  // Loaded panels are kept after closing, so a panel counts only while its node is active. The
  // loading count covers the gap before that.
  return panelsLoading > 0 || std::ranges::any_of(panels, isOpen);
}

void RewardManager::ClearAllOnChangeScene() {
  const std::initializer_list<Ref<Component>> panels = {showRewardPanel, showSummaryGachaRewardPanel,
                                                        showGachaRewardPanel, unlockHeroPanel};
  for (const Ref<Component>& panel : panels)
    if (panel) Destroy(panel->node);
  // This one is only hidden here, so a later Load can hand out the same panel again.
  if (showSummaryGearPanel) showSummaryGearPanel->node->SetActive(false);
}

// ---- lists

void RewardManager::ShowListReward(std::vector<GameResource> listRewards, bool, Callback<> acClose, bool isIap,
                                   std::vector<std::string> listFeatures) {
  // Features alone are enough to open the panel; with neither, nothing is loaded and the callback
  // runs right away.
  if (listRewards.empty() && listFeatures.empty()) return acClose();
  ShowIn(showRewardPanel, showRewardPanelRef, acClose, [=](ShowRewardPanel& panel) {
    panel.ShowListReward(listRewards, acClose, isIap, listFeatures);
  }).Forget();
}

void RewardManager::ShowSummaryGearReward(std::vector<std::shared_ptr<GearData>> listRewards, Callback<> acClose,
                                          bool isIap) {
  if (listRewards.empty()) return acClose();
  ShowIn(showSummaryGearPanel, showSummaryGearPanelRef, acClose, [=](ShowSummaryGearPanel& panel) {
    panel.ShowListReward(listRewards, acClose, isIap);
  }).Forget();
}

// ---- chests

Task<ProcessRewardResult> RewardManager::ProcessGacha(ChestType chestType, int amount) {
  // Errors reach the caller here, unlike in ShowIn, because the caller needs the result before it
  // takes a price.
  co_return co_await (co_await Load(showGachaRewardPanel, showGachaRewardPanelRef))->ProcessGacha(chestType, amount);
}

Task<> RewardManager::OpenGacha(std::vector<GameResource> rs, ChestType chestType, GameResource gemPrice, bool isFirst,
                                bool initPrice) {
  // Normally ProcessGacha has loaded it already; if it has gone since then, it is loaded anew.
  ShowGachaRewardPanel* panel = co_await Load(showGachaRewardPanel, showGachaRewardPanelRef);
  panel->OpenGacha(std::move(rs), chestType, gemPrice, isFirst, initPrice);
}

void RewardManager::ShowSummaryGachaReward(std::vector<GameResource> listRewards, ChestType chestType,
                                           GameResource gemPrice, Callback<> acClose, bool isIap) {
  ShowIn(showSummaryGachaRewardPanel, showSummaryGachaRewardPanelRef, acClose, [=](ShowGroupGachaRewardPanel& panel) {
    panel.ShowListReward(listRewards, acClose, isIap, chestType, gemPrice);
  }).Forget();
}

// ---- new heroes

void RewardManager::StoreUnlockHero(int heroId) {
  Log("Queue unlock hero: " + std::to_string(heroId));
  // Storing 7, 9 and 7 again leaves 7, 9.
  if (std::ranges::find(_queueUnlockHeroIds, heroId) == _queueUnlockHeroIds.end())
    _queueUnlockHeroIds.push_back(heroId);
}

void RewardManager::ShowUnlockHero(Callback<> cb) {
  if (!CheckUnlockHero()) return;
  const int heroId = _queueUnlockHeroIds.front();
  // Taken out before the panel loads, so a second call meanwhile gets the next hero. From 7, 9
  // this shows 7 and leaves 9; a failed load doesn't put 7 back.
  _queueUnlockHeroIds.erase(_queueUnlockHeroIds.begin());
  ShowIn(unlockHeroPanel, unlockHeroPanelRef, cb, [=](UnlockHeroPanel& panel) { panel.Show(heroId, cb); }).Forget();
}

}  // namespace Varnholt
