/*
 * Switches between two attack boxes as the boomerang beside it begins and ends its halts, so that
 * one is active while the other is off.
 */
#include "game/combat/projectiles/chakram_controller.h"

#include "game/combat/projectiles/boomerang_controller.h"

namespace Varnholt {

void ChakramController::SetData(float rateDmg, BaseCharacterController* character, const Ref<Node>& impactVfx,
                                float interval, float totalTime) {
  normalAttackBox->SetData(rateDmg, character, nullptr);
  normalAttackBox->SetImpactVFX(impactVfx, impactVfx);
  // A rate of 0.8 with ticks 0.5 apart over 2 seconds gives 0.2 a tick, and four ticks make up the
  // 0.8. The test avoids dividing by zero.
  continuousAttackBox->SetData(totalTime > 0 ? rateDmg * interval / totalTime : 0, character, interval);
  continuousAttackBox->SetImpactVFX(impactVfx, impactVfx);
  SetGrinding(false);
  auto* boomerang = Get<BoomerangController>();
  boomerang->onChangeStayState.Add(this, [this] { SetGrinding(true); });
  boomerang->onExitStayState.Add(this, [this] { SetGrinding(false); });
}

void ChakramController::SetGrinding(bool on) {
  normalAttackBox->node->SetActive(!on);
  continuousAttackBox->node->SetActive(on);
}

}  // namespace Varnholt
