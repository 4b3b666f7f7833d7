#pragma once
#include "engine/tweens/tween.h"
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class SandwormBossAnimationController;

/// A ray that begins where the nearest hero stood, and sweeps to the left.
class SandWormWormRay : public Base4PhaseMonsterSkill {
public:
  void UseSkill() override;
  void OnWake() override;
  void OnLate() override;

private:
  void ChargingPhase() override;
  void CastAttackPhase() override;
  void PutAway() override;
  Routine Sweep();
  SandwormBossAnimationController& Clips() const;

  Ref<Node> _indicator;                       // bears a slash indicator
  Ref<Node> rayAttack;                        // an inactive child
  float timeRotateLeft = 1.5f, rotLeft = 60;  // seconds, degrees
  FIELDS(SandWormWormRay, _indicator, rayAttack, timeRotateLeft, rotLeft)

  Vec3 _targetPos{0};
  Tween turn;
  Quat signRotation{1, 0, 0, 0};
};

}  // namespace Varnholt
