#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

/// Falls apart at its first death, lies there as a glowing heap, and gets up again with full health.
class ChoppingBone : public MeleeMonster {
public:
  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
            const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) override;
  void Dead(DeathType deathType = DeathType::Normal) override;

private:
  bool IsStageOver() const;
  void FallApart();
  Routine GetUp();
  void StandUp();
  void Leave();

  int countRevive = 1;   // in each life
  float timeRevive = 3;  // seconds as a heap
  Ref<Node> revivalVFX;  // an inactive child
  FIELDS(ChoppingBone, countRevive, timeRevive, revivalVFX)

  int curCountRevive = 0;  // left in this life
};

}  // namespace Varnholt
