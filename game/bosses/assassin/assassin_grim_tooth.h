#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class ArrowAttackBox;
class AssassinBoss;
class AssassinInvisibleStrike;

/// Volleys of five blades along the same lanes; then it vanishes for one quick strike.
class AssassinGrimTooth : public Base4PhaseMonsterSkill {
public:
  using Base4PhaseMonsterSkill::Configure;
  /// Also "rateDmg".
  void Configure(const Value& params) override;

private:
  AssassinBoss& Boss() const;
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  void MarkLanes(float seconds);
  Routine Volleys();
  void SpawnGrimTooth();

  float disRo = 30;    // degrees between two lanes
  int NUM_ATTACK = 3;  // volleys
  float delayBetweenAttack = 2, delayCallEndAttack = 0.3f;
  Ref<AssassinInvisibleStrike> invisibleStrikeSkill;
  Ref<ArrowAttackBox> grimToothAttackBox;
  float projectileSpeed = 10, projectileRange = 10;
  Ref<Node> vfxAttack;
  FIELDS(AssassinGrimTooth, disRo, NUM_ATTACK, delayBetweenAttack, delayCallEndAttack, invisibleStrikeSkill,
         grimToothAttackBox, projectileSpeed, projectileRange, vfxAttack)
};

}  // namespace Varnholt
