/*
 * Tells whether the player can pay for a hero's next step, which is either a limit break or a
 * level, never both.
 */
#include "game/hero_management/hero_readiness.h"

#include "game/data/gear/gear_data.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/hero_management/training/training_hero_manager.h"

namespace Varnholt {

static bool CanBeRaised(int id) {
  const HeroCollectionManager& heroes = *HeroCollectionManager::Instance();
  // Without a training manager nobody counts as training.
  const bool isInTraining = TrainingHeroManager::Exists() && TrainingHeroManager::Instance()->IsInTrainingHero(id);
  return heroes.IsUnlockedHero(id) && !heroes.IsFakeHero(id) && !isInTraining;
}

HeroReadiness HeroReadiness::Of(const HeroData& hero) {
  if (!CanBeRaised(hero.id)) return {};
  const CacheGameConfigs& tables = CacheGameConfigs::Get();
  const CurrencyManager& wallet = *CurrencyManager::Instance();
  const int coins = wallet.GetCurrencyAmount(CurrencyType::Coin), souls = wallet.GetCurrencyAmount(CurrencyType::Soul);
  // Whoever is due for a limit break is answered in this branch, so canLevelUp stays false even if
  // the price is too high.
  if (HeroDataExtensions::IsLimitBreakable(hero)) {
    const int shards = wallet.GetCurrencyAmount(CurrencyType(FragmentIdGenerator::GetFragmentId(hero.id)));
    // The price is listed under the step it leads to: a hero with limit break 2 looks up 3, just
    // as level 9 looks up 10 below.
    const auto& price = tables.GetHeroUpgradeLimitBreakConfig(GameLimitBreak(int(hero.limitBreak) + 1));
    return {.canBreakLimit = coins >= price.gold && souls >= price.soul && shards >= price.heroShard};
  }
  if (!HeroDataExtensions::IsLevelUpable(hero)) return {};
  const auto& price = tables.GetUpgradeLevelConfig(hero.level + 1);
  return {.canLevelUp = coins >= price.gold && souls >= price.soul};
}

}  // namespace Varnholt
