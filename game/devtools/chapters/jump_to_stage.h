#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// The player stands before that stage with a new run, whatever they had reached. Both count from 0.
void JumpToStage(int chapter, int stage);

}  // namespace Varnholt
