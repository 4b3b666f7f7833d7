#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class ShamanBoss;

/// A hand of sand comes out of the ground where the nearest hero stood.
class ShamanBossHandOfDesert : public Base4PhaseMonsterSkill {
public:
  using Base4PhaseMonsterSkill::Configure;
  /// Also "rateDmg".
  void Configure(const Value& params) override;
  void SetRateDmg(float rate) { skillData.value().rateDamage = rate; }

  void OnFrame() override;

private:
  ShamanBoss& Boss() const;
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  void PutAway() override;

  Ref<Node> skillEffectPrefab;
  float radius = 1;  // tiles
  FIELDS(ShamanBossHandOfDesert, skillEffectPrefab, radius)

  Vec3 targetAttack{0};
  bool isCharging = false;
};

}  // namespace Varnholt
