/*
 * Runs the king's two forms, his volley and his end. In normal form an attack frame starts a
 * coroutine that shoots at the heroes in turn for as long as CanShoot holds. ChangeToLiquidForm
 * makes him immortal until a timer calls ChangeToNormalForm; both switch through ChangeState,
 * whose delayed calls then hand him to the matching monster state. At death he waits, hurts the
 * heroes around him and splits.
 */
#include "game/monsters/slimes/slime_king.h"

#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/input/keys.h"
#include "engine/particles/trail.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/attacks/physics_helper.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/slimes/slime_animator_controller.h"
#include "game/monsters/slimes/slime_king_skills.h"
#include "game/monsters/states/boss_states.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

constexpr int heirsOfKing = 4;

void SlimeKing::OnWake() {
  BaseSlimeController::OnWake();
  size = SlimeSize::KING;
  NUM_SLIME_SPAWN_WHEN_DEAD = heirsOfKing;
}

void SlimeKing::OnFrame() {
  if (!(IsDeveloperRun() && WasKeyPressed(Key::O))) BaseSlimeController::OnFrame();
}

SlimeAnimatorController& SlimeKing::SlimeAnimator() const { return *Get<SlimeAnimatorController>(); }

BaseSimpleMonsterSkill* SlimeKingSkillManager::GetSkillReady() const {
  // While he is liquid no skill is offered, so none can begin before he has his normal form back.
  return slimeKing->SlimeState() == SlimeKing::KingState::LIQUID ? nullptr : MonsterSkillManager::GetSkillReady();
}

// ---- his shots

/// It lasts until he has shot at everybody: he neither walks nor begins a skill meanwhile.
void SlimeKing::NormalAttack() {
  // A volley left over from the last attack would go on shooting beside the new one.
  volley.Stop();
  const float shots = float(std::max(BattleController::ListHeroesAll().size(), size_t(1)));
  // Each hero costs one wind-up and one pause: 3 heroes at 0.5 and 0.3 seconds make 2.4. With
  // nobody listed it still counts one shot, so the wait doesn't drop to zero.
  timeWaitCallEndAttack = shots * (characterAttackLogic->timeAttackFrame + delayBetweenAttack);
  BaseSlimeController::NormalAttack();
}

void SlimeKing::LogicOnAttackFrame() {
  if (CanShoot() && HasTarget()) volley = StartRoutine(AttackHeroesCoroutine());
}

bool SlimeKing::CanShoot() const { return slimeState == KingState::NORMAl && IsAttacking() && !IsAttackBrokenOff(); }

Routine SlimeKing::AttackHeroesCoroutine() {
  // Held by value, because the list may change during the waits below while the index runs on.
  const Heroes heroes = BattleController::ListHeroesAll();
  for (size_t i = 0; i < heroes.size() && CanShoot(); ++i) {
    // An empty entry gets no shot but still takes up its turn, which keeps the volley as long as
    // NormalAttack reckoned.
    if (heroes[i]) {
      LookAt(heroes[i]->Position());  // the shot leaves his mouth, which has to lie on its way
      SpawnArrow(Normalized(heroes[i]->Position() - Position()));
    }
    co_await Seconds(delayBetweenAttack);
    // Asked again after the pause, in which he may have melted or been broken off. The animation
    // below belongs to the next shot, so after the last one it must not start.
    if (i + 1 == heroes.size() || !CanShoot()) break;
    characterVisual->PlayAttackAnimation();
    co_await Seconds(characterAttackLogic->timeAttackFrame);
  }
}

ArrowAttackBox* SlimeKing::SpawnArrow(Vec3 direction) {
  if (!PrefabPoolSpawner::instance) return nullptr;
  VFXPoolManager::SpawnVFXSafe(muzzleVfx, posSpawnArrow->Position());
  PlayAttackSound();
  ArrowAttackBox* shot =
      PrefabPoolSpawner::instance->Spawn(projectilePrefab, posSpawnArrow->Position(), LookRotation(Flat(direction)));
  shot->SetData(1, this, nullptr);
  shot->SetMove(characterStasController->generalConfig.attackProjectileSpeed);
  // A shot from the pool has just jumped here from where it last was, and its trail would draw a
  // streak across that gap.
  for (Trail* trail : shot->node->GetAllInChildren<Trail>()) trail->Clear();
  return shot;
}

