/*
 * Runs a hovering monster that throws feathers and at times dives at its target. NormalAttack
 * throws or starts the Dive routine, which winds up, flies down, strikes through CastAttack, rests
 * on the ground after a miss, rises and closes with EndDive. The flags isDiving, hasLanded and
 * isStunningInGround tell OnFrame, CanBeAttacked and LookAt how far the dive has come. The node
 * moves along the ground while SetHeight lifts the listed children, and after death Fall lowers
 * them.
 */
#include "game/monsters/harpies/harpy.h"

#include "engine/base/log.h"
#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "engine/tweens/ease.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/monsters/animation/harpy_instanced_animation_controller.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/skills/aoe_indicator.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

constexpr float markRadius = 1, markLength = 1;
constexpr float thinAsARay = 0.01f;
constexpr float weight = 45;  // metres per second squared, of a dead one that falls

// ---- her life

void Harpy::OnWake() {
  RangedBoneMonster::OnWake();
  for (const Ref<Node>& part : hovering) placesInFlight.push_back(part->LocalPosition());
  currentHeight = hoverHeight;
}

void Harpy::OnStart() {
  RangedBoneMonster::OnStart();
  // Null for another kind of controller, and then AttackSpecial refuses to dive.
  harpyInstancedAnimationController =
      dynamic_cast<HarpyInstancedAnimationController*>(characterVisual->animatorControl.Get());
}

void Harpy::ResetForReuse() {
  RangedBoneMonster::ResetForReuse();
  HarpyLife::operator=({});
}

void Harpy::InitOnSpawn(Vec3 position, Quat rotation) {
  RangedBoneMonster::InitOnSpawn(position, rotation);
  // A reused harpy may have sunk to the ground in her last life.
  SetHeight(hoverHeight);
}

void Harpy::SetHeight(float height) {
  currentHeight = height;
  // The remembered places belong to hoverHeight, so at height 1.5 the parts are where they woke,
  // and at 0 they are 1.5 lower.
  for (size_t i = 0; i < placesInFlight.size(); ++i)
    if (hovering[i]) hovering[i]->SetLocalPosition(placesInFlight[i] + up * (height - hoverHeight));
}

void Harpy::OnFrame() {
  if (isDead) Fall();
  // Throughout a dive the routine decides her place and state, so the base update has to rest.
  if (!isStunningInGround && !isDiving) RangedBoneMonster::OnFrame();
}

bool Harpy::CanBeAttacked(AttackType attackType) const {
  return hasLanded || isStunningInGround || attackType != AttackType::Ground;
}

/// Neither in a dive nor on the ground does a hit turn her.
void Harpy::LookAt(Vec3 targetPosition, bool canForceRotate) {
  if (!isDiving || canForceRotate) RangedBoneMonster::LookAt(targetPosition, canForceRotate);
}

void Harpy::Dead(DeathType deathType) {
  RangedBoneMonster::Dead(deathType);
  // Death may stop the dive in mid-flight, before the routine removes its own mark.
  RemoveIndicator();
}

void Harpy::Fall() {
  if (currentHeight <= 0) return;
  // The speed grows frame by frame; from 1.5 metres she reaches the ground in about a quarter of a
  // second.
  fallSpeed += weight * Time::Frame();
  SetHeight(std::max(currentHeight - fallSpeed * Time::Frame(), 0.0f));
}

// ---- her attacks

void Harpy::NormalAttack() {
  if (!HasTarget() || isStunningInGround) return monsterNormalAttackSkill->ReturnIdleDelay(0);
  // The order matters: the chance is drawn only after enough feathers, and a dive that is refused
  // falls through to another throw. With 3 and 0.5, three feathers come first, and from the fourth
  // attack on about half become dives.
  if (attackCount >= maxCountAttack && engineRandom.Chance(rateAttackSpecial) && AttackSpecial()) return;
  ++attackCount;
  ThrowFeather();
  monsterNormalAttackSkill->ReturnIdleDelay(timeWaitCallEndAttack);
}

void Harpy::ThrowFeather() {
  characterVisual->PlayAttackAnimation();
  ProcessLogicNormalAttack();
  characterAttackLogic->StartAttack();
  isCancelAllActionByMove = false;
}

bool Harpy::AttackSpecial() {
  // A second routine would fight the first over her place and flags.
  if (!HasTarget() || !harpyInstancedAnimationController || isDiving) return false;
  StartRoutine(Dive());
  return true;
}

