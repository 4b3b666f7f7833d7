#pragma once
#include "game/data/shared_types.h"

namespace Varnholt {

/// What rarities, merge tiers and limit breaks mean for heroes and gear.
namespace GameLimitBreakConfig {
// Gear opens a buff line at these limit breaks and levels.
constexpr GameLimitBreak GearRareUnlock = GameLimitBreak::LB0, GearEpicUnlock = GameLimitBreak::LB1,
                         GearLegendaryUnlock = GameLimitBreak::LB6;
constexpr int LevelBuffRareValue = 10, LevelBuffEpicValue = 60, LevelBuffLegendaryValue = 120;
constexpr GameLimitBreak LimitBreakRareValue = GameLimitBreak::LB1, LimitBreakEpicValue = GameLimitBreak::LB6,
                         LimitBreakLegendaryValue = GameLimitBreak::LB11;
constexpr GameLimitBreak GearMaxLimitBreak = GameLimitBreak::LB11, HeroMaxLimitBreak = GameLimitBreak::LB11;

/// What a hero of that level has at least; it may lie above all there are.
GameLimitBreak RoundHeroLevelToLimitBreak(int level);
GameRarity ToGameRarity(GearMergeRarity tier);
/// The steps above the plain tier of its rarity.
int ToRarityRanking(GearMergeRarity tier);
/// One merge earlier; throws for none.
GearMergeRarity GetPrevGameRarity(GearMergeRarity tier);
bool IsRarityUnlockSkill(GearMergeRarity tier);
/// What one merge multiplies the stats of gear by.
float GetStatCoefOfRarity(GearMergeRarity tier);
/// What all merges up to that tier do.
float AggStatCoef(GearMergeRarity tier);
bool CouldUnlockBuffLine(GameRarity gearRarity, GameRarity buffRarity);
}  // namespace GameLimitBreakConfig

namespace GameRarityExtensions {
// English, as reports and the log have them. Players read "RARITY_Epic" and its like from the text table.
std::string ToDisplayName(GameRarity rarity);
std::string ToDisplayName(GearMergeRarity tier);
std::string ToDisplayName(GameLimitBreak limitBreak);
/// "Epic+1", as players read it.
std::string ToLocalizedName(GearMergeRarity tier);
}  // namespace GameRarityExtensions

}  // namespace Varnholt
