/*
 * Sets the engine's time scale from one shared state: who holds the game still, and the speed it
 * returns to. Change counts each setting, and the routines remember the count of their own. Once
 * it differs, somebody else has taken over and they leave the speed alone.
 */
#include "game/core/time/game_helper.h"

#include "engine/reflection/static.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"

namespace Varnholt::GameHelper {

constexpr float almostStanding = 0.01f;
constexpr float blowStops = 0.07f, blowsApart = 0.6f;  // seconds of the player's time

struct Pace {
  std::vector<const Component*> holders;  // only compared
  int changes = 0;                        // a ramp ends when anybody else has set the speed
  double lastBlow = -1;
  float timeScale = 1;
};
static Static<Pace> pace;

static void Change(float speed) {
  ++pace->changes;
  Time::SetScale(speed);
}

float TimeScale() { return pace->timeScale; }

// While held, only the stored value changes; ResumeGlobal applies it when the last holder lets go.
void SetTimeScale(float speed) {
  pace->timeScale = speed;
  SetSpeed(speed);
}

bool IsHeld() { return !pace->holders.empty(); }
bool IsHeldBy(const Component& holder) { return std::ranges::count(pace->holders, &holder) > 0; }
bool IsAtUsualSpeed() { return Time::Scale() > 0 && Time::Scale() == TimeScale(); }

void PauseGlobal(const Component& holder) {
  pace->holders.push_back(&holder);
  Change(0);
}

void ResumeGlobal(const Component& holder) {
  if (std::erase(pace->holders, &holder) > 0) SetSpeed(TimeScale());
}

void SetSpeed(float speed) {
  if (!IsHeld()) Change(speed);
}

void ResetTimeScale() {
  pace->holders.clear();
  Change(TimeScale());
}

static Routine SpeedUp() {
  Change(std::min(almostStanding, TimeScale()));
  const int own = pace->changes;
  for (float speed = 0; speed < TimeScale() && pace->changes == own;) {
    speed = std::min(speed + Time::FrameUnscaled() * speedSlowDown, TimeScale());
    // Not through Change, which would raise the count and end this loop after one step.
    Time::SetScale(speed);
    co_await NextFrame();
  }
}

static Routine StopBriefly() {
  Change(almostStanding);
  const int own = pace->changes;
  // Real seconds, since 0.07 seconds of game time at a scale of 0.01 would last 7.
  co_await RealSeconds(blowStops);
  if (pace->changes == own) Change(TimeScale());
}

void StopForBlow() {
  const double now = Time::Unscaled();
  if (!BattleController::IsGamePlaying() || !IsAtUsualSpeed() || now < pace->lastBlow + blowsApart) return;
  pace->lastBlow = now;
  BattleController::instance->StartRoutine(StopBriefly());
}

void ResumeAfterChooseSkill(const Component& holder) {
  ResumeGlobal(holder);
  // With the last hold gone, ResumeGlobal has set full speed, which stays if there is no battle to
  // run the ramp.
  if (!IsHeld() && BattleController::instance) BattleController::instance->StartRoutine(SpeedUp());
}

}  // namespace Varnholt::GameHelper
