/*
 * Loops a shake on its target, ending an earlier one first so that two never stack.
 */
#include "game/economy/rewards/loot_card_legendary.h"

namespace Varnholt {

void LootCardLegendary::StartShake() {
  EndShake();
  _shake =
      Tween::Shake(shakeTarget, Vec3(shakeStrength), shakeDuration, {.vibrato = shakeVibrato, .fadeOut = false}).Loop();
}

void LootCardLegendary::EndShake() {
  // Rewound before it is stopped, so the target isn't left displaced.
  _shake.Rewind();
  _shake.Stop();
}

}  // namespace Varnholt
