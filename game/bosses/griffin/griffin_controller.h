#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

class AirAttackSkill;
class GriffinAnimatorController;
class PlasmaFieldSkill;
class ThunderstormSkill;
class WingsOfFreedomSkill;

/// What the griffin forgets between two lives.
struct GriffinLife {
  bool isSleeping = false;  // in its house

protected:
  float _normalRateDmg = 1;           // of its claws
  float _flyTime = 0, _landTime = 0;  // seconds: left to fly, and on the ground before it takes off again
  int _flyCount = 0;                  // how often its wounds have made it fly
  bool _isInFlyMode = false, _isFlying = false;
  bool _isTargeting = false;                                       // its warning follows the target
  bool _isUsingPlasmaField = false, _isUsingThunderstorm = false;  // as soon as it is free
  bool isDown = false;                                             // falling, or lying where it fell
};

/// Strikes twice with its claws. Wounds make it fly for a while behind a shield: it swoops, rests and takes off again.
/// Once the shield breaks it falls, and lies there. Its object always stays on the ground; only its body flies.
class GriffinController : public MeleeMonster, public GriffinLife {
public:
  bool IsInFlyMode() const { return _isInFlyMode; }
  bool IsFlying() const { return _isFlying; }
  void SetIsUsingPlasmaField(bool isDue) { _isUsingPlasmaField = isDue; }
  void SetIsUsingThunderstorm(bool isDue) { _isUsingThunderstorm = isDue; }
  /// Of its house; 1 without one.
  int GetBuildingLevel() const;
  GriffinAnimatorController& AnimatorControl() const;

  // Its way through the air, for its skills.
  /// It wakes.
  void Appear();
  void LeaveHouse();
  void AirAttack();
  void RushDown(Vec3 destination, float time);
  void LandingAfterAppear();
  void LandingAfterAirAttack(float landTime);
  void UseWingsOfFreedom(float extraShieldRate, float takeOffTime, float chargeTime);

  void LogicOnAttackFrame() override;
  float GetBasicDamage() override;
  float GetFinalDamage(float rateDmg, bool isSkillDmg, bool& isCrit, IDamageable* target = nullptr) override;
  float GetAttackRange() override;
  /// Neither in the air nor where it fell.
  bool ReelsWhenStunned() const override;
  /// No sword reaches it in the air.
  bool CanBeAttacked(AttackType attackType) const override;
  void TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                  bool deadKnockBack = false, DamageData damageData = {}) override;
  void Dead(DeathType deathType = DeathType::Normal) override;

  void ResetForReuse() override;
  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;

protected:
  bool PlacesItself() const override { return isSleeping || isRushing; }

private:
  void SleepInHouse();
  void CountDown();
  bool UsePendingSkill();
  void CountFlights();
  float AirborneRate() const;
  void StrikeWithClaws();

  Routine IEFly(float seconds, float height, std::optional<Vec3> target, float wait, std::function<void()> onComplete);
  Routine Glide(float seconds, float height, std::optional<Vec3> target);
  void SetHeight(float height);
  void Land();
  void EndFlyMode();
  void OnRunOutOfExtraHp();
  void Landing(float duration);
  void OnEndLanding();
  void FollowTarget();
  void HideWarning();

  Ref<AirAttackSkill> airAttackSkill;
  Ref<WingsOfFreedomSkill> wingsOfFreedomSkill;
  Ref<PlasmaFieldSkill> plasmaFieldSkill;
  Ref<ThunderstormSkill> thunderstormSkill;
  Ref<Node> landingVfx, warningVfx, shieldVfx;  // inactive children
  std::vector<Ref<Node>> airborne;              // the children that rise with its body
  float timeFrameExtraAttack = 0.3f;            // seconds from the first claw to the second
  float flyHeight = 3;
  float timeLandingAnim = 0.6f;  // seconds of its fall when the shield has broken,
  float timeLandingEnd = 2;      // and then on the ground
  Vec3 normalAttackHalfExtents{1};
  FIELDS(GriffinController, airAttackSkill, wingsOfFreedomSkill, plasmaFieldSkill, thunderstormSkill, landingVfx,
         warningVfx, shieldVfx, airborne, timeFrameExtraAttack, flyHeight, timeLandingAnim, timeLandingEnd,
         normalAttackHalfExtents)
  METHODS(GriffinController, StrikeWithClaws)

  std::vector<Vec3> placesOnGround;  // of `airborne`
  float currentHeight = 0;
  bool isRushing = false;  // across the ground
  Vec3 rushedFrom{0}, rushesTo{0};
  RoutineHandle flight;
};

}  // namespace Varnholt
