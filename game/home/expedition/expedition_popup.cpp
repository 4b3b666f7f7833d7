/*
 * Holds what both expedition panels share: opening, closing, the reward list and the reaction to a
 * payment. Show stores the callback that Close runs last, so whoever opens a panel decides what
 * follows it.
 */
#include "game/home/expedition/expedition_popup.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/pop_in.h"
#include "game/core/events/event_dispatcher.h"
#include "game/economy/item_reward_battle.h"
#include "game/economy/reward_claim.h"
#include "game/home/expedition/expedition_squad.h"

namespace Varnholt {

void ExpeditionPopup::OnStart() { btnClose->clicked.Add(this, &ExpeditionPopup::Close); }

void ExpeditionPopup::Show(Callback<> onClose) {
  _onClose = std::move(onClose);
  content->SetActive(true);
  node->SetActive(true);
}

void ExpeditionPopup::Close() {
  PopIn::Hide(*content);
  _onClose();
}

void ExpeditionPopup::ShowRewards() {
  // The old entries go first, or each reload would add the list again.
  for (Node* old : rewardContainer->Children()) Destroy(old);
  for (const GameResource& reward : listReward)
    Copy(itemReward, rewardContainer.Get())->SetData(reward, false, false, true);
}

void ExpeditionPopup::OnPaid(const std::vector<GameResource>& rewards) {
  // Posted even when the popup is gone, because the rewards have been paid either way.
  EventDispatcher::PostEvent(EventID::LoadNotify);
  if (IsAlive()) ShowClaimed(rewards, &AreaOf(*rewardContainer), nullptr);
}

}  // namespace Varnholt
