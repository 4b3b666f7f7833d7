/*
 * Declares a slime that extends the base class's steps for spawn, range, hits and death, and
 * leaves the fighting largely to three skills that it refers to.
 */
#pragma once
#include "game/monsters/slimes/base_slime_controller.h"

namespace Varnholt {

class MonsterChargeSkill;
class MonsterNormalAttackSkill;
class SteelSlimeStompSkill;

/// Heavy, and of one piece: it charges, stomps, strikes all around it, and never splits.
class SteelSlime : public BaseSlimeController {
public:
  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void LogicOnAttackFrame() override;
  void GetStopHit(IDamageable* attacker, bool applyKnockBack) override;
  void Dead(DeathType deathType = DeathType::Normal) override;
  void OnFrame() override;

protected:
  void InitAttackRange() override;
  // Ends at once and spawns nothing, so whoever awaits it goes straight on.
  Task<> SpawnSlimesWhenDead() override { co_return; }

private:
  Ref<MonsterChargeSkill> chargeSkill;
  Ref<MonsterNormalAttackSkill> normalAttackSkill;
  Ref<Node> attackVFX;
  // Radius of the sphere struck at the attack frame, used as authored whatever the size.
  float aoeRadius = 1;
  Ref<SteelSlimeStompSkill> tombSkill;
  FIELDS(SteelSlime, chargeSkill, normalAttackSkill, attackVFX, aoeRadius, tombSkill)
};

}  // namespace Varnholt
