#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// The player stands before that stage with a new run, whatever they had reached. Whoever calls it has left the battle
/// (`BattleUIManager::LeaveBattle`), and opens the next scene. Both count from 0.
void StandBeforeStage(int chapter, int stage, bool hasRunBegun = false);
/// Leaves the battle, if there is one; then the home screen opens anew, and offers to go on there.
void JumpToStage(int chapter, int stage);
/// Whoever wins the stage that is fought wins the chapter. Nothing outside the campaign.
void CountAsLastStage();

}  // namespace Varnholt
