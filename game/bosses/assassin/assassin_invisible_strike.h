#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class ArrowAttackBox;
class AssassinBoss;

/// The boss vanishes in smoke, comes out of it beside a hero, and slashes; then the same again, a few times.
class AssassinInvisibleStrike : public Base4PhaseMonsterSkill {
public:
  using Base4PhaseMonsterSkill::Configure;
  /// Also "rateDmg" and "countUse", which is for the next use alone.
  void Configure(const Value& params) override;
  void UseSkill() override;
  /// A single strike, which comes sooner.
  void UseSkillFast();
  bool IsHiding() const { return isHiding; }

  void ResetForReuse() override;
  void OnWake() override;

private:
  AssassinBoss& Boss() const;
  void ChooseTarget();
  void CastAttackPhase() override;
  void PutAway() override;
  Routine Vanish();
  Routine Strike();
  void MarkStrike();
  void Appear();
  void Aim();
  void Slash();
  void Rest();
  void ForgetUse();

  Ref<ArrowAttackBox> slashPrefab;
  Ref<Node> vfxSmoke, vfxSmokeShow;
  int countUse = 3, maxCountUse = 3;
  float delayAtkFast = 0.5f;
  float teleportRadius = 5;
  bool isShootForward = false;  // the first slash goes where its target is by then
  float delaySpawnSmoke = 0.3f, delayHideShowAfterSmoke = 0.3f;
  float rateDmg = 0;
  FIELDS(AssassinInvisibleStrike, slashPrefab, vfxSmoke, vfxSmokeShow, countUse, maxCountUse, delayAtkFast,
         teleportRadius, isShootForward, delaySpawnSmoke, delayHideShowAfterSmoke, rateDmg)

  Ref<BaseHeroController> target;
  Vec3 posAttack{0};         // where it comes out,
  Quat lookRot{1, 0, 0, 0};  // and which way it slashes
  float originTimeCharging = 0;
  bool isHiding = false;
};

}  // namespace Varnholt
