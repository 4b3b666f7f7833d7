/*
 * Fires a volley of shells at the boss's target. UseSkill works out one flight time and starts
 * Volley, which aims, lays a mark, waits and has Fire send a shell to the marked place. While
 * _isShooting is set, the cooldown rests and the boss keeps turning to its target; Volley clears
 * it at the end, PutAway when broken off.
 */
#include "game/bosses/kabone/ka_bone_explosive_attack.h"

#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/bosses/kabone/ka_bone_boss.h"
#include "game/bosses/kabone/kabone_cannon_ball.h"
#include "game/bosses/kabone/kaboom_boss_animator_controller.h"
#include "game/buildings/towers/artillery_heavy_mortar_config.h"
#include "game/monsters/skills/vfx_indicators.h"

namespace Varnholt {

// One entry is drawn evenly: one shell in three cases of six, two in two, three in one.
constexpr int shotsByChance[] = {1, 1, 1, 2, 2, 3};
constexpr float shortestFlight = 0.1f;  // seconds

KaBoneBoss& KaBoneExplosiveAttack::Boss() const { return static_cast<KaBoneBoss&>(*monster); }

/// It reloads also while the boss uses its bombs.
bool KaBoneExplosiveAttack::CoolsDown() const {
  return !_isShooting && BattleController::IsGamePlaying() && !BattleController::IsNewEndGame();
}

void KaBoneExplosiveAttack::OnFrame() {
  BaseSimpleMonsterSkill::OnFrame();
  if (_isShooting && BattleController::IsGamePlaying()) FaceTarget();
}

void KaBoneExplosiveAttack::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  if (!monster->HasTarget()) return ReturnIdleAfterSkill();
  StartRoutine(Volley(FlightTime(Flat(monster->TargetAttack()->Position() - node->Position()))));
}

/// Along the line from the muzzle to twice the height at which the shell is on top of its arc.
float KaBoneExplosiveAttack::FlightTime(Vec3 direction) const {
  // The clamp keeps the root from going negative. With top 5 and muzzle 3, rise is 2 * (2 + 4) =
  // 12; a target 9 away then makes a line of 15, which takes 7.5 s at speed 2.
  const float top = artilleryConfig->maxHeight, muzzle = std::clamp(cannon.at(attackIndex)->Position().y, 0.0f, top);
  const float rise = 2 * (top - muzzle + std::sqrt(top * top - muzzle * muzzle));
  return std::max(std::hypot(glm::length(direction), rise) / speed, shortestFlight);
}

Routine KaBoneExplosiveAttack::Volley(float flightTime) {
  const int shots = shotsByChance[engineRandom.Below(int(std::size(shotsByChance)))];
  _isShooting = true;
  FaceTarget();
  // The target is looked up again for each shot, as it may be gone after the waits; the volley
  // then ends early.
  for (int shot = 0; shot < shots && monster->HasTarget(); ++shot) {
    const Vec3 target = monster->TargetAttack()->Position();
    TakeAim(shot, shots == 1);
    mark = Copy(mortalAOEIndicatorPrefab, target, Quat(1, 0, 0, 0));
    mark->node->SetLocalScale(radius);
    co_await Seconds(timeAtkFrame);
    Fire(target, flightTime);
    if (shots > 1) co_await Seconds(delayBetweenAttack);
  }
  _isShooting = false;
  ReturnIdleAfterSkill();
}

void KaBoneExplosiveAttack::TakeAim(int shot, bool isOnlyOne) {
  KaboomBossAnimatorController& animator = Boss().GetKaboomBossAnimatorController();
  if (isOnlyOne)
    animator.PlayAttackAnimation();
  else
    animator.PlayAttackAnimationIndex(shot);
  attackIndex = animator.IndexAttackAnim();
}

void KaBoneExplosiveAttack::Fire(Vec3 target, float flightTime) {
  bool isCrit = false;
  const float damage = monster->GetFinalDamage(rateDmg, true, isCrit);
  KaboneCannonBall* shell = Copy(_projectileRef, cannon.at(attackIndex)->Position(), Quat(1, 0, 0, 0));
  shell->Init(*monster, monster->node->Forward(), target, flightTime, {radius, damage}, artilleryConfig->destroyTime);
  // Letting go of the mark here keeps PutAway from destroying it while its shell is in the air.
  std::exchange(mark, nullptr)->ShowRedGrow(flightTime);
}

void KaBoneExplosiveAttack::PutAway() {
  _isShooting = false;
  if (mark) Destroy(mark->node);
}

}  // namespace Varnholt
