/// The table "daily_reward".
#pragma once
#include "game/data/game_resource.h"

namespace Varnholt {

/// One day of the calendar of rewards for signing in.
struct DailyRewardDay {
  int day = 0;  // from 1
  std::vector<GameResource> listResources;
  FIELDS(DailyRewardDay, day, listResources)
};

struct GameDailyQuestItemConfig : UpperCaseRecord {
  int id = 0, questType = 0;
  int easyValue = 0, normalValue = 0, hardValue = 0;  // how often, by difficulty
  int questScore = 0, questDiff = 0;
  FIELDS(GameDailyQuestItemConfig, id, questType, easyValue, normalValue, hardValue, questScore, questDiff)
};

struct GameDailyQuestPointConfig : UpperCaseRecord {
  int id = 0, scoreRequest = 0;
  std::vector<GameResource> rewards;
  FIELDS(GameDailyQuestPointConfig, id, scoreRequest, rewards)
};

struct GameDailyData {
  std::vector<DailyRewardDay> dailyRewards;
  std::vector<GameDailyQuestItemConfig> dailyQuests;
  std::vector<GameDailyQuestPointConfig> dailyQuestPoints, weeklyQuestPoints;
  FIELDS(GameDailyData, dailyRewards, dailyQuests, dailyQuestPoints, weeklyQuestPoints)
};

}  // namespace Varnholt
