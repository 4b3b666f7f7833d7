/*
 * Gathers swords behind the hero on a timer and sends each one off once it finds an enemy. The
 * effect keeps the waiting swords in idleSwords, and each sword holds a numbered place there. A
 * sword that starts its attack or is disabled calls onStartAttacked, which takes it off that list
 * and so frees its place for a new one.
 */
#include "game/gear/sets/flying_sword_gear_sub_effect.h"

#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr Vec3 heightOfSwords{0, 0.5f, 0};

void FlyingSwordGearSubEffect::Setup(GearSubEffectManager& battle, float remoteValue) {
  GearSubEffect::Setup(battle, remoteValue);
  // Twice the number that may wait, since swords in flight have left their places and new ones
  // gather meanwhile.
  if (PrefabPoolSpawner::instance) PrefabPoolSpawner::instance->RegisterPrefab(arrowPrefab, 2 * maxIdleSwords);
}

void FlyingSwordGearSubEffect::Deactive(IDamageable* hero) {
  GearSubEffect::Deactive(hero);
  // The list is emptied first, because a sword that ends calls back into OnStartAttack, which
  // would erase from the list during the loop.
  for (const auto& sword : std::exchange(idleSwords, {}))
    if (sword) sword->Explore();
}

void FlyingSwordGearSubEffect::OnUpdate() {
  const int free = maxIdleSwords - int(idleSwords.size());
  // The timer stands still while all places are taken or the game isn't being played.
  if (!owner || free <= 0 || !BattleController::IsGamePlaying()) return;
  cooldown += Time::Frame();
  if (cooldown <= timeSpawn) return;
  cooldown = 0;
  PlaySound();
  const int most = std::min(maxSpawnPerFrame, free);
  // The upper bound is exclusive. With a minimum of 2, a maximum of 4 and one free place, most is
  // 1 and the range is 1 to 2, so one sword comes.
  for (int count = engineRandom.Int(std::min(minSpawnPerFrame, most), most + 1); count > 0; --count)
    SpawnRicochetArrow();
}

void FlyingSwordGearSubEffect::SpawnRicochetArrow() {
  const int index = GetSpawnLocationIdx();
  auto* sword = PrefabPoolSpawner::instance->Spawn(arrowPrefab, GetSpawnPosition(index), Quat(1, 0, 0, 0),
                                                   maxIdleSwords, owner->node);
  // Only after the sword has been put in place, since SetData remembers its local position as the
  // one to sway around.
  sword->SetData(rateDmg, rangeAttack, *owner);
  sword->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  sword->speed = damageProjectileSpeed;
  sword->node->SetLocalRotation(FromDegrees({-90, 0, 0}));
  sword->idxLocation = index;
  sword->onStartAttacked = [effect = Ref(this), waiting = Ref(sword)] {
    if (effect) effect->OnStartAttack(waiting);
  };
  idleSwords.emplace_back(sword);
}

int FlyingSwordGearSubEffect::GetSpawnLocationIdx() const {
  auto isFree = [this](int index) {
    return std::ranges::none_of(idleSwords, [index](const auto& sword) { return sword->idxLocation == index; });
  };
  // Tries 0, 1, -1, 2, -2 and so on. For 3 swords that makes 7 places, so one is free whenever
  // another sword may come.
  for (int index = 0; index <= maxIdleSwords; ++index)
    for (int side : {index, -index})
      if (isFree(side)) return side;
  return 0;
}

Vec3 FlyingSwordGearSubEffect::GetSpawnPosition(int index) const {
  // With 20 degrees between swords, index 2 is turned by 40 and index -1 by -20 from straight
  // behind him.
  const Vec3 behind = owner->node->Forward() * -radiusSpawn;
  return owner->Position() + TurnAbout(up, angleBetweenSword * float(index)) * behind + heightOfSwords;
}

// ---- a sword

