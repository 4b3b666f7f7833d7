#pragma once
#include "game/data/profile/battle_pass_records.h"

namespace Qov {

/// What is kept of a player on this device only.
struct VnExtendPlayerProfile {
  std::vector<int> claimedAdventureLevels;
  int ftueStep = 0;  // of the tutorial
  bool isCompletedFtue = false;
  std::optional<BattlePassParticipantDto> battlePassParticipant;  // how far the player got in the season
  std::optional<BattlePassSeasonDto> battlePassSeason;
  static void Mark(FieldMarks& marks) { marks.UpperCaseNames({"claimedAdventureLevels"}); }
  FIELDS(VnExtendPlayerProfile, claimedAdventureLevels, ftueStep, isCompletedFtue, battlePassParticipant,
         battlePassSeason)
};

}  // namespace Qov
