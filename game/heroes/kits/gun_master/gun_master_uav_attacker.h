#pragma once
#include "engine/scenes/component.h"
#include "game/combat/character/damageable.h"

namespace Engine {
class Animator;
}

namespace Varnholt {

class ArrowAttackBox;
class GunMasterHeroController;

/// The gun master's drone: it follows him and shoots, and at the end dives at his target and explodes.
class GunMasterUavAttacker : public Component {
public:
  Ref<GunMasterHeroController> owner;

  /// Distances are in metres, rates are shares of his damage; it lives for `time` seconds.
  void SetData(GunMasterHeroController& attacker, float secondsBetweenShots, float speed, float speedFollow, float time,
               float range, float rateDmg, float explosionRange, float rateDmgAoe, float rangeFollow);
  virtual void CastNormalAttack();

  void OnStart() override;
  void OnFrame() override;
  void OnLate() override;

private:
  Routine ShowDmg();
  IDamageable* FindTarget() const;
  void SpawnDmg(float rateDmg, float speed, Vec3 targetPos);
  void AutoDestroy();
  Routine MoveTo(Vec3 targetPos, float speed, void (GunMasterUavAttacker::*onMoveDone)());
  void CauseDmg();
  void ShowImpactVFX(Vec3 position) const;
  bool CheckCanAttackCharacter(Node& other) const;
  bool CanAttackThis(const IDamageable& attacker) const;
  void LookAt(Vec3 place);

  LayerMask targetLayerMask;
  Tag targetTag;
  Ref<ArrowAttackBox> prefab;
  Ref<Node> impactVfxPrefab, explosionVFX;
  Ref<Node> spawnBulletPoint;
  Ref<Animator> animator;
  float timeShoot = 0.2f;  // seconds from its aim to its shot
  FIELDS(GunMasterUavAttacker, targetLayerMask, targetTag, prefab, impactVfxPrefab, explosionVFX, spawnBulletPoint,
         animator, timeShoot)
  METHODS(GunMasterUavAttacker, AutoDestroy)

  float asp = 0, attackCooldown = 0;  // seconds between two shots, and until the next
  float rangeAttack = 0, dmg = 0;
  float rangeAoe = 0, dmgAoe = 0;  // of its end
  float distanceToFollow = 1.5f, moveSpeed = 5, moveSpeedAttack = 5;
  bool canAttack = false;
  bool isAttacking = false;  // a shot is being prepared
  bool islastFace = false;   // it dives
};

}  // namespace Varnholt
