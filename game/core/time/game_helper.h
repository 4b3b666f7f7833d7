/// The speed at which the whole game runs.
#pragma once
#include "game/core/names.h"

namespace Varnholt::GameHelper {

constexpr float timeScale = 1;      // the normal speed
constexpr float speedSlowDown = 2;  // how fast it comes back, for each second

void PauseGlobal();
void ResumeGlobal();
void ResetTimeScale();
/// From almost standing gently back to full speed, unless something pauses the game meanwhile.
void ResumeAfterChooseSkill();

}  // namespace Varnholt::GameHelper