// ---- his two forms

void SlimeKing::ChangeState(KingState form) {
  // The exchange stores the new form and returns the old one, so asking for the form that he
  // already has changes nothing and leaves its timers running.
  if (std::exchange(slimeState, form) == form) return;
  // Either call may still be waiting from the form before. After a quick change back it would put
  // him in the state that belongs to the other form.
  CancelCalls("ChangeToFollowTargetState");
  CancelCalls("ChangeIdleAfterReturnNormalForm");
  liquidFormVFX->SetActive(form == KingState::LIQUID);
  if (form == KingState::LIQUID) {
    SlimeAnimator().PlayLiquidForm();
    After("ChangeToFollowTargetState", delayChangeToFollowTargetStateAfterLiquidForm);
  } else {
    SlimeAnimator().PlayBackIdle();
    SetIsAttacking(true);  // he begins nothing until he has his shape again
    After("ChangeIdleAfterReturnNormalForm", delayReturnIdleAfterLiquidForm);
  }
}

void SlimeKing::ChangeToLiquidForm(float time) {
  ChangeState(KingState::LIQUID);
  isImmortal = true;
  After("ChangeToNormalForm", time);
}

void SlimeKing::ChangeToNormalForm() {
  // He may be called back before his time is up; the call still waiting would then cut his next
  // liquid form short.
  CancelCalls("ChangeToNormalForm");
  isImmortal = false;
  ChangeState(KingState::NORMAl);
  isPauseSkillCooldown = false;
  liquidSkill->SetOriginStas();
}

void SlimeKing::ChangeToFollowTargetState() {
  SetIsAttacking(false);
  // This sets the monster's own state, not his form: the argument picks the other ChangeState.
  ChangeState(followTargetState.Get());
}

void SlimeKing::ChangeIdleAfterReturnNormalForm() {
  SetIsAttacking(false);
  // Rage that has set in during the delay goes on; idling would break it off.
  if (CurrentState() != rageState.Get()) ChangeState(idleState.Get());
}

// ---- around him

Task<> SlimeKing::SpreadWaterPuddle(float radius) {
  const float x = engineRandom.InDisc().x, z = engineRandom.InDisc().y;
  return SpawnSlime(slimeMiniName, Position() + Vec3(x, 0, z) * radius);
}

void SlimeKing::ColliderCheckCircle(float radius, float rateDmg) {
  for (Collider* near : PhysicsHelper::SphereCast(Position(), radius, characterAttackLogic->targetLayerMask)) {
    auto* hero = near->Get<BaseHeroController>();
    if (!hero || !CheckCanAttackCharacter(*hero->node)) continue;
    bool isCrit = false;
    // Worked out for each hero separately, so one may take a critical hit and the next a plain
    // one.
    const float damage = GetFinalDamage(rateDmg, true, isCrit);
    hero->CheckTakeDamage(damage, true, isCrit, this);
    ShowImpactVFX(hero->Position());
  }
}

void SlimeKing::ShowImpactVFX(Vec3 position) const {
  if (!VFXPoolManager::SpawnVFXSafe(impactVFX, position)) LogError("Missing impact vfx");
}

// ---- his end

void SlimeKing::Dead(DeathType) {
  liquidFormVFX->SetActive(false);
  // Whatever felled him, he stays where he is until he bursts.
  BaseSlimeController::Dead(DeathType::Normal);
}

Task<> SlimeKing::SlimeDead() {
  // Noted before the wait, because the same body may have begun another life by the time it is
  // over.
  const int life = LifeNumber();
  VFXPoolManager::SpawnVFXSafe(ultimateDeadVFX, Position());
  co_await Seconds(timeDeadFrame);
  // If he is gone, inactive, living again or the stage has ended, there is neither a blast nor
  // children. IsAlive comes first, before `node` is touched.
  if (!IsAlive() || !node->IsActive() || LifeNumber() != life || BattleController::IsNewEndGame()) co_return;
  // The blast is centred on his position, so it has to come before the split, in which his body
  // goes.
  ColliderCheckCircle(deadExplosionRadius, deadExplosionDmg);
  co_await SpawnSlimesWhenDead();
}

}  // namespace Varnholt
