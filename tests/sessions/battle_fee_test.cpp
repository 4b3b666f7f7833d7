/// Whatever it takes to enter a battle is lost to a fight, and to nothing else.
#include <doctest/doctest.h>

#include "engine/scenes/scenes.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_scene_loader.h"
#include "game/core/events/game_event_manager.h"
#include "game/economy/currency_manager.h"
#include "game/pve/game_mode_data.h"
#include "game/pve/pve_data_manager.h"
#include "server/backend.h"
#include "tests/drivers/kill.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"
#include "tests/engine/expected_errors.h"

using namespace Varnholt;

namespace {

// A script for Testbed's Do that starts at home. It waits for the text Gold Rush whichever card is
// wanted, as a sign that the list of challenges is there.
std::string FromCard(const std::string& card) {
  return "tap Challenges\nwait Gold Rush 10\npass 0.5\ntap " + card + "\nwait Challenge 10\npass 0.5\ntap Challenge";
}

// A way into battle: the script that enters it, and what it costs. Of those below, Adventure takes
// 5 stamina and the others one ticket each.
struct Way {
  std::string enter;
  CurrencyType currency;
  int price = 1;
};
const Way tower{FromCard("Tower"), CurrencyType::TowerTicket};
const Way defence{FromCard("Defence"), CurrencyType::DefenderTicket};
const Way ways[] = {{"tap Adventure", CurrencyType::Stamina, 5},
                    {FromCard("GoldRush"), CurrencyType::GoldRushTicket},
                    tower,
                    defence,
                    {"search for Lady Quillon", CurrencyType::PvpTicket}};

// A player in a running game who enters battles and may die in them. The game is a member, so it
// is up before the constructor's body waits for the home screen.
struct Traveller {
  static int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }

  Traveller() { ComeHome(); }
  void ComeHome() { game.Do("frame-rate 10\nwait Heroes 60\npass 1"); }
  /// Until the battle scene is there, and nothing of the battle.
  void Enter(const Way& way) {
    game.Do(way.enter);
    REQUIRE(game.RunUntil(BattleSceneLoader::Instantiated, 60));
  }
  // Ends the game without a proper goodbye and opens it again, so what counts afterwards is what
  // had been saved or sent by then.
  void DieAndComeHome() {
    Kill(game);
    game.Open();
    ComeHome();
    game.Do("audit");
  }
  // To be called right after Enter, while the map is still to be loaded: it keeps the mode and
  // swaps the map for one that doesn't exist.
  void BreakBattle() const {
    ExpectError("there is no Node \"nothing\"");
    const auto mode = GameEventManager::Instance()->targetGameMode;
    BattleSceneLoader::instance->SetMapStuffs(mode, AssetId<Node>("nothing"));
  }

  Testbed game{"--player challenger --size 54x96"};
};

}  // namespace

TEST_CASE("a battle that never begins costs nothing, and one that has begun costs its price once") {
  Traveller player;
  for (const Way& way : ways) {
    INFO(way.enter);
    // Each way is taken three times: the game dies before the fight, the map is missing, and the
    // fight begins. With stamina the wallet goes held - 5 on entering and back to held, twice, and
    // stays at held - 5 the third time.
    const int held = player.Held(way.currency);
    player.Enter(way);
    // The price is gone as soon as the battle scene is there, so the check after the restart shows
    // that it was given back.
    CHECK(player.Held(way.currency) == held - way.price);
    player.DieAndComeHome();
    CHECK(player.Held(way.currency) == held);

    player.Enter(way);
    player.BreakBattle();
    player.game.Do("wait The battle could not be loaded. 30\npass 1\ntap Yes\nwait Heroes 30\npass 1\naudit");
    CHECK(player.Held(way.currency) == held);

    player.Enter(way);
    // From here on the fight has begun, and dying no longer brings the price back.
    player.game.Do("await fight 60\npass 0.3");
    player.DieAndComeHome();
    CHECK(player.Held(way.currency) == held - way.price);
  }
}

