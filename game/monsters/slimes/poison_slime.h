#pragma once
#include "game/monsters/slimes/base_slime_controller.h"

namespace Varnholt {

class ArrowAttackBox;
class PoisonCloudSkill;
class PoisonSlimeRetaliationSkill;

/// Spits poison, may answer a hit with a burst of it, and leaves a cloud where it dies.
class PoisonSlime : public BaseSlimeController {
public:
  /// On the size of all three.
  float GetSizeMultiplier() const;

  void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
            const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) override;
  void LogicOnAttackFrame() override;
  void OnStart() override;

private:
  void Retaliate(IDamageable* attacker, bool applyKnockBack, float damage);
  void LeaveCloud(IDamageable* self);

  Ref<ArrowAttackBox> projectilePrefab;
  Ref<Node> posSpawnPoison;
  Ref<PoisonSlimeRetaliationSkill> retaliationSkill;
  Ref<PoisonCloudSkill> poisonCloudSkill;
  FIELDS(PoisonSlime, projectilePrefab, posSpawnPoison, retaliationSkill, poisonCloudSkill)
};

}  // namespace Varnholt
