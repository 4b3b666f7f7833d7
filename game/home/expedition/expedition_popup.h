#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/data/game_resource.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class ExpeditionSquad;
class ItemRewardBattle;

/// What the panels of the expedition have in common: a list of what it brings, and a way back.
class ExpeditionPopup : public Component {
public:
  void Show(Callback<> onClose);
  void Close();
  virtual void LoadData() {}

  void OnStart() override;
  void OnEnable() override { LoadData(); }

protected:
  static constexpr const char* location = "expendition_scene";  // in the reports

  void ShowRewards();
  /// What came, as soon as it has been paid. Quietly, if the player has left meanwhile.
  void OnPaid(const std::vector<GameResource>& rewards);

  std::vector<GameResource> listReward;
  Ref<ExpeditionSquad> squad;
  FIELDS(ExpeditionPopup, content, itemReward, rewardContainer, btnClose, squad)

private:
  Ref<Node> content;
  Ref<ItemRewardBattle> itemReward;  // a template
  Ref<Node> rewardContainer;
  Ref<Button> btnClose;

  Callback<> _onClose;
};

}  // namespace Varnholt
