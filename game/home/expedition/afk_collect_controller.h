#pragma once
#include "game/core/singleton.h"
#include "game/data/game_resource.h"

namespace Varnholt {

enum class CurrencyType : int;
struct VnUserProfile;

/// A row of the table "game_afk_collect".
struct GameAfkCollectConfig : UpperCaseRecord {
  int level = 0;
  std::vector<GameResource> listReward;  // of one period

  static void Mark(FieldMarks& marks) { marks.UpperCaseNames({"listReward"}); }
  FIELDS(GameAfkCollectConfig, level, listReward)
};

/// What the squad earns while the player is away.
class AfkCollectController : public FastSingleton<AfkCollectController> {
public:
  void Setup(std::vector<GameAfkCollectConfig> configs);
  int MaxLevel() const { return maxLevel; }
  const std::vector<GameAfkCollectConfig>& Configs() const { return configs; }

  /// With the profile of the player who signed in: their time away goes on, and a new day brings new chances.
  void Initialize(const VnUserProfile& profile);
  void OnUserSignOut() { isInitialized = false; }
  /// Whole periods since the last claim, as far as they count.
  int TimeStack() const { return localLatestTimeStack; }
  // Nothing can be claimed before the expedition has its popups.
  static std::vector<GameResource> GetCurrentTimeCollectRewards() { return {}; }
  static int GetQuickCollectByAdsSlot() { return 0; }
  /// Grows with the campaign, as far as the table goes.
  int GetAfkLevel() const;
  /// What one period brings at that level.
  int GetPeriodTimeRewardAmount(CurrencyType type) const;

private:
  std::vector<GameAfkCollectConfig> configs;
  int maxLevel = 0;
  bool isInitialized = false;
  int localLatestTimeStack = 0;
  FIELDS(AfkCollectController)
};

}  // namespace Varnholt
