#pragma once
#include "tests/trials/prepared_player.h"

namespace Varnholt {

/// What somebody has when a chapter falls, on average for their heroes and pieces of gear.
struct Fortune {
  int heroes = 0, power = 0;
  float heroLevel = 0, gearLevel = 0;
  std::vector<GearMergeRarity> gearTiers;  // of each piece that the squad wears
  Map<std::string, int> relics;            // their levels
  double coins = 0, souls = 0;             // earned so far

  // ---- of a plan
  float day = 0;                       // on which the chapter falls
  float strength = 0;                  // share of that which the chapter is made for
  std::vector<float> strengthByLevel;  // the same with heroes of level 1, 2, ... and gear that is as far from the above
  FIELDS(Fortune, heroes, power, heroLevel, gearLevel, gearTiers, relics, coins, souls, day, strength, strengthByLevel)

  std::string Describe() const;
};

/// Of the player of content/balance/player.yaml at each chapter, as tools/tables.py reckons it.
const std::vector<Fortune>& PlannedFortunes();

/// Who has won every chapter before this one: the first six each once, and spent what that paid on levels, the same for
/// the whole team. From chapter 7 on it has what players have when this chapter falls, or, without relics, a share of
/// the strength that the chapter is made for. Chapters count as the home screen counts.
PreparedPlayer& EarnedPlayer(int chapter, std::optional<float> strength = {});

}  // namespace Varnholt
