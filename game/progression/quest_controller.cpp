/*
 * Turns the quest configs into the controller's own lists; calling SetupData again replaces all
 * three.
 */
#include "game/progression/quest_controller.h"

namespace Varnholt {

static std::vector<QuestPoint> PointsOf(const std::vector<GameDailyQuestPointConfig>& configs) {
  std::vector<QuestPoint> points;
  for (const GameDailyQuestPointConfig& config : configs) points.push_back({config.scoreRequest, config.rewards});
  return points;
}

void QuestController::SetupData(const std::vector<GameDailyQuestItemConfig>& dailyQuests,
                                const std::vector<GameDailyQuestPointConfig>& dailyQuestPoints,
                                const std::vector<GameDailyQuestPointConfig>& weeklyQuestPoints) {
  // Cleared because the loop appends; the two milestone lists are assigned whole.
  questDataDefault.clear();
  // The values go in by place, so a change in the order of the entry's fields must be followed
  // here.
  for (const GameDailyQuestItemConfig& quest : dailyQuests)
    questDataDefault.push_back({quest.id, QuestType(quest.questType), quest.easyValue, quest.normalValue,
                                quest.hardValue, quest.questScore, quest.questDiff});
  listQuestPoint = PointsOf(dailyQuestPoints);
  listQuestPointWeekly = PointsOf(weeklyQuestPoints);
}

}  // namespace Varnholt
