/*
 * Runs a copy of the hero that draws monsters onto itself until it falls. SetDataHp has to follow
 * the spawn: it sets health and owner and starts the taunt, a loop in which FistForceTarget starts
 * Show and Show books FistForceTarget again. Dead reports to the owner and makes the characters
 * nearby choose a new target.
 */
#include "game/heroes/kits/blade_dancer/blade_dance_decoy_clone.h"

#include "engine/physics/physics.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/core/events/event_dispatcher.h"
#include "game/heroes/kits/blade_dancer/blade_dancer_controller.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

constexpr float tauntAfter = 1.5f;  // seconds of its animation

void BladeDanceDecoyClone::OnStart() {
  BaseCharacterController::OnStart();
  EventDispatcher::RegisterListener(EventID::EndGame, this, &BladeDanceDecoyClone::CallEndGame);
}

void BladeDanceDecoyClone::SetDataHp(float hp, BladeDancerController& hero) {
  bladeDancerController = &hero;
  characterHeath->SetData(hp, *this);
  characterVisual->PlayIdleAnimation();
  FistForceTarget();
}

void BladeDanceDecoyClone::GetStopHit(IDamageable* attacker, bool applyKnockBack) {
  BaseCharacterController::GetStopHit(attacker, applyKnockBack);
  if (!isDead) characterVisual->PlayHitAnimation();  // which would take the place of its fall
}

// ---- it draws them

void BladeDanceDecoyClone::FistForceTarget() { StartRoutine(Show()); }

Routine BladeDanceDecoyClone::Show() {
  characterVisual->PlayAttackAnimation();
  co_await Seconds(tauntAfter);
  characterVisual->PlayIdleAnimation();
  for (const Ref<BaseMonster>& monster : Near<BaseMonster>()) monster->ForceAddTarget(this);
  // The pause begins after the taunt, and the next round waits tauntAfter again: with timeTaunt at
  // 5, taunts come at 1.5 s, 8 s and 14.5 s.
  After("FistForceTarget", timeTaunt);
}

template <class Kind>
std::vector<Ref<Kind>> BladeDanceDecoyClone::Near() const {
  std::vector<Ref<Kind>> found;
  for (const Collider* near : OverlapSphere(Position(), rangeActive, layerEnemy))
    if (auto* one = near->Get<Kind>()) found.emplace_back(one);
  return found;
}

void BladeDanceDecoyClone::Dead(DeathType) {
  // The end of the game and the owner's death lead here too, so a second call must not report to
  // the owner again.
  if (isDead) return;
  BaseCharacterController::Dead(DeathType::Normal);
  if (bladeDancerController) bladeDancerController->OnCloneDie();
  for (const Ref<BaseCharacterController>& one : Near<BaseCharacterController>()) one->ChooseTargetAttack();
}

}  // namespace Varnholt
