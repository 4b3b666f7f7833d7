#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

struct BattlePassParticipantDto;
struct BattlePassSeasonDto;

/// The player's battle pass. Season and progress are kept with what this device knows of the player.
class BattlePassManager : public FastSingleton<BattlePassManager> {
public:
  /// What came with the profile; none between seasons, and none who has not taken part yet.
  void LoadData(const std::optional<BattlePassSeasonDto>& season,
                const std::optional<BattlePassParticipantDto>& participant);
  /// One for each quest point.
  static int GetTrophy();
  /// None before the pass has its milestones.
  static bool IsAnyUnclaimedRewards() { return false; }

private:
  FIELDS(BattlePassManager)
};

}  // namespace Varnholt
