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
  std::string id, slug, title, description;
  AssetId<Sprite> cardIconSprite;
  std::vector<HeroLevelUpAbitlityDescription> descriptions;
  int heroId = 0;

  virtual void Apply(BaseHeroController& hero);

private:
  FIELDS(BaseHeroLevelUpAbility, id, slug, title, description, cardIconSprite, descriptions, heroId)
};

}  // namespace Varnholt
