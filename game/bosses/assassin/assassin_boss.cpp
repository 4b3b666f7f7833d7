/*
 * Adds dashing, blinking and a choice of follow-up skill to the assassin. dashingState is set here
 * before the state changes, and doubles as a lock against a second dash.
 */
#include "game/bosses/assassin/assassin_boss.h"

#include "game/bosses/assassin/assassin_boss_animation_controller.h"
#include "game/bosses/assassin/assassin_invisible_strike.h"
#include "game/bosses/assassin/assassin_shuriken_hell.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/states/dash_state.h"

namespace Varnholt {

AssassinBossAnimationController& AssassinBoss::AnimationController() const {
  // Throws std::bad_cast if the visual carries another kind of controller.
  return dynamic_cast<AssassinBossAnimationController&>(*characterVisual->animatorControl);
}

void AssassinBoss::InitState() {
  Assassin::InitState();
  Adopt(dashState);
}

void AssassinBoss::Init() {
  // A reset in the middle of hiding would make the boss visible and targetable too early.
  if (invisibleStrike && invisibleStrike->IsHiding()) return;
  Assassin::Init();
  canBeTargeted = true;
  Steal(false);
  SetMaterialOpacity(1);
  ReleaseMovement();
}

// ---- how it moves

void AssassinBoss::Dash(DashingState how) {
  if (dashingState != DashingState::NONE || !CanThink() || !(IsInAttackState() || IsInFollowTargetState())) return;
  dashingState = how;
  ChangeState(dashState.Get());
}

void AssassinBoss::UseSkillAfterDashAway() {
  // The order is the priority: the first skill found in the chain is used and the search ends.
  for (BaseSimpleMonsterSkill* skill : {static_cast<BaseSimpleMonsterSkill*>(shurikenHell.Get()),
                                        static_cast<BaseSimpleMonsterSkill*>(invisibleStrike.Get())})
    if (monsterSkillManager->CheckIsInSkillChain(skill)) return skill->UseSkill();
}

void AssassinBoss::BlinkToTarget(Vec3 position) {
  // The controller is switched off first, so that it doesn't work against the position set
  // directly.
  characterMovementController->SetEnabledController(false);
  node->SetPosition(position);
}

}  // namespace Varnholt
