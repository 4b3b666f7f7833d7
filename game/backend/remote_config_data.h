#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Qov {

/// Tuning values that can be changed without an update, with what holds until then.
struct RemoteConfigData {
  int heroLimitBreakStep = 20;         // hero levels for each limit break
  bool enableRareBuff = false;         // gear of Rare or better opens its rare line
  float gearLevelCoefficient = 0.05f;  // growth of gear stats by level

  // Chapters that open features.
  int levelRpgUnlockHeroManagement = 0, levelRpgUnlockBattlePass = 1, levelRpgUnlockRelic = 4, levelRpgUnlockShop = 6,
      levelRpgUnlockTraining = 6, levelRpgUnlockSlot3 = 8, levelRpgUnlockGameMode = 10,
      levelRpgUnlockTowerDefender = 12;
  int levelRpgUnlockAdventureLog = 1, levelRpgUnlockDailyReward = 1, levelRpgUnlockCarnival = 1,
      levelRpgUnlockWorldMap = 3, levelRpgUnlockExpedition = 6, levelRpgUnlockStarterPack = 6,
      levelRpgUnlockCharacterPack = 6;

  int maxStamina = 30;
  int roundPlayToRepairCastle = 3;
  std::string defaultMatchData;  // JSON: opponents for raids without a connection
  std::string LocalizationUrl;   // of texts that replace the built-in ones
  std::string qualitySettings;   // JSON: the levels of graphics quality

  FIELDS(RemoteConfigData, heroLimitBreakStep, enableRareBuff, gearLevelCoefficient, levelRpgUnlockHeroManagement,
         levelRpgUnlockBattlePass, levelRpgUnlockRelic, levelRpgUnlockShop, levelRpgUnlockTraining, levelRpgUnlockSlot3,
         levelRpgUnlockGameMode, levelRpgUnlockTowerDefender, levelRpgUnlockAdventureLog, levelRpgUnlockDailyReward,
         levelRpgUnlockCarnival, levelRpgUnlockWorldMap, levelRpgUnlockExpedition, levelRpgUnlockStarterPack,
         levelRpgUnlockCharacterPack, maxStamina, roundPlayToRepairCastle, defaultMatchData, LocalizationUrl,
         qualitySettings)
};

}  // namespace Qov
