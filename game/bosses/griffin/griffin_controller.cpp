/*
 * Runs the griffin from its sleep in the house through fights on the ground and in the air to its
 * death. Wounds earn flight time in CountFlights, TakeDamage turns that into fly mode and pending
 * flags, and UsePendingSkill spends these once it is free to act. _isInFlyMode means that flight
 * time is left, _isFlying that it has left the ground or is about to, and isDown that it falls or
 * gets up. The movements through the air share the routine in flight.
 */
#include "game/bosses/griffin/griffin_controller.h"

#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/bosses/boss_music.h"
#include "game/bosses/griffin/griffin_animator_controller.h"
#include "game/bosses/griffin/griffin_flight_skills.h"
#include "game/bosses/griffin/griffin_storm_skills.h"
#include "game/buildings/garrisons/griffin_house.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/hero_health_component.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/ground_within_reach.h"
#include "game/monsters/skills/base_monster_attack_logic.h"
#include "game/monsters/skills/monster_skill_manager.h"

namespace Varnholt {

constexpr float clawHeight = 0.5f;
constexpr float deathFall = 0.35f;  // seconds, from the air

GriffinAnimatorController& GriffinController::AnimatorControl() const { return *Get<GriffinAnimatorController>(); }

// ---- coming and going

void GriffinController::OnWake() {
  MeleeMonster::OnWake();
  // SetHeight adds to these places, so they are noted before anything is raised. The indexes match
  // those of airborne.
  for (const Ref<Node>& part : airborne) placesOnGround.push_back(part->LocalPosition());
  dynamic_cast<HeroHealthComponent&>(*characterHeath).onRunOut.Add(this, &GriffinController::OnRunOutOfExtraHp);
}

void GriffinController::OnStart() {
  MeleeMonster::OnStart();
  if (node->GetInParents<GriffinHouse>()) SleepInHouse();
}

void GriffinController::SleepInHouse() {
  isSleeping = true;
  AnimatorControl().SetSleeping(true);
  ToggleCollider(false);
  if (BattleController::instance)
    Init(true, GetBuildingLevel(), nullptr, nullptr, &BattleController::ListHeroesAll(), true, nullptr);
  characterMovementController->SetEnabledController(false);
}

int GriffinController::GetBuildingLevel() const {
  const auto* house = node->GetInParents<GriffinHouse>();
  // A house of level 0 counts as level 1, as does having none.
  return house ? std::max(house->GetBuildingConfig().level, 1) : 1;
}

void GriffinController::ResetForReuse() {
  // Goes first, or the old routine would go on moving the griffin in its next use.
  flight.Stop();
  isRushing = false;
  SetHeight(0);
  MeleeMonster::ResetForReuse();
  GriffinLife::operator=({});
}

void GriffinController::Dead(DeathType deathType) {
  if (isDead) return;
  MeleeMonster::Dead(deathType);
  EndFlyMode();
  HideWarning();
  // Starts Glide directly, because IEFly gives up on a dead griffin.
  flight = StartRoutine(Glide(deathFall, 0, {}));
}

// ---- what it does next

void GriffinController::OnFrame() {
  if (!isDead) CountDown();
  if (_isTargeting && HasTarget()) FollowTarget();
  // A stun ends neither its fall nor its take-off.
  if (!isDead && (isDown || wingsOfFreedomSkill->IsInUse())) return SetIsAttacking(true);
  if (!isDead && !IsBusy() && !IsStunned) {
    // CountDown ends the mode but leaves _isFlying set, so a griffin that was busy or stunned at
    // that moment starts its landing here.
    if (_isFlying && !_isInFlyMode) return OnRunOutOfExtraHp();  // its time was up in the air
    if (UsePendingSkill()) return;
  }
  MeleeMonster::OnFrame();
}

void GriffinController::CountDown() {
  if (!_isInFlyMode) return;
  // Runs down in fly mode alone. It is the wait before the next take-off.
  _landTime -= Time::Frame();
  if ((_flyTime -= Time::Frame()) <= 0) EndFlyMode();
}

bool GriffinController::UsePendingSkill() {
  // Comes before the flags are touched, so a pending skill isn't lost while the griffin can't act.
  if (!CanThink() || !HasTarget() || !(IsInAttackState() || IsInFollowTargetState())) return false;
  BaseGriffinSkill* skill = nullptr;
  // One skill at most for each call, in this order. The take-off leaves the other two flags for
  // later frames.
  if (_isInFlyMode && !_isFlying && _landTime <= 0) {
    _isFlying = true;
    skill = wingsOfFreedomSkill.Get();
  } else if (std::exchange(_isUsingPlasmaField, false)) {
    skill = plasmaFieldSkill.Get();
  } else if (std::exchange(_isUsingThunderstorm, false)) {
    skill = thunderstormSkill.Get();
  }
  if (skill) skill->UseSkill();
  return skill;
}

// ---- its claws

void GriffinController::LogicOnAttackFrame() {
  StrikeWithClaws();
  After("StrikeWithClaws", timeFrameExtraAttack);
}

void GriffinController::StrikeWithClaws() {
  // The second blow comes by a delayed call, so death or a broken-off attack has to be checked
  // anew.
  if (isDead || IsAttackBrokenOff()) return;
  PlayAttackSound();
  const float scale = node->LocalScale().x;
  // At a scale of 2 and a half depth of 1, the middle lies 2 ahead and the box reaches from the
  // griffin itself to 4 ahead. The height isn't scaled.
  const Vec3 center = Position() + node->Forward() * scale * normalAttackHalfExtents.z + up * clawHeight;
  characterAttackLogic->CastNormalAttackAOE(center, scale * normalAttackHalfExtents, node->Rotation(), _normalRateDmg,
                                            true);
}

float GriffinController::AirborneRate() const {
  // A damageExtra of 0.5 gives 1.5. It goes by fly mode, so it also holds on the ground between
  // two flights.
  return _isInFlyMode ? 1 + airAttackSkill->skillData.value().damageExtra : 1;
}

float GriffinController::GetBasicDamage() { return MeleeMonster::GetBasicDamage() * AirborneRate(); }

float GriffinController::GetFinalDamage(float rateDmg, bool isSkillDmg, bool& isCrit, IDamageable* target) {
  return MeleeMonster::GetFinalDamage(rateDmg, isSkillDmg, isCrit, target) * AirborneRate();
}

float GriffinController::GetAttackRange() {
  // In the air, its claws keep their own reach when the normal attack is the skill that is ready.
  if (!_isFlying || monsterSkillManager->GetSkillReady() == monsterNormalAttackSkill)
    return MeleeMonster::GetAttackRange();
  return airAttackSkill->skillData.value().ConvertRangeAttack() + GetBonusATKRange();
}

// ---- its wounds

bool GriffinController::ReelsWhenStunned() const { return !_isFlying && !isDown && MeleeMonster::ReelsWhenStunned(); }

bool GriffinController::CanBeAttacked(AttackType attackType) const {
  return attackType != AttackType::Ground || !_isFlying;
}

void GriffinController::TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker,
                                   bool applyKnockBack, bool deadKnockBack, DamageData damageData) {
  // Goes first, so that the flights are counted from the health left after this hit.
  MeleeMonster::TakeDamage(damage, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack, damageData);
  if (IsDead()) return;
  CountFlights();
  // More time earned during fly mode lengthens it without asking for another plasma field.
  if (!_isInFlyMode && _flyTime > 0) _isInFlyMode = _isUsingPlasmaField = true;
  if (thunderstormSkill->IsDue()) _isUsingThunderstorm = true;
}

