#include "tests/drivers/home/earned_player.h"

#include "engine/assets/text_asset.h"
#include "game/data/gear/gear_configs.h"
#include "game/data/tables/character_configs.h"
#include "game/data/tables/level_configs.h"

namespace Varnholt {

constexpr int lunarFightsFrom = 3, arielFightsFrom = 9,
              firstLimitBreak = 20;  // chapters, and a level that takes shards

/// From that chapter on a first win alone doesn't pay for the next one: players win old chapters again, and wear gear.
/// So far they are then, as `tools/tables.py --report` plays it.
constexpr int gearFrom = 7;
constexpr float heroLevels = 4.2f, gearLevels = 3.8f;  // with each chapter
struct MergeStep {
  int chaptersWon;
  GearMergeRarity rarity;
};
constexpr MergeStep mergeSteps[] = {
    {0, GearMergeRarity::Common},      {4, GearMergeRarity::Rare},   {9, GearMergeRarity::Epic},
    {13, GearMergeRarity::Epic1},      {17, GearMergeRarity::Epic2}, {21, GearMergeRarity::Legendary},
    {25, GearMergeRarity::Legendary1},
};
constexpr int chaptersPerStep = 4;

static Map<CurrencyType, int> PaidByFirstWins(int chapters) {
  Map<CurrencyType, int> paid;
  const auto levels = ReadTable<std::vector<GameRPGLevelDto>>("campaigns");
  for (const GameRPGLevelDto& level : std::span(levels).first(std::min(size_t(chapters), levels.size())))
    for (const GamePVERoundDto& round : level.routes.at(0).rounds)
      for (const GameResource& reward : round.firstWinRewards)
        if (reward.itemCategory == ItemCategory::Currency) paid[CurrencyType(reward.id)] += reward.amount;
  return paid;
}

static void SpendFirstWins(PreparedPlayer& player) {
  Map<CurrencyType, int> purse = PaidByFirstWins(player.chapter - 1);
  const int heroes = int(player.heroes.Size());
  for (const auto& price : ReadTable<HeroUpgradeConfigModel>("hero_upgrade").levelUpConfigs) {
    purse[CurrencyType::Coin] -= price.gold * heroes, purse[CurrencyType::Soul] -= price.soul * heroes;
    if (purse[CurrencyType::Coin] < 0 || purse[CurrencyType::Soul] < 0 || price.level > firstLimitBreak) break;
    for (auto& [name, hero] : player.heroes) hero.level = price.level;
  }
}

/// The pieces are merged one after the other, so some are a step ahead.
static GearMergeRarity RarityOf(size_t piece, size_t pieces, int chaptersWon) {
  GearMergeRarity rarity = GearMergeRarity::Common;
  for (const MergeStep& step : mergeSteps)
    if (float(step.chaptersWon) <= float(chaptersWon) + float(chaptersPerStep * piece) / float(pieces))
      rarity = step.rarity;
  return rarity;
}

/// Each hero wears one of the common sets, which lie in the table one after the other.
static void WearGear(PreparedPlayer& player) {
  const int chaptersWon = player.chapter - 1;
  const std::vector<GearModel> models = ReadTable<GearConfig>("gears").gears;
  const size_t slots = std::ranges::count(models, models.at(0).gearSetId, &GearModel::gearSetId);
  const size_t pieces = slots * player.heroes.Size();
  for (auto& [name, hero] : player.heroes) {
    hero.level = int(heroLevels * float(chaptersWon));
    for (size_t slot = 0; slot < slots; ++slot) {
      const size_t piece = player.gear.size();
      player.gear.push_back({.name = models.at(piece).name,
                             .level = int(gearLevels * float(chaptersWon)),
                             .merged = RarityOf(piece, pieces, chaptersWon),
                             .wornBy = name});
    }
  }
}

PreparedPlayer& EarnedPlayer(int chapter) {
  auto& player = *NewAsset<PreparedPlayer>();
  player.chapter = chapter;
  player.heroes["Arthur"] = {};
  if (chapter >= lunarFightsFrom) player.heroes["Lunar"] = {};
  if (chapter >= arielFightsFrom) player.heroes["Ariel"] = {};
  if (chapter >= gearFrom)
    WearGear(player);
  else if (chapter >= lunarFightsFrom)
    SpendFirstWins(player);
  return player;
}

}  // namespace Varnholt
