#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/data/game_resource.h"

namespace Varnholt {

enum class ChestType : int;

/// All that came out of many chests. The player sees it as any other list of rewards.
class ShowGroupGachaRewardPanel : public Component {
public:
  void Init() {}
  void ShowListReward(const std::vector<GameResource>& listRewards, Callback<> acClose, bool isIap, ChestType chestType,
                      const GameResource& gemPrice);
  FIELDS(ShowGroupGachaRewardPanel)
};

}  // namespace Varnholt
