#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class ArrowAttackBox;
class LunarHeroController;

/// One strong arrow through all in its way. At its mythic level it flies twice as far, and a rain follows it.
class LunarAvengerShotSkill : public BaseHeroSkill {
public:
  LunarHeroController& Lunar() const;
  void OnStart() override;
  void UseSkill() override;
  /// So many arrows, each hitting within `radius` metres.
  void ActivateMythic(int num, float radius, float rateDmg, float additionalCooldown);

private:
  Routine Show();
  void SpawnArrow();
  Routine SpawnArrowRainCoroutine(Quat rotation);
  void SpawnArrowRain(Quat rotation);
  void ScanEnemies(Vec3 position);

  Ref<ArrowAttackBox> arrowPrefab, signatureArrowPrefab;
  Ref<Node> arrowRainVfxPrefab;  // travels by itself
  float delaySpawnRainArrow = 0;
  FIELDS(LunarAvengerShotSkill, arrowPrefab, signatureArrowPrefab, arrowRainVfxPrefab, delaySpawnRainArrow)

  int numRain = 0;
  float rainRadius = 0, rainRateDmg = 0;
};

}  // namespace Varnholt
