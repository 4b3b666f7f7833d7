#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class PoisonPuddle;
class RainParticleController;

/// A rain of arrows on the place where she last saw her target. With the signature a puddle of poison stays there; at
/// its mythic level nobody gets out of that.
class LunarUltimateSkill : public BaseHeroSkill {
public:
  void SetPuddleData(float delay, float time, float interval, float dmgMultiplier);
  void ActivateMythic(float durationIncrease);

  /// Without a roll.
  bool CanUseSkill() override;
  void UseSkill() override;
  void OnFrame() override;

private:
  void RealUseSkill();
  Routine Show();
  void SpawnUltimateArrow(float timeDestroy, float ra, float rateDmg);
  Routine IESpawnPuddle(float delay, Vec3 pos);

  Ref<RainParticleController> prefabsUltimateArrow;
  Ref<PoisonPuddle> puddlePrefab;
  FIELDS(LunarUltimateSkill, prefabsUltimateArrow, puddlePrefab)

  float puddleSpawnDelay = 0, puddleTime = 0, puddleInterval = 0, puddleDmgMultiplier = 0;
  bool isAiming = false;
  Vec3 lastTargetPos{0};
};

}  // namespace Varnholt
