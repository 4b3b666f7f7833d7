#pragma once
#include "game/backend/services/base_service.h"
#include "game/backend/sync/sync_turn.h"
#include "game/data/profile/battle_pass_records.h"
#include "game/data/requests/season_requests.h"

namespace Qov {

/// The season of the battle pass, and the player's progress in it.
class BattlePassService : public BaseService {
public:
  using BaseService::BaseService;

  /// Milestones rise. Without a season it has failed.
  Task<ServiceResult<BattlePassSeasonDto>> GetActiveBattlePass();
  /// The player's progress.
  Task<ServiceResult<BattlePassParticipantDto>> GetUserLeague();
  /// Marked as changed again when it does not arrive.
  Task<> SyncBattlePass(std::optional<BattlePassParticipantDto> dto);
  /// What this device knows of a season that has ended: the backend pays with a letter what was reached and not
  /// claimed, so it has to hear of it first. False when it couldn't be reached.
  Task<bool> HandIn(BattlePassParticipantDto progress);
  void ResetUserBattlePass(int seasonId);
  /// In the progress kept here; whoever claims marks it as changed.
  Task<bool> ClaimClaimedAdventureProgressionLevels(std::vector<int> levels, bool isFreemium);

private:
  SyncTurn turn;
  std::optional<BattlePassParticipantDto> latest;  // to be uploaded
};

}  // namespace Qov