void FlyingSwordAttackBox::SetData(float rate, float rangeAttack, BaseCharacterController& character) {
  SetData(rate, &character, nullptr);
  _radius = rangeAttack * ConstValue::TILE_TO_MET;
  startPosition = node->LocalPosition();
  trail->SetActive(false);
  ieMove.Stop();  // its time counts from the start of its flight
  // A waiting sword touches nobody; StartAttack switches the collider on.
  Get<Collider>()->SetEnabled(false);
}

void FlyingSwordAttackBox::OnFrame() {
  if (!isStartAttacked) {
    Sway();
    cooldownDelay += Time::Frame();
    if (cooldownDelay < delay) return;
  }
  // Also in flight: when the target dies or is switched off, another is sought, and without one
  // the sword flies on unturned.
  if (!HasTarget()) _target = GetNearestTarget();
  if (_target && !isStartAttacked) StartAttack();
  if (_target) Chase();
  ArrowAttackBox::OnFrame();
}

void FlyingSwordAttackBox::Sway() {
  // Each place is shifted in phase, so neighbours don't sway in step. The sideways swing has half
  // the frequency of the upward one, which draws a figure of eight.
  const float phase = speed * (float(Time::Game()) + glm::radians(45.0f * float(idxLocation)));
  node->SetLocalPosition(startPosition + Vec3{randomXOffset * std::sin(phase / 2), height * std::sin(phase), 0});
}

bool FlyingSwordAttackBox::HasTarget() const {
  return _target && !_target->IsDead() && _target->Transform()->IsActive();
}

IDamageable* FlyingSwordAttackBox::GetNearestTarget() {
  // Each search starts the turning slowly again, so a new target isn't chased at the speed gained
  // on the last.
  _rotateSpeed = rotateStartSpeed;
  if (!owner || !BattleController::IsGamePlaying()) return nullptr;
  std::vector<IDamageable*> targets;
  const Vec3 center = BattleController::instance->GetHeroesCenterPoint();
  for (Collider* volume : OverlapSphere(center, _radius, owner->characterAttackLogic->targetLayerMask))
    if (IDamageable* target = GearSubEffect::TargetIn(*volume, *owner)) targets.push_back(target);
  return targets.empty() ? nullptr : targets[size_t(engineRandom.Int(0, int(targets.size())))];
}

void FlyingSwordAttackBox::StartAttack() {
  SetMove(speed);
  isStartAttacked = true;
  // Off the hero's node, or the sword would go on moving with him in its flight.
  node->SetParent(CoreBattleSceneStuff::EnvironmentRoot());
  if (maxTimeMove > 0) ieMove = StartRoutine(IEDestroyAfterMaxTimeMove(maxTimeMove));
  trail->SetActive(true);
  Get<Collider>()->SetEnabled(true);
  LeavePlace();
}

void FlyingSwordAttackBox::Chase() {
  // At a start of 90 and a growth of 180, it turns at 180 degrees a second after half a second of
  // chasing.
  _rotateSpeed += rotateAcceleration * Time::Frame();
  const Vec3 way = Flat(_target->Position() - node->Position());
  // Right above or below the target no direction is left once the height is dropped, so the sword
  // keeps its rotation.
  if (Normalized(way) != Vec3(0))
    node->SetRotation(TurnToward(node->Rotation(), LookRotation(way), _rotateSpeed * Time::Frame()));
}

void FlyingSwordAttackBox::LeavePlace() {
  // Emptied before the call, so a sword that attacked and is then disabled gives up its place just
  // once.
  if (auto left = std::exchange(onStartAttacked, {})) left();
}

void FlyingSwordAttackBox::OnDisable() {
  ArrowAttackBox::OnDisable();
  LeavePlace();
  // The sword comes from a pool, so the next use must find it waiting again.
  canMove = isStartAttacked = false;
  cooldownDelay = 0;
  _target = nullptr;
}

}  // namespace Varnholt
