#pragma once
#include "game/monsters/retreating_monster.h"
#include "game/monsters/skills/aoe_indicator.h"

namespace Varnholt {

class KaBooneMegaBombAttack;
class KabooneMegaInstancedAnimationController;

/// What a thrower forgets between two lives.
struct BombVolley {
  bool isThrowingBomb = false;
  int curBomb = 0;           // thrown so far
  int index = 0;             // the hand of the last throw; 0 is the left one
  std::vector<Vec3> points;  // where they land

protected:
  Ref<AOEIndicator> lastCircle;
};

/// Lobs a volley of bombs, hand after hand, each to a ring on the ground, and backs away. It dies with a last bang.
class KaBoooneMonsterMega : public RetreatingMonster, public BombVolley {
public:
  void ThrowBomb();
  void SpawnMegaBomb();

  void NormalAttack() override;
  void LogicOnAttackFrame() override;
  void EndAttackNew() override;
  void Dead(DeathType deathType = DeathType::Normal) override;
  void CallEndGame() override;
  void ResetForReuse() override { RetreatingMonster::ResetForReuse(), BombVolley::operator=({}); }
  void OnWake() override;
  void OnEnable() override;

private:
  void OnThrown();
  void Fall(DeathType deathType);
  void Explore();
  void ShowIndicator();
  void IEExplore();

  float explosionRange = 0;  // of its death
  Ref<Node> explosionVfxPrefab, boneExplosionVfxPrefab;
  float boneExplosionOffsetY = 0.5f;
  float timeDelayExplore = 0.5f;  // from its death to the bang
  int bombAmount = 3;
  float rangeSpawn = 2;  // around the target, where all but the first bomb land
  Ref<KaBooneMegaBombAttack> bomb;
  float explosionRangeBomb = 2;
  Ref<Node> leftBomb, rightBomb;  // the hands
  float timePerTurn = 0.4f;       // from one throw to the next; an attack frame takes less
  Ref<Node> kabomIndicator;       // shown while it lives
  FIELDS(KaBoooneMonsterMega, explosionRange, explosionVfxPrefab, boneExplosionVfxPrefab, boneExplosionOffsetY,
         timeDelayExplore, bombAmount, rangeSpawn, bomb, explosionRangeBomb, leftBomb, rightBomb, timePerTurn,
         kabomIndicator)
  METHODS(KaBoooneMonsterMega, ThrowBomb, IEExplore)

  Ref<KabooneMegaInstancedAnimationController> kabooneMegaInstancedAnimationController;
};

}  // namespace Varnholt
