#include "game/progression/event/quest_carnival_controller.h"

#include "game/backend/qov_app.h"
#include "game/core/time/world_time_api.h"

namespace Varnholt {

using Qov::ProfileSyncTag;
using Qov::QovApp;

constexpr size_t eventMilestones = 6;

/// Those that are missing. Chapters were cleared before the event, too.
static bool AddCounters(VnUserProfile& profile) {
  std::vector<PlayerQuestCarnivalProgress>& counters = profile.carnivalQuest.listPlayerQuestProgress;
  const size_t before = counters.size();
  for (const auto& [name, number] : TypeOf<DayCarnivalQuestType>().names) {
    const auto type = DayCarnivalQuestType(number);
    if (std::ranges::find(counters, type, &PlayerQuestCarnivalProgress::questCarnivalType) == counters.end())
      counters.push_back({type, type == DayCarnivalQuestType::ClearChapter ? profile.rpgLevel : 0});
  }
  return counters.size() > before;
}

void QuestCarnivalController::SetupQuestProfile(int today) {
  VnUserProfile& profile = *QovApp::Instance().profile;
  if (profile.carnivalQuest.listPlayerQuestItem.empty()) return GenerateListQuest();
  const bool isNewDay = today != profile.dayOpenApp;
  if (isNewDay) ++profile.carnivalQuest.countingDay;
  if (AddCounters(profile) || isNewDay) SaveCarnivalQuest();
}

void QuestCarnivalController::GenerateListQuest() {
  PlayerCarnivalQuest& event = QovApp::Instance().profile->carnivalQuest;
  for (const GameCarnivalQuestDayDto& day : config.questDay)
    for (const GameCarnivalQuestItemDto& quest : day.quests) event.listPlayerQuestItem.push_back({quest.id});
  AddCounters(*QovApp::Instance().profile);
  event.totalQuestXp = event.countingDay = 0;
  event.listGiftClaim.assign(eventMilestones, false);
  event.dayInit = WorldTimeAPI::GetCurrentDateTime().DayOfYear();
  SaveCarnivalQuest();
}

void QuestCarnivalController::SaveCarnivalQuest() {
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Carnival, false);
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Profile, false);
  QovApp::Instance().SyncChangedData();
}

}  // namespace Varnholt
