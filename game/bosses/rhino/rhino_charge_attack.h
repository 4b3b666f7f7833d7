#pragma once
#include "game/monsters/animation/rhino_instanced_animation_controller.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

class ContinuousAttackBox;
class IDamageable;

/// A lane shows where it will run. Then it runs down that lane, shoves along whoever it meets, and stands dazed.
class RhinoChargeAttack : public BaseSimpleMonsterSkill {
public:
  /// From its wind-up until it is dazed.
  bool IsCharging() const { return isCharging; }

  void SetData(const SkillData& data) override;
  void UseSkill() override;
  void ResetForReuse() override;
  void OnDisable() override { HideLane(); }

protected:
  void PutAway() override;
  IRhinoAnimation& Clips() const;
  /// For as long as it runs.
  virtual void PlayRun() { Clips().PlayChargeGore(); }
  /// Seconds until it has come to a stop.
  virtual float PlayStop() { return Clips().PlayChargeEnd(); }

private:
  void ShowLane(float windUp);
  void HideLane();
  Routine Charge(float windUp);
  bool IsAfterBuilding() const;
  void ToggleGoring(bool isOn);
  bool RunAhead(float distance);
  bool StepAhead(float distance);
  void Repel(IDamageable& target);
  void OnAttackDone();

  Ref<ContinuousAttackBox> attackBox;  // on an inactive child
  Ref<Node> dashVFX;
  Ref<Node> vfxChargeImpactPrefab;
  Ref<Node> rotatePoint;  // about which the monster wheels before it charges; none is its own place
  Ref<Node> attackShow;   // the lane, 1 m long; a mark below it fills up during the wind-up
  float interval = 0.2f;  // seconds from one hit to the next of whoever is shoved along
  float speedCharge = 10;
  float timeCharging = 1;
  float timeStunAfterCharge = 1;
  FIELDS(RhinoChargeAttack, attackBox, dashVFX, vfxChargeImpactPrefab, rotatePoint, attackShow, interval, speedCharge,
         timeCharging, timeStunAfterCharge)

  Ref<Node> lane;
  bool isCharging = false;
};

}  // namespace Varnholt
