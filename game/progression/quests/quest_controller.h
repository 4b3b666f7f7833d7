#pragma once
#include "game/core/singleton.h"
#include "game/progression/daily_tables.h"

namespace Varnholt {

ENUM(QuestType, PlayPve, GetFreeResource, UpgradeHero, DefeatCreep, DestroyBuilding, Login = 6, UpdateGear, SpendGems,
     OpenChest, ScrapGear, SpendGameModeTicket, UpgradeDefenderTower, SpendGold, SpendStamina, OpenFreeChest, LoseGame,
     OpenRelic)

struct QuestItem {
  int id = 0;
  QuestType questType = QuestType::PlayPve;
  int easyValue = 1, normalValue = 2, hardValue = 3;  // how often, by difficulty
  int questScore = 1, questDiff = 0;
};

struct QuestPoint {
  int questScoreRequest = 0;
  std::vector<GameResource> listReward;
};

/// The quests of each day, and what their points bring.
class QuestController : public Singleton<QuestController> {
public:
  void SetupData(const std::vector<GameDailyQuestItemConfig>& dailyQuests,
                 const std::vector<GameDailyQuestPointConfig>& dailyQuestPoints,
                 const std::vector<GameDailyQuestPointConfig>& weeklyQuestPoints);

  /// Of the player who signed in: those of that day, or new ones. `today` is the day of the year.
  void SetupQuestProfile(int today);

  /// None before quests have their screen.
  static bool HasRewardCanClaim() { return false; }

  const std::vector<QuestItem>& QuestDataDefault() const { return questDataDefault; }
  const std::vector<QuestPoint>& ListQuestPoint() const { return listQuestPoint; }
  const std::vector<QuestPoint>& ListQuestPointWeekly() const { return listQuestPointWeekly; }

private:
  void GenerateListQuestToday();

  std::vector<QuestItem> questDataDefault;
  std::vector<QuestPoint> listQuestPoint, listQuestPointWeekly;
  FIELDS(QuestController)
};

}  // namespace Varnholt
