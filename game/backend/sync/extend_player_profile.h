#pragma once
#include "game/data/currency_type.h"
#include "game/data/profile/battle_pass_records.h"

namespace Qov {

/// What the player gave for a battle whose fight hasn't begun.
struct PaidBattle {
  CurrencyType currency{};
  int amount = 0;      // 0: a video was watched in place of that ticket
  int heldBefore = 0;  // of that currency
  FIELDS(PaidBattle, currency, amount, heldBefore)
};

/// What is kept of a player on this device only.
struct VnExtendPlayerProfile {
  std::vector<int> claimedAdventureLevels;
  int ftueStep = 0;  // of the tutorial
  bool isCompletedFtue = false;
  std::optional<BattlePassParticipantDto> battlePassParticipant;  // how far the player got in the season
  std::optional<BattlePassSeasonDto> battlePassSeason;
  std::optional<PaidBattle> paidBattle;
  static void Mark(FieldMarks& marks) { marks.UpperCaseNames({"claimedAdventureLevels"}); }
  FIELDS(VnExtendPlayerProfile, claimedAdventureLevels, ftueStep, isCompletedFtue, battlePassParticipant,
         battlePassSeason, paidBattle)
};

}  // namespace Qov
