/*
 * Slams the ground in phases: charging marks the circle, and the cast strikes the heroes within
 * it. Then the skill either ends or, with isJumpAttack, marks a landing place, waits, and jumps
 * there to slam once more. Both ways finish in EndSkill, and targetJumpPosition carries the place
 * from FaceNextPlace to the delayed jump.
 */
#include "game/bosses/dancing_bone/dancing_bone_power_strike.h"

#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/input/keys.h"
#include "engine/physics/physics.h"
#include "game/bosses/dancing_bone/dancing_bone_boss.h"
#include "game/bosses/dancing_bone/dancing_bone_boss_animation_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/movement/jump_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/phases/base_skill_config_new.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void DancingBonePowerStrike::Configure(const Value& params) {
  Base4PhaseMonsterSkill::Configure(params);
  rateDmg = SkillConfigExtensions::RateDmg(params);
  isJumpAttack = SkillConfigExtensions::Bool(params, "isJumpAttack", isJumpAttack);
}

void DancingBonePowerStrike::Configure(const BaseSkillConfig_New& config) {
  Base4PhaseMonsterSkill::Configure(config);
  rateDmg = config.rateDmg;
  TakeChargeTime();
}

void DancingBonePowerStrike::OnFrame() {
  Base4PhaseMonsterSkill::OnFrame();
  if (IsDeveloperRun() && WasKeyPressed(Key::Space) && !monster->IsDead()) JumpToHeroGroup();
}

// ---- the first slam

void DancingBonePowerStrike::Announce(Vec3 place, float time) {
  // aoeIndicator holds a single circle, so the old one has to go before it is replaced.
  RemoveIndicator();
  aoeIndicator =
      AOEIndicatorHelper::InstantiateAOEIndicator(place, Quat(1, 0, 0, 0), AOEIndicatorType::CIRCLE, radius, 1, time);
}

void DancingBonePowerStrike::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  StandFast();
  ShowChargingVFX();
  DancerClipsOf(*monster).PlayPowerStrikeCharge();
  // The time covers the charge and the part of the attack before the blow. The place is the one
  // that Slam measures from.
  Announce(vfx ? vfx->Position() : node->Position(), timeCharging + timeFrameAttack);
}

void DancingBonePowerStrike::EnterSkillPhase() {
  Base4PhaseMonsterSkill::EnterSkillPhase();
  DancerClipsOf(*monster).PlayPowerStrikeAnim();
}

void DancingBonePowerStrike::CastAttackPhase() {
  Slam();
  if (monster->IsDead()) return;  // of damage that was thrown back
  if (isJumpAttack)
    FaceNextPlace();
  else
    EndSkill();
}

void DancingBonePowerStrike::Slam() {
  RemoveIndicator();
  // Without the effect there is no middle to measure from, so nobody is struck, but the caller
  // still goes on to the leap or the end.
  if (!vfx) return LogError(node->name + " has no effect for its slam: give it a `vfx`");
  Show(vfx, true);
  for (Collider* near : OverlapSphere(vfx->Position(), radius, monster->characterAttackLogic->targetLayerMask))
    if (near->Get<BaseHeroController>() && monster->CheckCanAttackCharacter(*near->node)) Strike(*near->node);
  ShakeCamera();
  if (SoundManager::instance) SoundManager::instance->PlayHeavyStrike();
}

void DancingBonePowerStrike::Strike(Node& target) {
  auto& hero = *target.Get<BaseHeroController>();
  bool isCrit = false;
  // This fills in isCrit, so it has to run before the hit is passed on.
  const float damage = monster->GetFinalDamage(rateDmg, true, isCrit, &hero);
  hero.CheckTakeDamage(damage, true, isCrit, monster.Get());
  // The push leads away from the boss, not from the middle of the slam, and is flattened so that a
  // difference in height doesn't tilt it.
  hero.ApplyKnockBack(Normalized(Flat(hero.Position() - node->Position())), knockbackDistance, knockbackTime);
  ShowImpactVFX(hero.Position());
}

// ---- the leap

void DancingBonePowerStrike::FaceNextPlace() {
  const JumpController& legs = *monster->Get<JumpController>();
  // Chosen once: the jump doesn't look for the squad again, so heroes can leave the circle during
  // the delay.
  targetJumpPosition = legs.LandingFor(SquadPosition());
  monster->LookAt(targetJumpPosition, true);
  DancerClipsOf(*monster).PlayStartJumpAnimation();
  // With a delay of 1 second and a flight of 0.5, the circle is given 1.5 seconds.
  Announce(targetJumpPosition, delayJumpAttack + legs.TimeToLand());
  After("JumpToHeroGroup", delayJumpAttack);
}

void DancingBonePowerStrike::JumpToHeroGroup() {
  // The second slam and the end of the skill wait for the landing.
  monster->Jump(targetJumpPosition, true, [this] {
    Slam();
    EndSkill();
  });
}

void DancingBonePowerStrike::EndSkill() {
  monster->ReleaseMovement();
  ReturnIdleAfterSkill();
}

void DancingBonePowerStrike::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  // A leap that still waits must not start once the skill is put away.
  CancelCalls("JumpToHeroGroup");
  // What follows undoes a leap that is broken off midway, which matters just for a living boss
  // whose skill is in use.
  if (!IsInUse() || monster->IsDead()) return;
  monster->Get<JumpController>()->Abandon();
  monster->StepOntoGround();
  monster->isControlByBoss = false;
}

}  // namespace Varnholt
