/*
 * Follows a squad from its saved team through arrival, deaths and revivals to the end of a battle,
 * and checks what the hero factory makes of it. Relics, battle mode, saved run and broken assets
 * have to be set before Enter, because the arrival reads them. After that the tests kill and
 * revive members and look at the slots, the leader, the count of the dead and the battle's state.
 * The last death asks for a revival in the campaign and loses the battle in the tower, unless a
 * relic steps in first.
 */
#include "engine/services/analytics.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/time/game_helper.h"
#include "game/devtools/sandbox/cheat_mode_manager.h"
#include "game/map/pvp_map_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/startup/cloud_manager.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;

namespace {

struct Factory : TestSquad {
  // The getter gives the saved run as const, and the tests have to write into it. As a reference
  // it changes the manager's own data, which LoadOldData reads later.
  PVEPlayerData& run = const_cast<PVEPlayerData&>(managers->Add<PVEDataManager>()->GetPVEPlayerData());

  Factory() {
    // Marked as ready by hand, so no test has to wait for a cloud service.
    managers->Add<CloudManager>()->initialized = true;
    managers->Add<CoreAnalytic>();
  }
  static int FirstDeathsReported() {
    return int(std::ranges::count(Analytics::Get().Events(), "first_hero_die", &Analytics::Entry::event));
  }
  // Ids start at 1 and the entries at 0, so this relies on the heroes being listed in the order of
  // their ids. It changes the asset, so it must come before Enter.
  static void Break(int heroId, std::string key) {
    GetAsset<HeroDataManager>("heroes").entries[heroId - 1].inGameRef = key;
  }
};

}  // namespace

TEST_CASE_FIXTURE(Factory, "the saved team enters without gaps, and the living share the slots") {
  // The 0 is an empty place in the team, which must not leave a gap between the two heroes.
  Enter({3, 0, 1});
  REQUIRE(factory->ListHeroes().size() == 2);
  CHECK(factory->Leader()->id == 3);
  CHECK(Member(0).node->Parent() == battle->node);
  CHECK(IsNear(Member(0).Position(), -right));
  CHECK(IsNear(Member(1).Position(), right));

  factory->AddOrRemoveHeroToTeamInCheat(2);
  // The arrival takes a few frames, and the new hero has to be there before slots are compared.
  // With the middle one dead, the first and the third share the two slots of a pair.
  Pass(0.5f);
  Member(1).Dead();
  CHECK(Member(0).FormationPosition() == -right);
  CHECK(Member(2).FormationPosition() == right);
  // The call takes out whoever is in the team already, but never the last: 1 and 3 go, 2 stays
  // though it is named too. The dead hero leaves the count of the fallen with it.
  for (int id : {1, 3, 2}) factory->AddOrRemoveHeroToTeamInCheat(id);
  CHECK(factory->ListHeroes().size() == 1);
  CHECK(factory->Leader()->id == 2);
  CHECK(factory->NumHeroDie() == 0);
}

TEST_CASE_FIXTURE(Factory, "the first who lives leads the squad") {
  Enter({1, 2, 3});
  Member(0).Dead();
  CHECK(factory->Leader() == &Member(1));
  Member(0).Revival(1);
  CHECK(factory->Leader() == &Member(0));
  for (int index : {0, 1, 2}) Member(index).Dead();
  CHECK_FALSE(factory->Leader());
}

TEST_CASE_FIXTURE(Factory, "the last death offers a revival in the campaign, and loses any other battle") {
  BattleState end = BattleState::WAIT_REVIVAL;
  // Empty, so that doctest also runs the body with the settings unchanged.
  SUBCASE("campaign") {}
  SUBCASE("tower") { battle->battleMode = BattleMode::Tower, end = BattleState::END; }
  Enter({1, 2});
  Member(1).Dead();
  Member(1).Revival(1);
  Member(0).Dead();
  CHECK(battle->battleState == BattleState::PLAYING);
  Member(1).Dead();
  Frame();
  CHECK(battle->battleState == end);
  // Three deaths, one report, and it names the hero with id 2, who fell first. REQUIRE stops here
  // if there is none, since the search below is dereferenced without a test.
  REQUIRE(FirstDeathsReported() == 1);
  const auto& events = Analytics::Get().Events();
  const auto& report = std::ranges::find(events, "first_hero_die", &Analytics::Entry::event)->parameters;
  CHECK(report.size() == 4);
  CHECK(std::get<std::string>(report.back().second) == "Hero 2");
}

