/*
 * Rebuilds the popup whenever it is enabled: OnEnable replaces the reward rows with one copy of
 * the template for each premium reward, then starts a countdown to the end of the season. Show
 * only activates the node, so the refresh hangs on that activation and not on a call of its own.
 */
#include "game/progression/battle_pass/popup_premium_pass.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/event_time_countdown_helper.h"
#include "game/economy/item_reward_battle.h"
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "game/progression/battle_pass/battle_pass_ui_manager.h"

namespace Varnholt {

void PopupPremiumPass::Hide() { PopIn::Hide(*node); }

void PopupPremiumPass::OnStart() { btnClose->clicked.Add(this, &PopupPremiumPass::Hide); }

void PopupPremiumPass::OnEnable() {
  const BattlePassManager& pass = *BattlePassManager::instance;
  for (Node* old : listRewardsParent->Children()) Destroy(old);
  for (const GameResource& reward : pass.GetListPremiumRewards())
    Copy(premiumReward, listRewardsParent.Get())->SetData(reward, false);
  // A reopened popup would otherwise have two countdowns writing to txtTime.
  countdown.Stop();
  countdown = EventTimeCountdownHelper::CountdownUTCTime(BattlePassManager::instance->GetEndTime(), txtTime.Get(),
                                                         FomatTime::DaH, BattlePassUIManager::secondsBetweenCounts,
                                                         Localized("PASS_SEASON_ENDS_IN"));
}

}  // namespace Varnholt
