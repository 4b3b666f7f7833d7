#pragma once
#include "game/data/game_resource.h"

namespace Varnholt {

/// What one tap claims: all milestones that the points have reached.
struct ReachedMilestones {
  int count = 0;
  std::vector<int> paying;  // the first one is but a counter, and pays nothing
  std::vector<GameResource> rewards;
};

template <class Milestone, class CanClaim>
ReachedMilestones FindReached(const std::vector<Milestone>& milestones, const CanClaim& canClaim) {
  ReachedMilestones reached;
  for (int i = 0; i < std::ssize(milestones); ++i) {
    if (!canClaim(i)) continue;
    ++reached.count;
    const std::vector<GameResource>& pays = milestones[i].listReward;
    if (!pays.empty()) reached.paying.push_back(i);
    reached.rewards.insert(reached.rewards.end(), pays.begin(), pays.end());
  }
  return reached;
}

}  // namespace Varnholt
