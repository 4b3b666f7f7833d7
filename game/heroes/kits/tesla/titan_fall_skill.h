#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class TeslaHealthComponent;
class TeslaHero;

/// Tesla lands as a robot, whose own health stands before hers. Its cooldown stands still until she gets out again:
/// when its time is over, or that health used up.
class TitanFallSkill : public BaseHeroSkill {
public:
  void UseSkill() override;
  /// She gets out, and at the mythic level it explodes.
  void OnRunOutOfShield();
  /// She gets out, and nothing more.
  void BreakOff();
  /// Shares: how much more often the other skills are used meanwhile, and how much sooner they are ready.
  void UnlockSignature(float electricFieldRate, float electricFieldCd, float overchargeRate, float overchargeCd,
                       float staticStormRate, float staticStormCd);
  using BaseHeroSkill::UnlockMythic;
  /// The radius is in metres.
  void UnlockMythic(float rateDmg, float stunDuration, float radius);

  void OnStart() override;
  void OnFrame() override;

private:
  TeslaHero& Tesla() const;
  TeslaHealthComponent& HealthComponent() const;
  void RealUseSkill();
  Routine Show();
  void BuffOtherSkills();

  float timeShowRobot = 0, timeEndAnim = 0;  // seconds from its start: until the robot is seen, and until it stands
  Ref<Node> explosionVfxPrefab;
  FIELDS(TitanFallSkill, timeShowRobot, timeEndAnim, explosionVfxPrefab)

  RoutineHandle form;
  struct Buff {
    float rate = 0, cooldown = 0;
  };
  Buff electricFieldBuff, overchargeBuff, staticStormBuff;
  float explodeRadius = 0, explodeRateDmg = 0;
  Ref<AttackData> explodeAttackData;
};

}  // namespace Varnholt
