/*
 * Decides when the sandworm steps, attacks or lets a hero go. Following leads straight back to
 * attacking, where a distant target is reached by a worm step. For a swallow, SandwormGobble calls
 * Prepare and then enters the gobble state, which gathers damage until it calls the skill's
 * Release.
 */
#include "game/bosses/sandworm/sandworm_boss_states.h"

#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/bosses/sandworm/sandworm_boss.h"
#include "game/bosses/sandworm/sandworm_gobble.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/monsters/skills/monster_skill_manager.h"

namespace Varnholt {

void SandwormBossFollowTargetState::Tick() { monster->ChangeState(monster->attackState.Get()); }

// ---- its attack

void SandwormBossAttackState::SetMonster(BaseMonster* owner) {
  AttackState::SetMonster(owner);
  sandwormBoss = dynamic_cast<SandwormBoss*>(owner);
}

void SandwormBossAttackState::Tick() {
  if (!monster->HasTarget()) monster->ChooseTargetAttack();
  if (!monster->HasTarget()) return GiveUp();
  if (monster->IsAttacking()) return;
  monster->LookAt(monster->TargetAttack()->Position());
  _isMoving = sandwormBoss && sandwormBoss->CanUseWormStep();
  // With the step ready and the target out of range it waits for the cooldown and doesn't attack.
  // Without the step it uses any ready skill, however far the target is.
  if (_isMoving && monster->characterAttackLogic->DistanceToTarget() > monster->GetAttackRange()) {
    if (monster->HasAttackCooldownEnded()) sandwormBoss->UseWormStep();
  } else if (monster->monsterSkillManager->GetSkillReady()) {
    monster->Attack();
  }
}

void SandwormBossAttackState::GiveUp() {
  // _isMoving can only be true if there is a sandworm, so the call below needs no further check.
  const bool steps = std::exchange(_isMoving, false) && !monster->IsBusy() && !monster->IsInCastle();
  if (steps && !BattleController::IsAllHeroDie()) sandwormBoss->UseWormStep();
  monster->ChangeState(monster->idleState.Get());
}

// ---- with a hero inside

void SandwormGobbleState::Prepare(const IDamageable& hero, SandwormGobble& gobble) {
  _gobbleSkill = &gobble;
  _damageToHero = hero.GetPercentOfMaxHP(hpDamagePercent);
  _releaseThreshold = monster->GetPercentOfMaxHP(hpReleasePercent);
}

void SandwormGobbleState::Enter() {
  _damageReceived = _sumDamageToHero = _timeDevoured = _damageTick = 0;
  _isReleasing = false;
}

void SandwormGobbleState::Tick() {
  if (_isReleasing) return;
  _timeDevoured += Time::Frame();
  // Asked before the tick is counted: with the defaults and frames of 0.25 seconds, ticks fall at
  // 1, 2, 3 and 4 seconds, and at 5 the hero is released without another.
  if (_damageReceived >= _releaseThreshold || _timeDevoured >= devourDuration || !_gobbleSkill->HoldsHero())
    return Release();
  if ((_damageTick += Time::Frame()) < damageTickDelay) return;
  _damageTick = 0;
  _sumDamageToHero += _damageToHero;
}

void SandwormGobbleState::Release() {
  _isReleasing = true;
  _gobbleSkill->Release(_sumDamageToHero);
}

void SandwormGobbleState::Exit() {
  // A regular release has set the flag already, so leaving the state then breaks nothing off.
  // Setting it here keeps a second Exit from doing so again.
  if (!std::exchange(_isReleasing, true)) _gobbleSkill->BreakOff();
}

}  // namespace Varnholt
