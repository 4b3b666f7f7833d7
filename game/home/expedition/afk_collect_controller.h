#pragma once
#include "engine/events/callback.h"
#include "engine/events/event.h"
#include "engine/format/date_time.h"
#include "engine/routines/task.h"
#include "game/core/singleton.h"
#include "game/data/game_resource.h"

namespace Varnholt {

class AfkCollectPopup;
enum class CurrencyType : int;
struct PlayerDailyReward;
struct VnUserProfile;

/// A row of the table "game_afk_collect".
struct GameAfkCollectConfig : UpperCaseRecord {
  int level = 0;
  std::vector<GameResource> listReward;  // of one period

  static void Mark(FieldMarks& marks) { marks.UpperCaseNames({"listReward"}); }
  FIELDS(GameAfkCollectConfig, level, listReward)
};

/// The squad's expedition. It earns with every full period, up to a limit, until the player claims. Quick ones bring
/// eight periods at once, a few times a day.
class AfkCollectController : public FastSingleton<AfkCollectController> {
public:
  static TimeSpan PeriodAfk();
  /// What lasts longer earns no more.
  static TimeSpan MaxPeriod();

  Event<TimeSpan> onTickEvent;  // each frame, with the time on the way as far as it counts
  Event<> onAfkDataUptime;      // there is more to claim, or there are new chances

  void Setup(std::vector<GameAfkCollectConfig> configs);
  int MaxLevel() const { return maxLevel; }

  /// With the profile of the player who signed in. Until the game's clock has its time there is nothing to claim.
  Task<> Initialize(const VnUserProfile& profile);
  void OnUserSignOut() { isInitialized = false; }

  /// Since the last claim. None while that lies ahead: a phone whose clock had to guess may have made it.
  TimeSpan GetCurrentTime() const;
  std::vector<GameResource> GetCurrentTimeCollectRewards() const;
  /// Grows with the campaign, as far as the table goes.
  int GetAfkLevel() const;
  std::vector<GameResource> GetPeriodTimeCollectRewards() const;
  int GetPeriodTimeRewardAmount(CurrencyType type) const;
  std::vector<GameResource> GetQuickCollectRewards() const;
  int GetQuickCollectByAdsSlot() const;
  int GetQuickCollectByStaminaSlot() const;

  // These mark what the caller pays. False, and nothing changes, when it has been claimed elsewhere.
  /// `since` is the start of the expedition that the player saw. Now the next one begins.
  bool ClaimTimeRewards(const std::optional<DateTime>& since);
  /// Those of the day that came at `since`: they last until they are paid, also over midnight.
  bool ClaimByAds(const std::optional<DateTime>& since);
  bool ClaimByStamina(const std::optional<DateTime>& since);

  Ref<AfkCollectPopup> afkCollectPopup;  // while its scene is there
  void ShowStaminaPopup(Callback<> onClose);

  void OnFrame() override;

private:
  static PlayerDailyReward& Daily();
  static int CountPeriods(TimeSpan time);
  const std::vector<GameResource>& RewardsOfPeriod() const;
  bool UseChance(int PlayerDailyReward::* slots, const std::optional<DateTime>& since);
  static bool AreChancesOfToday();
  void SetOut();
  void RefillChances();
  void UpdateAfkStack();
  void TellOfNews();

  std::vector<GameAfkCollectConfig> configs;
  int maxLevel = 0;
  bool isInitialized = false;
  int localLatestTimeStack = 0;  // full periods that everybody knows of
  FIELDS(AfkCollectController)
};

}  // namespace Varnholt
