#pragma once
#include "engine/tweens/tween.h"
#include "game/battle/offer/base_card_view.h"
#include "game/battle/wheel/lucky_wheel_reward_config.h"

namespace Engine {
class AlphaGroup;
class Label;
}  // namespace Engine

namespace Varnholt {

/// A segment of the wheel, as large as all of it, so that it turns about the hub.
class LuckyWheelRewardUI : public BaseCardView {
public:
  Ref<BaseCard> card;  // stands for the reward when it is shown large

  /// It begins at that angle, in degrees, and fills such a part of the circle.
  void SetData(const LuckyWheelReward& reward, float angle, float fillAmount);
  void SetSkillIcon(const BaseCard& skill) { ShowArt(icReward, skill); }
  /// Pale beside the one that was won, until the wheel turns again.
  void StepBack();
  void ComeBack();
  /// Bursts out of the wheel.
  Routine OnSpinComplete();

private:
  Ref<AlphaGroup> container;
  Ref<ImageView> imgArc, icReward;
  Ref<Label> txtAmount;
  Map<LuckyWheelRewardRarity, Ref<Sprite>> dictRaritySprites;
  Map<LuckyWheelRewardType, Ref<Sprite>> dictTypeSprites;
  FIELDS(LuckyWheelRewardUI, container, imgArc, icReward, txtAmount, dictRaritySprites, dictTypeSprites)

  Tween stepping;
};

}  // namespace Varnholt