TEST_CASE_FIXTURE(Factory, "a relic brings back the first of the team who falls, once") {
  relics.revivalFirstHeroDie = true, relics.revivalFirstHeroHPRate = 0.25f;
  Enter({1, 2});
  // An NPC who falls first must not use up the relic, which is for the team.
  Member(1).isNPC = true;
  Member(1).Dead();
  Member(0).Dead();
  // The relic waits 2 seconds of play. The 3 seconds of pause don't count, so after 1.9 more he is
  // still dead, and after another 0.2 he is back with a quarter of 1000. Meanwhile the battle goes
  // on, although nobody stands.
  GameHelper::PauseGlobal(*battle);
  Pass(3);
  GameHelper::ResumeGlobal(*battle);
  Pass(1.9f);
  CHECK(battle->battleState == BattleState::PLAYING);
  CHECK(Member(0).IsDead());
  Pass(0.2f);
  CHECK(Member(0).GetCurrentHp() == 250);
  Member(0).Dead();
  CHECK(battle->battleState == BattleState::WAIT_REVIVAL);
}

TEST_CASE_FIXTURE(Factory, "the relic stays away from a battle that was won meanwhile") {
  relics.revivalFirstHeroDie = true, relics.revivalFirstHeroHPRate = 0.25f;
  Enter({1});
  Member(0).Dead();
  // The victory falls into the relic's wait of 2 seconds, and has to cancel it.
  battle->RaiseVictoryEvent();
  Pass(3);
  CHECK(Member(0).IsDead());
}

TEST_CASE_FIXTURE(Factory, "a continued run has its wounds and its dead, who count") {
  SUBCASE("without the relic") {}
  SUBCASE("with the relic") { relics.revivalFirstHeroDie = true, relics.revivalFirstHeroHPRate = 1; }
  run.isNewData = false;
  // The saved records go by hero id, not by slot: this one belongs to the second hero. Its health
  // is taken over as a share, 300 / 1200 = 0.25, as her maximum is now 1000. The third hero has no
  // record and starts unhurt.
  run.hero1Data = {.heroId = 2, .heroCurrentHp = 300, .heroMaxHP = 1200};
  run.hero3Data = {.isDead = true, .heroId = 1};
  Enter({1, 2, 3});
  factory->LoadOldData();
  CHECK(factory->NumHeroDie() == 1);
  CHECK_FALSE(Member(0).characterVisual->renderer->IsActive());
  CHECK(Member(1).characterHeath->GetCurrentHpPercentage() == 0.25f);
  CHECK(Member(2).GetCurrentHp() == 1000);
  // She has the first slot of a pair, because the one who came in dead takes no place.
  CHECK(Member(1).FormationPosition() == -right);

  Member(1).Dead(), Member(2).Dead();
  CHECK(FirstDeathsReported() == 1);
  // The death from the saved run hasn't used the relic up, so it brings back the first who falls
  // now, and only her next death ends the fight.
  if (relics.revivalFirstHeroDie) {
    Pass(2.1f);
    CHECK(battle->battleState == BattleState::PLAYING);
    Member(1).Dead();
  }
  CHECK(battle->battleState == BattleState::WAIT_REVIVAL);
  for (int index : {0, 1, 2}) Member(index).Revival(1);
  CHECK(factory->NumHeroDie() == 0);
  CHECK(Member(0).CanBeTargeted());
}

