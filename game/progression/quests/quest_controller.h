#pragma once
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "game/core/analytics/event_name.h"
#include "game/core/singleton.h"
#include "game/data/profile/daily_reward.h"
#include "game/progression/daily_tables.h"

#include <any>

namespace Engine {
class Rectangle;
}

namespace Varnholt {

struct VnUserProfile;

ENUM(QuestType, PlayPve, GetFreeResource, UpgradeHero, DefeatCreep, DestroyBuilding, Login = 6, UpdateGear, SpendGems,
     OpenChest, ScrapGear, SpendGameModeTicket, UpgradeDefenderTower, SpendGold, SpendStamina, OpenFreeChest, LoseGame,
     OpenRelic)

struct QuestItem {
  int id = 0;
  QuestType questType = QuestType::PlayPve;
  int easyValue = 1, normalValue = 2, hardValue = 3;  // how often, by difficulty
  int questScore = 1, questDiff = 0;

  int GetValueByDiff(int difficulty) const;
};

/// A milestone on the way of the quest points.
struct QuestPoint {
  int questScoreRequest = 0;
  std::vector<GameResource> listReward;
};

/// The quests of each day. What the player does counts by itself; a claimed quest gives points, which go two ways at
/// once, through the day and through the week, and each way has milestones that pay. It also tells the game when a new
/// day has begun.
class QuestController : public Singleton<QuestController> {
public:
  void SetupData(const std::vector<GameDailyQuestItemConfig>& dailyQuests,
                 const std::vector<GameDailyQuestPointConfig>& dailyQuestPoints,
                 const std::vector<GameDailyQuestPointConfig>& weeklyQuestPoints);
  /// Of the player who signed in: those of that day, or new ones. `today` is the day of the year.
  void SetupQuestProfile(int today);

  const std::vector<QuestItem>& QuestDataDefault() const { return questDataDefault; }
  const std::vector<QuestPoint>& ListQuestPoint() const { return daily.milestones; }
  const std::vector<QuestPoint>& ListQuestPointWeekly() const { return weekly.milestones; }
  /// None while nobody plays.
  static PlayerDailyReward* TodayQuest();
  static void SaveTodayQuest(bool forceSave);

  // Quests. Those that the table no longer holds are left alone.
  void AddValueQuest(QuestType questType, int val);
  const QuestItem* GetQuestFromPlayerQuest(const PlayerQuestItem& quest) const;
  int GetQuestRequestValue(const PlayerQuestItem& quest) const;
  static std::string GetDescriptionQuest(QuestType questType, const std::string& value);
  static bool CheckHasClaimDaiLyQuest(int id);
  bool CheckCanClaimDailyQuest(int id) const;
  bool CanClaim(const PlayerQuestItem& quest) const;
  void ClaimDailyQuest(const PlayerQuestItem& ques, const std::function<void()>& onClaimed = nullptr);
  /// Opens the screen where that kind of progress is made; see quest_go.cpp.
  static void QuestGo(QuestType questType);

  // Milestones, by their place.
  bool CheckHasClaimDaiLyQuestPoint(int index) const { return HasClaimed(daily, index); }
  bool CheckHasClaimDaiLyQuestPointWeekly(int index) const { return HasClaimed(weekly, index); }
  bool CheckCanClaimDailyQuestPoint(int index) const { return CanClaim(daily, index); }
  bool CheckCanClaimDailyQuestPointWeekly(int index) const { return CanClaim(weekly, index); }
  /// All that can be claimed. `onClaimed` comes for each once the player has seen what it paid; `onGetObjClaim` tells
  /// from where that flies.
  using PlaceOf = std::function<Ref<Rectangle>(int index)>;
  Task<> ClaimDailyQuestPoints(Callback<int> onClaimed, const PlaceOf& onGetObjClaim) {
    return ClaimMilestones(daily, std::move(onClaimed), onGetObjClaim);
  }
  Task<> ClaimDailyQuestPointsWeekly(Callback<int> onClaimed, const PlaceOf& onGetObjClaim) {
    return ClaimMilestones(weekly, std::move(onClaimed), onGetObjClaim);
  }

  // Whether a claim would bring something, also from before the last midnight.
  bool HasPointsToClaim() const { return CanClaimSome(daily); }
  bool HasWeeklyPointsToClaim() const { return CanClaimSome(weekly); }

  // Whether something waits; the week's milestones don't call until the week has ended.
  static bool HasRewardCanClaim();
  bool HasQuestCanClaim() const;
  bool HasQuestMileStoneCanClaim() const;

  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool isAway) override;

private:
  /// One of the two ways of the points.
  struct Track {
    const char *claimName, *claimReport;
    int PlayerDailyReward::* points;
    std::vector<bool> PlayerDailyReward::* claimed;
    std::vector<QuestPoint> milestones;
    int timesBegun = 0;  // what was claimed before marks nothing after it

    void Begin(PlayerDailyReward& today);
  };

  void LoadTodayQuest();
  void GenerateListQuestToday();
  void RandomNewQuestToday(std::vector<PlayerQuestItem>& quests) const;
  void LookAtDay();
  void BeginDay(int today);
  void BeginWeek();

  void RegisterEventsQuest();
  template <QuestType questType>
  void Count() {
    AddValueQuest(questType, 1);
  }
  template <QuestType questType>
  void CountAmount(Component*, const std::any& amount);
  void CountChest(Component*, const std::any& isFree);

  static bool HasClaimed(const Track& track, int index);
  static bool CanClaim(const Track& track, int index);
  static bool CanClaimLate(const Track& track);
  static bool CanClaimSome(const Track& track);
  Task<> ClaimMilestones(Track& track, Callback<int> onClaimed, PlaceOf onGetObjClaim);
  static bool Mark(const Track& track, const std::vector<int>& indices);

  FIELDS(QuestController)

  std::vector<QuestItem> questDataDefault;
  Track daily{"daily_quest", EventName::milestone_rewards_claim, &PlayerDailyReward::todayQuestXp,
              &PlayerDailyReward::listGiftClaim};
  Track weekly{"weekly_quest", EventName::weekly_milestone_rewards_claim, &PlayerDailyReward::weeklyQuestXp,
               &PlayerDailyReward::listGiftClaimWeekly};
  std::weak_ptr<VnUserProfile> setUpFor;  // only that player's days begin here
  float cooldown = 0;                     // seconds since the last look at the day
};

}  // namespace Varnholt
