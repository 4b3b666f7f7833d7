/*
 * Switches the large display between a plain reward and a card, and hands control back when the
 * player closes it. Each setter turns the other's content off, so the display can be reused in any
 * order.
 */
#include "game/battle/wheel/show_reward_lucky_wheel.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/views/battle_card_reward_lucky_wheel_ui.h"

namespace Varnholt {

void ShowRewardLuckyWheel::OnWake() { btnClose->clicked.Add(this, &ShowRewardLuckyWheel::Close); }

void ShowRewardLuckyWheel::SetData(const LuckyWheelReward& reward) {
  contentNormal->SetActive(true);
  contentCardRewardLuckyWheel->node->SetActive(false);
  txtAmount->SetText(reward.AmountText());
  iconReward->SetSprite(dictTypeSprites.Get(reward.type));
}

void ShowRewardLuckyWheel::SetDataCard(const Ref<BaseCard>& card) {
  contentNormal->SetActive(false);
  contentCardRewardLuckyWheel->node->SetActive(true);
  contentCardRewardLuckyWheel->SetSkillData(card);
}

void ShowRewardLuckyWheel::Close() {
  node->SetActive(false);
  // Emptied before it runs, so the action is called once and may itself set the next one.
  std::exchange(close, {})();
}

}  // namespace Varnholt
