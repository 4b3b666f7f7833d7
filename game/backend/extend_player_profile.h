#pragma once
#include "game/data/shared_types.h"

namespace Qov {

/// What is kept of a player on this device only.
struct VnExtendPlayerProfile {
  std::vector<int> claimedAdventureLevels;
  int ftueStep = 0;  // of the tutorial
  bool isCompletedFtue = false;
  static void Mark(FieldMarks& marks) { marks.UpperCaseNames({"claimedAdventureLevels"}); }
  FIELDS(VnExtendPlayerProfile, claimedAdventureLevels, ftueStep, isCompletedFtue)
};

}  // namespace Qov
