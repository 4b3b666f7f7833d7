#pragma once
#include "game/monsters/ranged_bone_monster.h"

namespace Varnholt {

class AOEIndicator;
class HarpyInstancedAnimationController;

/// What a harpy forgets between two lives.
struct HarpyLife {
  int attackCount = 0;  // since her last dive
  bool isStunningInGround = false;

protected:
  bool isDiving = false;   // from the wind-up until she hovers again
  bool hasLanded = false;  // until then, hit or miss
  float fallSpeed = 0;
};

/// Hovers out of a sword's reach and throws feathers. After some of them she may dive at the spot where her target
/// stands; when nobody is there any more she lies on the ground for a while. Swords reach her from her landing until
/// she hovers again. Her object always walks on the ground: only her body hovers.
class Harpy : public RangedBoneMonster, public HarpyLife {
public:
  void NormalAttack() override;
  bool CanBeAttacked(AttackType attackType) const override;
  void LookAt(Vec3 targetPosition, bool canForceRotate = false) override;
  /// Begins a dive at her target. False when she can't.
  bool AttackSpecial();
  /// Strikes whoever stands on the very spot of the dive, and tells whether anybody did.
  bool CastAttack();

  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void ResetForReuse() override;
  void Dead(DeathType deathType = DeathType::Normal) override;
  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;

protected:
  static constexpr float hoverHeight = 1.5f;

  /// Of her body above the ground.
  void SetHeight(float height);
  float Height() const { return currentHeight; }
  void ThrowFeather();
  bool PlacesItself() const override { return isDiving && !isStunningInGround; }

  float timeStun = 1.5f;  // seconds that she lies on the ground

private:
  Routine Dive();
  Routine Fly(Vec3 to, float toHeight, float seconds);
  Routine LieOnTheGround();
  Routine TakeOff();
  void EndDive();
  void RemoveIndicator();
  void Fall();

  int maxCountAttack = 3;  // feathers before she may dive
  float rateAttackSpecial = 0.5f;
  LayerMask targetLayerMask{"Player"};
  float timeCharge = 1.5f;          // seconds that a dive announces itself
  std::vector<Ref<Node>> hovering;  // the children that are lifted with her body
  FIELDS(Harpy, maxCountAttack, rateAttackSpecial, targetLayerMask, timeStun, timeCharge, hovering)

  Ref<HarpyInstancedAnimationController> harpyInstancedAnimationController;  // none for one with a state machine
  Vec3 possAttack{0};
  Ref<AOEIndicator> aoeIndicator;
  std::vector<Vec3> placesInFlight;  // of `hovering`
  float currentHeight = 0;
};

}  // namespace Varnholt
