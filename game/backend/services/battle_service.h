#pragma once
#include "game/backend/services/base_service.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/data/profile/battle_records.h"

namespace Qov {

struct SetBattleClaimedCommand : UpperCaseRecord {
  /// How the ids of requests begin that are the same whenever this claim is made.
  static constexpr std::string_view noted = "defence/";
  std::vector<Guid> matchIds;
  FIELDS(SetBattleClaimedCommand, matchIds)
};

/// What the player's defenders took from a raider: the soul of one hero.
struct DefenderCollectedHeroSoulViewModel : UpperCaseRecord {
  Guid matchId;
  int heroId = 0;
  int amount = 0;
  SerializedVector3 position;  // where it lies on the base
  int flagId = 0;
  int GhostType() const { return heroId; }
  /// By which it is claimed.
  std::string Id() const { return TextForm<Guid>::ToText(matchId) + "_" + std::to_string(heroId); }
  FIELDS(DefenderCollectedHeroSoulViewModel, matchId, heroId, amount, position, flagId)
};
struct ClaimDefenderCollectedSoulsCommand : UpperCaseRecord {
  std::vector<std::string> soulIds;
  bool operator==(const ClaimDefenderCollectedSoulsCommand&) const = default;
  FIELDS(ClaimDefenderCollectedSoulsCommand, soulIds)
};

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
