/*
 * Checks what each battle mode pays and which progress it records, without fighting. A fixture
 * supplies a battle that is ready to end; a test sets its mode, puts easily recognised rewards
 * into the tables, and calls for a win or a loss. Mode, managers and tables must be set before
 * that call, since the result is worked out from them. The wallet and the profile then show the
 * outcome.
 */
#include "engine/events/shared.h"
#include "engine/ui/label.h"
#include "game/battle/results/battle_settlement.h"
#include "game/battle/results/lose_function.h"
#include "game/battle/results/popup_revive.h"
#include "game/battle/results/win_panel.h"
#include "game/data/saves/core_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/pve/defence/defender_data.h"
#include "game/pve/defence/defender_mode_manager.h"
#include "game/pve/game_mode_data.h"
#include "game/pve/rushes/farm_mode_manager.h"
#include "game/pve/stages/defender_game_state.h"
#include "game/pvp/match_making_manager.h"
#include "game/roguelike/relics/relic_database.h"
#include "server/backend.h"
#include "tests/engine/expected_errors.h"
#include "tests/sessions/ended_battle.h"

using namespace Varnholt;

namespace {

/// The battle ends as one of another mode.
struct EndedModeBattle : EndedBattle {
  explicit EndedModeBattle(BattleMode mode) { BattleController::instance->battleMode = mode; }
  // Runs at the end of each test with this fixture, while the base still holds the game: no other
  // mode may move the campaign forward.
  ~EndedModeBattle() { CHECK(Profile().rpgLevel == chapter); }

  static void DamageHalfOfTheBuildings() {
    // 100 of 200 points is half, the share behind the raid payments expected below.
    BattleController::instance->totalBuildingHPReference.SetValue(200);
    BattleController::instance->buildingDamagedAmountReference.SetValue(100);
  }
};

}  // namespace

TEST_CASE("a level of the boss tower leads to the next") {
  EndedModeBattle battle(BattleMode::Tower);
  battle.Profile().UpdateCurrentTower(2, 3);
  // Rows count from zero, so row 1 belongs to floor 2, which was set just above.
  ServiceContainer::instance->bossTowerData->towerLevelData[1].winRewards = {battle.Coins(70)};
  battle.Win();
  battle.game.Do("see Floor 2\nwait Home 3\nnot MVP\naudit");
  CHECK(battle.CoinsGained() == 70);
  CHECK(Qov::QovApp::Instance().GetInt("TowerBoss", -1) == 2);
  // The profile moves to floor 3 and back to its first round.
  CHECK(std::pair(battle.Profile().currentTowerBossLevel, battle.Profile().currentTowerBossRound) == std::pair(3, 1));
}

TEST_CASE("another try at the tower asks for the tower, not for the campaign") {
  EndedModeBattle battle(BattleMode::Tower);
  // Pays for the new try, which asks for a ticket of this mode.
  CurrencyManager::Instance()->AddCurrency(CurrencyType::TowerTicket, 1, "", "");
  battle.Lose();
  AllowError("no entry for Tower");
  Find<LoseFunction>()->Replay();
  REQUIRE(battle.game.RunUntil(BattleController::IsGameLoading, 20));
  // Lets the loading go on for a while, so that a mode changed on the way would be noticed.
  battle.game.RunFor(0.5);
  CHECK(BattleController::IsMode(BattleMode::Tower));
}

TEST_CASE("a gold rush pays what it shows, the bonus of relics included") {
  EndedModeBattle battle(BattleMode::FarmResources);
  NewNode("rush")->Add<FarmModeManager>();
  CacheGameConfigs::Get().currentFarmCoinLevel = 2;
  ServiceContainer::instance->farmCoinData->levelData[1].winRewards = {battle.Coins(100)};
  // 5 percent on 100 coins gives 105, which the screen and the wallet must both show.
  RelicDatabase::Instance()->rootData.rateBonusCoinGain = 5;
  battle.Win();
  battle.game.Do("wait 105 3\naudit");
  CHECK(battle.CoinsGained() == 105);
  CHECK(battle.Profile().coinTowerLevel == 2);
}

TEST_CASE("a crystal defence pays the rounds that were held, and something for the one that was not") {
  EndedModeBattle battle(BattleMode::Defender);
  for (DefenderRoundData& round : ServiceContainer::instance->defenderData->defenderRoundDatas)
    round.winRewards = {battle.Coins(round.round)}, round.loseRewards = {battle.Coins(100 * round.round)};
  Node* map = NewNode("map");
  // Switched off before the component is added, so that the component never sits on an active
  // node.
  map->SetActive(false);
  auto* run = map->Add<DefenderGameState>();
  NewNode("defence")->Add<DefenderModeManager>()->state = run;
  // One group for each of the five rounds of a game.
  run->spawnGroupManagers.resize(5);
  SUBCASE("won") {
    run->currentStep = 5;
    battle.Win();
    CHECK(battle.CoinsGained() == 1 + 2 + 3 + 4 + 5);
    CHECK(battle.Profile().defenderRound == 6);
  }
  SUBCASE("lost, and without a ticket for another try") {
    run->currentStep = 3;
    battle.Lose();
    // Three rounds were held and the fourth was lost: 1 + 2 + 3 + 400 is 406.
    CHECK(battle.CoinsGained() == 1 + 2 + 3 + 400);
    CHECK(battle.Profile().defenderRound == 1);
    for (Label* label : Find<LoseFunction>()->node->GetAllInChildren<Label>())
      if (label->node->name == "ModeStage") CHECK(label->Text() == "Stage 1");
    // The tickets go only after the loss is settled, so the refusal comes from the replay alone.
    CurrencyManager::Instance()->AddCurrency(CurrencyType::DefenderTicket, -1000, "", "");
    Find<LoseFunction>()->Replay();
    battle.game.Do("not Again\nwait You don't have enough resources 1");
  }
}

