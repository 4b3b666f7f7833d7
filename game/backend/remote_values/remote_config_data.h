#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Qov {

/// Tuning values that can be changed without an update, with what holds until then. Their names are their keys.
struct RemoteConfigData {
  // Addresses and links. Those that begin with a slash are on the backend's host.
  std::string cloudFrontURL;                // of a document with these values, for when the service fails
  std::string cloudstorageRemoteConfigURL;  // the same elsewhere
  std::string MetadataUrl = "/data/game/config/versions/0.0.1.json";  // the list of configuration tables
  std::string battleDesignUrl = "/data/game/battle-design/versions/dev.json";
  std::string LocalizationUrl;  // of texts that replace the built-in ones
  std::string androidRiverPassConfigURL, discordLink, supportLink, privacyPolicy, termOfService;

  // Gates and switches.
  std::string minVersion = "0.6";  // older apps have to be updated
  bool maintainance = false;       // nobody gets in
  bool isEnableDebug = false;
  bool useRemoteMetadataUrl = false;  // the two addresses above, not those that came with the game
  bool useRemoteBattleDesign = false, useEmbedConfigForFirstLoad = false;
  bool useEmbedConfig = false;  // tables as they came with the game
  bool enableEngineNotification = true, enable_refresh_card = true, enable_shop_ads = false;
  bool enableRareBuff = false;  // gear of Rare or better opens its rare line
  bool enableGiftCode = false, dynamicBossCam = false;

  // JSON.
  std::string AdMediationConfig;
  std::string ads_config =
      R"({"DelayBeforeFirstFS":30,"DelayBetweenFS":30,"DelayToShowFS":1,"MaxGamesBetweenFS":1,)"
      R"("DelayBetweenRVAndFS":15,"WaitMaxTime":10,"Enable_TutorialAd":true,"WaitMaxAllowUnlock":true})";
  std::string defaultMatchData;  // opponents for raids without a connection
  std::string qualitySettings;   // the levels of graphics quality
  std::string dataShowCharacterPack;

  // Stamina.
  int maxStamina = 30, staminaIn10Min = 1;
  float timeAddaStamina = 720;  // seconds for one point
  int staminaMinusOnPlay = 5, chanceFree = 3, chanceGem = 3, amountGetFree = 5, amountGetGem = 5, amountGem = 100;
  std::string amountGemStep = "100,200,300";  // the first, second and third purchase of a day

  // Another chance in a lost battle.
  int timeInSecondsToRevive = 5, amountGemToRevive = 200;
  float percentHealthRevival = 0.3f;
  std::string percentHealthRevivalByHeroCount = "1.0,0.7,0.4";  // the last entry also holds for larger squads
  float immortalTimeInSecondsAfterRevive = 3;

  // Chapters that open features.
  int levelRpgUnlockHeroManagement = 0, levelRpgUnlockBattlePass = 1, levelRpgUnlockAdventureLog = 1,
      levelRpgUnlockInventory = 1, levelRpgUnlockDailyReward = 1, levelRpgUnlockCarnival = 1,
      levelRpgUnlockWorldMap = 3, levelRpgUnlockRelic = 4, levelRpgUnlockShop = 6, levelRpgUnlockExpedition = 6,
      levelRpgUnlockStarterPack = 6, levelRpgUnlockEventPack = 3, levelRpgUnlockCharacterPack = 6,
      levelRpgUnlockSlot3 = 8, levelRpgUnlockGameMode = 10, levelRpgUnlockTowerDefender = 12,
      levelRpgUnlockTraining = 6, levelRpgUnlockPvp = 50, levelRpgUnlockBase = 100;

  // What is earned while away, in hours and numbers a day.
  int CooldownReceiveAfk = 1, MaxAfkDuration = 8, CooldownAfkAds = 12, MaxAfkCollectByAdsSlot = 3,
      CooldownAfkStamina = 8, MaxAfkByStaminaSlot = 3, CostAfkCollectByStamina = 5;

  // Tickets and modes.
  int numDailyGoldRushTicket = 1, numDailySoulRushTicket = 1, numDailyBossModeTicket = 1, numDailyPvpTicket = 5,
      numDailyGoldRushAd = 1, numDailySoulRushAd = 1, numDailyBossTowerAd = 1, numFirstGoldRushTicket = 3,
      numFirstSoulRushTicket = 3, numFirstBossModeTicket = 3, roundPlayToRepairCastle = 3, maxDefenderRoundPerGame = 5;