void GriffinController::CountFlights() {
  const SkillData& wings = wingsOfFreedomSkill->skillData.value();
  // A rate of zero would keep the loop below from ending once it is wounded.
  if (wings.rateActiveSkill <= 0) return;
  // One hit can pass several marks. At a rate of 0.25, a fall from full health to 0.4 loses 0.6,
  // which is past 0.25 and 0.5 but not 0.75, so two flights are added.
  while (1 - characterHeath->GetCurrentHpPercentage() > float(_flyCount + 1) * wings.rateActiveSkill) {
    ++_flyCount;
    _flyTime += wings.timeActiveSkill;
    _normalRateDmg = 1 + airAttackSkill->skillData.value().damageExtra;
  }
}

// ---- in the air

void GriffinController::SetHeight(float height) {
  currentHeight = height;
  // Measured from the noted places, so that repeated calls don't add up.
  for (size_t i = 0; i < placesOnGround.size(); ++i)
    if (airborne[i]) airborne[i]->SetLocalPosition(placesOnGround[i] + up * height);
}

Routine GriffinController::IEFly(float seconds, float height, std::optional<Vec3> target, float wait,
                                 std::function<void()> onComplete) {
  co_await Seconds(wait);
  // It may have died during the wait.
  if (isDead) co_return;
  co_await Glide(seconds, height, target);
  isRushing = false;
  if (onComplete) onComplete();
}

