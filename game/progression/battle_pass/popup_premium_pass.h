#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class ItemRewardBattle;

/// Offers the premium pass, with all that it adds to the season.
class PopupPremiumPass : public Component {
public:
  void Show() { node->SetActive(true); }
  void Hide();

  void OnStart() override;
  void OnEnable() override;

private:
  Ref<Button> btnClose;
  Ref<Node> listRewardsParent;
  Ref<ItemRewardBattle> premiumReward;  // a template
  Ref<Label> txtTime;
  FIELDS(PopupPremiumPass, btnClose, listRewardsParent, premiumReward, txtTime)

  RoutineHandle countdown;
};

}  // namespace Varnholt