TEST_CASE("a floor of the tower whose boss can't be loaded doesn't begin behind the question, and costs nothing") {
  Traveller player;
  const int held = player.Held(CurrencyType::TowerTicket);
  player.Enter(tower);
  // Looks the round up at each call, since the game is opened anew between uses and a reference
  // kept from before might no longer be valid. It writes into the game's own tables, so the usual
  // boss has to be put back.
  auto boss = []() -> AssetId<Node>& {
    return const_cast<TowerDataRound&>(PVEDataManager::GetCurrentTowerRound()).bossAsset;
  };
  const AssetId<Node> usual = std::exchange(boss(), AssetId<Node>("nothing"));
  // Each failed load reports both errors again, so they are announced before each question. The 8
  // seconds after it give a battle time to begin behind the question, if it wrongly would.
  auto expectQuestion = [&] {
    for (const char* error : {"there is no Node \"nothing\"", "asset with key: nothing"}) ExpectError(error);
    player.game.Do("wait The battle could not be loaded. 30\npass 8");
    CHECK(!BattleController::IsGamePlaying());
  };
  expectQuestion();
  // The boss is still missing, so trying again leads to the same question.
  player.game.Do("tap Yes");
  expectQuestion();
  boss() = usual;  // the menu shows it
  player.game.Do("tap No\nwait Heroes 30\npass 1");
  CHECK(player.Held(CurrencyType::TowerTicket) == held);
  player.DieAndComeHome();

  player.Enter(tower);
  boss() = AssetId<Node>("nothing");
  expectQuestion();
  boss() = usual;
  player.game.Do("tap Yes\nawait fight 60");
  player.DieAndComeHome();
  // Covers both visits: the first, given up with No, cost nothing, and the second, which went on
  // to a fight once the boss was back, cost one ticket.
  CHECK(player.Held(CurrencyType::TowerTicket) == held - 1);
}

TEST_CASE("a video that was watched for a battle can be watched again when none came of it") {
  Traveller player;
  for (const Way& way : {tower, defence}) {
    INFO(way.enter);
    // Adding the negative of what is held empties the wallet, so no ticket can pay for the entries
    // below.
    CurrencyManager::Instance()->AddCurrency(way.currency, -player.Held(way.currency), "", "");
    // Both tries end before a fight, so the video must be on offer again after each. The third one
    // reaches its fight and uses it up, after which the same script no longer leads to a battle.
    for (int tries = 0; tries < 2; ++tries) {
      player.Enter(way);
      player.DieAndComeHome();
    }
    player.Enter(way);
    player.game.Do("await fight 60");
    player.DieAndComeHome();
    player.game.Do(way.enter + "\npass 5");
    CHECK(!BattleSceneLoader::Instantiated());
    CHECK(player.Held(way.currency) == 0);
    // Clears away what the refused entry has left open, since the next script begins with a tap on
    // Challenges; the tower needs a few taps more.
    player.game.Do("tap Yes\npass 1");
    if (way.currency == CurrencyType::TowerTicket) player.game.Do("tap Close\npass 1\ntap Battle\npass 1");
  }
}

TEST_CASE("whoever stays where a battle can't be opened keeps its price, whatever has become of the question") {
  Traveller player;
  // From now on each load of the battle scene fails, whichever way it is asked for.
  DefineScene("BattleScene", [](Node&) { throw std::runtime_error("on purpose"); });
  const int held = player.Held(CurrencyType::TowerTicket);
  player.game.Do(tower.enter);
  // A message comes in while the question is open. Once it is read, the question must still be
  // there to take the No.
  const char* const afterMessage = "push message Hello\nwait Hello 20\npass 1\ntap Yes\npass 1\ntap No";
  for (const char* answer : {"tap Yes", afterMessage, "tap No"}) {
    ExpectError("scene BattleScene");
    ExpectError("Failed to load new scene: BattleScene");
    INFO(answer);
    player.game.Do("wait This didn't load... 20\npass 1");
    CHECK(player.Held(CurrencyType::TowerTicket) == held - 1);
    player.game.Do(answer);
    // Yes tries the load again and keeps the price taken, so nothing has come back yet. The next
    // round's check of held - 1 shows that the second try wasn't charged as well.
    if (std::string_view(answer) == "tap Yes") continue;
    player.game.Do("pass 1");
    CHECK(player.Held(CurrencyType::TowerTicket) == held);
    player.game.Do("tap Challenge");
  }
}

TEST_CASE("whom the backend lets raid no more today reads when there are new tickets, and keeps those in the wallet") {
  Traveller player;
  const int held = player.Held(CurrencyType::PvpTicket);
  // Writes the day's full number of raids straight into the backend's store, behind the game's
  // back, so the game learns of the limit from the backend's answer.
  player.game.Backend().ActAs(SignedInPlayer(), [](Server::Call& call) {
    call.data.Do("UPDATE players SET raid_day = ?, raids_today = ? WHERE id = ?", call.now.Date().Ticks(),
                 call.content.raids.mostADay, call.player);
  });
  for (const char* search : {"search", "search for Lady Quillon"})
    player.game.Do(std::string(search) + "\nwait No more raids today.... 10\npass 0.6\ntap OK\nwait Island 5\npass 1");
  CHECK(player.Held(CurrencyType::PvpTicket) == held);
}
