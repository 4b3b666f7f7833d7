#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

class AttackBox;
class SkeletonKingAnimatorController;

/// What the King forgets between two lives.
struct SkeletonKingLife {
  bool isSleeping = false;    // on his throne, where most of his skills don't cool down
  std::string currentAttack;  // "nm", "hv" or "fhv"
};

/// The Skeleton King's body: two ordinary blows, each with a box of its own, and the poses of his strikes.
class SkeletonKingRefactor : public MeleeMonster, public SkeletonKingLife {
public:
  static constexpr int kingId = 9;
  int bossLevel = 1;

  void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
            const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) override;
  /// Of his throne; 1 without one.
  int GetBuildingLevel() const;
  SkeletonKingAnimatorController& AnimatorControl() const;

  void NormalAttack() override;
  void LogicOnAttackFrame() override;
  void EndAttackNew() override;
  /// In an attack he turns only when forced.
  void LookAt(Vec3 targetPosition, bool canForceRotate = false) override;
  void Dead(DeathType deathType = DeathType::Normal) override;

  void PlayHeavyStrikeAnim();
  void PlayHeavyStrikeEndAnim();
  void HeavyStrikeAttack();
  void FastHeavyStrikeAttack();
  void PlayBattleJumpStart();

  void ResetForReuse() override { MeleeMonster::ResetForReuse(), SkeletonKingLife::operator=({}); }
  void OnWake() override;
  void OnStart() override;

protected:
  bool IsOnThrone() const;

private:
  bool IsSecondBlow() const;
  void ShowTrailVFX();
  void HideAttackBox();

  // On inactive children.
  Ref<AttackBox> attack1Box, attack2Box;
  Ref<Node> atk1TrailVFX, atk2TrailVFX;
  Ref<Node> normalAtkImpactVFX;
  float delayShowTrailVFX = 0.5f;  // seconds into a blow
  FIELDS(SkeletonKingRefactor, bossLevel, attack1Box, attack2Box, atk1TrailVFX, atk2TrailVFX, normalAtkImpactVFX,
         delayShowTrailVFX)
  METHODS(SkeletonKingRefactor, ShowTrailVFX, HideAttackBox)
};

}  // namespace Varnholt
