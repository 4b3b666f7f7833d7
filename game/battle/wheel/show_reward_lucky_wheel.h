/*
 * Declares the large display of a won reward, which has two faces: icon with amount, or a card.
 * The caller fills one of them and leaves an action that runs on closing.
 */
#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/battle/wheel/lucky_wheel_reward_config.h"

namespace Engine {
class Button;
class ImageView;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class BaseCard;
class BattleCardRewardLuckyWheelUI;

/// What the wheel pays, large, until the player goes on.
class ShowRewardLuckyWheel : public Component {
public:
  void SetData(const LuckyWheelReward& reward);
  void SetDataCard(const Ref<BaseCard>& card);
  // Replaces an action that has not run yet. Closing uses it up, so it must be set for each
  // showing.
  void SetACtionClose(Callback<> action) { close = std::move(action); }

  void OnWake() override;

private:
  void Close();

  Ref<Label> txtAmount;
  Ref<ImageView> iconReward;
  Ref<Button> btnClose;
  Map<LuckyWheelRewardType, Ref<Sprite>> dictTypeSprites;
  Ref<Node> contentNormal;
  Ref<BattleCardRewardLuckyWheelUI> contentCardRewardLuckyWheel;
  FIELDS(ShowRewardLuckyWheel, txtAmount, iconReward, btnClose, dictTypeSprites, contentNormal,
         contentCardRewardLuckyWheel)

  Callback<> close;
};

}  // namespace Varnholt
