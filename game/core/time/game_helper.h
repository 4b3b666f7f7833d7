/// The speed at which the whole game runs. Whoever stops it holds it until it lets go itself; the time runs when
/// nothing holds it.
#pragma once
#include "game/core/names.h"

namespace Engine {
class Component;
}

namespace Varnholt::GameHelper {

/// The speed at which time runs when nothing holds it: 1, until developer tools change it.
float TimeScale();
void SetTimeScale(float speed);
constexpr float speedSlowDown = 2;  // how fast it comes back, for each second

/// Holding twice is holding once. A holder must also let go in its disable or destroy hook.
void PauseGlobal(const Component& holder);
/// Does nothing for one that doesn't hold it.
void ResumeGlobal(const Component& holder);
/// The same, but from almost standing gently back to full speed.
void ResumeAfterChooseSkill(const Component& holder);
bool IsHeld();
bool IsHeldBy(const Component& holder);
/// It runs, and nothing slows it down for a moment.
bool IsAtUsualSpeed();
/// A heavy blow stops the picture for a moment. Does nothing soon after another one, nor while the speed is not normal.
void StopForBlow();
/// For slow motion: lasts until the next hold or change. Does nothing while the time is held.
void SetSpeed(float speed);
/// Lets go of everything: for whoever leaves a scene.
void ResetTimeScale();

}  // namespace Varnholt::GameHelper
