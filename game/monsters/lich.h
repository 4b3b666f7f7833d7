#pragma once
#include "game/monsters/ranged_bone_monster.h"

namespace Varnholt {

class CharacterGroupController;
class LichInstancedAnimationController;

/// A summoner that shoots skulls. He vanishes in a puff, is back beside the squad, and shoots at once.
class Lich : public RangedBoneMonster {
public:
  /// Meanwhile his idle clip waits.
  bool IsPreventInteruptAnim() const { return IsAttacking(); }
  LichInstancedAnimationController& LichAnim() const;

  // What his skills make him do.
  /// One shot, which also ends the skill that it belongs to.
  void NormalSkullBall();
  void SumonBlink();
  void PlaySummonAnim() override;

  void LookAt(Vec3 targetPosition, bool canForceRotate = false) override;
  void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
            const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) override;
  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void ResetForReuse() override;

protected:
  bool isAttackInSummonBlink = false;  // a boss shoots differently after a blink, and clears it then

private:
  Routine IESummonBlink();
  void AttackAfterSummon(Vec3 position);
  Routine IEAttackAfterTeleport();
  Vec3 FindPlaceToAppear();
  Vec3 RandomPos(float min, float max) const;
  /// And a way leads from there to the squad.
  bool IsAgentOnNavMesh(Vec3 position) const;

  Ref<Node> buffVFXPrefab, vfxTele, vfxTeleWindup;      // while he conjures, where he arrives, where he leaves
  float timeSpawn = 0.3f, timeTeleportAfterSummon = 1;  // seconds
  FIELDS(Lich, buffVFXPrefab, vfxTele, vfxTeleWindup, timeSpawn, timeTeleportAfterSummon)

  Ref<CharacterGroupController> characterGroupController;
  float maxRange = 0;
};

}  // namespace Varnholt
