#pragma once
#include "engine/base/map.h"

#include <string>

class Testbed;

namespace Varnholt {

/// How the scripted player fared on a base of content/balance/opponents.yaml.
struct RaidRun {
  bool isWon = false;
  int seconds = 0, fallen = 0;             // percent of what counts
  Engine::Map<std::string, float> hurtBy;  // lives of a hero that each kind has taken
  std::string diary;                       // all that, in a line

  /// From anywhere in the game, with the player's own squad, on the base of that name or number from 1. Throws when the
  /// raid comes to no end.
  static RaidRun Play(Testbed& game, const std::string& base);
};

}  // namespace Varnholt
