/*
 * Keeps a sleeping crab out of the fight by two means: its frame logic is skipped, and its tag is
 * taken away. `SetIsSleep` changes both, whereas `WakeUp` only plays animations.
 */
#include "game/monsters/crabs/crab.h"

#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "game/monsters/animation/plain_drivers.h"

namespace Varnholt {

void Crab::InitOnSpawn(Vec3 position, Quat rotation) {
  MeleeMonster::InitOnSpawn(position, rotation);
  SetIsSleep(isSleep);
}

void Crab::SetIsSleep(bool isAsleep) {
  isSleep = isAsleep;
  SetNoticed(!isAsleep);
}

void Crab::SetNoticed(bool isNoticed) {
  static const Tag enemy = "Enemy", untagged = "Untagged";
  const Tag tag = isNoticed ? enemy : untagged;
  // Writes the new tag and compares the old one; without a change the colliders are left alone, so
  // nobody notices it twice.
  if (std::exchange(node->tag, tag) == tag) return;
  ToggleCollider(false);  // squads notice only who enters their reach
  ToggleCollider(true);
}

void Crab::PlaySleepAnimation() {
  if (auto* driver = Get<CrabInstancedAnimationController>()) driver->PlaySleepAnimation();
}

void Crab::WakeUp() { StartRoutine(IEWakeUp()); }

Routine Crab::IEWakeUp() {
  auto* driver = Get<CrabInstancedAnimationController>();
  if (!driver) co_return;
  co_await Seconds(driver->PlayWakeUpAnimation());
  // Another animation may have taken over during the wait, and idling must not cut it off.
  if (driver->IsWakingUp()) driver->PlayIdleAnimation();
}

void Crab::OnFrame() {
  if (IsDeveloperRun() && WasKeyPressed(Key::Space) && targetPos) Jump(targetPos->Position(), false);
  if (!isSleep) MeleeMonster::OnFrame();
}

}  // namespace Varnholt
