#pragma once
#include "engine/format/date_time.h"
#include "engine/routines/task.h"
#include "game/core/singleton.h"
#include "game/progression/battle_pass/battle_pass_data.h"

namespace Varnholt {

struct BattlePassParticipantDto;
struct BattlePassSeasonDto;

/// The player's battle pass: quest points climb the levels of a season. Season and progress are kept with what this
/// device knows of the player; the backend learns of every change by itself.
class BattlePassManager : public FastSingleton<BattlePassManager> {
public:
  /// What came with the profile; none between seasons, and none who has not taken part yet.
  void LoadData(const std::optional<BattlePassSeasonDto>& season,
                const std::optional<BattlePassParticipantDto>& participant);
  /// Asks the backend, at most once a minute. What either side has reached counts.
  Task<> GetDataAsync();

  // Trophies: one for each quest point.
  static int GetTrophy();
  /// They never become fewer.
  void SetTrophy(int trophy);
  void AddTrophy(int added, bool postEvent);

  // Levels, numbered from 0.
  int GetNumMilestone() const { return int(Levels().size()); }
  const BattlePassMilestoneData& GetMilestoneData(int index) const { return Levels().at(size_t(index)); }
  /// The last one that so many trophies reach, or those of the player; -1 below the first.
  int GetCurrentMilestoneIndex(int trophy = -1) const;
  int LevelsLeft() const { return GetNumMilestone() - 1 - GetCurrentMilestoneIndex(); }

  // The season.
  int GetSeasonId() const;
  std::string GetSeasonName() const;
  /// In UTC; the beginning of time while there is none.
  DateTime GetEndTime() const;
  bool IsSeasonOn() const;

  // Rewards.
  static bool IsAnyUnclaimedRewards();
  /// Reached, paid for if it is a premium one, and not claimed yet. Once the season has ended the backend decides, and
  /// pays with a letter at the next sign-in.
  bool CanClaim(int level, bool isFree) const;
  /// Marks and pays it, and gives what the player got; none when nothing was marked and nothing paid.
  Task<std::optional<std::vector<GameResource>>> ClaimReward(int level, bool isFree);
  /// All that the premium pass adds to the season, each kind once.
  std::vector<GameResource> GetListPremiumRewards() const;

  // The premium pass, and the way past levels.
  bool HasBattlePassPremium() const;
  void SetHasBattlePass();
  GameResource GetUnlockMilestoneResource(int numLevel) const;
  /// The caller has charged the price.
  void UnlockMilestone(int numLevel, const GameResource& price = {});
  void UnlockAllMilestones();
  /// Nobody pays for what they have already, nor for a season that is over.
  bool IsPremiumOnSale() const { return IsSeasonOn() && !HasBattlePassPremium(); }
  bool AreLevelsOnSale() const { return IsSeasonOn() && LevelsLeft() > 0; }
  /// A pack of the shop was paid: it may be one of these, also while their screen is closed. The season has to be on.
  void OnPackGranted(const std::string& productId);

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  const std::vector<BattlePassMilestoneData>& Levels() const { return battlePassData->milestonesData; }
  Routine FollowSeasons();
  void RefreshAtHome(const std::string& scene);
  void AddQuestPoints(int points);
  void UpdateBattlePassData();
  bool MarkClaimed(int level, bool isFree);
  void TellChange();

  Ref<BattlePassData> battlePassData;
  FIELDS(BattlePassManager, battlePassData)
};

}  // namespace Varnholt
