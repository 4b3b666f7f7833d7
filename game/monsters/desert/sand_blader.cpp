/*
 * Makes each third blow heavy, with its own clip and the multiplier; one broken off before its
 * frame doesn't count.
 */
#include "game/monsters/desert/sand_blader.h"

#include "game/combat/attacks/character_attack_logic.h"
#include "game/monsters/animation/instanced_animation_controller.h"

namespace Varnholt {

constexpr int blowsBeforeHeavy = 2;

bool SandBlader::IsNextHeavy() const { return attackCount == blowsBeforeHeavy; }

void SandBlader::NormalAttack() {
  MeleeMonster::NormalAttack();
  auto* clips = Get<InstancedAnimationController>();
  if (IsNextHeavy() && IsAttacking() && clips) clips->PlayAnimation(heavyClip);
}

void SandBlader::LogicOnAttackFrame() {
  if (IsAttackBrokenOff()) return;
  PlayAttackSound();
  // Asked before the count moves: 0 and 1 strike normally, 2 strikes heavily and goes back to 0.
  const bool isHeavy = IsNextHeavy();
  attackCount = isHeavy ? 0 : attackCount + 1;
  characterAttackLogic->CastNormalAttack(isHeavy ? multiplier : 1);
}

}  // namespace Varnholt
