#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

/// A projectile of fire that bursts: no shield helps against that.
class BlastAttackBox : public ArrowAttackBox {
protected:
  /// Hits all whom its owner may attack within `radius`.
  void Blast(float radius);

  Ref<Node> explosionVFX;
  FIELDS(BlastAttackBox, explosionVFX)
};

}  // namespace Varnholt
