#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

/// What a chopping bone forgets between two lives.
struct ChoppingBoneLife {
protected:
  int curCountRevive = 0;
  bool isSweptAway = false;  // its stage has ended
};

/// Falls apart at its first death, lies there as a glowing heap, and gets up again with full health.
class ChoppingBone : public MeleeMonster, ChoppingBoneLife {
public:
  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
            const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) override;
  void CallEndGame() override;
  void Dead(DeathType deathType = DeathType::Normal) override;
  void ResetForReuse() override;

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
};

}  // namespace Varnholt
