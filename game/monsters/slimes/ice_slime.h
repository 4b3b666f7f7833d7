#pragma once
#include "game/monsters/slimes/base_slime_controller.h"

namespace Varnholt {

class ArrowAttackBox;
class AuraSlowTarget;
class IceSlimeAttack;

/// Shoots icicles, chills who strikes it, and dies in a ring of them.
class IceSlime : public BaseSlimeController {
public:
  ArrowAttackBox* SpawnArrow(Vec3 position, Vec3 direction);

  /// It always follows.
  void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
            const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) override;
  void LogicOnAttackFrame() override;
  void OnStart() override;

protected:
  Task<> SlimeDead() override;

private:
  void CheckActivePassiveEffect(IDamageable* attacker, bool applyKnockBack, float damage);

  Ref<AuraSlowTarget> auraSlowTarget;
  float slowRate = 0.5f;  // factor on the speed of whom the aura touches
  Ref<IceSlimeAttack> iceSlimeAttack;
  Ref<Node> posSpawnArrow, posSpawnArrowDead;
  float freezeTime = 1.5f, freezeRate = 0.5f;
  int amountIceWhenDead = 10;
  float passiveFreezeRate = 0.3f;  // chance of the aura, at each hit
  float projectileMaxDistanceMove = 20;
  FIELDS(IceSlime, auraSlowTarget, slowRate, iceSlimeAttack, posSpawnArrow, posSpawnArrowDead, freezeTime, freezeRate,
         amountIceWhenDead, passiveFreezeRate, projectileMaxDistanceMove)
};

}  // namespace Varnholt