/// Death ends it where it is. A stun or frost breaks off its wind-up; later she comes down first.
Routine Harpy::Dive() {
  HarpyInstancedAnimationController& driver = *harpyInstancedAnimationController;
  // Reset at the start, so that a dive broken off in its wind-up also has to be earned again.
  attackCount = 0;
  isDiving = true;
  SetIsAttacking(true);
  characterMovementController->SetEnabledController(false);
  // The spot is fixed before the wind-up, which gives the target time to walk out of it.
  possAttack = TargetAttack()->Position();
  LookAt(possAttack, true);
  driver.PlayStartCharge();
  co_await Seconds(timeCharge);
  // EndDive is needed here too, since movement has already been switched off.
  if (IsAttackBrokenOff() || !IsAttacking()) co_return EndDive();

  if (freezeComponent) freezeComponent->canFreeze = false;
  aoeIndicator = AOEIndicatorHelper::InstantiateAOEIndicator(possAttack, Quat(1, 0, 0, 0), AOEIndicatorType::CIRCLE,
                                                             markRadius, markLength, timeCharge);
  // The flight lasts as long as the clip whose length the driver returns.
  co_await Fly(possAttack, 0, driver.PlayAttackFailStartAnim());
  RemoveIndicator();
  co_await Seconds(driver.PlayAttackFailDownAnim());
  // Set before the blow, so that ground attacks can already reach her when it lands.
  hasLanded = true;
  const bool hasHit = CastAttack();
  if (isDead) co_return;  // of damage that was thrown back
  if (!hasHit) co_await LieOnTheGround();
  co_await TakeOff();
  EndDive();
}

Routine Harpy::Fly(Vec3 to, float toHeight, float seconds) {
  const Vec3 from = node->Position();
  const float fromHeight = currentHeight;
  for (float time = 0; time < seconds;) {
    co_await NextFrame();
    time += Time::Frame();
    // Capped at 1, so that the last step ends exactly on the goal however long the frame was. With
    // zero seconds the loop doesn't run and she stays put.
    const float progress = std::min(time / seconds, 1.0f);
    node->SetPosition(Lerp(from, to, Eased(Ease::InOutSine, progress)));
    // Sinking starts slowly: at half the time of a dive she has covered half the ground but only
    // an eighth of the height, from 1.5 to about 1.31.
    SetHeight(Lerp(fromHeight, toHeight, Eased(Ease::InCubic, progress)));
  }
}

bool Harpy::CastAttack() {
  // The ray begins inside whoever stands there.
  const float reach = GetAttackRange();
  // A needle-thin box standing on the spot: with a reach of 2, half its height is 1 and its centre
  // 1 above the ground, so it spans 0 to 2.
  const Vec3 half{thinAsARay, reach / 2, thinAsARay};
  bool hasHit = false;
  for (Collider* body : OverlapBox(possAttack + up * half.y, half, Quat(1, 0, 0, 0), targetLayerMask)) {
    if (!CheckCanAttackCharacter(*body->node)) continue;
    hasHit = true;
    bool isCrit = false;
    const float damage = GetFinalDamage(1, false, isCrit);
    Log("take damage {dmg}");
    body->Get<IDamageable>()->CheckTakeDamage(damage, false, isCrit, this, true, false);
  }
  return hasHit;
}

Routine Harpy::LieOnTheGround() {
  HarpyInstancedAnimationController& driver = *harpyInstancedAnimationController;
  isStunningInGround = driver.isStunInGround = true;
  SetIsAttacking(false);  // whoever attacks doesn't flinch
  driver.PlayAttackFailLoopAnim();
  co_await Seconds(timeStun);
}

Routine Harpy::TakeOff() {
  // A stun she caught on the ground may outlast her rest, and she doesn't rise before it ends.
  co_await Until([this] { return !IsStunned; });
  SetIsAttacking(true);
  const float seconds = harpyInstancedAnimationController->PlayAttackFailEndAnim();
  // The goal is her own position, so only her height changes.
  co_await Fly(node->Position(), hoverHeight, seconds);
  harpyInstancedAnimationController->isStunInGround = false;
}

void Harpy::EndDive() {
  isDiving = hasLanded = isStunningInGround = false;
  isCancelAllActionByMove = false;
  // A dive can end anywhere, so her footing is settled before movement is released.
  StepOntoGround();
  ReleaseMovement();
  ResetNormalAttackCooldown();
  monsterNormalAttackSkill->ReturnIdleAfterSkill();
}

void Harpy::RemoveIndicator() {
  if (aoeIndicator) aoeIndicator->Destroy();
}

}  // namespace Varnholt
