/// What can happen to a character: hits, effects, death, and a new life.
#include "engine/physics/collider.h"
#include "engine/random/random.h"
#include "game/battle/numbers/battle_text_spawner.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/combat/movement/character_movement_controller.h"

namespace Varnholt {

constexpr float recoveryTime = 0.5f;  // seconds after a stun, and after roots
constexpr float burnInterval = 1;

// ---- hits

bool BaseCharacterController::CheckTakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker,
                                              bool applyKnockBack, bool deadKnockBack, DamageData damageData) {
  // Only a plain hit with an attacker can be evaded; skills and hits from nobody go straight to
  // TakeDamage.
  if (attacker && !isSkillDmg && CheckEvasion(attacker->GetEvasionIgnore())) {
    OnEvadeSuccess();
    return false;
  }
  TakeDamage(damage, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack, damageData);
  return true;
}

bool BaseCharacterController::CheckEvasion(float evasionIgnore) {
  // An attacker who ignores 0.25 of evasion brings a rate of 0.6 down to 0.45.
  return engineRandom.Chance((1 - evasionIgnore) * GetEvasionRate());
}

float BaseCharacterController::GetEvasionRate() {
  // Joins the two as separate chances, so they don't simply add up: 0.2 from stats and 0.5 from
  // buffs give 1 - 0.8 * 0.5 = 0.6.
  return 1 - (1 - characterStasController->GetEvasionRate()) * (1 - evasionBuff);
}

void BaseCharacterController::OnEvadeSuccess() {
  BattleTextSpawner::SpawnMissTxt(GetDmgTxtSpawnYPosition(), objectDimensionInfo.size);
}

void BaseCharacterController::TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker,
                                         bool applyKnockBack, bool deadKnockBack, DamageData damageData) {
  characterHeath->GetHit(damage, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack, damageData);
  const Node* attackerObject = attacker ? attacker->Transform() : nullptr;
  if (!attackerObject || !attackerObject->Get<BaseCharacterController>()) return;
  characterAttackLogic->targetAttack = attacker;
  ChooseTargetAttack();
}

void BaseCharacterController::OnGetHit(IDamageable* attacker, bool applyKnockBack, float) {
  GetStopHit(attacker, applyKnockBack);
  GeHitByGearEffect(attacker);
}

void BaseCharacterController::AddEventGetHitEffect(const Object* listener, std::function<void(IDamageable*)> call) {
  GeHitByGearEffect.Add(listener, std::move(call));
}

void BaseCharacterController::RecoverHP(float percent) { characterHeath->RecoverHP(percent); }

void BaseCharacterController::ToggleCollider(bool isEnabled) {
  if (col) col->SetEnabled(isEnabled);
}

// ---- effects

void BaseCharacterController::HoldStill() {
  IsStunned = true;
  characterAttackLogic->CancelAtacking();
}

void BaseCharacterController::Stun(float duration, const Ref<const Object>& holder) {
  if (!IsDead()) StartRoutine(IEStun(duration, holder));
}

Routine BaseCharacterController::IEStun(float duration, Ref<const Object> holder) {
  characterVisual->PlayStun(duration, holder);
  HoldStill();
  co_await CharacterVisual::TimeOfStun(duration, holder);
  // Movement is free before the recovery: a full stun of 2 seconds lets go at 2 and calls
  // OnEndStun at 2.5.
  IsStunned = false;
  co_await Seconds(recoveryTime);
  OnEndStun();
}

void BaseCharacterController::Freeze(float duration) {
  if (!IsDead()) StartRoutine(IEFreezze(duration));
}

Routine BaseCharacterController::IEFreezze(float duration) {
  characterVisual->Freeze();
  HoldStill();
  co_await Seconds(duration);
  IsStunned = false;
  characterVisual->UnFreeze();
  OnEndFreeze();
}

void BaseCharacterController::Sprout(float duration) {
  if (IsDead()) return;
  // A stopped routine doesn't reach its own end, so OnEndSprout clears the effect and the handle
  // in its place.
  ieSprount.Stop();
  OnEndSprout();
  ieSprount = StartRoutine(IESprout(duration));
}

Routine BaseCharacterController::IESprout(float duration) {
  characterVisual->PlayStun(duration);
  if (sproutFx) sproutFx->SetActive(true);
  HoldStill();
  co_await Seconds(duration);
  // Unlike a stun, roots hold through the recovery as well: 2 seconds of them keep the character
  // for 2.5.
  co_await Seconds(recoveryTime);
  IsStunned = false;
  OnEndSprout();
}

void BaseCharacterController::OnEndSprout() {
  if (sproutFx) sproutFx->SetActive(false);
  ieSprount = {};
}

void BaseCharacterController::ForceEndSprout() {
  ieSprount.Stop();
  OnEndSprout();
  // Stuns, freezes and roots share this one flag, so clearing it frees the character from all
  // three; EndEffects counts on that.
  IsStunned = false;
}

