/*
 * Gives a slime its size and lets it split when it dies. Dead leads to Split, which bursts the
 * body, waits a frame and hatches children one size further on, each sent off by a Launch
 * callback; MINI ends the chain. SpawnSlime uses the same Hatch and Fling for a mini that becomes
 * a puddle where it lands. Hatching waits for a body, so what is needed afterwards is kept in
 * locals, copies or Refs and not read from the slime that began it.
 */
#include "game/monsters/slimes/base_slime_controller.h"

#include "engine/base/log.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/attacks/poison_puddle.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/slimes/ground_hazard.h"
#include "game/monsters/states/monster_states.h"
#include "game/pve/stages/campaign_custom_data_monster.h"

namespace Varnholt {

constexpr float puddleRate = 1, puddleInterval = 0.2f, puddleDuration = 10;

// ---- its size

void BaseSlimeController::InitOnSpawn(Vec3 position, Quat rotation) {
  MeleeMonster::InitOnSpawn(position, rotation);
  SetSize(size);
}

// Touches only the size and the scale; damage, hp and attack range follow in InitSlimeStas.
void BaseSlimeController::SetSize(SlimeSize newSize) {
  size = newSize;
  node->SetLocalScale(slimeSizeConfig->GetScale(size));
}

void BaseSlimeController::InitSlimeStas() {
  SetSize(size);
  InitAttackRange();
  const float factor = slimeSizeConfig->GetStasBuffParam(size);
  // The factor is multiplied into the config itself, so a second call on the same numbers applies
  // it again: at 0.5, 200 hp become 100 and then 50. SetHP comes last to take the scaled value.
  CharacterStasConfig& stats = characterStasController->generalConfig;
  stats.dmg *= factor;
  stats.hp *= factor;
  characterHeath->SetHP(stats.hp, stats.hp);
}

void BaseSlimeController::InitAttackRange() {
  Log("InitAttackRange size:" + EnumToText(TypeOf<SlimeSize>(), int(size)));
  if (isScaleAttackRange) characterStasController->IncreaseAtkRange(slimeSizeConfig->GetScaleAttackRange(size));
}

// ---- its split

void BaseSlimeController::Dead(DeathType deathType) {
  // A second killing blow must not make it split again.
  if (isDead) return;
  MeleeMonster::Dead(deathType);
  if (!isSweptAway && !BattleController::IsNewEndGame()) SlimeDead();
}

void BaseSlimeController::DeSpawnEnemyOnDead() {
  if (addressableKey.empty() && monsterType != MonsterType::Boss) return Destroy(node);  // it never had a pool
  MeleeMonster::DeSpawnEnemyOnDead();
}

Task<> BaseSlimeController::SlimeDead() {
  if (!BattleController::IsNewEndGame()) co_await SpawnSlimesWhenDead();
}

Task<> BaseSlimeController::SpawnSlimesWhenDead() {
  // The radius is copied into the lambda, because that runs after this slime's body has been given
  // up.
  return Split(true, [radius = spawnSlimeOnDeadRadius](BaseSlimeController& child, int) {
    const Vec2 offset = engineRandom.InDisc() * radius;
    Fling(child, child.Position() + Vec3(offset.x, 0, offset.y));
  });
}

void BaseSlimeController::Burst() {
  if (Node* burst = VFXPoolManager::SpawnVFXSafe(explosionVFX, Position())) burst->SetLocalScale(node->LocalScale());
  if (monsterType == MonsterType::Boss) CamShakeManager::ShakeCamera(CamShakePower::STRONG);
  // Delayed calls that are still pending must not reach the body once it is back in the pool.
  CancelCalls();
  DeSpawnEnemyOnDead();
}

Task<> BaseSlimeController::Split(bool isUsingPool, Launch launch) {
  // Read before Burst, which gives the body up. The rest that the children need is put into locals
  // before the wait, as this slime may be gone or in another life after it.
  const Vec3 place = Position();
  Burst();
  if (subSlimeKeys.empty() || size == SlimeSize::MINI) co_return;
  const std::string key = subSlimeKeys[engineRandom.Below(int(subSlimeKeys.size()))];
  // The children take the enum's next value. MINI has returned above, so it is never counted past.
  const SlimeSize childSize = SlimeSize(int(size) + 1);
  const int count = NUM_SLIME_SPAWN_WHEN_DEAD, childLevel = level;
  // Ends the loop once the spawner it began with is gone, even if another battle has set a new
  // instance by then.
  const Ref<EnemySpawner> ofThisBattle = EnemySpawner::instance;

  co_await NextFrame();  // the blow that felled it is still being dealt, and must not meet its next life
  for (int i = 0; i < count && ofThisBattle; ++i)
    if (BaseSlimeController* child = co_await Hatch(key, isUsingPool, place, childSize, childLevel)) launch(*child, i);
}

Task<BaseSlimeController*> BaseSlimeController::Hatch(std::string key, bool isUsingPool, Vec3 place, SlimeSize size,
                                                      int level) {
  if (!EnemySpawner::instance || BattleController::IsNewEndGame()) co_return nullptr;
  Node* body = co_await EnemySpawner::instance->SpawnEnemy(key, isUsingPool);
  auto* slime = body->Get<BaseSlimeController>();
  if (!slime) LogError(key + " is no slime");
  // The battle may have ended during the wait. The body then goes back the way it came: to the
  // pool, or destroyed if it was made without one.
  if (!slime || BattleController::IsNewEndGame()) {
    isUsingPool ? EnemySpawner::instance->DespawnEnemy(key, *body) : Destroy(body);
    co_return nullptr;
  }
  slime->InitOnSpawn(place, Quat(1, 0, 0, 0));
  // InitOnSpawn has just applied the size that the body had before, so the wanted one has to be
  // set after it.
  slime->SetSize(size);
  const auto stats = CampaignCustomDataMonster::StatsToSpawnWith(slime->id, level);
  slime->Init(false, level, nullptr, nullptr, &BattleController::ListHeroesAll(), true, stats ? &*stats : nullptr);
  slime->ChangeState(slime->moveRandomState.Get());
  co_return slime;
}

void BaseSlimeController::Fling(BaseSlimeController& slime, Vec3 targetPos, std::function<void()> onLanding) {
  slime.Jump(targetPos, true, std::move(onLanding));
  slime.isImmortal = true;
}

// ---- puddles

Task<> BaseSlimeController::SpawnSlime(std::string key, Vec3 targetPos) {
  // The thrower may be gone by the time the mini lands. The Ref tells, and the puddle is then left
  // without an owner.
  const Ref<BaseMonster> thrower = this;
  // Made without the pool, because landing destroys the body instead of giving it back.
  BaseSlimeController* mini = co_await Hatch(std::move(key), false, Position(), SlimeSize::MINI, level);
  if (!mini) co_return;
  mini->canBeTargeted = false;  // no blow is wasted on it
  Fling(*mini, targetPos, [mini, thrower] {
    mini->TurnIntoWaterPuddle(thrower ? thrower.Get() : nullptr, puddleRate, puddleInterval, puddleDuration);
  });
}

void BaseSlimeController::TurnIntoWaterPuddle(BaseMonster* owner, float dmg, float interval, float duration) {
  if (poisingRingPrefab) {
    Node* puddle =
        Copy(*poisingRingPrefab->node, Position(), Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot());
    puddle->Get<PoisonPuddle>()->SetData(dmg, owner, interval);
    GroundHazard::Remove(*puddle, duration);
  }
  // The slime leaves here without passing through Dead, so its listeners have to be told directly,
  // and it doesn't split.
  listeners.onDead(this);  // whoever has it in sight lets go
  Destroy(node);
  if (BattleController::instance) BattleController::instance->KillMonster(*this);
}

}  // namespace Varnholt
