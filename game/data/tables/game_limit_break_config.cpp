/*
 * Works out what a rarity or merge tier means: its neighbours, its stat factors, the buff lines it
 * opens and its name. The number of a tier carries the rarity in its hundreds and the step in its
 * last two digits, so these are read off by division and remainder. Order and products follow the
 * tiers array instead. Stat factors come from GearManager, whose scale table has to be there
 * before they are asked for.
 */
#include "game/data/tables/game_limit_break_config.h"

#include "engine/reflection/static.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/gear/gear_upgrade_data.h"
#include "game/gear/gear_manager.h"

namespace Varnholt {

namespace {

/// From the lowest up.
constexpr GearMergeRarity tiers[] = {
    GearMergeRarity::Common,     GearMergeRarity::Rare,      GearMergeRarity::Epic,       GearMergeRarity::Epic1,
    GearMergeRarity::Epic2,      GearMergeRarity::Legendary, GearMergeRarity::Legendary1, GearMergeRarity::Legendary2,
    GearMergeRarity::Legendary3, GearMergeRarity::Mythic,    GearMergeRarity::Mythic1,    GearMergeRarity::Mythic2,
    GearMergeRarity::Mythic3,    GearMergeRarity::Mythic4};

// Keeps numbers that are not in the array from being read as a tier with a step.
bool IsTier(GearMergeRarity tier) { return std::ranges::find(tiers, tier) != std::end(tiers); }

Map<GearMergeRarity, float> MultiplyStatCoefs() {
  Map<GearMergeRarity, float> products;
  float product = 1;
  // Each tier stores the product so far: factors of 1, 1.2 and 1.5 give 1, 1.2 and 1.8. A tier
  // without a scale throws, so one missing row fails the whole map.
  for (GearMergeRarity tier : tiers) products[tier] = product *= GameLimitBreakConfig::GetStatCoefOfRarity(tier);
  return products;
}

template <class Enum>
std::string NameOrUnknown(Enum value) {
  for (const auto& [name, number] : TypeOf<Enum>().names)
    if (number == int64_t(value) && name != "None") return name;
  return "Unknown";
}

}  // namespace

GameLimitBreak GameLimitBreakConfig::RoundHeroLevelToLimitBreak(int level) {
  const int step = Qov::RemoteConfigSDK::Values().heroLimitBreakStep;
  // Whole steps only: with a step of 10, level 25 gives 2. A step of 0 gives 0 instead of a
  // division by zero.
  return GameLimitBreak(step == 0 ? 0 : level / step);
}

GameRarity GameLimitBreakConfig::ToGameRarity(GearMergeRarity tier) {
  if (int(tier) < 0) return GameRarity::None;
  // A number such as 302 gives rarity 3; results above Mythic are held at Mythic.
  return GameRarity(std::min(int(tier) / 100, int(GameRarity::Mythic)));
}

int GameLimitBreakConfig::ToRarityRanking(GearMergeRarity tier) { return IsTier(tier) ? int(tier) % 100 : 0; }

GearMergeRarity GameLimitBreakConfig::GetPrevGameRarity(GearMergeRarity tier) {
  if (!IsTier(tier)) throw std::out_of_range("no merge leads to tier " + std::to_string(int(tier)));
  // Goes by place in the array, not by number, so Legendary leads back to Epic2. The lowest tier
  // leads back to itself.
  const GearMergeRarity* place = std::ranges::find(tiers, tier);
  return place == std::begin(tiers) ? *place : place[-1];
}

bool GameLimitBreakConfig::IsRarityUnlockSkill(GearMergeRarity tier) { return IsTier(tier) && int(tier) % 100 == 0; }

float GameLimitBreakConfig::GetStatCoefOfRarity(GearMergeRarity tier) {
  for (const GearRarityStatScale& scale : GearManager::Instance()->statScaleDatas->gearRarityStatScales)
    if (scale.rarity == tier) return scale.value;
  throw std::out_of_range("the stat scale of gear lacks " + GameRarityExtensions::ToDisplayName(tier));
}

float GameLimitBreakConfig::AggStatCoef(GearMergeRarity tier) {
  static Static<Map<GearMergeRarity, float>> products;
  // Multiplied out on the first call and kept. If that throws, the map stays empty and the next
  // call tries again.
  if (products->IsEmpty()) products = MultiplyStatCoefs();
  if (const float* product = products->Find(tier)) return *product;
  throw std::out_of_range("gear of tier " + std::to_string(int(tier)) + " has no stats");
}

bool GameLimitBreakConfig::CouldUnlockBuffLine(GameRarity gearRarity, GameRarity buffRarity) {
  if (gearRarity == GameRarity::Common) return false;
  // On Rare or Epic gear a Rare line depends on the remote switch; Legendary gear opens it
  // regardless.
  if (buffRarity == GameRarity::Rare && gearRarity >= GameRarity::Rare)
    return Qov::RemoteConfigSDK::Values().enableRareBuff || gearRarity == GameRarity::Legendary;
  if (buffRarity == GameRarity::Epic && gearRarity >= GameRarity::Epic) return true;
  return gearRarity == GameRarity::Legendary;
}

std::string GameRarityExtensions::ToDisplayName(GameRarity rarity) { return NameOrUnknown(rarity); }

std::string GameRarityExtensions::ToDisplayName(GearMergeRarity tier) {
  const int steps = GameLimitBreakConfig::ToRarityRanking(tier);
  std::string name = NameOrUnknown(tier);
  // The enum name already ends in the step, a single digit, so the plus goes before the last
  // character: Epic1 becomes Epic+1.
  return steps == 0 ? name : name.insert(name.size() - 1, "+");
}

std::string GameRarityExtensions::ToDisplayName(GameLimitBreak limitBreak) { return NameOrUnknown(limitBreak); }

std::string GameRarityExtensions::ToLocalizedName(GearMergeRarity tier) {
  const int steps = GameLimitBreakConfig::ToRarityRanking(tier);
  // The key names the rarity only, so the step is added after translation.
  const std::string name = Localized("RARITY_" + NameOrUnknown(GameLimitBreakConfig::ToGameRarity(tier)));
  return steps == 0 ? name : name + "+" + std::to_string(steps);
}

}  // namespace Varnholt
