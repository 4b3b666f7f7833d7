#pragma once
#include "game/core/singleton.h"

namespace Engine {
class TextAsset;
}

namespace Varnholt {

class AdventureLogData;
class BuildingDataManager;
class CampaignData;
class CardDB;
class CharacterLimitBreakBonusConfig;
class ChestItemDropRateConfig;
class DataDefenderTower;
class DataDropRateItemOnBossDie;
class DataDropRateItemOnObjectDestroyed;
class DefenderData;
class DropChestInBattleConfig;
class FarmCoinData;
class FarmSoulData;
class HeroDetailConfig;
class IHeroCollectionDataManagementService;
class IMapManagementService;
class RoguelikeConfig;
class TowerData;
struct BuildingConfig;
struct BuildingDataEntry;
struct DropRateItemInLevel;

/// Hands out the player's data services and the shared configuration assets, and knows which features are open.
class ServiceContainer : public FastSingleton<ServiceContainer> {
public:
  // Of the signed-in player.
  std::shared_ptr<IMapManagementService> mapService;
  std::shared_ptr<IHeroCollectionDataManagementService> heroCollectionDataManagementService;

  // Those that content doesn't give begin empty, for the configuration tables to fill.
  Ref<BuildingDataManager> buildingDataManager;
  Ref<HeroDetailConfig> heroDetailConfig;
  Ref<CharacterLimitBreakBonusConfig> characterLimitBreakBonus;
  Ref<ChestItemDropRateConfig> chestItemDropRateConfig;
  Ref<CampaignData> campaignData;
  Ref<TowerData> bossTowerData;
  Ref<FarmCoinData> farmCoinData;
  Ref<FarmSoulData> farmSoulData;
  Ref<CardDB> cardDb;
  Ref<DropChestInBattleConfig> dropChestInBattleConfig;
  Ref<DefenderData> defenderData;
  Ref<DataDefenderTower> dataTowerLevel;
  Ref<DataDropRateItemOnObjectDestroyed> dataDropRateItemOnObjectDestroyed;
  Ref<DataDropRateItemOnBossDie> dataDropRateItemOnBossDie, dataDropRateItemOnTowerBossDie;
  Ref<RoguelikeConfig> rogueLikeConfig;
  Ref<AdventureLogData> adventureLogData;
  Ref<TextAsset> embedShopConfigs;  // the shop as it comes with the game

  /// By the furthest chapter that the player reached, or because the feature's tutorial has begun. Unknown features
  /// are locked.
  bool IsFeatureUnlock(std::string_view feature) const;
  /// The player has just reached its chapter: time to introduce it.
  bool IsFeatureEnoughLevelUnlock(std::string_view feature) const;

  // Copies, for the caller to change. Unknown levels and bosses drop what the first one does.
  DropRateItemInLevel GetDataDropRateItemInLevel(int level) const;
  DropRateItemInLevel GetDataDropRateItemOnBossDie(int id, int level) const;
  DropRateItemInLevel GetDataDropRateItemOnTowerBossDie(int id, int level) const;

  const BuildingDataEntry* GetEntryById(int id) const;
  const BuildingConfig* GetBuildingConfigByIdAndLevel(int id, int level) const;

  void OnWake() override;

private:
  FIELDS(ServiceContainer, buildingDataManager, heroDetailConfig, characterLimitBreakBonus, chestItemDropRateConfig,
         campaignData, bossTowerData, farmCoinData, farmSoulData, cardDb, dropChestInBattleConfig, defenderData,
         dataTowerLevel, dataDropRateItemOnObjectDestroyed, dataDropRateItemOnBossDie, dataDropRateItemOnTowerBossDie,
         rogueLikeConfig, adventureLogData, embedShopConfigs)
};

}  // namespace Varnholt
