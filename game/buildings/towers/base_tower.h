#pragma once
#include "game/buildings/base_building.h"

namespace Engine {
class Animator;
}

namespace Varnholt {

class TriggerChecker;

/// A building that attacks by itself: it keeps a target, turns to it, and times its shots. Outside a battle it only
/// shows how far it reaches.
class BaseTower : public BaseBuilding {
public:
  LayerMask targetLayerMask;

  /// Of whoever it fights from now on, monsters included.
  void SetTargetLayers(LayerMask layers);
  /// It keeps its target until that dies or is well out of range, or somebody else walks in.
  bool HasTargetInRange();
  BaseCharacterController* Nearest() const;

  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void ApplyBuildingStats(const BuildingConfig& config) override;
  void ShowAttackRange() override;
  void HideAttackRange() override;
  bool IsAttackableObject() const override { return true; }

  void OnStart() override;
  void OnDisable() override { CancelCalls(); }

protected:
  /// The fight is on.
  static bool MayAttack();
  bool FilterListTargets();
  void FindNearestTarget();
  virtual void RemoveTarget(BaseCharacterController& character);
  /// One frame's worth.
  virtual void RotateToTarget();
  /// Until its forward axis points at the target.
  void TurnToTarget(Node& part) const;

  /// On the layer of those it fights for.
  Node* CopyProjectile(Vec3 position, Quat rotation) const;
  bool CanShoot() const { return _currentTime > buildingConfig.attackSpeed; }
  void Shoot();
  /// Lets a frame pass on the timer, and shoots when it has run out.
  bool ShootOld();

  Ref<Node> shooter;  // what turns
  Ref<Animator> animator;
  Ref<Node> _projectileRef;  // none until it has loaded
  std::vector<Ref<BaseCharacterController>> targets;
  Ref<BaseCharacterController> nearest;
  float _currentTime = 0;  // seconds since the last shot

private:
  Task<> LoadProjectile();
  bool FightsMonsters() const;
  void OnAddTarget(Collider& other);
  void OnRemoveTarget(Collider& other);

  AssetId<Node> projectilePrefab;
  float maxRotation = 180;  // degrees a second
  Ref<Node> attackRange;    // a ring with a radius of 1
  Ref<TriggerChecker> attackChecker;
  FIELDS(BaseTower, targetLayerMask, projectilePrefab, shooter, maxRotation, animator, attackRange, attackChecker)
};

}  // namespace Varnholt
