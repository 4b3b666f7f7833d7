#pragma once
#include "tests/trials/prepared_player.h"

namespace Varnholt {

/// What somebody has before a chapter, on average for their heroes and pieces of gear.
struct Fortune {
  int heroes = 0, power = 0;
  float heroLevel = 0, gearLevel = 0;
  std::vector<GearMergeRarity> gearTiers;  // of each piece that the squad wears
  double coins = 0, souls = 0;             // earned so far
  float day = 0;                           // on which the chapter falls
  std::vector<float> strengthByLevel;      // of a plan: the share of it that there is with heroes of level 1, 2, ...
  FIELDS(Fortune, heroes, power, heroLevel, gearLevel, gearTiers, coins, souls, day, strengthByLevel)

  std::string Describe() const;
};

/// The player of content/balance/player.yaml before each chapter, as tools/tables.py reckons it.
const std::vector<Fortune>& PlannedFortunes();

/// Who has won every chapter before this one: the first six each once, and spent what that paid on levels, the same for
/// the whole team. From chapter 7 on it is the player of content/balance/player.yaml; with less `strength` the heroes
/// have fewer levels, until damage and health are on average that share of what is planned. Chapters count as the home
/// screen counts.
PreparedPlayer& EarnedPlayer(int chapter, float strength = 1);

}  // namespace Varnholt
