/*
 * Throws volleys of bombs and leaves life with an explosion. NormalAttack chooses the landing
 * points and calls ThrowBomb, which calls itself again by timer; each attack frame spawns one
 * bomb, and OnThrown ends the volley after the last. curBomb counts the throws, index is the hand,
 * and isThrowingBomb holds off a new volley and the base's end of attack meanwhile. Dead starts a
 * countdown through Explore, and IEExplore then does the actual dying through Fall.
 */
#include "game/monsters/kaboones/kabooone_monster_mega.h"

#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/animation/kaboone_mega_instanced_animation_controller.h"
#include "game/monsters/kaboones/blast.h"
#include "game/monsters/kaboones/kaboone_mega_bomb_attack.h"
#include "game/monsters/reactions/monster_freeze_component.h"

namespace Varnholt {

constexpr float restAfterVolley = 0.2f;                        // seconds
constexpr float aboveHand = 0.5f, circleAboveGround = 0.015f;  // metres
constexpr float burstByRange = 0.25f;

void KaBoooneMonsterMega::OnWake() {
  RetreatingMonster::OnWake();
  kabooneMegaInstancedAnimationController = Get<KabooneMegaInstancedAnimationController>();
}

void KaBoooneMonsterMega::OnEnable() {
  // A reused one was hidden at its last bang.
  characterVisual->EnableRenderer();
  if (kabomIndicator) kabomIndicator->SetActive(true);
}

// ---- the volley

void KaBoooneMonsterMega::NormalAttack() {
  if (isThrowingBomb) return;  // the end of that volley frees it
  if (!HasTarget() || !BattleController::IsGamePlaying()) return SetIsAttacking(false);
  isThrowingBomb = true;
  characterAttackLogic->StartAttack();
  // ThrowBomb swaps hands before it throws, so drawing 0 makes the right hand begin.
  index = engineRandom.Below(2);
  curBomb = 0;
  const Vec3 target = characterAttackLogic->GetTargetAttackPosition();
  // The first bomb goes to the target itself; with three bombs, two more points are drawn around
  // it.
  points = {target};
  while (int(points.size()) < bombAmount) {
    const Vec2 aside = engineRandom.InDisc() * rangeSpawn;
    points.push_back(target + Vec3(aside.x, 0, aside.y));
  }
  ThrowBomb();
  isCancelAllActionByMove = false;
}

void KaBoooneMonsterMega::ThrowBomb() {
  // This ends the chain of timed calls: with 3 bombs and 0.4 seconds, throws come at 0, 0.4 and
  // 0.8, and the call at 1.2 does nothing.
  if (IsDead() || curBomb >= bombAmount) return;
  if (IsAttackBrokenOff()) {
    // Marks the volley as used up, so that a late call throws nothing, and frees NormalAttack for
    // the next.
    curBomb = bombAmount, isThrowingBomb = false;
    return;
  }
  ProcessLogicNormalAttack();
  ++curBomb;
  index = 1 - index;
  kabooneMegaInstancedAnimationController->Attack(index, [this] { OnThrown(); });
  After("ThrowBomb", timePerTurn);
}

void KaBoooneMonsterMega::OnThrown() {
  // Each throw calls back, but only the last may end the attack.
  if (curBomb < bombAmount) return;
  isThrowingBomb = false;
  EndAttackDelay(restAfterVolley, nullptr);
}

void KaBoooneMonsterMega::LogicOnAttackFrame() {
  if (IsAttackBrokenOff()) return;
  PlayAttackSound();
  SpawnMegaBomb();
}

void KaBoooneMonsterMega::SpawnMegaBomb() {
  // curBomb already includes this throw, hence the minus one: the first bomb takes points[0], the
  // target. The attack frame therefore has to come before the next ThrowBomb raises the count.
  const Vec3 start = (index == 0 ? leftBomb : rightBomb)->Position() + up * aboveHand, target = points.at(curBomb - 1);
  KaBooneMegaBombAttack* thrown = Copy(bomb, start, Quat(1, 0, 0, 0));
  thrown->SetData(1, this, nullptr);
  const float speed = characterStasController->generalConfig.attackProjectileSpeed;
  // The ring on the ground gets the flight time as its duration, so it lasts until the bomb lands.
  const float flight = thrown->Init(start, target, speed, explosionRangeBomb);
  AOEIndicatorHelper::InstantiateAOEIndicator(target + up * circleAboveGround, Quat(1, 0, 0, 0),
                                              AOEIndicatorType::CIRCLE, explosionRangeBomb, explosionRangeBomb, flight);
}

void KaBoooneMonsterMega::EndAttackNew() {
  // Otherwise the attack could end after the first of several bombs.
  if (!isThrowingBomb) RetreatingMonster::EndAttackNew();
}

// ---- its death

void KaBoooneMonsterMega::CallEndGame() {
  RetreatingMonster::CallEndGame();
  Dead();  // also one that is about to burst
}

void KaBoooneMonsterMega::Dead(DeathType deathType) {
  if (isDead) return;
  // One that is swept away skips the bang, and its circle goes with it.
  if (!isSweptAway) return Explore();
  if (lastCircle) lastCircle->Destroy();
  Fall(deathType);
}

void KaBoooneMonsterMega::Fall(DeathType deathType) {
  if (kabomIndicator) kabomIndicator->SetActive(false);
  RetreatingMonster::Dead(deathType);
}

/// What death does to everybody comes with the bang. Until then it only can't be hit any more.
void KaBoooneMonsterMega::Explore() {
  if (freezeComponent) freezeComponent->Unfreeze();
  kabooneMegaInstancedAnimationController->PlayAnimDeadCharge();
  ShowIndicator();
  After("IEExplore", timeDelayExplore);
}

void KaBoooneMonsterMega::ShowIndicator() {
  lastCircle = AOEIndicatorHelper::InstantiateAOEIndicator(*node, AOEIndicatorType::CIRCLE, explosionRange,
                                                           explosionRange, timeDelayExplore);
  if (lastCircle) lastCircle->node->SetParent(node);  // the last blow may push it
}

void KaBoooneMonsterMega::IEExplore() {
  // Calls Fall directly, because Dead would begin another countdown.
  Fall(DeathType::Normal);
  HideOnDead();
  // After the end of the game nobody is hurt, though the shake and the effects still come.
  if (!BattleController::IsNewEndGame()) BlastAround(*this, explosionRange);
  CamShakeManager::ShakeCamera(CamShakePower::LIGHT);
  // A range of 4 gives the effect its own size, a scale of 1.
  if (Node* burst = VFXPoolManager::SpawnVFXSafe(explosionVfxPrefab, Position()))
    burst->SetLocalScale(explosionRange * burstByRange);
  VFXPoolManager::SpawnVFXSafe(boneExplosionVfxPrefab, Position() + up * boneExplosionOffsetY);
}

}  // namespace Varnholt
