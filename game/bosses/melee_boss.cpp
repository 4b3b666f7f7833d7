/*
 * Opens a boss's attack box at the blow, and closes it once the attack is over or the boss dies.
 */
#include "game/bosses/melee_boss.h"

#include "game/combat/attacks/attack_box.h"

namespace Varnholt {

void MeleeBoss::LogicOnAttackFrame() {
  if (IsAttackBrokenOff() || !IsAttacking()) return;
  PlayAttackSound();
  // Set before the box is active, so its first contact already has an owner.
  attackBox->SetData(1, this, nullptr);
  attackBox->node->SetActive(true);
}

/// However its attack has ended.
void MeleeBoss::OnFrame() {
  if (!IsAttacking()) attackBox->node->SetActive(false);
  MeleeMonster::OnFrame();
}

void MeleeBoss::Dead(DeathType deathType) {
  MeleeMonster::Dead(deathType);
  attackBox->node->SetActive(false);
}

}  // namespace Varnholt
