#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/data/heroes/character_stats.h"

namespace Varnholt {

class BaseMonster;

/// Wakes a boss that stands in a scene from the start.
class BossInit : public Component {
public:
  void OnStart() override;

private:
  Ref<BaseMonster> boss;
  int bossLevel = 1;
  CharacterStasConfig testBossConfig;
  FIELDS(BossInit, boss, bossLevel, testBossConfig)
};

}  // namespace Varnholt
