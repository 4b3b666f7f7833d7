/*
 * Builds a team as strong as the rewards of earlier chapters allow. The first wins fill a purse,
 * which is then spent level by level for all heroes at once.
 */
#include "tests/drivers/earned_player.h"

#include "engine/assets/text_asset.h"
#include "game/data/tables/character_configs.h"
#include "game/data/tables/level_configs.h"

namespace Varnholt {

constexpr int lunarFightsFrom = 3, firstLimitBreak = 20;  // a chapter, and a level that takes more than coins and souls

static Map<CurrencyType, int> PaidByFirstWins(int chapters) {
  Map<CurrencyType, int> paid;
  const auto levels = ReadTable<std::vector<GameRPGLevelDto>>("campaigns");
  // More chapters than the table has count as all of them.
  for (const GameRPGLevelDto& level : std::span(levels).first(std::min(size_t(chapters), levels.size())))
    for (const GamePVERoundDto& round : level.routes.at(0).rounds)
      for (const GameResource& reward : round.firstWinRewards)
        if (reward.itemCategory == ItemCategory::Currency) paid[CurrencyType(reward.id)] += reward.amount;
  return paid;
}

PreparedPlayer& EarnedPlayer(int chapter) {
  auto& player = *NewAsset<PreparedPlayer>();
  player.chapter = chapter;
  player.heroes["Arthur"] = {};
  // Before that chapter Arthur stands alone and nothing is spent.
  if (chapter < lunarFightsFrom) return player;
  player.heroes["Lunar"] = {};

  Map<CurrencyType, int> purse = PaidByFirstWins(chapter - 1);
  const int heroes = int(player.heroes.Size());
  for (const auto& price : ReadTable<HeroUpgradeConfigModel>("hero_upgrade").levelUpConfigs) {
    // The whole team pays or nobody rises. With 1000 coins and two heroes, a level at 300 each
    // leaves 400; the next at 250 each would need 500, so it ends there.
    purse[CurrencyType::Coin] -= price.gold * heroes, purse[CurrencyType::Soul] -= price.soul * heroes;
    if (purse[CurrencyType::Coin] < 0 || purse[CurrencyType::Soul] < 0 || price.level > firstLimitBreak) break;
    for (auto& [name, hero] : player.heroes) hero.level = price.level;
  }
  return player;
}

}  // namespace Varnholt
