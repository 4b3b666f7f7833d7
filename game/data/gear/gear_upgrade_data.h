/// What raising gear costs: the tables that the configuration gives for common gear, written out for every rarity.
#pragma once
#include "engine/assets/asset.h"
#include "game/data/gear/gear_configs.h"

namespace Varnholt {

struct GearLevelData {
  GameRarity rarity = GameRarity::Common;
  int level = 0, amountScrollSmith = 0;
  GameResource resource;
};
struct GearEvolveData {
  GameRarity rarity = GameRarity::Common;
  int amountShard = 0;
  GameResource resource;
};
struct GearLimitBreakData {
  GameRarity rarity = GameRarity::Common;
  GameLimitBreak limitBreak = GameLimitBreak::LB0;
  int shard = 0, scroll = 0;
};
struct GearAwakeningData {
  GameRarity rarity = GameRarity::Common;
  GameAwakening awakening = GameAwakening::None;
  int shard = 0, awakeningStone = 0;
};

class GearLevelUpData {
public:
  std::vector<GearLevelData> listLevelGear;

  /// Throws when a level comes twice.
  void Setup(const std::vector<GearUpgradeLevelConfig>& rows, const GearCostPowerFormular& costFormular);
  static GearLevelData GenerateGearLevelData(const GearUpgradeLevelConfig& row, GameRarity rarity, float costCoeff);
  /// Common to Legendary; throws for others.
  const Map<int, GearLevelData>& GetUpgradeDataForRarity(GameRarity rarity) const;
  /// None for others, and where there is no such row.
  const GearLevelData* Find(GameRarity rarity, int level) const;

private:
  Map<GameRarity, Map<int, GearLevelData>> levelGear;
};

class GearEvolveUpData {
public:
  std::vector<GearEvolveData> listEvolveGear;

  void Setup(const std::vector<GearUpgradeRarityConfig>& rows, const GearCostPowerFormular& costFormular);
  static GearEvolveData GenerateGearLevelData(const GearUpgradeRarityConfig& row, GameRarity rarity, float costCoeff);
};

class GearLimitBreakUpData {
public:
  std::vector<GearLimitBreakData> listLimitBreakGear;

  /// Throws when a limit break comes twice.
  void Setup(const std::vector<GameGearUpgradeLimitBreakConfig>& rows, const GearCostPowerFormular& costFormular);
  static GearLimitBreakData GenerateGearLevelData(const GameGearUpgradeLimitBreakConfig& row, GameRarity rarity,
                                                  float costCoeff);
  /// Common to Legendary; throws for others.
  const Map<GameLimitBreak, GearLimitBreakData>& GetUpgradeDataForRarity(GameRarity rarity) const;

private:
  Map<GameRarity, Map<GameLimitBreak, GearLimitBreakData>> limitBreakGear;
};

class GearAwakeningUpData {
public:
  std::vector<GearAwakeningData> listAwakeningGear;

  void Setup(const std::vector<GameGearUpgradeAwakeningConfig>& rows, const GearCostPowerFormular& costFormular);
  static GearAwakeningData GenerateGearLevelData(const GameGearUpgradeAwakeningConfig& row, GameRarity rarity,
                                                 float costCoeff);
};

/// What one merge multiplies the stats of gear by.
struct GearRarityStatScale {
  GearMergeRarity rarity = GearMergeRarity::Common;
  float value = 1;
  FIELDS(GearRarityStatScale, rarity, value)
};
class GearRarityStatScaleDatas : public Asset {
public:
  std::vector<GearRarityStatScale> gearRarityStatScales;

private:
  FIELDS(GearRarityStatScaleDatas, gearRarityStatScales)
};

}  // namespace Varnholt