TEST_CASE_FIXTURE(Factory, "a hero who can't be loaded stays out, and the others fight") {
  SUBCASE("no such template") {
    // The errors are announced before Enter, as they are raised during the arrival.
    Break(1, "heroes/nobody");
    ExpectError("heroes/nobody");
  }
  SUBCASE("no hero on it") { Break(1, "heroes/hero"); }
  ExpectError("while hero 1 joined the battle");
  Enter({1, 2, 3});
  CHECK(factory->NumHero() == 2);
  CHECK(factory->Leader()->id == 2);
  Steer({0, 1});
  Pass(1);
  // Five metres in a second, and the left slot of a pair: the squad forms up as two, as if the
  // missing hero had never been chosen.
  CHECK(IsNear(Member(0).Position(), {-1, 0, 5}));
}

TEST_CASE_FIXTURE(Factory, "who joins in the middle of a battle has all that is hers before anybody can meet her") {
  relics.bonusMaxHp = 50;
  Enter({1});
  Ref<BaseHeroController> joined;
  float health = 0;
  // A coroutine lambda keeps its captures in the lambda object, so join has to be a named variable
  // that lives until the task is done. The health is read right after the wait, with no frame in
  // between in which the bonus could still be added.
  auto join = [&]() -> Task<> {
    joined = co_await factory->InstantiateHero(2, 1, GameLimitBreak::LB0, nullptr);
    health = joined->MaxHP();
  };
  join().Forget();
  while (!joined) Frame();
  CHECK(health == 1050);
  Pass(0.1f);
  CHECK(joined->MaxHP() == 1050);  // once
}

TEST_CASE_FIXTURE(Factory, "without any hero the battle is left with a message") {
  for (const char* key : {"core/message_box", "core/curtain"}) Copy(GetAsset<Node>(key))->KeepAcrossScenes();
  DefineScene("UI_Home", [](Node&) {});
  ExpectError("No hero could join");
  Copy(GetAsset<Node>("heroes/squad"));
  Pass(5);
  CHECK(NotificationController::instance->IsShowing());
  CHECK_FALSE(battle);
}

TEST_CASE_FIXTURE(Factory, "in a raid the squad waits for the island, and lands where that says") {
  battle->battleMode = BattleMode::Pvp;
  auto* map = managers->Add<PvPMapManager>();
  map->playerSpawnPos = {4, 0, -7};
  Enter({1, 2});
  CHECK_FALSE(factory->Initialized());
  // Until this is set the factory must not place anybody, as the place could still change. The two
  // then stand 1 m to each side of x = 4, and walk from z = -7 to -2 in a second.
  map->isInitialized = true;
  Frame();
  CHECK(factory->Initialized());
  CHECK(IsNear(Member(1).Position(), {5, 0, -7}));
  Steer({0, 1});
  Pass(1);
  CHECK(IsNear(map->GroupPosition(), {4, 0, -2}, 0.2f));
}

TEST_CASE_FIXTURE(Factory, "a battle for testers has hero 1, who hardly dies") {
  battle->battleMode = BattleMode::CHEAT;
  managers->Add<CheatModeManager>()->SetEnabled(false);  // there is no screen for it
  Enter({2, 3});
  CHECK(factory->NumHero() == 1);
  CHECK(Member(0).id == 1);
  CHECK(Member(0).GetCurrentHp() == 9'999'999);
}

TEST_CASE("a battle may end at any moment of the heroes' arrival") {
  // Each round leaves the battle one frame later, with as much as possible still under way: the
  // relic's wait, a crazy mode, an effect and a second arrival. The 2.5 seconds afterwards are
  // longer than the relic's 2, so whatever was left running would have come back to destroyed
  // heroes by then.
  for (int frames = 0; frames < 10; ++frames) {
    Factory game;
    game.relics.revivalFirstHeroDie = true;
    game.Enter({1, 2});
    game.Member(0).Dead();
    game.Member(1).ActiveCrazyMode(*game.Member(1).skill1, 1);
    game.Member(1).ShowUnlockUltimateVFX();
    game.factory->InitHeroes();
    game.Frame(frames);
    game.Open("Elsewhere", [](Node&) {});
    game.Pass(2.5f);
    CHECK_FALSE(Find<BaseHeroController>(true));
  }
}
