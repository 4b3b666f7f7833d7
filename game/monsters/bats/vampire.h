#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

class AttackBox;
class VampireGroup;

ENUM(VampireAttackType, DASH, MEELE)

/// A bat. With its swarm it flies, and bites whatever it flies through; afterwards it comes down and hunts by itself.
class Vampire : public MeleeMonster {
public:
  void SetGroup(VampireGroup& group);
  /// Away from the swarm it comes down on the nearest ground.
  void SetAttackType(VampireAttackType type);
  VampireAttackType AttackMode() const { return attackType; }
  /// It flies there, looking ahead.
  void MoveTo(Vec3 slot);
  void StopFlyingToSlot() { isMovingToFormation = false; }
  bool IsPassThroughTarget() const;
  /// A bite upwards. False when it met nobody.
  bool CastAttack();
  void PlayFlyFastAnimation();

  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void NormalAttack() override;
  void OnStart() override;
  void OnFrame() override;

protected:
  bool PlacesItself() const override { return attackType == VampireAttackType::DASH || isMovingToFormation; }

private:
  void FlyToSlot();

  VampireAttackType attackType = VampireAttackType::DASH;
  Ref<AttackBox> attackBox;  // around its body
  Vec3 targetPosition{0};    // its slot
  bool isMovingToFormation = false;
  Ref<VampireGroup> vampireGroup;
  float rangeAttackSpecial = 1.5f;  // nearer to its target it counts as having passed through
  LayerMask targetLayerMask;        // of the bite upwards, which begins at `possAttack`, seen from the bat
  Vec3 possAttack{0};
  FIELDS(Vampire, attackType, attackBox, targetPosition, isMovingToFormation, vampireGroup, rangeAttackSpecial,
         targetLayerMask, possAttack)
};

}  // namespace Varnholt
