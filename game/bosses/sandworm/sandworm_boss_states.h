/// What the sandworm does instead of chasing and attacking as others do.
#pragma once
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

class SandwormBoss;
class SandwormGobble;

/// It doesn't chase.
class SandwormBossFollowTargetState : public FollowTargetState {
public:
  void Tick() override;

private:
  FIELDS(SandwormBossFollowTargetState)
};

/// Uses what is ready, and goes after a distant target through the ground.
class SandwormBossAttackState : public AttackState {
public:
  void SetMonster(BaseMonster* owner) override;
  void Tick() override;
  void ResetForReuse() override { _isMoving = false; }

private:
  void GiveUp();

  FIELDS(SandwormBossAttackState)

  Ref<SandwormBoss> sandwormBoss;  // none for any other monster
  bool _isMoving = false;          // it could step when it last looked
};

/// It has a hero inside. Enough damage makes it give him back.
class SandwormGobbleState : public BaseMonsterState {
public:
  /// For the next swallow.
  void Prepare(const IDamageable& hero, SandwormGobble& gobble);
  void AddDamage(float damage) { _damageReceived += damage; }

  void Enter() override;
  void Tick() override;
  /// Whatever ends it, the hero comes out.
  void Exit() override;

private:
  void Release();

  float damageTickDelay = 1, devourDuration = 5;            // seconds
  float hpDamagePercent = 0.05f, hpReleasePercent = 0.05f;  // of the hero's health at each tick, and of its own
  FIELDS(SandwormGobbleState, damageTickDelay, devourDuration, hpDamagePercent, hpReleasePercent)

  Ref<SandwormGobble> _gobbleSkill;
  float _damageReceived = 0, _releaseThreshold = 0;
  float _damageToHero = 0, _sumDamageToHero = 0;
  float _timeDevoured = 0, _damageTick = 0;
  bool _isReleasing = false;
};

}  // namespace Varnholt
