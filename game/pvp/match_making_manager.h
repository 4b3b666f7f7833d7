#pragma once
#include "engine/events/callback.h"
#include "engine/events/event.h"
#include "engine/routines/task.h"
#include "game/core/analytics/core_analytic.h"
#include "game/data/profile/battle_records.h"

namespace Varnholt {

/// Finds the opponent of a raid.
class MatchMakingManager : public Singleton<MatchMakingManager> {
public:
  std::optional<MatchMakingResponse> currentResponse;  // the opponent that was found
  bool isMatchMakingBattle = false;
  Event<> onComplete;

  /// By name or id. `onFail` runs when the player has read that there is none.
  void StartBattleWithUser(const std::string& text, Callback<> onFail, const Guid& revengeMatchId = {},
                           const Cancellation& search = {});
  /// Into the battle scene that is there by now: the opponent's island, with the ship on its way.
  Task<> LoadGame();
  /// Also where there is no manager.
  static void EndBattle();
  /// Of the opponent's buildings; 0 without an opponent.
  int GetCurrentPowerDefTeam() const;
  /// For reports: whether the opponent is a real player, and its power. Nothing without an opponent.
  static void AddOpponentParams(CoreAnalytic::Parameters& params);

private:
  static void ShowMatchingErrorNotification(Callback<> onFail);
  FIELDS(MatchMakingManager)
};

}  // namespace Varnholt
