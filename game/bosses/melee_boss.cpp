#include "game/bosses/melee_boss.h"

#include "game/combat/attacks/attack_box.h"

namespace Varnholt {

void MeleeBoss::LogicOnAttackFrame() {
  if (IsAttackBrokenOff()) return;
  PlayAttackSound();
  attackBox->SetData(1, this, nullptr);
  attackBox->node->SetActive(true);
}

void MeleeBoss::EndAttackNew() {
  MeleeMonster::EndAttackNew();
  attackBox->node->SetActive(false);
}

void MeleeBoss::Dead(DeathType deathType) {
  MeleeMonster::Dead(deathType);
  attackBox->node->SetActive(false);
}

}  // namespace Varnholt
