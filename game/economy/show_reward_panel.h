#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/data/game_resource.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class ItemRewardBattle;

/// Lays what was just received before the player, until a tap.
class ShowRewardPanel : public Component {
public:
  void ShowListReward(const std::vector<GameResource>& listRewards, Callback<> acClose);

private:
  Routine OfferClose();
  void Collect();

  Ref<ItemRewardBattle> cell;  // a template
  Ref<Node> cells;
  Ref<Button> btnClose;
  FIELDS(ShowRewardPanel, cell, cells, btnClose)
  METHODS(ShowRewardPanel, Collect)

  Callback<> onClosed;
};

}  // namespace Varnholt
