/*
 * Opens the popup and works out a hero's final stats with his gear on a local copy. Only the
 * finished numbers go to the stat lines.
 */
#include "game/hero_management/details/popup_hero_stats.h"

#include "game/data/heroes/hero_collection_manager.h"
#include "game/gear/gear_manager.h"
#include "game/hero_management/details/hero_stat_lines.h"

namespace Varnholt {

/// Gear adds nothing to armour and healing.
void PopupHeroStats::Show(int heroId) {
  node->SetActive(true);
  std::optional<CharacterStasConfig> stats = HeroCollectionManager::Instance()->GetFinalStats(heroId);
  if (!stats) return;
  const GearManager& gears = *GearManager::Instance();
  const BonusStasData gear = gears.LoadBonusStats(heroId).Visit(*stats);
  // Both parts are cut to whole numbers before they are added, so 10.6 and 5.7 give 15, not 16.
  stats->hp = std::trunc(stats->hp) + std::trunc(gear.hp);
  stats->dmg = std::trunc(stats->dmg) + std::trunc(gear.dmg);
  // Pieces divide one after another, so two bonuses of 0.25 turn 1.0 into 0.64.
  for (const auto& piece : gears.GetGearByOwner(heroId)) stats->asp /= 1 + piece->LoadBonusStats().asp;  // as in battle
  stats->crit += gear.crit;
  stats->critDmg += gear.critDmg;
  stats->evasion += gear.evasion;
  lines->Show(*stats);
}

}  // namespace Varnholt
