/*
 * Keeps a monster on every stand and passes orders to all that are alive. OnStart starts one
 * endless Keep task per stand, which spawns a monster, waits until it is no longer active and
 * spawns the next. The orders don't know these tasks: each asks Standing afresh for the living
 * monsters in the scene.
 */
#include "tests/trials/monster_parade.h"

#include "engine/scenes/lookup.h"
#include "engine/ui/label.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/monsters/animation/instanced_animation_controller.h"
#include "game/monsters/assassin.h"
#include "game/monsters/stealth_range.h"

namespace Varnholt {

constexpr float paradeStun = 2.5f, paradeGap = 0.5f;  // seconds

void MonsterParade::OnStart() {
  size_t next = 0;
  // Kinds repeat when there are more stands: three kinds on five stands give 0, 1, 2, 0, 1. With
  // any stand at all, `kinds` must not be empty.
  for (Node* stand : node->Children()) Keep(kinds[next++ % kinds.size()], stand);
}

// Key and stand are taken by value, since the task runs on long after the call that started it.
Task<> MonsterParade::Keep(std::string key, Ref<Node> stand) {
  while (IsAlive()) {
    Ref<Node> body = co_await EnemySpawner::instance->SpawnEnemy(key, true);
    // The parade may have been destroyed while the monster was loading.
    if (!IsAlive()) co_return;
    BaseMonster& monster = *body->Get<BaseMonster>();
    // A copy that stays in the task while this monster is out, so the pointer given to Init holds.
    const CharacterStasConfig stats = monster.Get<CharacterStasController>()->generalConfig;
    monster.InitOnSpawn(stand->Position(), stand->Rotation());
    monster.Init(false, 1, nullptr, nullptr, nullptr, true, &stats);
    while (body && body->IsActive()) co_await NextFrame();
    co_await Seconds(paradeGap);
  }
}

std::vector<BaseMonster*> MonsterParade::Standing() const {
  std::vector<BaseMonster*> monsters = FindAll<BaseMonster>(false);
  // The dead can still be found until their bodies go, but must neither be counted nor take
  // orders.
  std::erase_if(monsters, [](BaseMonster* monster) { return monster->IsDead(); });
  return monsters;
}

void MonsterParade::OnFrame() { count->SetText(std::to_string(Standing().size()) + " standing"); }

void MonsterParade::Play(const std::string& clip) {
  for (BaseMonster* monster : Standing()) monster->Get<InstancedAnimationController>()->PlayAnimation(clip);
}

void MonsterParade::Attack() {
  for (BaseMonster* monster : Standing()) {
    // A result of 0 means that no ranged animation played, so the plain attack steps in.
    if (monster->characterVisual->PlayAttackRangedAnimation() == 0) monster->characterVisual->PlayAttackAnimation();
    if (auto* stealth = monster->node->GetInChildren<StealthRange>()) stealth->Appear();
  }
}

void MonsterParade::Strike() {
  for (BaseMonster* monster : Standing())
    if (monster->characterVisual->PlayAttackMeleeAnimation() == 0) monster->characterVisual->PlayAttackAnimation();
}

void MonsterParade::Hit() {
  for (BaseMonster* monster : Standing()) monster->GetHit(1, false, false, nullptr, false);
}

void MonsterParade::Stun() {
  for (BaseMonster* monster : Standing()) monster->Stun(paradeStun);
}

void MonsterParade::Kill(DeathType type) {
  for (BaseMonster* monster : Standing()) monster->ChangeToDead(type);
}

void MonsterParade::Hide() {
  // Running Init again is what hides them; monsters that aren't assassins are left alone.
  for (BaseMonster* monster : Standing())
    if (auto* assassin = monster->Get<Assassin>()) assassin->Init();
}

}  // namespace Varnholt
