#include "game/progression/quests/quest_controller.h"

#include "game/backend/qov_app.h"
#include "game/core/time/world_time_api.h"

namespace Varnholt {

using Qov::ProfileSyncTag;
using Qov::QovApp;

constexpr int monday = 1;
constexpr size_t milestones = 5;  // of a day and of a week

static std::vector<QuestPoint> PointsOf(const std::vector<GameDailyQuestPointConfig>& configs) {
  std::vector<QuestPoint> points;
  for (const GameDailyQuestPointConfig& config : configs) points.push_back({config.scoreRequest, config.rewards});
  return points;
}

void QuestController::SetupData(const std::vector<GameDailyQuestItemConfig>& dailyQuests,
                                const std::vector<GameDailyQuestPointConfig>& dailyQuestPoints,
                                const std::vector<GameDailyQuestPointConfig>& weeklyQuestPoints) {
  questDataDefault.clear();
  for (const GameDailyQuestItemConfig& quest : dailyQuests)
    questDataDefault.push_back({quest.id, QuestType(quest.questType), quest.easyValue, quest.normalValue,
                                quest.hardValue, quest.questScore, quest.questDiff});
  listQuestPoint = PointsOf(dailyQuestPoints);
  listQuestPointWeekly = PointsOf(weeklyQuestPoints);
}

void QuestController::SetupQuestProfile(int today) {
  const VnUserProfile& profile = *QovApp::Instance().profile;
  PlayerDailyReward& daily = QovApp::Instance().profile->dailyRewardProfile;
  if (today != profile.dayOpenApp || daily.listPlayerQuestItem.empty() || daily.dayInit < profile.dayOpenApp)
    GenerateListQuestToday();
  else if (daily.listGiftClaimWeekly.empty())
    daily.listGiftClaimWeekly.resize(milestones);
}

void QuestController::GenerateListQuestToday() {
  PlayerDailyReward& daily = QovApp::Instance().profile->dailyRewardProfile;
  std::vector<PlayerQuestItem>& quests = daily.listPlayerQuestItem;
  for (int i = 0; i < int(questDataDefault.size()); ++i) {
    auto quest = std::ranges::find(quests, i, &PlayerQuestItem::id);
    if (quest == quests.end()) quest = quests.emplace(quest);
    *quest = {.id = i, .questId = questDataDefault[i].id, .diff = 0};
  }

  const DateTime now = WorldTimeAPI::GetCurrentDateTime();
  const bool isNewWeek = now.DayOfWeek() == monday;
  if (isNewWeek) daily.weeklyQuestXp = 0;
  if (isNewWeek || daily.listGiftClaimWeekly.size() < milestones) daily.listGiftClaimWeekly.assign(milestones, false);
  daily.todayQuestXp = 0;
  daily.listGiftClaim.assign(milestones, false);
  daily.dayInit = now.DayOfYear();
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Daily, false);
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Profile, false);
  QovApp::Instance().SyncChangedData();
}

}  // namespace Varnholt
