/*
 * Casts a damaging ray as a coroutine that keeps the hero attacking, switches the ray on after a
 * delay and lets a looping or timed tween do the turning. The plain ray turns with the hero; the
 * mythic ring turns with this skill's own node. A new cast, the hero's death and the end event all
 * go through EndCast, which stops the routine wherever it is. isCasting and isProtecting record
 * what has to be undone, so a finished cast and an interrupted one can share PutAway.
 */
#include "game/heroes/kits/ariel/ariel_scorching_ray_skill.h"

#include "game/combat/character/health_component.h"
#include "game/core/events/game_event_manager.h"
#include "game/heroes/kits/ariel/ariel_hero_controller.h"
#include "game/heroes/kits/ariel/scorching_attack_box.h"

namespace Varnholt {

constexpr float beforeSweep = 0.15f, betweenSweeps = 0.1f;  // seconds
constexpr float fullTurn = 360;

ArielHeroController& ArielScorchingRaySkill::Ariel() const {
  return dynamic_cast<ArielHeroController&>(*baseHeroOwner);
}

void ArielScorchingRaySkill::SetData(SkillData& data, BaseHeroController& hero, AttackType atkType) {
  BaseHeroSkill::SetData(data, hero, atkType);
  rateWithoutCards = data.rateDamage;
  // The rate is spread over the active time: 2.4 over 3 seconds with a tick each 0.25 seconds
  // makes 0.2 a tick.
  attackBox->SetData(damageInterval * data.rateDamage / data.timeActiveSkill, &hero, damageInterval);
  attackBox->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  attackBox->node->SetActive(false);
  for (const auto& ray : mythicScorchingRays) {
    ray->SetData(customRateDmg, &hero, damageInterval);
    ray->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  }
}

void ArielScorchingRaySkill::OnStart() {
  baseHeroOwner->characterHeath->onPlayerDie.Add(this, [this](DeathType) { EndCast(); });
  GameEventManager::ListenToEnd(this, [this] { EndCast(); });
}

void ArielScorchingRaySkill::UseSkill() {
  // Ends a cast that is still running, so that two routines never drive the same tween and boxes.
  EndCast();
  BaseHeroSkill::UseSkill();
  StartRoutine(Cast());
}

Routine ArielScorchingRaySkill::Cast() {
  ArielHeroController& ariel = Ariel();
  isCasting = true;
  ariel.SetAnimatorVal(0);
  ariel.PlaySkillAnim(skillData->skillName);
  if (skillData->bonusHpOnUserSkill) ariel.Protect(isProtecting = true);
  UpdateAttackBoxRateDmg();
  ariel.SetIsAttacking(true);
  co_await Seconds(timeEnableAttackCollider);

  if (isUnlockedMythicLevel) {
    co_await SpinRing();
  } else {
    attackBox->node->SetActive(true);
    co_await Seconds(beforeSweep);
    if (isFreeToUse) {
      // Degrees over degrees a second: 360 / 36 is 10 seconds a turn. The tween loops, so
      // timeFreeUse alone decides when PutAway stops it.
      Spin(*ariel.node, fullTurn / rotationSpeed);
      co_await Seconds(timeFreeUse);
    } else {
      co_await Sweep();
    }
  }
  PutAway();
  // Cleared so that a later EndCast doesn't switch off the attacking state of some other attack.
  isCasting = false;
  ariel.EndAttackNew();
  ariel.ResetCooldown();
  if (onSkillDone) onSkillDone();
  ResetCooldown();
}

Routine ArielScorchingRaySkill::Sweep() {
  TurnHero(-rotLeft, timeRotateLeft);
  co_await Seconds(timeRotateLeft);
  co_await Seconds(betweenSweeps);
  // Counted from where the first turn ended: with the defaults, 15 degrees one way and then 45
  // back leave her 30 past her first heading.
  TurnHero(rotRight, timeRotateRight);
  co_await Seconds(timeRotateRight);
  co_await Seconds(timeStopAnim);
}

void ArielScorchingRaySkill::TurnHero(float degrees, float seconds) {
  Node* hero = baseHeroOwner->node;
  rotationTweener = Tween::Rotate(hero, TurnAbout(up, degrees) * hero->Rotation(), seconds);
}

Routine ArielScorchingRaySkill::SpinRing() {
  ArmRing();
  mythicScorchingRayObject->SetActive(true);
  Ariel().Protect(isProtecting = true);
  Spin(*node, rotateMythicTime);
  co_await Seconds(rotateMythicTime);
}

void ArielScorchingRaySkill::Spin(Node& turning, float secondsOfTurn) {
  rotationTweener = Tween::Turn(&turning, up, fullTurn, secondsOfTurn).Loop();
}

// ---- its end

/// Nothing else would let her go: she would stand there for the rest of the battle.
void ArielScorchingRaySkill::EndCast() {
  StopAllRoutines();
  if (std::exchange(isCasting, false)) Ariel().SetIsAttacking(false);
  PutAway();
}

void ArielScorchingRaySkill::PutAway() {
  // OnDisable comes here too, and everything below needs the hero.
  if (!baseHeroOwner) return;
  rotationTweener.Stop();
  // Only the ring turns this node, and the next cast has to start from its rest position.
  node->SetLocalRotation(Quat(1, 0, 0, 0));
  attackBox->node->SetActive(false);
  mythicScorchingRayObject->SetActive(false);
  Ariel().SetAnimatorVal(1);
  if (std::exchange(isProtecting, false)) Ariel().Protect(false);
}

// ---- its damage

void ArielScorchingRaySkill::UpdateAttackBoxRateDmg() {
  const float rate = skillData->rateDamage * (isFreeToUse ? rateFreeUse : 1);
  attackBox->SetRateDmg(rate / skillData->timeActiveSkill * damageInterval);
}

/// What cards have added to the ray counts for the ring too.
void ArielScorchingRaySkill::ArmRing() {
  // Scales by growth since SetData: a rate raised from 2 to 3 makes each ring tick 1.5 times
  // customRateDmg.
  for (const auto& ray : mythicScorchingRays) ray->SetRateDmg(customRateDmg * skillData->rateDamage / rateWithoutCards);
}

}  // namespace Varnholt
