/*
 * Spreads bubbles evenly about the direction it faces and gives each its owner, burst, speed and
 * range.
 */
#include "game/monsters/crabs/crab_captain.h"

#include "game/combat/character/character_stas_controller.h"
#include "game/monsters/crabs/crab_captain_bubble_attack.h"

namespace Varnholt {

void CrabCaptain::LogicOnAttackFrame() {
  if (!HasTarget() || IsAttackBrokenOff()) return;
  PlayAttackSound();
  // Centred on the middle: 3 bubbles at 45 degrees go to -45, 0 and 45, while 2 would go to -22.5
  // and 22.5.
  for (int i = 0; i < numberOfBubbles; ++i)
    SpawnArrow(TurnAbout(up, angleOfBubble * (float(i) - float(numberOfBubbles - 1) / 2)) * Flat(node->Forward()));
}

ArrowAttackBox* CrabCaptain::SpawnArrow(Vec3 direction) {
  CrabCaptainBubbleAttack* bubble = Copy(bubbleAttack, posSpawnArrow->Position(), LookRotation(direction));
  bubble->SetData(1, this, nullptr);
  bubble->SetDataBubble(bubbleExplosionRange, stunTime);
  bubble->SetMove(characterStasController->generalConfig.attackProjectileSpeed);
  bubble->SetMaxDistanceMove(bubbleRange);
  return bubble;
}

}  // namespace Varnholt
