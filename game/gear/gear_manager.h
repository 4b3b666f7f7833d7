#pragma once
#include "game/core/singleton.h"
#include "game/data/currency_usage_data.h"
#include "game/data/gear/gear_data.h"
#include "game/data/gear/gear_upgrade_data.h"

namespace Engine {
class Sprite;
}

namespace Varnholt {

struct CharacterGear;
struct PlayerGearViewModel;
struct VnUserProfile;

/// The stats of a gear model by level.
struct GearBuffData {
  GearStatBuff atkGearStats, hpGearStats;
  float baseHp = 0, baseAtk = 0;
};

/// Whether gear can be raised, and for what.
struct GearReadiness {
  enum Answer { Unknown = -1, TooDear = 0, Ready = 1, Impossible = 2 };
  Answer answer = Impossible;
  int countLevel = 0;                             // levels that the price is for
  std::vector<GameResource> price;                // as `LevelUpGear` takes it
  std::vector<CurrencyUsageData> listCurrencies;  // what the player has too little of
  bool IsReady() const { return answer == Ready; }
};

struct MergeGearResult {
  bool success = false;
  std::shared_ptr<GearData> item;  // that rose
};

/// The gear that the player owns, who wears it, and what it costs to raise. Gear goes by its unique id. Whatever
/// changes it changes the profile too, and tells the screens (`ChangeGear`, `UpdateGear`). `location` and the event
/// beside it tell the reports where and why.
class GearManager : public Singleton<GearManager> {
public:
  GearLevelUpData gearLevelUpData;
  GearEvolveUpData gearEvolveUpData;
  GearLimitBreakUpData gearLimitBreakUpData;
  GearAwakeningUpData gearAwakeningUpData;
  Ref<GearRarityStatScaleDatas> statScaleDatas;
  bool isInitialized = false;  // filled from the profile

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

  // ---- coming and going
  /// As the backend made it. Nothing happens when the player has it, or when the tables don't know it.
  void AddGear(const PlayerGearViewModel& data, const std::string& location, const std::string& eventIc);
  bool AddGear(const std::shared_ptr<GearData>& gearData, const std::string& location, const std::string& eventIc);
  bool AddListGear(const GearList& listReward, const std::string& location, const std::string& eventIc);
  // False, and nothing changes, when the profile lacks any of it.
  bool RemoveGear(const std::shared_ptr<GearData>& gearData, const std::string& location, const std::string& eventOc);
  bool RemoveListGear(const GearList& listReward, const std::string& location, const std::string& eventOc);
  /// For developers: one of everything that may drop.
  Task<> AddAllGearToPlayer();

  // ---- wearing; false for gear that the player doesn't have
  /// Takes it from whoever wears it. What the hero wore in that slot is taken off by the caller first.
  bool EquipGear(int uniqueId, GearType slot, int owner);
  bool UnEquipGear(int uniqueId);

  // ---- what there is, oldest first
  /// None when the player doesn't have it.
  std::shared_ptr<GearData> GetGearData(int uniqueId) const;
  const GearList& GetAllItemGear() const { return gearData; }
  GearList GetAllItemGear(GearType type) const;
  /// The same, and all of it for `All`.
  GearList GetAllGearByType(GearType type) const { return type == GearType::All ? gearData : GetAllItemGear(type); }
  std::shared_ptr<GearData> GetGearInSlot(GearType slot, int heroId) const;
  GearList GetGearByOwner(int heroId) const;
  /// 0 for nobody.
  int CountWornOfSet(int gearSetId, int heroId) const;
  GearList GetAllGearOfHero(int heroId) const { return GetGearByOwner(heroId); }
  /// Of all that the hero wears.
  BonusStasData LoadBonusStats(int heroId) const;
  /// Whether gear that nobody wears would make the hero stronger than `oldGear`, which may be none.
  bool HasItemUpper(int heroId, GearType slot, const GearData* oldGear, const CharacterStasConfig& statConfig) const;

  // ---- models
  GearBuffData BuildGearBuffModel(int gearId) const;
  GearBuffData ReloadGearBuffData(const GearData& gear) const { return BuildGearBuffModel(gear.id); }
  /// Throws when the tables lack its model or one of its buffs.
  std::shared_ptr<GearData> CreateGearFromRemote(const std::vector<CharacterGear>& heroGears,
                                                 const PlayerGearViewModel& data) const;
  const std::vector<GearModel>& GearItemModels() const { return gearItemModels; }
  /// Models that may drop.
  const std::vector<int>& GearIdDropables() const;
  /// One of the models that may drop; none when none fits.
  const GearModel* GetRandomGearByRarityAndSlot(GearType gearType, GameRarity initialRarity) const;
  /// Throws for an unknown model.
  GameRarity GetModelInitialRarity(int modelId) const;

