#pragma once
#include "game/heroes/hero_attack_logic.h"

namespace Varnholt {

class GunMasterHeroController;

/// Knows how many bullets one normal attack of the gun master has.
class GunsMasterAttackLogic : public HeroAttackLogic {
public:
  int maxTarget = 1;

  GunMasterHeroController* GunsMasterOwner() const;
  /// One bullet more than the level, which goes from 1 to 3.
  void UnlockSignatureAttackEpic(int level);

private:
  FIELDS(GunsMasterAttackLogic, maxTarget)
};

}  // namespace Varnholt