  // Heroes, gear and cards.
  int amountShardUnlockHero = 1, maxReRollSkill = 2;
  int heroLimitBreakStep = 20;  // hero levels for each limit break
  int gearLimitBreakStep = 10;
  float gearLevelCoefficient = 0.05f;  // growth of gear stats by level
  float gearLimitBreakDegradeCoefficient = 0.8f;
  bool isCanChoseHeroOnstart = false;
  std::vector<int> listHeroDefaultCanChose = {1, 2, 3};
  int heroDefault = 2, freeSecondHeroId = 2, rerollLuckyWheelCount = 0;

  // Rewards and prompts.
  int freeNormalGradeTimeInMinutes = 720, gemGetSocial = 100, storyClaimedGem = 100;
  int chapterShowRating = 1;  // winning it asks for a rating

  // How far cameras see.
  float camFOVDefenderMode = 6.5f, camFOVBossMode = 6, minBossCamFov = 6, maxBosCamFov = 7.5f;

  /// A slip of whoever publishes them must neither give anything away nor spoil a battle: what is out of its bounds is
  /// as it came with the game.
  void ForgetNonsense();

  FIELDS(RemoteConfigData, cloudFrontURL, cloudstorageRemoteConfigURL, MetadataUrl, battleDesignUrl, LocalizationUrl,
         androidRiverPassConfigURL, discordLink, supportLink, privacyPolicy, termOfService, minVersion, maintainance,
         isEnableDebug, useRemoteMetadataUrl, useRemoteBattleDesign, useEmbedConfigForFirstLoad, useEmbedConfig,
         enableEngineNotification, enable_refresh_card, enable_shop_ads, enableRareBuff, enableGiftCode, dynamicBossCam,
         AdMediationConfig, ads_config, defaultMatchData, qualitySettings, dataShowCharacterPack, maxStamina,
         staminaIn10Min, timeAddaStamina, staminaMinusOnPlay, chanceFree, chanceGem, amountGetFree, amountGetGem,
         amountGem, amountGemStep, timeInSecondsToRevive, amountGemToRevive, percentHealthRevival,
         percentHealthRevivalByHeroCount, immortalTimeInSecondsAfterRevive, levelRpgUnlockHeroManagement,
         levelRpgUnlockBattlePass, levelRpgUnlockAdventureLog, levelRpgUnlockInventory, levelRpgUnlockDailyReward,
         levelRpgUnlockCarnival, levelRpgUnlockWorldMap, levelRpgUnlockRelic, levelRpgUnlockShop,
         levelRpgUnlockExpedition, levelRpgUnlockStarterPack, levelRpgUnlockEventPack, levelRpgUnlockCharacterPack,
         levelRpgUnlockSlot3, levelRpgUnlockGameMode, levelRpgUnlockTowerDefender, levelRpgUnlockTraining,
         levelRpgUnlockPvp, levelRpgUnlockBase, CooldownReceiveAfk, MaxAfkDuration, CooldownAfkAds,
         MaxAfkCollectByAdsSlot, CooldownAfkStamina, MaxAfkByStaminaSlot, CostAfkCollectByStamina,
         numDailyGoldRushTicket, numDailySoulRushTicket, numDailyBossModeTicket, numDailyPvpTicket, numDailyGoldRushAd,
         numDailySoulRushAd, numDailyBossTowerAd, numFirstGoldRushTicket, numFirstSoulRushTicket,
         numFirstBossModeTicket, roundPlayToRepairCastle, maxDefenderRoundPerGame, amountShardUnlockHero,
         maxReRollSkill, heroLimitBreakStep, gearLimitBreakStep, gearLevelCoefficient, gearLimitBreakDegradeCoefficient,
         isCanChoseHeroOnstart, listHeroDefaultCanChose, heroDefault, freeSecondHeroId, rerollLuckyWheelCount,
         freeNormalGradeTimeInMinutes, gemGetSocial, storyClaimedGem, chapterShowRating, camFOVDefenderMode,
         camFOVBossMode, minBossCamFov, maxBosCamFov)
};

}  // namespace Qov
