/// What there is to claim after raids.
#pragma once
#include "engine/data/guid.h"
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

}  // namespace Qov
