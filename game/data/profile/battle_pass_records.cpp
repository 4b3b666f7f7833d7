/*
 * Keeps the claims of one player by milestone and merges a second copy of them. Merging only ever
 * adds: the higher trophy count stays, flags are or-ed and unknown milestones are appended, so
 * repeating it changes nothing.
 */
#include "game/data/profile/battle_pass_records.h"

namespace Varnholt {

// The reference leads into milestones, so a later call that appends can invalidate it.
BattlePassParticipantMilestoneDto& BattlePassParticipantDto::ClaimsOf(int milestone) {
  const auto known = std::ranges::find(milestones, milestone, &BattlePassParticipantMilestoneDto::milestone);
  return known == milestones.end() ? milestones.emplace_back(BattlePassParticipantMilestoneDto{{}, milestone}) : *known;
}

// Season 3, milestone 7, free gives "battle_pass_3_free_7".
std::string BattlePassParticipantDto::NameOf(int season, int milestone, bool isFree) {
  return "battle_pass_" + std::to_string(season) + (isFree ? "_free_" : "_premium_") + std::to_string(milestone);
}

void BattlePassParticipantDto::ApplyRemoteBattlePass(const BattlePassParticipantDto& remote) {
  trophy = std::max(trophy, remote.trophy);
  isPremiumActived |= remote.isPremiumActived;
  for (const BattlePassParticipantMilestoneDto& theirs : remote.milestones) {
    BattlePassParticipantMilestoneDto& ours = ClaimsOf(theirs.milestone);
    ours.freemium |= theirs.freemium;
    ours.premium |= theirs.premium;
  }
}

}  // namespace Varnholt