void BaseCharacterController::Burn(Node* vfx, float duration, float dmgPerSec, IDamageable* attacker) {
  if (IsDead()) return;
  // Burns don't add up: the old one's remaining damage is lost when a new one starts.
  RemoveBurn();
  burnVfx = vfx ? Copy(*vfx, node) : nullptr;
  routineBurn = StartRoutine(IEBurn(duration, dmgPerSec, attacker));
}

Routine BaseCharacterController::IEBurn(float totalTime, float dmgPerSec, Ref<IDamageable> attacker) {
  const Ref<Node> flames = burnVfx;  // a tick can kindle the next burn
  do {
    const float time = std::min(totalTime, burnInterval);
    co_await Seconds(time);
    if (isDead) break;
    totalTime -= time;
    // Goes to health directly, past CheckTakeDamage and TakeDamage, so a tick can't be evaded and
    // doesn't make the character turn on the attacker.
    characterHeath->GetHit(time * dmgPerSec, false, false, attacker.Get(), false, false, {.isDamageOverTime = true});
  } while (totalTime > 0);
  Destroy(flames);
}

void BaseCharacterController::RemoveBurn() {
  Destroy(burnVfx);
  routineBurn.Stop();
}

void BaseCharacterController::SlowDown(Node* vfx, float val, float duration) {
  if (IsDead()) return;
  RemoveSlowDown();
  slowVfx = vfx ? Copy(*vfx, node) : nullptr;
  // The character is its own giver here, which keeps this slowness apart from the paces that
  // others give.
  SetPace(*this, {.walking = val});
  After("RemoveSlowDown", duration);
}

void BaseCharacterController::RemoveSlowDown() {
  Destroy(slowVfx);
  // Without this the timer of an earlier slowness would end a later one: slowed for 3 seconds at 0
  // and again at 2, it would be free at 3 and not at 5.
  CancelCalls("RemoveSlowDown");
  TakeBackPace(*this);
}

void BaseCharacterController::SetPace(const Object& giver, Pace pace) {
  if (IsDead()) return;
  characterStasController->SetPace(giver, pace);
  ShowSlowness();
}

void BaseCharacterController::TakeBackPace(const Object& giver) {
  characterStasController->TakeBackPace(giver);
  ShowSlowness();
}

/// Roots show by themselves.
void BaseCharacterController::ShowSlowness() {
  const float pace = characterStasController->GetSlowVal();
  // A pace of 0.6 shows; 0 does not, nor do 1 and above, as when 0.5 and 2 cancel out.
  characterVisual->SetMaterialFreezedValue(pace > 0 && pace < 1 ? 1 : 0);
}

void BaseCharacterController::RemoveDebuffs() {
  RemoveBurn();
  RemoveSlowDown();
}

/// For when the routines that would have ended them are gone.
void BaseCharacterController::EndEffects() {
  characterStasController->TakeBackAllPaces();
  RemoveDebuffs();
  ForceEndSprout();
  characterVisual->UnFreeze();
  characterVisual->ResetVisual();
}

// ---- death

bool BaseCharacterController::IsDead() const { return isDead || (characterHeath && characterHeath->IsCharacterDie()); }

void BaseCharacterController::Dead(DeathType deathType) {
  // Asks the flag and not IsDead(), which is already true once health is used up and would keep
  // the death from running.
  if (isDead) return;
  CancelCalls();
  StopAllRoutines();
  if (characterHeath) characterHeath->node->SetActive(false);
  ToggleCollider(false);
  characterMovementController->StopMove();
  // Set before the animation and the listeners: HideAfter looks for it, and new effects are
  // refused from here on.
  isDead = true;
  ++deaths;
  PlayDeathAnimation(deathType);
  listeners.onDead(this);
  // Whoever listens hears of one death only and has to add itself again after a revival.
  listeners.onDead.RemoveAll();
  EndEffects();
}

void BaseCharacterController::PlayDeathAnimation(DeathType deathType) {
  HideAfter(characterVisual->PlayDeathAnimation(deathType));
}

Task<> BaseCharacterController::HideAfter(float seconds) {
  const int death = deaths, lifeNumber = LifeNumber();
  co_await Seconds(seconds);
  // After a revival and a second death within the wait, isDead is true again but for another
  // death; the numbers taken at the start keep the first wait from hiding the character too early.
  if (IsAlive() && isDead && deaths == death && LifeNumber() == lifeNumber) HideOnDead();
}

void BaseCharacterController::HideOnDead() { characterVisual->DisableRenderer(); }

void BaseCharacterController::Revival(float percentHealthRevival) {
  characterHeath->node->SetActive(true);
  // IsDead() asks health too, so clearing isDead alone wouldn't bring the character back.
  characterHeath->Revival(percentHealthRevival);
  ToggleCollider(true);
  isDead = false;
  characterVisual->EnableRenderer();
  characterVisual->PlayRevivalAnim();
}

}  // namespace Varnholt
