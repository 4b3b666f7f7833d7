/*
 * Puts up a damaging ray that stays in place while the hero is freed to fight on. Cast plays the
 * animation, shows the ray, waits out the animation and then the active time, and puts everything
 * away; EndCast can cut this short at any stage. The worth of a tick comes from two defaults kept
 * here, and whatever changes them has to call ArmRays to reach the boxes.
 */
#include "game/heroes/kits/ariel/ariel_xray_skill.h"

#include "game/combat/character/health_component.h"
#include "game/core/events/game_event_manager.h"
#include "game/heroes/kits/ariel/ariel_hero_controller.h"
#include "game/heroes/kits/ariel/scorching_attack_box.h"

namespace Varnholt {

ArielHeroController& ArielXraySkill::Ariel() const { return dynamic_cast<ArielHeroController&>(*baseHeroOwner); }

void ArielXraySkill::SetData(SkillData& data, BaseHeroController& hero, AttackType atkType) {
  BaseHeroSkill::SetData(data, hero, atkType);
  defaultRateDmg = data.rateDamage;
  defaultTimeActiveSkill = data.timeActiveSkill;
  ArmRays();
  attackBox->node->SetActive(false);
}

void ArielXraySkill::ArmRays() {
  std::vector<Ref<XrayAttackBox>> rays = mythicXRays;
  // The plain ray joins a copy of the list, so both kinds get the same tick and the member stays
  // as it was.
  rays.push_back(attackBox);
  for (const auto& ray : rays) {
    // A rate of 4 over 2 seconds with a tick each 0.25 seconds makes 0.5 a tick.
    ray->SetData(defaultRateDmg / defaultTimeActiveSkill * damageInterval, baseHeroOwner.Get(), damageInterval);
    ray->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  }
}

void ArielXraySkill::AddBonusAttack(float bonusRateAttack) {
  BaseHeroSkill::AddBonusAttack(bonusRateAttack);
  // The product is kept, so bonuses compound: 1.2 and then 1.5 make 1.8.
  defaultRateDmg *= bonusRateAttack;
  ArmRays();
}

void ArielXraySkill::UnlockMythic(float additionalCooldown, float customMythicDmgRate) {
  BaseHeroSkill::UnlockMythic(additionalCooldown, customMythicDmgRate);
  // Zero stands for no custom rate; multiplying by it would leave the rays without damage.
  if (customMythicDmgRate != 0) defaultRateDmg *= customMythicDmgRate;
  ArmRays();
}

void ArielXraySkill::OnStart() {
  baseHeroOwner->characterHeath->onPlayerDie.Add(this, [this](DeathType) { EndCast(); });
  GameEventManager::ListenToEnd(this, [this] { EndCast(); });
}

// ---- its cast

void ArielXraySkill::UseSkill() {
  EndCast();
  BaseHeroSkill::UseSkill();
  StartRoutine(Cast());
}

Routine ArielXraySkill::Cast() {
  ArielHeroController& ariel = Ariel();
  ariel.SetAnimatorVal(0);
  const float length = ariel.PlaySkillAnim(skillData->skillName);
  co_await Seconds(timeEnableAttackCollider);

  isActiveXray = true;
  ariel.SetAnimatorVal(1);
  ariel.characterAttackLogic->EndAttack();
  if (skillData->bonusHpOnUserSkill || isUnlockedMythicLevel) Protect(true);
  ShowRays();
  // What is left of the animation: 1.2 seconds with the ray shown at 0.4 leaves 0.8.
  co_await Finish(length - timeEnableAttackCollider);
  ariel.IdleWhenDoneSkill();
  // Plain protection ends with the animation, while the mythic one lasts until PutAway.
  if (!isUnlockedMythicLevel) Protect(false);
  co_await Seconds(skillData->timeActiveSkill);
  PutAway();
  ResetCooldown();
}

void ArielXraySkill::ShowRays() {
  if (isUnlockedMythicLevel) return mythicXRayObject->SetActive(true);
  const IDamageable* target = baseHeroOwner->TargetAttack();
  const Vec3 toTarget = target ? Normalized(target->Position() - baseHeroOwner->Position()) : Vec3(0);
  // Without a target the direction is zero, and the ray points where the hero faces.
  attackBox->SetDirection(toTarget != Vec3(0) ? toTarget : baseHeroOwner->node->Forward());
  attackBox->node->SetActive(true);
}

void ArielXraySkill::Protect(bool on) {
  // Passes on changes only, so PutAway may run again and again without lifting protection twice.
  if (std::exchange(isProtecting, on) != on) Ariel().Protect(on);
}

void ArielXraySkill::EndCast() {
  StopAllRoutines();
  PutAway();
}

void ArielXraySkill::PutAway() {
  if (!baseHeroOwner) return;
  attackBox->node->SetActive(false);
  mythicXRayObject->SetActive(false);
  Protect(false);
  isActiveXray = false;
}

}  // namespace Varnholt
