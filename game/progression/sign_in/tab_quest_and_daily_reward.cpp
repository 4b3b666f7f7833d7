/*
 * Runs the screen around the two tabs. OnEnable opens the tab that tabShowOnEnable names, each
 * change of tab renews the title, and Close sends the medals of this visit home before the window
 * leaves.
 */
#include "game/progression/sign_in/tab_quest_and_daily_reward.h"

#include "engine/ui/controls/tabs.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/service_container.h"
#include "game/home/battle_panel.h"
#include "game/home/home_ui.h"
#include "game/home/offers/home_popup_showing_manager.h"
#include "game/progression/battle_pass/battle_pass_manager.h"

namespace Varnholt {

void TabQuestAndDailyReward::OnWake() {
  Singleton::OnWake();
  btnClose->clicked.Add(this, [this] { Close(); });
  tabs->changed.Add(this, [this](int) { ShowTitle(); });
}

void TabQuestAndDailyReward::OnEnable() {
  LoadingFX::ToggleIfThere(false);
  SwitchTab(tabShowOnEnable);
}

void TabQuestAndDailyReward::SwitchTab(TabSelected tab) {
  // TabQuest gives tab 0 and TabDailyReward tab 1; None keeps the tab that is shown.
  if (tab != TabSelected::None) tabs->Show(int(tab) - int(TabSelected::TabQuest));
}

void TabQuestAndDailyReward::ShowTitle() {
  txtTitle->SetText(Localized(tabs->Chosen() == 0 ? "QUESTS_DAILY" : "SIGN_IN"));
}

Task<> TabQuestAndDailyReward::Close() {
  FlyMedals();
  // Blocks further taps while the window is leaving, among them a second one on the close button.
  window->Get<AlphaGroup>()->interactable = false;
  return HomePopupShowingManager::Leave(window);
}

void TabQuestAndDailyReward::FlyMedals() {
  // Emptied at once, so that no medal flies twice; the count is dropped too while the battle pass
  // is locked.
  const int earned = std::exchange(battlePassTrophy, 0);
  if (earned == 0 || !ServiceContainer::instance->IsFeatureUnlock("BattlePass")) return;
  // With 120 trophies now and 20 of them earned here, the count starts from 100.
  HomeUI::Instance()->battlePanel->ShowEffectBattlePassMedal(content->Position(),
                                                             BattlePassManager::GetTrophy() - earned, earned);
}

}  // namespace Varnholt
