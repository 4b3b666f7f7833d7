/*
 * Gives trials control over the squad and puts many of the same actions on panel pages. TrialSquad
 * finds heroes by the last part of their model key, swaps the fighting squad or prepares the team
 * for the next battle. UseAtOnce and TakeCard go straight to skills and cards, and the heroMoves
 * table feeds both the buttons and All(). HeroCardCheats rebuilds its buttons when the squad's ids
 * change.
 */
#include "tests/trials/hero_cheats.h"

#include "game/battle/battle_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/heroes/hero_data_manager.h"
#include "game/data/service_container.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/roguelike_random_rule.h"

namespace Varnholt {

// ---- the squad

static std::string NameOf(const HeroDataEntry& hero) {
  const std::string& figure = hero.heroManagementRef.Key();
  // "heroes/ice_bear" gives "ice_bear". Without a slash rfind returns npos, and npos + 1 wraps to
  // 0, so the whole key stays.
  return figure.substr(figure.rfind('/') + 1);
}

int TrialSquad::IdOf(std::string_view name) {
  for (const HeroDataEntry& hero : GetAsset<HeroDataManager>("heroes").entries)
    if (NameOf(hero) == name) return hero.id;
  return 0;
}

std::vector<std::string> TrialSquad::Names() {
  std::vector<std::string> names;
  for (const HeroDataEntry& hero : GetAsset<HeroDataManager>("heroes").entries) names.push_back(NameOf(hero));
  return names;
}

Task<> TrialSquad::Bring(std::vector<int> ids, int level) {
  const Ref<BattleHeroFactory> factory = &CharacterGroupController::instance->GetBattleHeroFactory();
  const int before = factory->NumHero();
  for (int id : ids) {
    HeroCollectionManager& collection = *HeroCollectionManager::Instance();
    if (!collection.IsUnlockedHero(id)) collection.AddHero({{.id = id}});  // only the player's own have a level
    collection.GetHeroData(id)->level = level;
    const int place = factory->NumHero();
    co_await factory->SpawnHero(id, level, GameLimitBreak::LB0, place + 1, place);
    // The factory may have gone during the wait; the Ref then tests false.
    if (!factory) co_return;
  }
  // The old heroes leave only after the new ones have spawned behind them. With three old and two
  // new, removing index 0 three times leaves the two that were appended.
  for (int i = 0; i < before; ++i) factory->RemoveHeroFromTeam(0);
  factory->SetAgentState(true);
  CharacterGroupController::instance->ToggleAttackChecker(true);
  for (const auto& hero : factory->ListHeroes()) hero->LoadHeroGearSetEffect();
}

// Answers with a fixed team in place of the registered service, without asking whether the
// collection owns those heroes.
struct ChosenTeam : HeroCollectionDataManagementService {
  HeroList team;
  HeroList GetTeamData() override { return team; }
};

void TrialSquad::SaveTeam(HeroList team) {
  auto service = std::make_shared<ChosenTeam>();
  service->team = std::move(team);
  ServiceContainer::instance->heroCollectionDataManagementService = service;
}

void TrialSquad::SetFreeWill(bool on) { CharacterGroupController::instance->SetEnabled(on); }

// ---- what its heroes can do

void UseAtOnce(BaseHeroController& hero, int number) {
  if (hero.IsDead()) return;
  const std::array skills{hero.skill1.Get(), hero.skill2.Get(), hero.skill3.Get(), hero.ultimateSkill.Get()};
  // Numbers 1 to 4 map to entries 0 to 3, so 4 is the ultimate; beyond that, at() throws.
  ISkill& skill = number == 0 ? hero.skillManager->GetNormalAttackSkill() : *skills.at(size_t(number - 1));
  // The target is chosen by the skill's attack type first, because turning towards it below
  // depends on that choice.
  hero.ChooseTargetAttack(skill.GetAttackType());
  hero.characterAttackLogic->StartAttack();
  if (hero.HasTarget()) hero.LookAt(hero.characterAttackLogic->GetTargetAttackPosition());
  skill.UseSkill();
  hero.onAttack();
}

void TakeCard(BaseCard& card) {
  card.ApplyToSquad(true);
  RoguelikeRandomRule::Instance()->ChooseCard(card);
}

constexpr HeroCheat heroMoves[] = {
    {"Attack", [](BaseHeroController& hero) { UseAtOnce(hero, 0); }},
    {"Skill 1", [](BaseHeroController& hero) { UseAtOnce(hero, 1); }},
    {"Skill 2", [](BaseHeroController& hero) { UseAtOnce(hero, 2); }},
    {"Skill 3", [](BaseHeroController& hero) { UseAtOnce(hero, 3); }},
    {"Ultimate", [](BaseHeroController& hero) { UseAtOnce(hero, 4); }},
    {"All ready",
     [](BaseHeroController& hero) {
       for (const auto& skill : hero.GetListSkill()) skill->InstanceReady();
     }},
    {"Learn all",
     [](BaseHeroController& hero) {
       for (const auto& skill : hero.GetListSkill()) hero.LearnSkill(*skill);
     }},
    {"Shield", [](BaseHeroController& hero) { hero.GetExtraHealth(0.3f); }},
    {"Refresh", [](BaseHeroController& hero) { hero.ForceRefreshUltimate(); }},
    {"Next stage", [](BaseHeroController& hero) { hero.UnloadStuffWhenChangeStage(); }},
};

std::span<const HeroCheat> HeroSkillCheats::All() { return heroMoves; }

void HeroSkillCheats::OnStart() {
  // The lambdas keep references to the entries, which hold because the table has static storage.
  for (const HeroCheat& cheat : heroMoves)
    AddButton(cheat.text, [&cheat] {
      // A copy of the list, so that an action which changes the squad doesn't disturb the loop.
      for (const auto& hero : std::vector(BattleController::ListHeroesAll()))
        if (!hero->IsDead()) cheat.apply(*hero);
    });
  AddButton("Hold fire", [] { TrialSquad::SetFreeWill(false); });
  AddButton("Fire at will", [] { TrialSquad::SetFreeWill(true); });
}

void HeroCardCheats::OnFrame() {
  std::vector<int> ids;
  for (const auto& hero : BattleController::ListHeroesAll()) ids.push_back(hero->id);
  // shownFor is set only past this test, so the page tries again each frame until the rule exists.
  // Order counts too: ids 1, 2 and 2, 1 are different lists.
  if (ids == shownFor || !RoguelikeRandomRule::Exists()) return;
  shownFor = ids;
  ClearButtons();
  for (const Ref<BaseCard>& card : GetAsset<CardDB>("cards").GetAllCards()) {
    const auto& squad = BattleController::ListHeroesAll();
    if (std::ranges::any_of(squad, [&](const auto& hero) { return card->CanApply(*hero); }))
      AddButton(card->slug, [card] { TakeCard(*card); });
  }
}

}  // namespace Varnholt
