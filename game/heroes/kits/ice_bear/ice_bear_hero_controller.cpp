/*
 * Ties the bear's skills, paws and snowflakes together. An attack frame strikes through the attack
 * logic, while the attack box is a separate hit zone that takes effect during ice force, once
 * SetBuffIceForceState has given it the skill's row. Hits he takes are passed to the fighter
 * support and may release snowflakes, and both ways of walking end a charge. Ice force has to be
 * ended before his stats are loaded anew and before he dies, as its bonuses live in shared stats
 * and in the box.
 */
#include "game/heroes/kits/ice_bear/ice_bear_hero_controller.h"

#include "engine/input/keys.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/core/helpers/vn_utils.h"
#include "game/core/sound/sound_manager.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/classes/fighter_support.h"
#include "game/heroes/classes/mage_support.h"
#include "game/heroes/kits/ice_bear/charge_bar.h"
#include "game/heroes/kits/ice_bear/ice_bear_attack_box.h"
#include "game/heroes/kits/ice_bear/ice_bear_attack_logic.h"
#include "game/heroes/kits/ice_bear/ice_bear_snow_flake_attack.h"
#include "game/heroes/kits/ice_bear/ice_burst.h"
#include "game/heroes/kits/ice_bear/ice_force_skill.h"
#include "game/heroes/kits/ice_bear/ice_meteor_skill.h"
#include "game/heroes/kits/ice_bear/ice_missiles.h"
#include "game/heroes/skills/hero_ability_configs.h"

namespace Varnholt {

constexpr float boxTime = 0.1f;          // seconds in which his paws hit
constexpr float snowflakeHeight = 1.5f;  // from which they fly

// The casts are to references, so a slot that holds another kind of skill throws std::bad_cast
// instead of giving null.
IceForceSkill& IceBearHeroController::GetIceForceSkill() const { return dynamic_cast<IceForceSkill&>(*skill1); }
IceBurst& IceBearHeroController::IceBurstSkill() const { return dynamic_cast<IceBurst&>(*skill2); }
IceMeteorSkill& IceBearHeroController::GetIceMeteorSkill() const { return dynamic_cast<IceMeteorSkill&>(*skill3); }
IceMissiles& IceBearHeroController::IceMissilesSkill() const { return dynamic_cast<IceMissiles&>(*ultimateSkill); }

IceBearAttackLogic& IceBearHeroController::GetIceBearAttackLogic() const {
  return dynamic_cast<IceBearAttackLogic&>(*characterAttackLogic);
}

void IceBearHeroController::OnWake() {
  BaseHeroController::OnWake();
  fighterSupport = Get<FighterSupport>();
  mageSupport = Get<MageSupport>();
}

void IceBearHeroController::OnStart() {
  BaseHeroController::OnStart();
  characterHeath->onPlayerGetHit.Add(this, &IceBearHeroController::PassHitOn);
}

void IceBearHeroController::LoadCharacterStats(int newLevel, GameLimitBreak limitBreak,
                                               const CharacterStasConfig* newConfig, bool isNpc) {
  // Must come before the reload: a bonus taken back afterwards would be subtracted from figures
  // that may not contain it.
  if (skill1->isActive) GetIceForceSkill().EndIceForce();
  BaseHeroController::LoadCharacterStats(newLevel, limitBreak, newConfig, isNpc);
  const HeroAttackLogic& logic = *GetHeroAttackLogic();
  // This is the three-argument SetData of AttackBox; it leaves the row of ice force alone.
  attackBox->SetData(1, this, nullptr);
  attackBox->SetImpactVFX(logic.impactVfxPrefab, logic.critImpactVfxPrefab);
}

void IceBearHeroController::OnFrame() {
  if (timeSnowFlake > 0) timeSnowFlake -= Time::Frame();
  if (WasKeyPressed(Key::U)) ultimateSkill->UseSkill();
}

// ---- his paws

void IceBearHeroController::LogicOnAttackFrame() {
  // An attack cancelled by walking deals no blow and makes no sound, but the base class still gets
  // its attack frame. The sound does not depend on whether the blow found anybody.
  if (!isCancelAllActionByMove) {
    characterAttackLogic->CastNormalAttack(1, false);
    if (SoundManager::instance) SoundManager::instance->PlaySwordImpact();
  }
  BaseHeroController::LogicOnAttackFrame();
}

void IceBearHeroController::EndAttackNew() {
  BaseHeroController::EndAttackNew();
  HideAttackBox();
}

void IceBearHeroController::ShowAttackBox() {
  if (IsDead()) return;
  attackBox->node->SetActive(true);
  After("HideAttackBox", boxTime);
}

void IceBearHeroController::HideAttackBox() {
  // Drops the pending call, so an old timer cannot close a new box: shown at 0, hidden at 0.05 and
  // shown again at 0.07, it stays until 0.17 and not 0.1.
  CancelCalls("HideAttackBox");
  attackBox->node->SetActive(false);
}

float IceBearHeroController::GetBasicDamage() {
  // buffOfIceForce is 0 outside ice force. With a dmg of 100 and a buff of 0.2 this gives 120.
  return characterStasController->generalConfig.dmg * (1 + buffOfIceForce);
}

// ---- being hit

void IceBearHeroController::PassHitOn(IDamageable*, bool, float damage) {
  if (fighterSupport) fighterSupport->TakeDamage(damage);
}

void IceBearHeroController::TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker,
                                       bool applyKnockBack, bool deadKnockBack, DamageData damageData) {
  BaseHeroController::TakeDamage(damage, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack, damageData);
  // Tested after the base class has dealt the damage, since this very hit may have killed him.
  // Damage without a living attacker releases no snowflakes.
  if (!IsDead() && attacker && attacker->Transform() && !attacker->IsDead()) CheckSnowflake();
}

