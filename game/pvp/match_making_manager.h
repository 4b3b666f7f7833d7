#pragma once
#include "engine/events/callback.h"
#include "engine/events/event.h"
#include "engine/reflection/static.h"
#include "engine/routines/task.h"
#include "game/core/analytics/core_analytic.h"
#include "game/data/profile/battle_records.h"
#include "game/data/profile/map_data.h"

namespace Varnholt {

/// Finds the opponent of a raid, and brings their island into the battle.
class MatchMakingManager : public Singleton<MatchMakingManager> {
public:
  // The island of the opponent who was found last.
  static inline Static<std::optional<MapData>> opponentMapData;
  static inline Static<std::optional<BuildingDataContainer>> opponentBuildingDataContainer;
  static inline Static<int> opponentThemeId;

  std::optional<MatchMakingResponse> currentResponse;  // the opponent, from the search to the next one
  Event<> onComplete;                                  // somebody has been found
  bool isMatchMaking = false;                          // an ordinary search is under way
  bool isMatchMakingBattle = false;                    // the island opens the curtain itself

  bool IsValidMatch() const { return currentResponse.has_value(); }

  // Searches. `onFail` runs when the player has read that there is nobody; a cancelled one ends without a word.
  /// Somebody equal. On the device, as long as the player has no name.
  void StartBattle(Callback<> onFail, Cancellation search = {});
  void StartFtueBattle(Callback<> onFail, Cancellation search = {});
  /// By name or id. The loading overlay stays until the island stands.
  void StartBattleWithUser(const std::string& text, Callback<> onFail, const Guid& revengeMatchId = {},
                           Cancellation search = {});
  /// Somebody else.
  void RematchBattle(Callback<> onFail, Cancellation search = {});
  void StopFinding();
  void ResetMatchmaking();
  static void ShowMatchingErrorNotification(Callback<> onFail);
  /// Throws when the answer holds no base.
  void SetMatchData(const MatchMakingResponse& pvpMatch);

  /// Closes the curtain.
  static void StartGame(Callback<> complete);
  /// Once the battle scene is there: builds the island, opens the curtain and lets the ship sail in.
  Task<> LoadGame();
  /// Both, and the switch of scenes in between.
  void EnterBattle();
  /// Also where there is no manager.
  static void EndBattle();

  /// Of the opponent's buildings; 0 without an opponent.
  int GetCurrentPowerDefTeam() const;
  /// For reports: whether the opponent is a real player, and its power. Nothing without an opponent.
  static void AddOpponentParams(CoreAnalytic::Parameters& params);

private:
  using Answer = Task<std::optional<MatchMakingResponse>>;
  Task<> Accept(Answer answer, Callback<> onFail, Cancellation search, int pause = 0);
  Task<> BuildIsland();
  FIELDS(MatchMakingManager)

  int searches = 0;  // so far; only the last one counts
  bool isLoadGame = false;
};

}  // namespace Varnholt
