#include "game/data/profile/battle_pass_records.h"

namespace Varnholt {

void BattlePassParticipantDto::ApplyRemoteBattlePass(const BattlePassParticipantDto& remote) {
  trophy = std::max(trophy, remote.trophy);
  isPremiumActived |= remote.isPremiumActived;
  for (const BattlePassParticipantMilestoneDto& theirs : remote.milestones) {
    auto ours = std::ranges::find(milestones, theirs.milestone, &BattlePassParticipantMilestoneDto::milestone);
    if (ours == milestones.end()) {
      milestones.push_back(theirs);
      continue;
    }
    ours->freemium |= theirs.freemium;
    ours->premium |= theirs.premium;
  }
}

}  // namespace Varnholt
