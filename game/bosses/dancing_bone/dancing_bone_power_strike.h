#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

/// Slams the ground around it, and may leap at the squad to do so again.
class DancingBonePowerStrike : public Base4PhaseMonsterSkill {
public:
  /// Also "rateDmg" and "isJumpAttack".
  void Configure(const Value& params) override;
  void Configure(const BaseSkillConfig_New& config) override;
  void OnFrame() override;

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  void PutAway() override;
  void Announce(Vec3 place, float time);
  void Slam();
  void Strike(Node& hero);
  void FaceNextPlace();
  void JumpToHeroGroup();
  void EndSkill();

  float radius = 3;
  float rateDmg = 1;
  float knockbackDistance = 2, knockbackTime = 0.4f;
  Ref<Node> vfx;  // an inactive child, in the middle of the slam
  bool isJumpAttack = false;
  float delayJumpAttack = 1;  // seconds
  FIELDS(DancingBonePowerStrike, radius, rateDmg, knockbackDistance, knockbackTime, vfx, isJumpAttack, delayJumpAttack)
  METHODS(DancingBonePowerStrike, JumpToHeroGroup)

  Vec3 targetJumpPosition{0};
};

}  // namespace Varnholt
