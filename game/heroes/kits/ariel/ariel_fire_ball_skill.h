#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class FireBallAttackAble;

/// Throws a ball of fire that bursts among the enemies. Its cooldown counts from the end of the cast.
class ArielFireBallSkill : public BaseHeroSkill {
public:
  static constexpr float MIN_COOLDOWN = 2;

  void UseSkill() override;
  /// Flies the way it faces.
  FireBallAttackAble* SpawnFireBall();

  void OnStart() override;

private:
  Routine Cast();

  // In crazy mode.
  std::string skill_fast = "FireBall_Fast";
  float timeEnableFireBallFast = 0;
  Ref<FireBallAttackAble> prefabFireBallAttack, prefabFireBallMythicAttack;
  FIELDS(ArielFireBallSkill, skill_fast, timeEnableFireBallFast, prefabFireBallAttack, prefabFireBallMythicAttack)
};

}  // namespace Varnholt
