#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/data/game_resource.h"

namespace Varnholt {

enum class ChestType : int;
struct ProcessRewardResult;

/// What came out of a chest. The player sees it all at once, as any other list of rewards.
class ShowGachaRewardPanel : public Component {
public:
  void Init() {}
  /// One roll by the backend. Nothing is paid or taken yet.
  Task<ProcessRewardResult> ProcessGacha(ChestType chestType, int amount);
  /// Pays what was rolled, and shows it.
  Task<> OpenGacha(std::vector<GameResource> rs, ChestType chestType, GameResource gemPrice, bool isFirst,
                   bool initPrice);
  FIELDS(ShowGachaRewardPanel)
};

}  // namespace Varnholt
