#include "game/monsters/reactions/hit_response_component.h"

#include "engine/time/clock.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/reactions/monster_knockback_component.h"

namespace Varnholt {

void HitResponseComponent::OnWake() {
  monster = Get<BaseMonster>();
  SetEnabled(false);
}

/// The very hit that it reacts to may send a boss into its rage or a dash.
bool HitResponseComponent::CanReact() const {
  return !monster->IsDead() && !monster->isImmortal && !monster->IsPlaced();
}

void HitResponseComponent::HandleHit(IDamageable* attacker, bool applyKnockback) {
  if (!CanReact() || monster->characterHeath->IsInvulnerable()) return;
  StartHitStop();
  const bool canTurn = !monster->IsFrozen() && !monster->IsInSkill();  // a skill keeps its aim
  if (attacker && attacker->Transform() && canTurn) monster->LookAt(attacker->Position());
  if (!monster->IsAttacking()) monster->characterVisual->PlayHitAnimation();
  if (applyKnockback && monster->CanBePushed())
    monster->knockbackComponent->ApplyKnockBack(-node->Forward(), knockbackDist, stopHitTimeCounter);
  if (monster->HasTarget()) monster->ForceFollowCharacter();
}

void HitResponseComponent::StartHitStop() {
  SetEnabled(true);
  isStopByGetHit = true;
  stopHitTimeCounter = timeStopHitConfig->Value();
}

void HitResponseComponent::OnFrame() {
  if (isStopByGetHit && (stopHitTimeCounter -= Time::Frame()) > 0) return;
  SetEnabled(false);
  ResumeAfterHitStop();
}

void HitResponseComponent::ResumeAfterHitStop() {
  if (!CanReact()) return;
  // A blow under way still lands, and a stun goes on: both stay in sight.
  if (monster->IsStunned)
    monster->characterVisual->PlayStunAnimation();
  else if (!monster->IsAttacking())
    monster->characterVisual->PlayIdleAnimation();
}

}  // namespace Varnholt
