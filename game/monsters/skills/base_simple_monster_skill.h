#pragma once
#include "engine/scenes/component.h"
#include "game/combat/pools/reusable.h"
#include "game/data/heroes/skill_data.h"

namespace Varnholt {

class BaseMonster;

/// Something a monster does in a fight, on its object or below it. It is ready, in use, or cools down.
class BaseSimpleMonsterSkill : public Component, public IReusable {
public:
  Ref<BaseMonster> monster;
  std::optional<SkillData> skillData;
  float cooldown = 0, cooldownCounter = 0;  // seconds: the whole, and what is left of it

  /// It begins on its full cooldown.
  virtual void SetData(const SkillData& data);
  virtual bool IsSkillReady() const { return cooldownCounter <= 0; }
  /// Until the skill ends the monster counts as attacking, can't be pushed, and none of its skills cools down.
  virtual void UseSkill();
  void ReturnIdleDelay(float seconds);
  void InstantReady() { cooldownCounter = 0; }
  void InstantReadyDelay(float seconds);
  void ResetCooldown() { cooldownCounter = cooldown; }
  void BuffAtkSpeed(float multiplier) { cooldown *= multiplier; }

  void ResetForReuse() override { InstantReady(); }
  void OnWake() override;
  void OnFrame() override;

protected:
  void HoldMonster(bool isHeld);

  bool canFreezeWhenUsingSkill = false;

private:
  Routine EndPhase(float seconds);

  FIELDS(BaseSimpleMonsterSkill, skillData, cooldown, canFreezeWhenUsingSkill)
  METHODS(BaseSimpleMonsterSkill, InstantReady)
};

/// The ordinary attack: the monster's body knows how it goes.
class MonsterNormalAttackSkill : public BaseSimpleMonsterSkill {
public:
  void UseSkill() override;
  void OnEnable() override { canFreezeWhenUsingSkill = true; }

private:
  bool isAutoReturnIdle = true;  // otherwise the monster ends its attack itself
  FIELDS(MonsterNormalAttackSkill, isAutoReturnIdle)
};

}  // namespace Varnholt
