/*
 * Shrinks the worm to nothing, then grows it, and holds back its frame logic until `isWakingUp`
 * falls.
 */
#include "game/monsters/desert/base_sandworm.h"

#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "game/combat/character/character_visual.h"

namespace Varnholt {

void BaseSandworm::OnWake() {
  MeleeMonster::OnWake();
  // Must be taken before the first appearance shrinks the model, or the size to grow to would be
  // lost.
  fullSize = visual->LocalScale();
}

void BaseSandworm::OnEnable() {
  isWakingUp = true;
  StartRoutine(IEScaleAppear());
}

Routine BaseSandworm::IEScaleAppear() {
  visual->SetLocalScale(Vec3(0));
  co_await Seconds(timeDelayPlayWakeUpAnim);
  PlayWakeUpAnim();
  growth = Tween::Scale(visual, fullSize, scaleDuration).With(easeType);
  // Counted from the start of the growth: with 0.2 against 0.4 seconds it fights while still
  // growing.
  co_await Seconds(timeWakeUpAnim);
  isWakingUp = false;
}

void BaseSandworm::PlayWakeUpAnim() { characterVisual->PlayMoveAnim(true); }

void BaseSandworm::StandWhole() {
  // A running tween would overwrite the size set next.
  growth.Stop();
  visual->SetLocalScale(fullSize);
  isWakingUp = false;
}

void BaseSandworm::Dead(DeathType deathType) {
  if (!isDead) StandWhole();  // whoever is killed in the ground dies above it
  MeleeMonster::Dead(deathType);
}

void BaseSandworm::OnFrame() {
  if (IsDeveloperRun() && WasKeyPressed(Key::O) && !IsDead()) PlayWakeUpAnim();
  if (!isWakingUp) MeleeMonster::OnFrame();
}

}  // namespace Varnholt
