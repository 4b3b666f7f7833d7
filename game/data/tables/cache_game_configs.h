#pragma once
#include "game/data/gear/gear_configs.h"
#include "game/data/profile/rpg_index.h"
#include "game/data/tables/asset_configs.h"
#include "game/data/tables/building_configs.h"
#include "game/data/tables/character_configs.h"

namespace Varnholt {

struct MapLevelDesignDto;

/// The configuration tables, once they are loaded, and a few values that screens and battles hand to each other. A
/// look-up without a matching row gives the last one.
struct CacheGameConfigs {
  std::vector<GameCharacterConfig> characters;
  std::vector<GameBuildingConfig> buildings;
  std::vector<HeroUpgradeLevelConfigModel> heroUpgradeLevelConfigs;
  std::vector<HeroUpgradeRarityConfigModel> heroUpgradeRarityConfigs;
  std::vector<HeroUpgradeLimitBreakConfigModel> heroUpgradeLimitBreakConfigs;
  std::vector<HeroUpgradeAwakeningConfigModel> heroUpgradeAwakeningConfigs;
  std::vector<BuildingUpgradeLevelConfigModel> buildingUpgradeLevelConfigs;
  std::vector<GameRarityLimitUpgradeConfigModel> rarityHeroLimitUpgradeConfigs, rarityGearLimitUpgradeConfigs;
  std::vector<GameResource> completeFtueRewards;
  GearConfig gearConfigs;
  std::vector<GameResource> listBattleResource;  // flies to its counters on the home screen
  bool dontLoadConfigInEditor = false;           // for development: powers are 0, heroes keep their design's values
  std::optional<int> oldAdvRpgLevel, oldAdvRpgRound;
  std::vector<GameAssetAnalyticDto> gameAssetAnalyticDtos;
  std::vector<GameGachaRateDto> gameGachaDtos;
  int currentFarmCoinLevel = 0, currentFarmSoulLevel = 0;  // of the battle being played
  std::vector<MapLevelDesignDto> campaignCustomDataMonsterDtos;

  static CacheGameConfigs& Get();
  CacheGameConfigs();
  ~CacheGameConfigs();

  /// None when no character has that id.
  const GameCharacterConfig* FindCharacter(int id) const;
  const HeroUpgradeLevelConfigModel& GetUpgradeLevelConfig(int level) const;
  const HeroUpgradeRarityConfigModel& GetUpgradeRarityConfig(GameRarity rarity) const;
  const HeroUpgradeLimitBreakConfigModel& GetHeroUpgradeLimitBreakConfig(GameLimitBreak limitBreak) const;
  const GameRarityLimitUpgradeConfigModel& GetHeroRarityLimitUpgradeConfig(GameRarity rarity) const;
  const BuildingUpgradeLevelConfigModel& GetBuildingUpgradeLevelConfig(int level) const;
  GameResourceAnalyticData GetAnalyticForResource(const GameResource& resource) const;

  /// What the adventure log showed last.
  RpgIndex OldAdvRpgIndex() const;
  void SetOldAdvRpgIndex(const RpgIndex& index);
};

/// Scenes that screens load.
namespace SceneName {
constexpr const char* LeagueScene = "League";
constexpr const char* LeaderboardScene = "LeaderboardScene";
constexpr const char* GameMode = "UI_GameMode";
constexpr const char* Base = "UI_Base";
constexpr const char* Services_initialize = "CloudInitializeScene";
constexpr const char* Init_After_Services = "InitialScene";
constexpr const char* MainMenuScene = "UI_Home";
constexpr const char* BattleScene = "BattleScene";
constexpr const char* DefenseBattleLogsScene = "DefenseBattleLogs";
constexpr const char* CampaignTestScene = "CampaignTest";
constexpr const char* AdventureLogScene = "AdventureLog";
constexpr const char* QuestAndDailyReward = "QuestAndDailyReward";
constexpr const char* AFKCollect = "AFKCollect";
constexpr const char* QuestCarnival = "QuestCarnival";
constexpr const char* UIPVE = "UI_PVE";
constexpr const char* UIDEFENDER = "UI_DefenderMode";
constexpr const char* UITower = "UI_TowerMode";
constexpr const char* UIBATTLEPASS = "UI_BattlePass";
constexpr const char* StarterPack = "StarterPackScene";
constexpr const char* LimitOfferPack = "LimitOfferPackScene";
constexpr const char* EventPack = "EventPackScene";
constexpr const char* CharacterPack = "CharacterPackScene";
constexpr const char* RatingPopup = "RatingPopupScene";
constexpr const char* HeroTraining = "HeroTraining";
}  // namespace SceneName

}  // namespace Varnholt
