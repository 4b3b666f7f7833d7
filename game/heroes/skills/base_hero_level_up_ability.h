#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Engine {
class Sprite;
}

namespace Varnholt {

class BaseHeroController;

struct HeroLevelUpAbitlityDescription {
  int requiredLevel = 0;
  std::string description;
  FIELDS(HeroLevelUpAbitlityDescription, requiredLevel, description)
};

/// The passive ability of a hero that opens and grows with the hero's lasting level.
class BaseHeroLevelUpAbility : public Asset {
public:
  std::string id, slug;
  std::string title, description;  // keys of the text table, as those of the steps are
  AssetId<Sprite> cardIconSprite;
  std::vector<HeroLevelUpAbitlityDescription> descriptions;
  int heroId = 0;

  virtual void Apply(BaseHeroController& hero);

private:
  FIELDS(BaseHeroLevelUpAbility, id, slug, title, description, cardIconSprite, descriptions, heroId)
};

class ArielManaBurstSkill : public BaseHeroLevelUpAbility {
  FIELDS(ArielManaBurstSkill)
};
class ArthurHolyAuraSkill : public BaseHeroLevelUpAbility {
  FIELDS(ArthurHolyAuraSkill)
};
class ShahlaDecoySkill : public BaseHeroLevelUpAbility {
  FIELDS(ShahlaDecoySkill)
};
class GunKyoRedButtonSkill : public BaseHeroLevelUpAbility {
  FIELDS(GunKyoRedButtonSkill)
};
class GlacierSnowflakeSkill : public BaseHeroLevelUpAbility {
  FIELDS(GlacierSnowflakeSkill)
};
class LunarSproutSkill : public BaseHeroLevelUpAbility {
  FIELDS(LunarSproutSkill)
};
class TeslaStaticElectricitySkill : public BaseHeroLevelUpAbility {
  FIELDS(TeslaStaticElectricitySkill)
};

}  // namespace Varnholt
