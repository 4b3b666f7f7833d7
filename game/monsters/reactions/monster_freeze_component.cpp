/*
 * Holds a monster still for a time and then hands it back to its idle state. Freeze starts a
 * timer, and the timer, an outside call or the disabling of the component ends the hold. Movement,
 * visual and tint change together in SetFrozen, so that they can't disagree with isFrozen.
 */
#include "game/monsters/reactions/monster_freeze_component.h"

#include "game/combat/character/character_visual.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

void MonsterFreezeComponent::OnWake() { monster = Get<BaseMonster>(); }

// Unlike Unfreeze, this leaves the attack flag and the state as they are.
void MonsterFreezeComponent::OnDisable() {
  if (isFrozen) SetFrozen(false);  // the timer has ended with the object's activity
  canFreeze = true;
}

void MonsterFreezeComponent::SetFrozen(bool on) {
  isFrozen = on;
  on ? monster->characterMovementController->SetEnabledController(false) : monster->ReleaseMovement();
  CharacterVisual& visual = *monster->characterVisual;
  on ? visual.Freeze() : visual.UnFreeze();
  for (const Ref<Figure>& figure : visual.Renderers())
    if (figure) figure->tint = on ? frozenTint : Color();
}

void MonsterFreezeComponent::Freeze(float duration) {
  if (!IsActive() || monster->isImmortal || !canFreeze || monster->IsDead() || isFrozen) return;
  SetFrozen(true);
  StartRoutine(UnfreezeAfter(duration));
}

Routine MonsterFreezeComponent::UnfreezeAfter(float time) {
  co_await Seconds(time);
  Unfreeze();
}

void MonsterFreezeComponent::Unfreeze() {
  if (!isFrozen) return;
  // An early thaw must end the timer too, or it would cut the next freeze short: thawed after 1 of
  // 3 seconds and frozen again at once, the monster would be free 2 seconds later.
  StopAllRoutines();
  SetFrozen(false);
  monster->SetIsAttacking(false);
  if (!monster->IsDead()) monster->ChangeState(monster->idleState.Get());
}

// The base method returns early when nothing is frozen, but the two calls after it run even then.
void NonInstancingMonsterFreezeComponent::Unfreeze() {
  MonsterFreezeComponent::Unfreeze();
  monster->characterVisual->ResumeAnimator();
  monster->characterVisual->SetMaterialHitValue(0);
}

}  // namespace Varnholt
