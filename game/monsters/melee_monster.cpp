/*
 * Runs a close-range monster: it strikes on the hit frame of its attack, takes over its boss's
 * jump settings, and leaves the shared frame logic out while a boss controls it.
 */
#include "game/monsters/melee_monster.h"

#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/movement/jump_controller.h"

namespace Varnholt {

void MeleeMonster::OnFrame() {
  if (IsDeveloperRun() && WasKeyPressed(Key::J) && !IsDead()) JumpToGroupHero();
  if (!isControlByBoss) BaseMonster::OnFrame();
}

void MeleeMonster::LogicOnAttackFrame() {
  // An attack broken off before this frame makes neither sound nor hit.
  if (IsAttackBrokenOff()) return;
  PlayAttackSound();
  characterAttackLogic->CastNormalAttack();
}

void MeleeMonster::SetDataJump(const JumpController& bossJumpController, const Ref<Node>& jumpAOEWarning) {
  // Only the first call adds the controller. Later calls overwrite its numbers, which are copies,
  // so a change to the boss's own controller needs another call.
  if (!jumpController) jumpController = node->Add<JumpController>();
  jumpController->maxJumpHeight = bossJumpController.maxJumpHeight;
  jumpController->jumpDuration = bossJumpController.jumpDuration;
  jumpController->easeType = bossJumpController.easeType;
  jumpController->fallingMultiplier = bossJumpController.fallingMultiplier;
  jumpController->timeTriggerLanding = bossJumpController.timeTriggerLanding;
  jumpController->jumpAOEWarning = jumpAOEWarning;
}

}  // namespace Varnholt
