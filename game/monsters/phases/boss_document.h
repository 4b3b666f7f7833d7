#pragma once
#include "engine/data/value.h"
#include "game/core/names.h"

namespace Varnholt {

/// What the phases need of a boss's JSON; CharacterStasController reads the stats in it.
struct BossDocument {
  bool showHealthBar = false;
  int level = 0;              // 0 or less: the boss keeps its own
  std::vector<Value> phases;  // the highest "hpThreshold" first

  /// Throws a DataError for a text that would leave a boss half set up, or one that can't be fought.
  static BossDocument Read(std::string_view json);
  static float ThresholdOf(const Value& phase);
};

}  // namespace Varnholt
