/*
 * Shows one reward of a level and claims it on a tap. SetData has to come before UpdateUI, because
 * the manager is asked about the level and side it stores. After a claim the whole screen is
 * redrawn, which also brings this button up to date.
 */
#include "game/progression/battle_pass/battle_pass_reward_ui.h"

#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/reward_claim.h"
#include "game/economy/rewards/item_reward_show_ui.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "game/progression/battle_pass/battle_pass_ui_manager.h"

namespace Varnholt {

void BattlePassRewardUI::OnStart() {
  Get<Button>()->clicked.Add(this, [this] { Claim(); });
}

void BattlePassRewardUI::SetData(const BattlePassMilestoneData& data, bool free) {
  level = data.level;
  isFree = free;
  item->SetData(data.RewardOf(isFree).reward);
}

void BattlePassRewardUI::UpdateUI(bool isPass, bool hasClaimed) {
  // The button and the claim signs follow CanClaim; isPass decides only about the locked signs and
  // the tick.
  const bool isOpen = BattlePassManager::instance->CanClaim(level, isFree);
  Get<Button>()->SetInteractable(isOpen);
  for (const Ref<Node>& sign : locked) sign->SetActive(!isPass);
  for (const Ref<Node>& sign : claim) sign->SetActive(isOpen);
  tick->SetActive(isPass && hasClaimed);
}

Task<> BattlePassRewardUI::Claim() {
  // Off before the wait, so that a second tap cannot start another claim. UpdateUIs sets it anew,
  // also when nothing was claimed.
  Get<Button>()->SetInteractable(false);
  const auto rewards = co_await BattlePassManager::instance->ClaimReward(level, isFree);
  if (!IsAlive()) co_return;
  BattlePassUIManager::instance->UpdateUIs();
  if (rewards) ShowClaimed(*rewards, &AreaOf(*node), nullptr);
}

void BattlePassRewardUI::CheckTut() {
  if (PlayerPrefsData::GetFtueStep("BattlePass") != 1) return;
  // The step moves on before the button is checked, so the hint is used up even if there is
  // nothing to tap.
  PlayerPrefsData::SetFtueStep("BattlePass", 2);
  Button& button = *Get<Button>();
  if (!button.IsInteractable()) return;
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_35);
  auto tapped = [] { CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_36); };
  TutorialCanvas::ShowHand(button, Vec2(0), {this, tapped});
}

}  // namespace Varnholt
