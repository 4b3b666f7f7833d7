#include "game/hero_management/details/popup_hero_stats.h"

#include "game/data/heroes/hero_collection_manager.h"
#include "game/gear/gear_manager.h"
#include "game/hero_management/details/hero_stat_lines.h"

namespace Varnholt {

/// Gear adds nothing to armour, dodge and healing.
void PopupHeroStats::Show(int heroId) {
  node->SetActive(true);
  std::optional<CharacterStasConfig> stats = HeroCollectionManager::Instance()->GetFinalStats(heroId);
  if (!stats) return;
  const BonusStasData gear = GearManager::Instance()->LoadBonusStats(heroId).Visit(*stats);
  stats->hp = std::trunc(stats->hp) + std::trunc(gear.hp);
  stats->dmg = std::trunc(stats->dmg) + std::trunc(gear.dmg);
  stats->asp += gear.asp;
  stats->crit += gear.crit;
  stats->critDmg += gear.critDmg;
  lines->Show(*stats);
}

}  // namespace Varnholt
