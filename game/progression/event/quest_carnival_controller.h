#pragma once
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "game/core/singleton.h"
#include "game/progression/event/carnival_catalogue.h"

#include <any>

namespace Engine {
class Rectangle;
}

namespace Varnholt {

struct RewardClaim;

/// The seven-day event of new players. Each day on which they play opens the next one, with its quests and packs.
/// Quests of one kind share a counter, on whatever day they are; the points that they bring lead to a big box.
class QuestCarnivalController : public Singleton<QuestCarnivalController> {
public:
  Ref<Quest7DayCarnivalData> questDataDefault;
  Ref<Pack7DayCarnivalData> packDataDefault;
  Ref<Quest7DayCarnivalPointData> dataQuestPointDefault;

  void SetupData(const GameCarnivalConfig& carnivalConfig);
  /// Begins with the player's first sign-in. `today` is the day of the year.
  void SetupQuestProfile(int today);
  /// What the player has reached; none while nobody plays.
  static PlayerCarnivalQuest* Quest7DayCarnival();
  static void SaveCarnivalQuest(bool forceSave);
  /// For developers.
  static void CompleteAllQuest();

  // Counting.
  static void AddValueQuest(DayCarnivalQuestType type, int val);
  static int GetCurrentValue(DayCarnivalQuestType type);
  static std::string GetDescriptionQuest(DayCarnivalQuestType questType, const std::string& value);
  /// Opens the screen where that kind of progress is made.
  static void QuestGo(DayCarnivalQuestType questType);

  // Quests, by their id.
  static bool IsLockedDay(int day);
  /// Also while it is being paid.
  static bool CheckHasClaimDaiLyQuestCarnival(int id);
  bool CheckCanClaimDailyQuestCarnival(int id) const;
  bool CheckCanClaimDailyQuestCarnival(int id, int day) const;
  /// Of that day or any earlier one.
  bool HasQuestCarnivalCanClaimInDay(int day) const;
  /// `onClaimed` comes when it is marked, and once more when the player has seen what it paid.
  Task<> ClaimDailyQuestCarnival(PlayerQuestCarnivalItem ques, Callback<> onClaimed, Ref<Rectangle> objClaim);

  // Milestones, by their place.
  static bool CheckHasClaimDaiLyQuestCarnivalPoint(int indexQuest);
  bool CheckCanClaimDailyQuestCarnivalPoint(int index) const;
  /// All that are reached. `onClaimed` comes for each once the player has seen what they paid; `onGetObjClaim` tells
  /// from where that flies.
  void ClaimDailyQuestCarnivalPoints(const Callback<int>& onClaimed,
                                     const std::function<Ref<Rectangle>(int index)>& onGetObjClaim);

  // Packs.
  const PackInDayCarnivalData* GetPackDataByID(int id) const;
  static int GetTimeBuyPackCarnival(int id);
  bool CheckCanBuyPackCarnival(int id) const;
  /// `onClaimed` comes when the player has seen what was in it, or at once when nothing was bought.
  Task<> BuyPackCarnival(PackInDayCarnivalData dt, Callback<> onClaimed, Ref<Rectangle> objClaim);

  // Whether something waits; packs don't call.
  static bool HasRewardCanClaim();
  bool HasQuestCarnivalCanClaim() const;
  bool HasQuesCarnivalPointCanClaim() const;

  void OnWake() override;
  void OnStart() override;

private:
  void GenerateListQuest();
  void OnChangeDay();
  void RegisterEventsQuest();
  template <DayCarnivalQuestType type>
  void Count() {
    AddValueQuest(type, 1);
  }
  void CountGems(Component*, const std::any& amount);
  bool TakePrice(const PackInDayCarnivalData& pack) const;
  Task<bool> Claim(RewardClaim claim, Callback<> onClaimed, Ref<Rectangle> objClaim);

  FIELDS(QuestCarnivalController, questDataDefault, packDataDefault, dataQuestPointDefault)
};

}  // namespace Varnholt
