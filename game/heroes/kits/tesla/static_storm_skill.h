#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class StormController;

/// Lets a storm loose that hunts by itself; two at the mythic level.
class StaticStormSkill : public BaseHeroSkill {
public:
  void UseSkill() override;
  void UnlockSignature(float newAttackTimeMultiplier);
  using BaseHeroSkill::UnlockMythic;
  void UnlockMythic() { isUnlockedMythicLevel = true; }

  void OnStart() override;

private:
  Routine Show();
  void SpawnStorm();

  Ref<StormController> stormPrefab;
  Ref<Node> spawnPoint;
  float timeAttackInRobotForm = 0;  // seconds from the cast to the storm
  FIELDS(StaticStormSkill, stormPrefab, spawnPoint, timeAttackInRobotForm)

  float attackTimeMultiplier = 1;
};

}  // namespace Varnholt
