#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

class MonsterChargeSkill;
class MonsterNormalAttackSkill;

/// Charges at whoever stands far away, and no hit stops it then.
class FootManRefactor : public MeleeMonster {
public:
  /// Both its skills are ready at once.
  void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
            const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) override;
  void GetStopHit(IDamageable* attacker, bool applyKnockBack) override;
  void Dead(DeathType deathType = DeathType::Normal) override;
  void OnFrame() override;

private:
  Ref<MonsterChargeSkill> footmanChargeSkill;
  Ref<MonsterNormalAttackSkill> normalAttackSkill;
  FIELDS(FootManRefactor, footmanChargeSkill, normalAttackSkill)
};

}  // namespace Varnholt
