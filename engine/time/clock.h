/// The clocks of the game. Game time stands while the game is paused and runs at `Scale`; unscaled time does not care.
#pragma once
#include <cstdint>

namespace Engine::Time {

constexpr float step = 0.02f;             // of physics
constexpr float longestFrame = 1 / 3.0f;  // after a stall the clocks go on from where they stood

float Frame();          // length of this frame in game time; in a physics step, of the step
float FrameUnscaled();  // in the player's time
double Game();          // since the start, in game time
double Unscaled();      // the sum of FrameUnscaled: what real waits and real tweens count
double Real();          // since the start by the device's clock, also while the app is paused
int FrameCount();
/// 0 stops the game, up to 3 speeds it up; survives scene switches.
float Scale();
void SetScale(float scale);

/// Steps all clocks by a fixed time instead of following the device's clock; 0 follows it again.
void SetFixedFrame(float seconds);
/// Called once by the loop at the start of each frame.
void BeginFrame();
/// Told by the loop around its physics steps.
void SetInStep(bool inStep);

}  // namespace Engine::Time