TEST_CASE("a raid on a stored island pays by the damage done") {
  EndedModeBattle battle(BattleMode::Pvp);
  CoreData::Instance()->globalData.hasSetName = false;
  battle.DamageHalfOfTheBuildings();
  SUBCASE("won") {
    battle.Win();
    battle.game.Do("see Prologue Completed!");
    CHECK(battle.CoinsGained() == 400);
  }
  SUBCASE("lost") {
    battle.Lose();
    // The same damage brings a fifth of what a won raid pays.
    CHECK(battle.CoinsGained() == 80);
  }
}

TEST_CASE("each mode counts chapter and stage of a revival in its own way") {
  EndedBattle battle;
  auto* run = NewNode("map")->Add<DefenderGameState>();
  NewNode("defence")->Add<DefenderModeManager>()->state = run;
  NewNode("rush")->Add<FarmModeManager>();
  run->currentStep = 4;
  // With five rounds per game, round 12 falls into the third, rounds 11 to 15, hence chapter 3 in
  // the table.
  battle.Profile().defenderRound = 12;
  battle.Profile().UpdateCurrentTower(6, 2);
  CacheGameConfigs::Get().currentFarmCoinLevel = 3;
  const std::tuple<BattleMode, int, int> cases[] = {{BattleMode::Campaign, battle.chapter + 1, 2},
                                                    {BattleMode::Defender, 3, 3},
                                                    {BattleMode::Tower, 6, 1},
                                                    {BattleMode::FarmResources, 3, 1}};
  for (const auto& [mode, chapter, stage] : cases) {
    // The state of all modes is set up at once and only the mode changes, so a number taken from
    // another mode would show up.
    BattleController::instance->battleMode = mode;
    CoreAnalytic::Parameters params;
    PopupRevive::AddChapterStageParams(params);
    CHECK(params[EventParam::chapter].Integer() == chapter);
    CHECK(params[EventParam::stage].Integer() == stage);
  }
}

TEST_CASE("a lost raid is taken up again on the same island") {
  EndedModeBattle battle(BattleMode::Pvp);
  CoreData::Instance()->globalData.hasSetName = false;
  MatchMakingManager& matches = *MatchMakingManager::Instance();
  matches.SetMatchData(CoreData::Instance()->globalData.GetLocalMatch().value());
  battle.Lose();
  matches.onComplete();
  // The search reports its end a second time, and the raid must still load properly.
  matches.onComplete();
  REQUIRE(battle.game.RunUntil(BattleController::IsGameLoading, 20));
  CHECK(BattleController::IsMode(BattleMode::Pvp));
  // Buildings on the map show that the island itself was loaded, not only the mode set.
  REQUIRE(battle.game.RunUntil([] { return !BattleController::instance->buildings.empty(); }, 20));
}

TEST_CASE("a raid pays what the backend says, and nothing without its answer") {
  EndedModeBattle battle(BattleMode::Pvp);
  CoreData::Instance()->globalData.hasSetName = true;
  battle.DamageHalfOfTheBuildings();
  auto search = Qov::QovApp::Instance().battleService.StartPvpMatch();
  REQUIRE(battle.game.RunUntil([&] { return search.IsDone(); }, 10));
  // No search ran through the manager here, so the answer is handed over by hand, and only once
  // the request is done.
  MatchMakingManager::Instance()->currentResponse = search.await_resume();
  SUBCASE("it answers, sooner or later") {
    battle.game.Backend().SetTamperer([](const Server::Request&, Server::Reply& reply) {
      constexpr std::string_view rewards = "\"Rewards\":[";
      // Puts three scrolls at the head of the list. The comma behind them relies on the backend's
      // list not being empty, or the reply would be no valid JSON.
      if (const size_t at = reply.body.find(rewards); at != std::string::npos)
        reply.body.insert(at + rewards.size(), ToJson(EndedBattle::Some(CurrencyType::ScrollSmith, 3)) + ",");
    });
    // The backend goes away before the win, so the first request for the rewards is sure to fail.
    battle.game.Do("mood backend away");
    battle.Win();
    battle.game.Do("wait Cannot connect to server... 60\npass 1\nmood backend works\ntap OK\nwait Home 20\naudit");
    const std::vector<GameResource>& rewards = BattleController::instance->settlement->Paid();
    auto coins = std::ranges::find(rewards, int(CurrencyType::Coin), &GameResource::id);
    REQUIRE(coins != rewards.end());
    // The wallet must agree with the settlement's own list, as the amount is the backend's choice.
    CHECK(battle.CoinsGained() == coins->amount);
    CHECK(EndedBattle::Held(CurrencyType::ScrollSmith) == 0);  // that one stands for those of any kind of gear
    // Whole division by ten accepts the ids 30000 to 30009.
    CHECK(std::ranges::any_of(rewards, [](const GameResource& one) { return one.id / 10 == 3000; }));
  }
  SUBCASE("it is away until the player is at home") {
    battle.game.Do("mood backend away");
    battle.Win();
    // The retry fails as well, so the message goes and comes back, and still nothing is paid.
    battle.game.Do("wait Cannot connect to server... 60\npass 1\ntap OK\ngone Cannot connect to server... 2");
    battle.game.Do("wait Cannot connect to server... 60\npass 1");
    CHECK(battle.CoinsGained() == 0);
    battle.game.Do("mood backend works\ntap Exit\nwait Heroes 20\npass 3");
    // The reward arrives at home after all, once the backend answers again.
    CHECK(battle.CoinsGained() > 0);
  }
}
