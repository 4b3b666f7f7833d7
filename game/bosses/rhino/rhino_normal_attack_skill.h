#pragma once
#include "game/bosses/rhino/rhino_charge_attack.h"

namespace Varnholt {

/// A short charge, which frost stops.
class RhinoNormalAttackSkill : public RhinoChargeAttack {
public:
  void OnEnable() override { canFreezeWhenUsingSkill = true; }
  void OnStart() override { InstantReady(); }
  void OnFrame() override;

protected:
  // The clip of its stop is the whole blow.
  void PlayRun() override { Clips().PlayChargeEnd(); }
  float PlayStop() override { return 0; }

private:
  FIELDS(RhinoNormalAttackSkill)
};

}  // namespace Varnholt
