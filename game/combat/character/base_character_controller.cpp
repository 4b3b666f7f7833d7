/*
 * Carries out a character's everyday actions by handing each one to the component beside it:
 * attack logic, movement, stats, visual and health. OnWake finds those parts, so it has to run
 * before the calls that use them; LoadCharacterStats then fills the stats and passes the hit
 * points on to health. An attack goes from NormalAttack through ProcessLogicNormalAttack to
 * LogicOnAttackFrame, both left to subclasses, and EndAttackNew leads back to Idle. The flags in
 * CharacterLife and the attack logic's state decide whether walking or idling may take over.
 */
#include "game/combat/character/base_character_controller.h"

#include "engine/format/number.h"
#include "engine/physics/collider.h"
#include "game/battle/battle_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/gear/sets/gear_sub_effect_manager.h"

namespace Varnholt {

void BaseCharacterController::OnWake() {
  characterMovementController = Get<CharacterMovementController>();
  characterStasController = Get<CharacterStasController>();
  characterAttackLogic = Get<CharacterAttackLogic>();
  characterHeath = node->GetInChildren<HealthComponent>(true);
  if (characterHeath) characterHeath->onPlayerDie.Add(this, &BaseCharacterController::OnPlayerDie);
  col = Get<Collider>();
  characterVisual = Get<CharacterVisual>();
}

void BaseCharacterController::OnStart() {
  if (characterHeath) characterHeath->onPlayerGetHit.Add(this, &BaseCharacterController::OnGetHit);
  if (!sproutFx && GearSubEffectManager::Exists())
    if (const Ref<Node>& common = GearSubEffectManager::Instance()->lunarSproutPrefab) sproutFx = Copy(common, node);
  if (!sproutFx) return;
  sproutFx->SetLocalScale(characterStasController->GetSizeScale());
  // Roots may have taken hold before this ran, when IESprout had no sproutFx to switch on, so the
  // running routine decides.
  sproutFx->SetActive(ieSprount.IsRunning());
}

void BaseCharacterController::LoadCharacterStats(int newLevel, GameLimitBreak, const CharacterStasConfig* newConfig,
                                                 bool isNpc) {
  if (newLevel == 0) LogError("Level is 0, please check character config or level setting");
  level = newLevel;
  characterStasController->LoadCharacterStats(id, level, newConfig, isNpc);
  // Health takes its hit points from generalConfig, so the stats must be loaded by now; the hook
  // below comes last and finds both ready.
  if (characterHeath) characterHeath->SetData(characterStasController->generalConfig.hp, *this);
  OnCharacterStatsLoaded();
}

void BaseCharacterController::ResetForReuse() {
  if (!characterStasController) return;  // it never woke
  EndEffects();
  // Sets the flags and the evasion buff back to their defaults in one go. The count of deaths
  // isn't part of CharacterLife and runs on, so a HideAfter still waiting can tell one death from
  // another.
  CharacterLife::operator=({});
}

// The percent is a fraction: 0.25 of a maxHp of 200 gives 50.
float BaseCharacterController::GetPercentOfMaxHP(float percent) const { return characterHeath->maxHp * percent; }
float BaseCharacterController::GetPercentOfCurrentHP(float percent) const { return characterHeath->hp * percent; }
float BaseCharacterController::GetEvasionIgnore() const { return characterStasController->GetEvasionRateIgnore(); }
float BaseCharacterController::GetBlockIgnore() const { return characterStasController->generalConfig.blockRateIgnore; }

// ---- attacking

void BaseCharacterController::NormalAttack() {
  if (!BattleController::IsGamePlaying()) return;
  ResetCooldown();
  // A hit still scheduled by the previous attack would otherwise land in the middle of this one.
  CancelCalls("LogicOnAttackFrame");
  if (HasTarget()) LookAt(characterAttackLogic->GetTargetAttackPosition());
  characterVisual->PlayAttackAnimation();
  characterAttackLogic->StartAttack();
  isCancelAllActionByMove = false;
  ProcessLogicNormalAttack();
}

// Called at the end of NormalAttack, so a subclass that doesn't override it throws only after the
// animation and StartAttack have run.
void BaseCharacterController::ProcessLogicNormalAttack() { throw std::logic_error(node->name + " has no attack"); }
void BaseCharacterController::LogicOnAttackFrame() { throw std::logic_error(node->name + " has no attack"); }

void BaseCharacterController::EndAttackNew() {
  if (IsDead()) return;
  // Idle does nothing while IsAttacking holds, so the attack has to end first.
  characterAttackLogic->EndAttack();
  Idle();
}

void BaseCharacterController::EndAttackDelay(float delayTime, std::function<void()> onComplete) {
  // Runs as a routine of this character, so the StopAllRoutines in Dead drops it and onComplete
  // never comes.
  StartRoutine(CallAfter(delayTime, std::move(onComplete)));
}

Routine BaseCharacterController::CallAfter(float seconds, std::function<void()> call) {
  co_await Seconds(seconds);
  if (call) call();
}

bool BaseCharacterController::IsAttacking() const { return characterAttackLogic->IsAttacking(); }
void BaseCharacterController::SetIsAttacking(bool isAttacking) { characterAttackLogic->SetIsAttacking(isAttacking); }
// Forwards to InstantAttackReady; ResetAtkCooldown belongs to RefillAtkCooldown below, so the two
// are easy to mix up.
void BaseCharacterController::ResetCooldown() { characterAttackLogic->InstantAttackReady(); }
void BaseCharacterController::RefillAtkCooldown() { characterAttackLogic->ResetAtkCooldown(); }
bool BaseCharacterController::HasAttackCooldownEnded() const { return characterAttackLogic->HasAttackCooldownEnded(); }
bool BaseCharacterController::HasTarget() const { return characterAttackLogic->HasTarget(); }
IDamageable* BaseCharacterController::TargetAttack() const { return characterAttackLogic->targetAttack.Get(); }
float BaseCharacterController::GetAttackRange() { return characterStasController->GetAttackRange(); }
float BaseCharacterController::GetBasicDamage() { return characterStasController->GetBasicDamage(); }

void BaseCharacterController::ChooseTargetAttack(AttackType attackType) {
  if (characterAttackLogic) characterAttackLogic->ChooseTargetAttack(attackType);
}

bool BaseCharacterController::CheckCanAttackCharacter(const Node& other) const {
  return characterAttackLogic->CheckCanAttackCharacter(other);
}

bool BaseCharacterController::CanAttackThis(const IDamageable& other) const {
  // Sides are told apart by node tag, and a target whose Transform is null counts as one that
  // can't be attacked.
  return other.Transform() && other.Transform()->tag != node->tag;
}

float BaseCharacterController::GetFinalDamage(float rateDmg, bool isSkillDmg, bool& isCrit, IDamageable*) {
  return characterStasController->GetFinalDamage(rateDmg, isSkillDmg, isCrit);
}

void BaseCharacterController::CallLastHitEffect(Vec3 position, bool isSkillDmg) {
  characterAttackLogic->CallLastHitEffect(position, isSkillDmg);
}

// ---- moving

bool BaseCharacterController::PlayMoveAnimation(bool isWalking) {
  // Move stays where it is on a false from here, so these conditions bar walking as well as its
  // animation.
  if (IsDead() || IsAttacking() || IsStunned || BattleController::IsGameEnd()) return false;
  isCancelAllActionByMove = true;
  characterVisual->PlayMoveAnim(isWalking);
  return true;
}

void BaseCharacterController::Move(Vec3 targetPos, float speed, bool isWalking, bool usingNavmesh) {
  if (debugSphere && characterAttackLogic->isDebug) {
    debugSphere->SetPosition(targetPos);
    debugSphere->SetActive(true);
  }
  if (!PlayMoveAnimation(isWalking)) return;
  speed *= characterStasController->GetSlowVal();
  if (usingNavmesh)
    characterMovementController->MoveToTarget(targetPos, speed);
  else
    characterMovementController->Move(Flat(targetPos - Position()), speed, true);
}

void BaseCharacterController::ForceMove(Vec3 direction, float speed, bool withRotate) {
  characterMovementController->Move(direction, speed, withRotate);
}

void BaseCharacterController::SetMoveEffectMultiplier(float slowDownSpeed) {
  characterMovementController->effectSpeedMultiplier *= slowDownSpeed;
}

void BaseCharacterController::Idle() {
  // Death isn't checked here; EndAttackNew and IdleWhenDoneSkill do that before they call.
  if (!BattleController::IsGameEnd() && !IsStoppedByHit() && !IsAttacking()) characterVisual->PlayIdleAnimation();
}

void BaseCharacterController::IdleWhenDoneSkill() {
  if (!IsDead()) Idle();
}

void BaseCharacterController::LookAt(Vec3 targetPosition, bool) {
  const Vec3 direction = Normalized(Flat(targetPosition - Position()));
  if (characterAttackLogic && characterAttackLogic->isDebug)
    Log(Format("Look at!!!!!({0:F2}, {1:F2}, {2:F2})", {targetPosition.x, Position().y, targetPosition.z}));
  // A target straight above or below, or at the same spot, leaves no flat direction, and the
  // facing stays as it was.
  if (direction != Vec3(0)) node->SetForward(direction);
}

}  // namespace Varnholt
