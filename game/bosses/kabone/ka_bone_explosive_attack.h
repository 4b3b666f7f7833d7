#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

class ArtilleryHeavyMortarConfig;
class KaboneCannonBall;
class KaBoneBoss;
class MortalAOEIndicator;

/// One to three shells from its cannons, each onto the place where the target stood when that shot began.
class KaBoneExplosiveAttack : public BaseSimpleMonsterSkill {
public:
  void UseSkill() override;

  void ResetForReuse() override { BaseSimpleMonsterSkill::ResetForReuse(), _isShooting = false; }
  void OnFrame() override;

private:
  bool CoolsDown() const override;
  void PutAway() override;
  KaBoneBoss& Boss() const;
  float FlightTime(Vec3 direction) const;
  Routine Volley(float flightTime);
  void TakeAim(int shot, bool isOnlyOne);
  void Fire(Vec3 target, float flightTime);

  float timeAtkFrame = 0.5f;      // seconds from the mark to the shot
  float delayBetweenAttack = 1;   // and from there to the next
  float radius = 0, rateDmg = 0;  // of a shell
  float speed = 2;                // metres a second
  std::vector<Ref<Node>> cannon;  // the muzzles, one for each attack animation
  Ref<KaboneCannonBall> _projectileRef;
  Ref<ArtilleryHeavyMortarConfig> artilleryConfig;
  Ref<MortalAOEIndicator> mortalAOEIndicatorPrefab;  // of a shell of 1 m
  FIELDS(KaBoneExplosiveAttack, timeAtkFrame, delayBetweenAttack, radius, rateDmg, speed, cannon, _projectileRef,
         artilleryConfig, mortalAOEIndicatorPrefab)

  bool _isShooting = false;
  int attackIndex = 0;  // of the muzzle in use
  Ref<MortalAOEIndicator> mark;
};

}  // namespace Varnholt
