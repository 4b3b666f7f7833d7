/*
 * Turns the tower's fall into a pause: removal only hides it and starts a timer, which stands it
 * up again.
 */
#include "game/bosses/harpy/harpy_boss_tower.h"

#include "engine/figures/figure.h"
#include "engine/physics/collider.h"
#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

void HarpyBossTower::Remove(bool) {
  // A second removal while it is down must neither start another timer nor raise onDestroy again.
  if (isDestroyed) return;
  Stand(false);
  VFXPoolManager::SpawnVFXSafe(fallVFX, Position());
  After("ReFill", timeReFill);
  onDestroy();
}

void HarpyBossTower::ReFill() {
  Stand(true);
  VFXPoolManager::SpawnVFXSafe(riseVFX, Position());
}

void HarpyBossTower::Stand(bool isStanding) {
  isDestroyed = !isStanding;
  buildingConfig.canBeDamaged = isStanding;
  GetRenderer()->node->SetActive(isStanding);
  Get<Collider>()->SetEnabled(isStanding);
  Revoke();
}

}  // namespace Varnholt
