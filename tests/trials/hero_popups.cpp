/*
 * Opens hero popups with made-up states, so that they can be seen without playing up to them.
 * HeroAt supplies the before and after heroes; hero 1 must be in the collection.
 */
#include "tests/trials/hero_popups.h"

#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/hero_management/details/popup_ascension.h"
#include "game/hero_management/details/popup_hero_limit_break.h"
#include "game/hero_management/details/popup_level_up.h"
#include "game/hero_management/details/popup_rarity_up.h"

namespace Varnholt {

static HeroData HeroAt(int level, int star) {
  // A copy, so the level and star set here don't reach the collection.
  HeroData hero = *HeroCollectionManager::Instance()->GetHeroData(1);
  hero.level = level;
  hero.star = star;
  return hero;
}

void HeroPopups::ShowAscension() { ascension->Show(HeroAt(19, 2), HeroAt(20, 3)); }
void HeroPopups::ShowLevelUp() { levelUp->Show(HeroAt(12, 1), 1); }
void HeroPopups::ShowRarityUp() {
  auto color = [](GameRarity rarity) { return SpriteDataManager::Instance()->GetColorByRarity(rarity); };
  rarityUp->Show(1, GameRarity::Rare, GameRarity::Epic, color);
}
void HeroPopups::ShowLimitBreakBonus() { limitBreak->Show(20, 40, true, TypeGearBuff::CritChance, 0.05f, nullptr); }

}  // namespace Varnholt
