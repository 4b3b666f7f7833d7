/*
 * Slows the monsters inside the zone and gives them their pace back when they leave or the aura
 * goes off. The aura itself is the key for SetPace and TakeBackPace, so its slowness can be
 * withdrawn without naming a value.
 */
#include "game/heroes/kits/ice_bear/ice_bear_aura.h"

#include "game/combat/character/character_stas_controller.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

void IceBearAura::OnContactEnter(Collider& other) {
  auto* monster = other.Get<BaseMonster>();
  if (!monster) return;
  // One that died in here leaves unnoticed, and may come again.
  if (std::ranges::find(monsters, monster) == monsters.end()) monsters.push_back(monster);
  SlowMonster(*monster);
}

void IceBearAura::OnContactExit(Collider& other) {
  auto* monster = other.Get<BaseMonster>();
  // After Reset the list is empty, so a monster that walks out later is not reset a second time.
  if (monster && std::erase(monsters, monster)) ResetMonster(*monster);
}

void IceBearAura::SlowMonster(BaseMonster& monster) { monster.SetPace(*this, {speedMultiplier, speedMultiplier}); }

void IceBearAura::ResetMonster(BaseMonster& monster) { monster.TakeBackPace(*this); }

void IceBearAura::Reset() {
  // The list is emptied before the loop, so whatever a reset sets off already finds nobody in it.
  for (const Ref<BaseMonster>& monster : std::exchange(monsters, {}))
    if (monster) ResetMonster(*monster);
}

void IceBearAura::SetSpeedMultiplier(float multiplier) {
  speedMultiplier = multiplier;
  for (const Ref<BaseMonster>& monster : monsters)  // those who died in it may live elsewhere by now
    if (monster && monster->characterStasController->HasPaceOf(*this)) SlowMonster(*monster);
}

}  // namespace Varnholt
