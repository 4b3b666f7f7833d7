/*
 * Builds the player one would have on reaching a chapter. From chapter 7 to the end of the plan,
 * EarnedPlayer follows the planned Fortune, with heroes and gear scaled to a strength if one is
 * given; otherwise the heroes get the levels that first wins can pay for.
 */
#include "tests/drivers/home/earned_player.h"

#include <set>

#include "engine/assets/text_asset.h"
#include "engine/format/number.h"
#include "game/data/gear/gear_configs.h"
#include "game/data/tables/character_configs.h"
#include "game/data/tables/level_configs.h"
#include "tests/drivers/steps.h"

namespace Varnholt {

constexpr int lunarFightsFrom = 3, firstLimitBreak = 20;  // a chapter, and a level that takes shards
constexpr const char* joinedInTurn[] = {"Arthur", "Lunar", "Ice Bear"};

/// From that chapter on a first win alone doesn't pay for the next one: players win old chapters again, and wear gear.
constexpr int plannedFrom = 7;

std::string Fortune::Describe() const {
  std::string tiers;
  // The set names each tier once, in rising order, and the count comes from the full list.
  for (const GearMergeRarity tier : std::set(gearTiers.begin(), gearTiers.end()))
    tiers += (tiers.empty() ? "" : ", ") + std::to_string(std::ranges::count(gearTiers, tier)) + " " +
             EnumToText(TypeOf<GearMergeRarity>(), int(tier));
  int relicLevels = 0;
  for (const auto& [relic, level] : relics) relicLevels += level;
  return Format(
      "power {0}, {1} heroes of level {2:F1}, gear of level {3:F1} ({4}), {5} levels of relics, earned {6} "
      "coins, {7} souls",
      {power, heroes, heroLevel, gearLevel, tiers, relicLevels, int64_t(coins), int64_t(souls)});
}

const std::vector<Fortune>& PlannedFortunes() {
  static const auto plan = ReadTable<std::vector<Fortune>>("planned_player");
  return plan;
}

static Map<CurrencyType, int> PaidByFirstWins(int chapters) {
  Map<CurrencyType, int> paid;
  const auto levels = ReadTable<std::vector<GameRPGLevelDto>>("campaigns");
  for (const GameRPGLevelDto& level : std::span(levels).first(std::min(size_t(chapters), levels.size())))
    for (const GamePVERoundDto& round : level.routes.at(0).rounds)
      for (const GameResource& reward : round.firstWinRewards)
        if (reward.itemCategory == ItemCategory::Currency) paid[CurrencyType(reward.id)] += reward.amount;
  return paid;
}

// Raises all heroes together, level by level, until coins or souls run out or level 20 is passed.
// With two heroes, 1000 coins, enough souls and prices of 100, 200 and 300, the purse goes to 800,
// 400 and -200, so the second price is the last one paid.
static void SpendFirstWins(PreparedPlayer& player) {
  Map<CurrencyType, int> purse = PaidByFirstWins(player.chapter - 1);
  const int heroes = int(player.heroes.Size());
  for (const auto& price : ReadTable<HeroUpgradeConfigModel>("hero_upgrade").levelUpConfigs) {
    purse[CurrencyType::Coin] -= price.gold * heroes, purse[CurrencyType::Soul] -= price.soul * heroes;
    if (purse[CurrencyType::Coin] < 0 || purse[CurrencyType::Soul] < 0 || price.level > firstLimitBreak) break;
    for (auto& [name, hero] : player.heroes) hero.level = price.level;
  }
}

/// Between two levels some heroes have the higher one.
static float LevelFor(float strength, const Fortune& plan) {
  const std::vector<float>& byLevel = plan.strengthByLevel;
  const size_t above = size_t(std::ranges::lower_bound(byLevel, strength) - byLevel.begin());
  if (above == 0) return 1;
  if (above == byLevel.size()) return float(above);
  return float(above) + (strength - byLevel[above - 1]) / (byLevel[above] - byLevel[above - 1]);
}

/// Each hero wears one of the common sets, which lie in the table one after the other.
static void DressAsPlanned(PreparedPlayer& player, const Fortune& plan, float strength) {
  const std::vector<GearModel> models = ReadTable<GearConfig>("gears").gears;
  const size_t slots = plan.gearTiers.size() / size_t(plan.heroes);
  const float heroLevel = LevelFor(strength, plan);
  // Gear falls behind or runs ahead by as many levels as the heroes do, but never goes below 1.
  const int gearLevel = std::max(int(std::lround(plan.gearLevel + heroLevel - plan.heroLevel)), 1);
  int levels = int(std::lround(heroLevel * float(plan.heroes)));
  for (int left = plan.heroes; left > 0; --left) {
    const char* name = joinedInTurn[plan.heroes - left];
    // Rounds up what is left per hero, so the earlier ones get the extra levels: 31 among three
    // becomes 11, 10 and 10.
    const int level = (levels + left - 1) / left;
    levels -= level;
    player.heroes[name] = {.level = level};
    for (size_t slot = 0; slot < slots; ++slot) {
      // Counts on across heroes, so each gets the next set; the gear must be empty at first.
      const size_t piece = player.gear.size();
      player.gear.push_back(
          {.name = models.at(piece).name, .level = gearLevel, .merged = plan.gearTiers[piece], .wornBy = name});
    }
  }
}

PreparedPlayer& EarnedPlayer(int chapter, std::optional<float> strength) {
  auto& player = *NewAsset<PreparedPlayer>();
  player.chapter = chapter;
  const std::vector<Fortune>& plan = PlannedFortunes();
  if (chapter >= plannedFrom && size_t(chapter) <= plan.size()) {
    const Fortune& planned = plan[size_t(chapter - 1)];
    DressAsPlanned(player, planned, strength.value_or(planned.strength));
    // Relics belong to the planned strength, so a player of another strength goes without.
    if (!strength) player.relics = planned.relics;
    return player;
  }
  if (strength.value_or(1) != 1) throw Problem("chapters before 7 have no planned strength to take a share of");
  player.heroes["Arthur"] = {};
  if (chapter >= lunarFightsFrom) {
    player.heroes["Lunar"] = {};
    SpendFirstWins(player);
  }
  return player;
}

}  // namespace Varnholt