Routine GriffinController::Glide(float seconds, float height, std::optional<Vec3> target) {
  const Vec3 from = Position();
  const float fromHeight = currentHeight;
  // With zero seconds the loop doesn't run, and neither height nor place changes.
  for (float elapsed = 0; elapsed < seconds;) {
    co_await NextFrame();
    elapsed += Time::Frame();
    // Capped, so that a long last frame doesn't carry it past the end.
    const float progress = std::min(elapsed / seconds, 1.0f);
    SetHeight(Lerp(fromHeight, height, progress));
    if (target) node->SetPosition(Lerp(from, *target, progress));
  }
}

void GriffinController::UseWingsOfFreedom(float extraShieldRate, float takeOffTime, float chargeTime) {
  characterHeath->GetShield(extraShieldRate);
  shieldVfx->SetActive(true);
  AnimatorControl().SetFlying(true);
  AnimatorControl().PlayTakeFlight();
  flight.Stop();
  // The skill is ended by the callback, once the height is reached. Until then OnFrame sees it in
  // use and holds back the usual logic.
  flight =
      StartRoutine(IEFly(takeOffTime, flyHeight, {}, chargeTime, [this] { wingsOfFreedomSkill->ReturnIdleDelay(0); }));
  isPauseSkillCooldown = false;
}

void GriffinController::AirAttack() {
  _isTargeting = true;
  ShowAnew(*warningVfx);
  AnimatorControl().PlayAirAttack();
}

void GriffinController::RushDown(Vec3 destination, float time) {
  HideWarning();
  isRushing = true;
  // Kept for Landing, which needs to know where a broken-off rush began.
  rushedFrom = Position();
  rushesTo = destination;
  flight.Stop();
  flight = StartRoutine(IEFly(time, 0, destination, 0, {}));
}

void GriffinController::Land() {
  flight.Stop();
  if (isRushing) node->SetPosition(rushesTo);  // the last frame may have been long
  isRushing = _isFlying = false;
  SetHeight(0);
  AnimatorControl().SetFlying(false);
  HideWarning();
  ShowAnew(*landingVfx);
  CamShakeManager::ShakeCamera(CamShakePower::STRONG);
}

void GriffinController::LandingAfterAirAttack(float landTime) {
  _landTime = landTime;
  Land();
}

void GriffinController::LeaveHouse() {
  if (const auto* house = node->GetInParents<GriffinHouse>()) node->SetParent(house->node->Parent());
}

void GriffinController::Appear() {
  LeaveHouse();
  isSleeping = false;
  if (auto* music = Get<BossMusic>()) music->SetEnabled(true);
  AnimatorControl().SetSleeping(false);
  AnimatorControl().PlayAppear();
}

void GriffinController::LandingAfterAppear() {
  static const Tag enemy = "Enemy";
  Land();
  // SleepInHouse switched the collider off; it comes back when the griffin is on the ground.
  ToggleCollider(true);
  node->tag = enemy;
  ReleaseMovement();
}

void GriffinController::FollowTarget() {
  warningVfx->SetPosition(TargetAttack()->Position());
  LookAt(TargetAttack()->Position(), true);
}

void GriffinController::HideWarning() {
  _isTargeting = false;
  warningVfx->SetActive(false);
}

// ---- its fall

void GriffinController::EndFlyMode() {
  // _isFlying stays as it is, since the griffin may still be in the air and has to be brought
  // down.
  _isInFlyMode = _isUsingPlasmaField = false;
  _flyTime = 0;
  characterHeath->RemoveShield();
  shieldVfx->SetActive(false);
}

void GriffinController::OnRunOutOfExtraHp() {
  EndFlyMode();
  _landTime = 0;
  _normalRateDmg = 1;
  HideWarning();
  // isDown keeps a fall that is under way from starting over.
  if (_isFlying && !isDead && !isDown) Landing(timeLandingAnim);
}

void GriffinController::Landing(float duration) {
  // In the middle of a rush it may be above a place where it can't stand, so ground is sought from
  // where the rush began. This has to be worked out before isRushing is cleared.
  const Vec3 ground = isRushing ? GroundWithinReach(rushedFrom, Position()) : Position();
  flight.Stop();
  isRushing = false;
  if (skillInUse) skillInUse->BreakOff();
  // Blows that still wait would otherwise land during the fall.
  for (const char* blow : {"LogicOnAttackFrame", "StrikeWithClaws"}) CancelCalls(blow);
  isDown = true;
  SetIsAttacking(true);
  AnimatorControl().SetFlying(false);
  AnimatorControl().PlayLandingAnimation();
  flight = StartRoutine(IEFly(duration, 0, ground, 0, [this] { OnEndLanding(); }));
}

void GriffinController::OnEndLanding() {
  Land();
  // Land has already cleared _isFlying, but isDown holds the usual logic back until it has got up.
  EndAttackDelay(timeLandingEnd, [this] { isDown = false; });
}

}  // namespace Varnholt
