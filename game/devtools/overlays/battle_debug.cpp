/*
 * Changes the health and damage of all living heroes at a key press while `enableDebug` is on.
 * Every cheat takes a fresh list from LivingHeroes, so dead heroes stay as they are.
 */
#include "game/devtools/overlays/battle_debug.h"

#include "engine/input/keys.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr float moreHealth = 10'000, moreDamage = 10'000;

void BattleDebug::OnFrame() {
  if (!enableDebug) return;
  // One cheat a frame: R goes before W, and W before E.
  if (WasKeyPressed(Key::R)) return Fast();
  if (WasKeyPressed(Key::W)) return Suicide();
  if (WasKeyPressed(Key::E)) To1Hp();
}

std::vector<Ref<BaseHeroController>> LivingHeroes() {
  std::vector<Ref<BaseHeroController>> heroes;
  for (BaseHeroController* hero : FindAll<BaseHeroController>())
    if (hero->characterHeath && !hero->IsDead()) heroes.push_back(hero);
  return heroes;
}

void Strengthen(BaseHeroController& hero) {
  // Both values come from the current health, not the old maximum: a hero with 300 left gets
  // 10,300 for both.
  const float health = hero.GetCurrentHp() + moreHealth;
  hero.characterHeath->SetHP(health, health);
}

void BattleDebug::Fast() {
  for (const Ref<BaseHeroController>& hero : LivingHeroes()) {
    Strengthen(*hero);
    hero->characterStasController->IncreaseAtkDmg(moreDamage);
  }
}

static void HitAllHeroes(float healthLeft) {
  // The blow is what lies above the wanted rest: at 300 health, 299 for E and 300 for W. The list
  // was made beforehand, so a hero may be gone when its turn comes.
  for (const Ref<BaseHeroController>& hero : LivingHeroes())
    if (hero) hero->CheckTakeDamage(hero->GetCurrentHp() - healthLeft, false, false, nullptr);
}

void BattleDebug::Suicide() { HitAllHeroes(0); }
void BattleDebug::To1Hp() { HitAllHeroes(1); }

}  // namespace Varnholt
