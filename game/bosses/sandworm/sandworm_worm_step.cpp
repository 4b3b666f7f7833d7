/*
 * Moves the sandworm through the ground to the squad and strikes where it comes up. Track lets it
 * sink and follows the squad, EnterSkillPhase freezes the spot and marks it, and CastAttackPhase
 * moves the worm there. ComeUp shows it, strikes, and only then makes it a target again.
 * _isUsingSkill stays set from the start until Surface, which tells PutAway whether an interrupted
 * step has to be undone.
 */
#include "game/bosses/sandworm/sandworm_worm_step.h"

#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/bosses/sandworm/sandworm_boss.h"
#include "game/bosses/sandworm/sandworm_boss_animation_controller.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/monsters/ground_within_reach.h"

namespace Varnholt {

constexpr float timeToSink = 0.67f, timeToRise = 0.77f;  // seconds
constexpr float wakeSpeed = 15;                          // metres a second

SandwormBoss& SandwormWormStep::Boss() const { return dynamic_cast<SandwormBoss&>(*monster); }
SandwormBossAnimationController& SandwormWormStep::Clips() const {
  return *Boss().Get<SandwormBossAnimationController>();
}

void SandwormWormStep::UseSkill() {
  _isUsingSkill = true;
  Base4PhaseMonsterSkill::UseSkill();
}

// ---- down

void SandwormWormStep::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  // Until the tracking has found a place, it would come up where it went down.
  _targetPos = monster->Position();
  tracking = StartRoutine(Track());
}

Routine SandwormWormStep::Track() {
  if (chargingVFX) chargingVFX->SetPosition(monster->Position());
  ShowChargingVFX();
  Clips().PlayWormStepCharge();
  co_await Seconds(timeToSink);
  // Only now, after the 0.67 seconds of sinking, is it out of reach; until then it can still be
  // hit.
  Boss().SetUnderground(true);
  monster->characterVisual->DisableRenderer();
  for (_lockElapsed = 0; _lockElapsed < lockDuration; _lockElapsed += Time::Frame()) {
    _targetPos = GroundWithinReach(monster->Position(), SquadPosition());
    // The wake runs after the target at no more than 15 metres a second, 0.3 in a frame of 0.02
    // seconds, so it can lag behind the place that gets marked.
    if (chargingVFX)
      chargingVFX->SetPosition(MoveToward(chargingVFX->Position(), _targetPos, wakeSpeed * Time::Frame()));
    co_await NextFrame();
  }
}

// ---- and up

void SandwormWormStep::EnterSkillPhase() {
  tracking.Stop();  // with long frames it would leave the mark
  // Clears an earlier mark before its handle is overwritten below.
  RemoveIndicator();
  // The mark lasts until the strike: with a timeFrameAttack of 0.5 seconds that is 0.5 + 0.77 =
  // 1.27.
  aoeIndicator = AOEIndicatorHelper::InstantiateAOEIndicator(_targetPos, Quat(1, 0, 0, 0), AOEIndicatorType::CIRCLE,
                                                             skillData.value().ConvertDamageRadius(), 1,
                                                             timeFrameAttack + timeToRise);
  Base4PhaseMonsterSkill::EnterSkillPhase();
}

void SandwormWormStep::CastAttackPhase() {
  // Moved while its renderer is still off, so nobody sees the jump; ComeUp shows it afterwards.
  monster->node->SetPosition(_targetPos);
  monster->LookAt(SquadPosition(), true);
  StartRoutine(ComeUp());
}

Routine SandwormWormStep::ComeUp() {
  monster->characterVisual->EnableRenderer();
  Clips().PlayWormStepEnd();
  co_await Seconds(timeToRise);
  RemoveIndicator();
  StrikeAll();
  Surface();
  ReturnIdleAfterSkill();
}

// Damage is the worm's own times the skill's rate, so 100 at a rate of 1.5 deals 150. Whoever
// doesn't take the hit isn't pushed either.
void SandwormWormStep::StrikeAll() {
  const SkillData& data = skillData.value();
  const float damage = monster->characterStasController->generalConfig.dmg * data.rateDamage;
  for (Collider* near : OverlapSphere(node->Position(), data.ConvertDamageRadius(), heroesLayer)) {
    auto* unit = near->Get<IDamageable>();
    if (!unit || !unit->CheckTakeDamage(damage, false, false, monster.Get())) continue;
    if (auto* pushed = near->Get<IKnockbackable>())
      pushed->ApplyKnockBack(Normalized(Flat(near->node->Position() - node->Position())), knockbackDistance,
                             knockbackDuration);
  }
}

void SandwormWormStep::Surface() {
  // Cleared here so that a PutAway after the regular end doesn't surface the worm a second time.
  _isUsingSkill = false;
  Boss().SetUnderground(false);
}

void SandwormWormStep::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  // Broken off halfway, the worm may be hidden and without a collider, so both are restored at the
  // place where it is.
  if (!_isUsingSkill) return;
  monster->characterVisual->EnableRenderer();
  Surface();
}

}  // namespace Varnholt
