#pragma once
#include "game/core/singleton.h"
#include "game/data/gear/gear_data.h"
#include "game/data/gear/gear_upgrade_data.h"

namespace Varnholt {

struct CharacterGear;
struct PlayerGearViewModel;
struct VnUserProfile;

/// The stats of a gear model by level.
struct GearBuffData {
  GearStatBuff atkGearStats, hpGearStats;
  float baseHp = 0, baseAtk = 0;
};

/// The gear that the player owns, who wears it, and what it costs to raise.
class GearManager : public Singleton<GearManager> {
public:
  GearLevelUpData gearLevelUpData;
  GearEvolveUpData gearEvolveUpData;
  GearLimitBreakUpData gearLimitBreakUpData;
  GearAwakeningUpData gearAwakeningUpData;
  Ref<GearRarityStatScaleDatas> statScaleDatas;

  void SetupConfig(std::vector<GearSetModel> sets, std::vector<GearBuffModel> buffs, std::vector<GearModel> models,
                   const std::vector<GearUpgradeRarityConfig>& rarityRows,
                   const std::vector<GearUpgradeLevelConfig>& levelRows,
                   const std::vector<GameGearUpgradeLimitBreakConfig>& limitBreakRows,
                   const std::vector<GameGearUpgradeAwakeningConfig>& awakeningRows, GamePowerFormular powerFormular,
                   GearCostPowerFormular costFormular);
  /// The player's gear; what the tables don't know is left out.
  void Setup(const VnUserProfile& profile);
  /// After the backend changed gear of the profile.
  void ReloadProfile(const VnUserProfile& profile);

  GearBuffData BuildGearBuffModel(int gearId) const;
  /// Throws when the tables lack its model or one of its buffs.
  std::shared_ptr<GearData> CreateGearFromRemote(const std::vector<CharacterGear>& heroGears,
                                                 const PlayerGearViewModel& data) const;
  const GearList& GetAllItemGear() const { return gearData; }
  GearList GetGearByOwner(int heroId) const;
  /// One of the models that may drop; none when none fits.
  const GearModel* GetRandomGearByRarityAndSlot(GearType gearType, GameRarity initialRarity) const;
  /// Throws for an unknown model.
  GameRarity GetModelInitialRarity(int modelId) const;

  // None when the tables have no such row.
  const GearLevelData* GetGearLevelData(GameRarity rarity, int level) const;
  const GearEvolveData* GetGearEvolveData(GameRarity rarity) const;
  const GearLimitBreakData* GetGearLimitBreakData(GameRarity rarity, GameLimitBreak limitBreak) const;
  const GearAwakeningData* GetGearAwakeningData(GameRarity rarity, GameAwakening awakening) const;
  /// The shards and scrolls that went into it.
  std::vector<GameResource> GetCostUpgradeToLevel(const GearData& gear) const;
  /// Whether the player owns what it could be merged with.
  bool IsMergeable(int uniqueId) const;

private:
  void Add(const std::vector<CharacterGear>& heroGears, const PlayerGearViewModel& gear);
  const GearModel& ModelOf(int modelId) const;

  GearList gearData;
  std::vector<GearSetModel> gearSets;
  std::vector<GearBuffModel> gearBuffs;
  std::vector<GearModel> gearItemModels;
  GamePowerFormular formular;
  GearCostPowerFormular costPowerFormular;
  FIELDS(GearManager, statScaleDatas)
};

}  // namespace Varnholt
