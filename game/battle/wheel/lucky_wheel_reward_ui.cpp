/*
 * Draws one segment and animates it once the wheel has stopped. SetData undoes what StepBack and
 * OnSpinComplete leave behind, so a segment can be filled again for another showing. The tweens
 * run in real time and so don't depend on the game's clock.
 */
#include "game/battle/wheel/lucky_wheel_reward_ui.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/roguelike/cards/base_card.h"

namespace Varnholt {

constexpr float burstTime = 0.2f, burstSize = 1.5f;
constexpr float stepTime = 0.3f, fadedAlpha = 0.35f;

void LuckyWheelRewardUI::SetData(const LuckyWheelReward& reward, float angle, float fillAmount) {
  ComeBack();
  container->node->SetLocalScale(1);
  imgArc->node->SetLocalDegrees({0, 0, angle});
  imgArc->SetAmount(fillAmount);
  imgArc->SetSprite(dictRaritySprites.Get(reward.rarity));
  icReward->SetSprite(dictTypeSprites.Get(reward.type));
  txtAmount->SetText(reward.AmountText());
}

void LuckyWheelRewardUI::StepBack() { stepping = Tween::Fade(container, fadedAlpha, stepTime).InRealTime(); }

void LuckyWheelRewardUI::ComeBack() {
  // A fade still running would overwrite the alpha set next.
  stepping.Stop();
  container->SetAlpha(1);
}

Routine LuckyWheelRewardUI::OnSpinComplete() {
  node->SetChildIndex(node->Parent()->ChildCount() - 1);  // over its neighbours
  // Not awaited: it takes as long as the fade below, so both end together.
  Tween::Scale(container->node, burstSize, burstTime).InRealTime();
  co_await Tween::Fade(container, 0, burstTime).InRealTime();
}

}  // namespace Varnholt
