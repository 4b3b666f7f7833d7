/*
 * Lends the boss's skills its clips and its leap, and tells when a charge moves it.
 */
#include "game/bosses/rhino/rhino_boss.h"

#include "game/bosses/rhino/rhino_animator_controller.h"
#include "game/bosses/rhino/rhino_charge_attack.h"
#include "game/combat/movement/jump_controller.h"

namespace Varnholt {

RhinoAnimatorController& RhinoBoss::RhinoAnim() const { return *Get<RhinoAnimatorController>(); }

void RhinoBoss::Jump(float duration, Vec3 pos, std::function<void()> onJumpAttack, std::function<void()> onJumpDone) {
  // All three are set before StartJump, so that no leap begins with the callbacks or duration of
  // the last.
  jumpController->OnJumpAttack = std::move(onJumpAttack);
  jumpController->OnFinishJump = std::move(onJumpDone);
  jumpController->jumpDuration = duration;
  jumpController->StartJump(pos);
}

bool RhinoBoss::PlacesItself() const {
  // Null for no skill or another kind.
  const auto* charge = dynamic_cast<const RhinoChargeAttack*>(skillInUse.Get());
  return charge && charge->IsCharging();
}

}  // namespace Varnholt
