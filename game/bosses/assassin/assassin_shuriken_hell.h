#pragma once
#include "game/monsters/skills/base_4_phase_monster_projectile_skill.h"

namespace Varnholt {

class ChakramController;

/// Two rings of shurikens, the second through the gaps of the first. Each halts where its flight ends, and comes back.
class AssassinShurikenHell : public Base4PhaseMonsterProjectileSkill {
public:
  using Base4PhaseMonsterProjectileSkill::Configure;
  /// Also "rateDmg", "numShuriken", and "shurikenRange" in tiles. Without a "chargeTime" it doesn't charge.
  void Configure(const Value& params) override;

private:
  void ChargingPhase() override;
  void CastAttackPhase() override;
  void PutAway() override;
  Routine Throw();
  void MarkRing(float offset, float seconds);
  void SpawnRing(float offset);
  float Step() const { return 360 / float(numShuriken); }

  int numShuriken = 3;
  float projectileSpeed = 10, range = 4;  // tiles
  float delayBetweenTurn = 1;
  float timeStay = 1, interval = 0.25f;  // how long it halts, and grinds in between
  Ref<ChakramController> shurikenPrefab;
  FIELDS(AssassinShurikenHell, numShuriken, projectileSpeed, range, delayBetweenTurn, timeStay, interval,
         shurikenPrefab)

  std::vector<Ref<Node>> thrown;
};

}  // namespace Varnholt
