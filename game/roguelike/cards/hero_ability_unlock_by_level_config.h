#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

struct HeroAbilityUnlockByLevel {
  int level = 0;  // of the ability
  int minLevelHeroRequire = 0;
  FIELDS(HeroAbilityUnlockByLevel, level, minLevelHeroRequire)
};

/// At which levels a hero's passive ability opens and grows.
class HeroAbilityUnlockByLevelConfig : public Asset {
public:
  std::vector<HeroAbilityUnlockByLevel> listHeroAbilityUnlockByLevel;

private:
  FIELDS(HeroAbilityUnlockByLevelConfig, listHeroAbilityUnlockByLevel)
};

}  // namespace Varnholt
