#pragma once
#include "game/backend/services/base_service.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/data/profile/battle_records.h"
#include "game/data/requests/raid_requests.h"

namespace Qov {

/// The backend counts raids, too, and lets nobody fight more in a day than there can be tickets for.
struct NoTicketLeft : std::runtime_error {
  NoTicketLeft() : runtime_error("no ticket is left today") {}
};

/// Raids and their results, the log of attacks and defences, and what there is to claim from it.
class BattleService : public BaseService {
public:
  using BaseService::BaseService;

  // None when the backend refuses; an answer without an opponent throws, and so does a lack of tickets.
  Task<std::optional<MatchMakingResponse>> StartPvpMatch(Cancellation cancellation = {});
  /// By name or id; `revengeMatchId` is the match that this one answers, if any.
  Task<std::optional<MatchMakingResponse>> StartPvpMatchWithUser(std::string text, Guid revengeMatchId,
                                                                 Cancellation cancellation = {});
  Task<ServiceResult<SubmitBattleResultResponse>> SubmitPvpMatch(SubmitBattleResultCommand command,
                                                                 bool showLoading = true);
  Task<std::optional<SubmitBattleResultResponse>> SubmitPveMatch(SubmitPveBattleResultCommand command);

  Task<std::optional<std::vector<GetPlayerBattleReponseItem>>> GetOpponents();
  Task<std::optional<std::vector<PlayerAttackPvpBattleRecord>>> GetLatestAttackPvpRecords();
  /// Asked for once an hour.
  Task<std::vector<PlayerDefenseBattleResponse>> GetLatestDefensePvpRecords();
  /// A match pays the claim that came first, however often that one comes. Without its id it pays whoever asks.
  Task<bool> SetClaimDefenseRewardAsync(std::vector<Guid> matchIds, std::string claimId = "",
                                        UnpaidClaims::Notes notes = {});

  Task<std::vector<DefenderCollectedHeroSoulViewModel>> GetDefenderCollectedSould();
  Task<bool> ClaimedDefenderCollectedSould(std::vector<std::string> ids, UnpaidClaims::Notes notes = {});
};

}  // namespace Qov
