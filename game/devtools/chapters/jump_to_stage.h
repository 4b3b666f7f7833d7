#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// The player stands before that stage with a new run, whatever they had reached. What is being fought ends without a
/// result; the caller opens the next scene. Both count from 0.
void StandBeforeStage(int chapter, int stage, bool hasRunBegun = false);
/// Likewise; then the home screen opens anew, and offers to go on there.
void JumpToStage(int chapter, int stage);

}  // namespace Varnholt
