#pragma once
#include "engine/tweens/tween.h"
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class ArielHeroController;
class ScorchingAttackBox;

/// A ray from her staff that sweeps to the left, then to the right. At the mythic level a ring of them turns around
/// her, and nothing hurts her meanwhile.
class ArielScorchingRaySkill : public BaseHeroSkill {
public:
  void SetData(SkillData& data, BaseHeroController& hero, AttackType atkType = AttackType::All) override;
  void UseSkill() override;
  /// However far it had come.
  void EndCast();

  void OnStart() override;
  void OnDisable() override { PutAway(); }

private:
  ArielHeroController& Ariel() const;
  Routine Cast();
  Routine Sweep();
  Routine SpinRing();
  void Spin(Node& turning, float secondsOfTurn);
  void TurnHero(float degrees, float seconds);
  void PutAway();
  void UpdateAttackBoxRateDmg();
  void ArmRing();

  Ref<ScorchingAttackBox> attackBox;
  // Degrees and seconds of the sweep.
  float timeRotateLeft = 0.75f, rotLeft = 15, rotRight = 45, timeRotateRight = 1.5f, timeStopAnim = 0.35f;
  float damageInterval = 0;
  float rotateMythicTime = 6;
  // In crazy mode she turns with the ray: seconds, degrees a second, and a factor on its damage.
  float timeFreeUse = 0, rotationSpeed = 36, rateFreeUse = 1;
  float customRateDmg = 1;  // of a tick of the ring
  std::vector<Ref<ScorchingAttackBox>> mythicScorchingRays;
  Ref<Node> mythicScorchingRayObject;
  FIELDS(ArielScorchingRaySkill, attackBox, timeRotateLeft, rotLeft, rotRight, timeRotateRight, timeStopAnim,
         damageInterval, rotateMythicTime, timeFreeUse, rotationSpeed, rateFreeUse, customRateDmg, mythicScorchingRays,
         mythicScorchingRayObject)

  float rateWithoutCards = 1;
  bool isProtecting = false;
  bool isCasting = false;
  Tween rotationTweener;
};

}  // namespace Varnholt