  // ---- prices; none when the tables have no such row
  const GearLevelData* GetGearLevelData(GameRarity rarity, int level) const;
  const GearEvolveData* GetGearEvolveData(GameRarity rarity) const;
  const GearLimitBreakData* GetGearLimitBreakData(GameRarity rarity, GameLimitBreak limitBreak) const;
  const GearAwakeningData* GetGearAwakeningData(GameRarity rarity, GameAwakening awakening) const;
  /// The shards and scrolls that went into it.
  std::vector<GameResource> GetCostUpgradeToLevel(const GearData& gear) const;
  // Each slot has shards and scrolls of its own. These are of no amount, for the caller to fill in ...
  GameResource GetResourceTypeOfShardGear(int uniqueId) const;
  GameResource GetResourceTypeOfScrollSmithGear(int uniqueId) const;
  // ... and these are what the player has.
  GameResource GetShardUpGrade(int uniqueId) const;
  GameResource GetScrollSmithUpGrade(int uniqueId) const;
  Task<Sprite*> GetIconShard(int uniqueId) const;
  Task<Sprite*> GetIconScrollSmith(int uniqueId) const;

  // ---- raising
  /// For as many of these levels as there are.
  GearReadiness CheckLevelUpAbleGear(int uniqueId, int countLevel = 1) const;
  /// For the sign that something can be raised: asks for the next level, too.
  GearReadiness CheckRarityUpAbleGear(int uniqueId) const;
  // Pay and raise; false, and nothing changes, when the player lacks the gear or the price.
  bool LevelUpGear(int lv, const std::vector<GameResource>& rsUpdate, const std::shared_ptr<GearData>& gearData,
                   const std::string& location, const std::string& eventIc);
  /// To the next plain rarity, up to Legendary.
  bool RarityUpGear(const std::vector<GameResource>& rsUpdate, const std::shared_ptr<GearData>& gearData,
                    const std::string& location, const std::string& eventIc);

  // ---- merging and scrapping; gear that a hero wears is taken off as it is used up
  /// The main piece takes over the highest level. Nothing changes when any of it is gone, or doesn't fit.
  MergeGearResult MergeGear(const std::shared_ptr<GearData>& baseGear, const std::shared_ptr<GearData>& slot1Gear,
                            const std::shared_ptr<GearData>& slot2Gear, bool markSave = true);
  /// Whether the player owns what it could be merged with, worn or not.
  bool IsMergeable(int uniqueId) const;
  /// Whether anything merges by itself.
  bool IsAnyAutoMerge() const;
  static const std::vector<GameGearMergeFormular>& MergeFormulars();
  /// What a piece brings when it is scrapped.
  using ReturnsOf = std::function<std::vector<GameResource>(const GearData&)>;
  /// False, and nothing changes, when any of it is gone.
  bool ScrapGears(const GearList& gears, const ReturnsOf& returnsOf);

  // ---- power
  float GetRarityCoff(GameRarity rarity) const;
  double CalculateGearStat(float baseStat, int level, GameRarity rarity) const;

private:
  /// None when the tables don't know it.
  std::shared_ptr<GearData> Load(const std::vector<CharacterGear>& heroGears, const PlayerGearViewModel& gear) const;
  void Keep(const std::shared_ptr<GearData>& gear);
  void Drop(const GearData& gear);
  /// `gears` is a copy: it may be the inventory itself.
  bool Remove(GearList gears, GearType changed, const std::string& location, const std::string& eventOc);
  bool Wear(int uniqueId, int slot, int owner);
  template <class Fits>
  GearList Choose(Fits fits) const;
  /// The player's own; none when they don't have it, or too little for the price.
  std::shared_ptr<GearData> PayFor(const GearData& gear, const std::vector<GameResource>& price,
                                   const std::string& location, const std::string& event);
  void KeepRaised(const std::shared_ptr<GearData>& gear, const char* how);
  /// `All` for gear that the player doesn't have.
  GearType SlotOf(int uniqueId) const;
  const GearModel& ModelOf(int modelId) const;

  GearList gearData;
  std::unordered_map<int, std::shared_ptr<GearData>> gearById;  // screens with hundreds of gears ask for each
  std::vector<GearSetModel> gearSets;
  std::vector<GearBuffModel> gearBuffs;
  std::vector<GearModel> gearItemModels;
  GamePowerFormular formular;
  GearCostPowerFormular costPowerFormular;
  mutable std::vector<int> gearIdDropables;
  FIELDS(GearManager, statScaleDatas)
  METHODS(GearManager, AddAllGearToPlayer)
};

}  // namespace Varnholt
