#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

class ArrowAttackBox;
class OctopusMimicInstancedAnimationController;
class TreasureInstancedAnimationController;
enum class BattleItemType : int;

/// A treasure chest, until a hero comes near. From then on it fires rings of shots, walks around the squad, and rests,
/// over and over. It stands on a map by itself: nobody can hit it while it hides, so no land may wait for its end.
class OctopusMimic : public MeleeMonster {
public:
  /// It is a chest again, and leaves something. Half of what its name promises: a heal point brings experience.
  void DropItem(BattleItemType itemType, float amount);

  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
            const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) override;
  void ForceFollowCharacter() override {}
  void Attack() override {}
  void GetStopHit(IDamageable*, bool) override {}
  void OnStart() override;
  void OnFrame() override;

protected:
  virtual void SpawnArrow(Vec3 direction);
  bool PlacesItself() const override { return isHiding; }

private:
  void HideInTreasure();
  void ShowAsTreasure(bool isTreasure);
  void DetectPlayers();
  Routine IEShowUp();
  Routine MimicRoutine();
  Routine AttackPerSec();
  Routine MoveToPosition();
  Vec3 GetRandomPosition() const;

  Ref<Node> treasureRenderer, octopusRenderer;
  Ref<TreasureInstancedAnimationController> treasureAnimatorControl;
  Ref<OctopusMimicInstancedAnimationController> octopusAnimatorControl;
  float itemOffsetY = 0;
  Ref<ArrowAttackBox> projectilePrefab;
  int amountProjectile = 8;  // in a ring
  Ref<Node> projectileSpawnPoint;
  int maxCountAttack = 4;  // rings, until it walks
  float maxRangeProjectileMove = 20;
  float cooldownTime = 4;  // seconds that it rests
  float moveRadius = 5;    // around the squad's leader, where it walks
  FIELDS(OctopusMimic, treasureRenderer, octopusRenderer, treasureAnimatorControl, octopusAnimatorControl, itemOffsetY,
         projectilePrefab, amountProjectile, projectileSpawnPoint, maxCountAttack, maxRangeProjectileMove, cooldownTime,
         moveRadius)

  bool isHiding = false;
};

}  // namespace Varnholt
