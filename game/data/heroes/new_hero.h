#pragma once
#include "game/data/heroes/hero_data.h"

namespace Varnholt {

/// As a hero joins the collection: level 1, one star, no limit broken.
inline std::shared_ptr<HeroData> NewHero(int id, std::string name, GameRarity rarity) {
  return std::make_shared<HeroData>(id, std::move(name), 1, rarity, 1, GameLimitBreak::LB0, GameAwakening::None);
}

}  // namespace Varnholt
