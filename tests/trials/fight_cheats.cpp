/*
 * Fills two panel pages with buttons that act on the running battle: one changes the squad through
 * the hero factory, the other sends monsters, sets out dummies and applies effects. The buttons
 * are built once in OnStart, and their lambdas look up the battle's singletons at each press
 * rather than holding them. SetSize waits for heroes to join, so it guards itself against a second
 * press.
 */
#include "tests/trials/fight_cheats.h"

#include "game/battle/battle_controller.h"
#include "game/combat/attacks/attack_data.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"
#include "tests/trials/dummies.h"
#include "tests/trials/hero_cheats.h"

namespace Varnholt {

static BattleHeroFactory& Factory() { return CharacterGroupController::instance->GetBattleHeroFactory(); }

static void KillHero() {
  if (Heroes alive = Factory().GetAllHeroAlive(); !alive.empty()) alive.back()->Dead();
}

static void ReviveHero() {
  auto fallen = std::ranges::find_if(Factory().ListHeroes(), [](const auto& hero) { return hero->IsDead(); });
  // With nobody fallen, or the battle already over, the state is left alone; otherwise play
  // resumes and the joystick returns before the hero does.
  if (fallen == Factory().ListHeroes().end() || BattleController::IsGameEnd()) return;
  BattleController::instance->ChangeGameState(BattleState::PLAYING);
  CharacterGroupController::instance->ToggleJoystick(true);
  (*fallen)->Revival(1);
}

void SquadCheats::OnStart() {
  AddButton("Arthur alone", [this] { SetSize(1); });
  AddButton("Squad of three", [this] { SetSize(3); });
  for (const std::string& name : TrialSquad::Names())
    AddButton(name, [id = TrialSquad::IdOf(name)] { Factory().AddOrRemoveHeroToTeamInCheat(id); });
  AddButton("Kill a hero", KillHero);
  AddButton("Revive a hero", ReviveHero);
  AddButton("Heal", [] {
    for (const auto& hero : Factory().GetAllHeroAlive()) hero->RecoverHP(1);
  });
  AddButton("Down to 10 HP", [] {
    for (const auto& hero : Factory().GetAllHeroAlive()) hero->SetTo10HP();
  });
  AddButton("Run faster", [] { CharacterGroupController::instance->CheatMaxSpeed(); });
  AddButton("Win", [] { BattleController::instance->CallEndGame(); });
}

/// Heroes have the ids from 1 up.
Task<> SquadCheats::SetSize(int size) {
  // The playing check comes first, so a call refused by it doesn't set isChanging; a call during
  // another's wait finds it true and leaves.
  if (!BattleController::IsGamePlaying() || std::exchange(isChanging, true)) co_return;
  // Counting down keeps the remaining indices valid: from five to three, index 4 goes, then 3.
  // From one to three, the next loop adds ids 2 and 3.
  for (int index = Factory().NumHero() - 1; index >= size; --index) Factory().RemoveHeroFromTeam(index);
  for (int id = Factory().NumHero() + 1; id <= size && IsAlive(); ++id) co_await Factory().AddHeroToTeamInCheat(id);
  if (!IsAlive()) co_return;
  Factory().SetAgentState(true);
  if (Factory().GetNumHeroAlive() == 0) ReviveHero();
  isChanging = false;
}

void MonsterCheats::OnStart() {
  AddButton("Waves off", [] { TrialWaves::instance->SetRunning(false); });
  AddButton("Waves on", [] { TrialWaves::instance->SetRunning(true); });
  for (const auto& [text, pack] : packs) AddButton(text, [pack] { TrialWaves::instance->Send(pack); });
  for (const auto& [text, affliction] : afflictions) AddButton(text, [affliction] { Afflict(affliction); });
  for (const auto& [text, set] : TypeOf<DummySet>().names)
    AddButton("Dummies: " + std::string(text), [set] { Dummies::InstanceSafe()->Place(DummySet(set)); });
}

/// As if the first hero had hit them.
void MonsterCheats::Afflict(const Affliction& affliction) {
  // front() below needs a hero, so an empty squad does nothing.
  if (Factory().ListHeroes().empty()) return;
  auto* attack = NewAsset<AttackData>();
  attack->effect = affliction.effect;
  attack->duration = affliction.duration;
  // One configured value fills both fields, since an affliction may hold a strength or a distance.
  attack->effectVal = attack->knockbackDistance = affliction.value;
  Node* vfx = affliction.vfx.Get();
  for (const Ref<BaseMonster>& monster : TrialWaves::Living())
    attack->ApplyEffect(*monster->node, *Factory().ListHeroes().front(), vfx, vfx);
}

}  // namespace Varnholt
