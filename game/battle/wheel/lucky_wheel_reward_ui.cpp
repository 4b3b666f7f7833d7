#include "game/battle/wheel/lucky_wheel_reward_ui.h"

#include "engine/tweens/tween.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/roguelike/cards/base_card.h"

namespace Varnholt {

constexpr float burstTime = 0.2f, burstSize = 1.5f;

void LuckyWheelRewardUI::SetData(const LuckyWheelReward& reward, float angle, float fillAmount) {
  container->SetAlpha(1);
  container->node->SetLocalScale(1);
  imgArc->node->SetLocalDegrees({0, 0, angle});
  imgArc->SetAmount(fillAmount);
  imgArc->SetSprite(dictRaritySprites.Get(reward.rarity));
  icReward->SetSprite(dictTypeSprites.Get(reward.type));
  txtAmount->SetText(reward.AmountText());
}

Routine LuckyWheelRewardUI::OnSpinComplete() {
  node->SetChildIndex(node->Parent()->ChildCount() - 1);  // over its neighbours
  Tween::Scale(container->node, burstSize, burstTime).InRealTime();
  co_await Tween::Fade(container, 0, burstTime).InRealTime();
}

}  // namespace Varnholt
