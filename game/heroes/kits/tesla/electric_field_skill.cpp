/*
 * Switches on a damaging area for a set time. A cast first ends a field that still runs, then a
 * routine waits, turns the area on, ends the hero's attack and closes the field when its time is
 * up. The routine's handle tells whether a field runs, so EndField does its work once per cast,
 * whoever calls it. At the mythic level a death reported by the area may start a chain of
 * lightning.
 */
#include "game/heroes/kits/tesla/electric_field_skill.h"

#include "engine/random/random.h"
#include "game/combat/attacks/continuous_attack_box.h"
#include "game/core/sound/sound_manager.h"
#include "game/gear/sets/chain_lightning.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr float fieldHumDelay = 1;  // seconds after the cast

void ElectricFieldSkill::OnStart() {
  attackBox->onTargetDead = [this](Vec3 position) { OnTargetDead(position); };
}

void ElectricFieldSkill::SetData(SkillData& data, BaseHeroController& hero, AttackType atkType) {
  BaseHeroSkill::SetData(data, hero, atkType);
  timeOfField = data.timeActiveSkill;
  // Spreads rateDamage over the whole field: 6 over 3 s with an interval of 0.5 gives 1 a tick,
  // six ticks in all. timeOfField must be set first and must not be zero.
  attackBox->SetData(data.damageInterval * data.rateDamage / timeOfField, &hero, data.damageInterval);
  attackBox->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
}

void ElectricFieldSkill::UnlockSignature(float sizeMultiplier) {
  hasUnlockSignature = true;
  attackBox->node->SetLocalScale(attackBox->node->LocalScale() * sizeMultiplier);
}

void ElectricFieldSkill::UnlockMythic(float rate, float newRadius, float newRateDmg, float newReduction,
                                      int newNumTarget) {
  isUnlockedMythicLevel = true;
  rateExplosion = rate;
  radius = newRadius;
  rateDmg = newRateDmg;
  dmgReductionPerUnit = newReduction;
  numTarget = newNumTarget;
}

void ElectricFieldSkill::UseSkill() {
  EndField();
  baseHeroOwner->Idle();
  BaseHeroSkill::UseSkill();
  baseHeroOwner->PlaySkillAnim("Electric Field");
  field = StartRoutine(Show());
  if (SoundManager::instance) SoundManager::instance->PlayElectricFieldCast();
  After("PlaySoundLoop", fieldHumDelay);
}

Routine ElectricFieldSkill::Show() {
  co_await Seconds(timeEnableAttackCollider);
  attackBox->node->SetActive(true);
  GetCharacterAttackLogic().EndAttack();
  co_await Seconds(timeOfField);
  EndField();
}

void ElectricFieldSkill::EndField() {
  // Without this a call with no field running would restart the cooldown.
  if (!field.IsRunning()) return;
  field.Stop();
  // A field that ends before the hum has begun would otherwise start to hum afterwards.
  CancelCalls("PlaySoundLoop");
  attackBox->node->SetActive(false);
  sfx->SetActive(false);
  ResetCooldown();
}

void ElectricFieldSkill::PlaySoundLoop() { sfx->SetActive(true); }

void ElectricFieldSkill::OnTargetDead(Vec3 position) {
  // At 0.25 about a quarter of the deaths pass; at 0 none does.
  if (!isUnlockedMythicLevel || engineRandom.Float(0, 1) >= rateExplosion) return;
  ChainLightning::NextTarget(position, {.radius = radius,
                                        .owner = baseHeroOwner,
                                        .rateDmg = rateDmg,
                                        .dmgReductionPerUnit = dmgReductionPerUnit,
                                        .numTarget = numTarget});
}

}  // namespace Varnholt
