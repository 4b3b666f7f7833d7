#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/data/profile/battle_records.h"

namespace Varnholt {

class TutorialGameRewardConfig;
struct VnUserProfile;

/// What a decided battle brings. Result, pay, progress and the end of the run are kept in one stretch, in the call in
/// which it is decided, before anybody is told: whatever happens to the app, the scene or the network after that
/// changes nothing. Panels only show it.
class BattleSettlement : public Component {
public:
  /// Where nobody plays, as in scenes for trying, nothing is paid.
  static bool IsForSomebody();
  /// Against a stored island, before the player has a name.
  static bool IsLocalRaid();

  /// What a stage of the run's chapter pays when it is won, for the first time or again.
  static const std::vector<GameResource>& PayOfStage(int round);

  /// Once in a battle; a later call only counts the kills since.
  void Settle(GameMatchStatus status);
  void CountKills(int kills);
  /// The campaign's run, whose squad lies fallen, ends at home. What it has paid.
  static std::vector<GameResource> GiveUpRun();

  bool IsWon() const { return isWon; }
  /// The player, as before; none until it is settled.
  const VnUserProfile* Before() const { return before.get(); }
  /// Who joined the player with this victory, and has yet to be presented.
  std::optional<int> FreedHero() const { return freedHero; }

  const std::vector<GameResource>& Paid() const { return paid; }
  /// Asks the backend for what it owes. False when it doesn't answer: that comes later by itself.
  Task<bool> FetchRest();

private:
  void FreeSecondHero();

  Ref<TutorialGameRewardConfig> ftueRewardConfig;
  FIELDS(BattleSettlement, ftueRewardConfig)

  std::shared_ptr<const VnUserProfile> before;
  std::string battle;  // as the backend's part of the pay is noted
  std::vector<GameResource> paid;
  std::optional<int> freedHero;
  int killsCounted = 0;
  bool isSettled = false, isWon = false;
};

}  // namespace Varnholt
