/*
 * Starts a wave where the target stands and rolls it forward until there is no ground beneath it.
 * On contact the wave stuns a monster and notes it together with its life number; in each frame it
 * moves itself, then pushes along those it still holds. Without SetData it neither moves nor
 * catches anybody.
 */
#include "game/gear/sets/tsunami.h"

#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/reactions/monster_knockback_component.h"

namespace Varnholt {

constexpr float longestStun = 100;  // seconds

void Tsunami::SetData(const Value& parameters) {
  HitRateEffect::SetData(parameters);
  Read(parameters, {"speed"});
}

bool Tsunami::CastEffect(IDamageable& target, Quat rotation) {
  auto* wave = Copy(manager->tsunamiPrefab, Flat(target.Position()), rotation, CoreBattleSceneStuff::EnvironmentRoot());
  wave->SetData(owner.Get(), speed);
  return true;
}

// ---- the wave

void TsunamiController::SetData(BaseCharacterController* owner, float speed) {
  _owner = owner;
  _speed = speed;
  _canMove = true;
}

bool TsunamiController::Caught::IsHeld() const {
  // The same object may have begun another life since it was caught, and that one is not held.
  return monster && monster->LifeNumber() == life && !monster->IsDead();
}

void TsunamiController::OnContactEnter(Collider& other) {
  // If the owner is gone, the wave rolls on but catches nobody else.
  if (!_owner || !_owner->CheckCanAttackCharacter(*other.node)) return;
  auto* monster = other.Get<BaseMonster>();
  // Entries that no longer hold go first; otherwise a monster that has come back to life would be
  // taken for one already caught.
  std::erase_if(_listMonsters, [](const Caught& one) { return !one.IsHeld(); });
  if (!monster || std::ranges::count(_listMonsters, monster, &Caught::monster)) return;
  _listMonsters.push_back({monster, monster->LifeNumber()});
  monster->Stun(longestStun, this);
  monster->characterMovementController->isSlipping = false;
  if (monster->knockbackComponent) monster->knockbackComponent->holder = this;
}

void TsunamiController::OnFrame() {
  if (!_canMove) return;
  node->SetPosition(node->Position() + node->Forward() * _speed * Time::Frame());
  for (const Caught& one : _listMonsters)
    if (one.IsHeld()) Carry(*one.monster);
  // Tested after the move, so the splash shows at the first place without ground.
  if (IsOverGround()) return;
  VFXPoolManager::SpawnVFXSafe(splash, node->Position(), node->Rotation());
  Destroy(node);
}

void TsunamiController::Carry(BaseMonster& monster) const {
  const bool isLarge = monster.monsterType == MonsterType::Elite || monster.monsterType == MonsterType::Boss;
  // Large monsters, placed ones and those without a knockback component stay where they are,
  // though they are stunned.
  if (!isLarge && monster.knockbackComponent && !monster.IsPlaced())
    monster.ForceMove(node->Forward() * _speed, _speed, false);
}

bool TsunamiController::IsOverGround() const {
  // The ray starts 1 above the wave and is 2 long, so ground up to 1 below still carries it.
  return Raycast({node->Position() + up, -up}, 2, LayerMask{"Ground"}).has_value();
}

}  // namespace Varnholt
