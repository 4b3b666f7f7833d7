#pragma once
#include "game/monsters/base_monster.h"

namespace Varnholt {

/// What a bomber forgets between two lives.
struct BomberLife {
  bool isChasing = false;    // runs at its target with a burning fuse
  bool isExploring = false;  // is there, and will burst soon
};

/// A suicide bomber: lights its fuse, runs at a hero twice as fast, and bursts some time after it got there, or
/// wherever it is when that fuse has burnt down.
class KaBoooneMonster : public BaseMonster, public BomberLife {
public:
  float explosionRange = 0;

  /// It runs at once, and bursts in half the time once it is there.
  void ForceFollowTargetImmediately();
  void Explore();
  void PlayDancingSummonAnim();

  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void LogicOnAttackFrame() override;
  float GetAttackRange() override;
  void GetStopHit(IDamageable* attacker, bool applyKnockBack) override;
  void Dead(DeathType deathType = DeathType::Normal) override;
  void ResetForReuse() override { BaseMonster::ResetForReuse(), BomberLife::operator=({}); }
  void OnFrame() override;

private:
  void Run();
  void LightLastFuse();
  Routine IEExplore();

  Ref<Node> explosionVfxPrefab;           // made for a range of 5
  Ref<Node> kaboomIndicator;              // on the ground around it, while it lives
  float timeAutoExploreAfterRunning = 3;  // seconds
  float delayExploreWhenReachPlayer = 2;
  float rangeExplore = 0.75f;  // nearer to its target it is there
  FIELDS(KaBoooneMonster, explosionRange, explosionVfxPrefab, kaboomIndicator, timeAutoExploreAfterRunning,
         delayExploreWhenReachPlayer, rangeExplore)
  METHODS(KaBoooneMonster, Explore)
};

}  // namespace Varnholt
