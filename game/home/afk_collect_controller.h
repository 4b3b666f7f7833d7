#pragma once
#include "game/core/singleton.h"
#include "game/data/game_resource.h"

namespace Varnholt {

/// A row of the table "game_afk_collect".
struct GameAfkCollectConfig : UpperCaseRecord {
  int level = 0;
  std::vector<GameResource> listReward;  // of one period

  static void Mark(FieldMarks& marks) { marks.UpperCaseNames({"listReward"}); }
  FIELDS(GameAfkCollectConfig, level, listReward)
};

/// What the squad earns while the player is away.
class AfkCollectController : public FastSingleton<AfkCollectController> {
public:
  void Setup(std::vector<GameAfkCollectConfig> configs);
  int MaxLevel() const { return maxLevel; }
  const std::vector<GameAfkCollectConfig>& Configs() const { return configs; }

private:
  std::vector<GameAfkCollectConfig> configs;
  int maxLevel = 0;
  FIELDS(AfkCollectController)
};

}  // namespace Varnholt