void IceBearHeroController::Dead(DeathType deathType) {
  if (isDead) return;
  HideAttackBox();
  if (skill1->isActive) GetIceForceSkill().EndIceForce();
  BaseHeroController::Dead(deathType);
}

// ---- walking

void IceBearHeroController::InterruptCharging() {
  // The bar ignores this until its first level is full, so a charge that has just begun goes on
  // while he walks.
  if (const Ref<ChargeBar>& bar = IceMissilesSkill().chargeBar) bar->Interupt();
}

void IceBearHeroController::MoveForwardInputDirection() {
  InterruptCharging();
  BaseHeroController::MoveForwardInputDirection();
}

void IceBearHeroController::FollowFormation(float returnSpeed, float formationSpeed, bool isFollowFormationPos) {
  InterruptCharging();
  BaseHeroController::FollowFormation(returnSpeed, formationSpeed, isFollowFormationPos);
}

// ---- ice force

void IceBearHeroController::SetBuffIceForceState(float buffAtkDamage, float buffAtkSpeed) {
  // Ends a running buff first, so a second one replaces it: 0.2 followed by 0.3 leaves 0.3 in
  // buffAtkDmgRate, not 0.5.
  EndBuffIceForce();
  isInIceForceState = true;
  buffOfIceForce = buffAtkDamage;
  characterStasController->buffAtkDmgRate += buffAtkDamage;
  // skill1 is the key under which EndBuffIceForce takes the pace back. A buffAtkSpeed of 0.3 gives
  // a factor of 1.3 on striking.
  SetPace(*skill1, {.striking = 1 + buffAtkSpeed});
  // From here on the box has a row and its hits count; without one it ignores whom it touches.
  attackBox->SetData(skill1->skillData);
  attackBox->SetImpactVFX(buffImpactVfxPrefab, buffCritImpactVfxPrefab);
}

/// Takes back what it gave; whatever cards have added meanwhile stays.
void IceBearHeroController::EndBuffIceForce() {
  // The flag is cleared as it is read, so calling this twice, or without a buff, changes nothing.
  if (!std::exchange(isInIceForceState, false)) return;
  characterStasController->buffAtkDmgRate -= std::exchange(buffOfIceForce, 0.0f);
  TakeBackPace(*skill1);
  attackBox->SetData(nullptr);
  attackBox->SetImpactVFX(GetHeroAttackLogic()->impactVfxPrefab, GetHeroAttackLogic()->critImpactVfxPrefab);
}

void IceBearHeroController::SpawnIceBurst(Vec3 position) { IceBurstSkill().SpawnIceBurst(position); }

// ---- snowflakes

void IceBearHeroController::CheckAndUnlockAbilitySkill() {
  BaseHeroController::CheckAndUnlockAbilitySkill();
  const IceBearSnowflakeSkillLevel* row = AbilityRow(iceBearSnowflakeConfig->listIceBearSnowflakeSkill);
  // Without a row for the ability, the snowflakes stay as they were, locked at first.
  if (!row) return;
  isUnlockSnowflake = true;
  rateActiveSnowflake = row->rateActive;
  amountSnowflake = row->amount;
  oaeRangeSnowflake = row->aoeRange;
  aoeStunTimeSnowflake = row->aoeStunTime;
  rangeSpawnSnowflake = row->rangeSpawn;
  speedMoveSnowflake = row->speedMove;
  // The timer starts full, so the first snowflakes come no sooner than one cooldown after the
  // unlocking.
  timeSnowFlake = cooldownSnowflake = row->cooldown;
}

void IceBearHeroController::CheckSnowflake() {
  // The chance is rolled once the cooldown is over. A failed roll does not restart the timer, so
  // the next hit may try again.
  if (isUnlockSnowflake && timeSnowFlake <= 0 && engineRandom.Chance(rateActiveSnowflake)) ThrowSnowflake();
}

void IceBearHeroController::ThrowSnowflake() {
  timeSnowFlake = cooldownSnowflake;
  const Vec3 start = Position() + up * snowflakeHeight;
  for (int i = 0; i < amountSnowflake; ++i) {
    IceBearSnowFlakeAttack* flake = Copy(prefabsSnowflake, start, Quat(1, 0, 0, 0), BaseHeroSkill::EnvironmentRoot());
    flake->SetData(0, this, nullptr);
    // Without the manager the flakes still fly; they just get no impact effect here.
    if (GearSubEffectManager::Exists()) {
      const Ref<Node>& burst = GearSubEffectManager::Instance()->evilSpiritsImpact;
      flake->SetImpactVFX(burst, burst);
    }
    // The place is drawn anew for each flake, so those of one throw spread out although they share
    // a start.
    flake->Init(start, PlaceForSnowflake(), speedMoveSnowflake, oaeRangeSnowflake, aoeStunTimeSnowflake);
  }
}

Vec3 IceBearHeroController::PlaceForSnowflake() const {
  // The draw runs from half the range to the whole, which keeps flakes from aiming too near: a
  // range of 6 gives 3 to 6.
  return GetRandomPointOnNavMesh(engineRandom.Float(rangeSpawnSnowflake / 2, rangeSpawnSnowflake));
}

}  // namespace Varnholt
