/// Whenever the game dies after a battle is decided: what it has brought is there, once.
#include "game/backend/sync/named_gains.h"
#include "game/buildings/base_building.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/pve/defence/defender_data.h"
#include "game/pve/game_mode_data.h"
#include "game/pve/stages/defender_game_state.h"
#include "game/pve/stages/pve_boss_fight_manager.h"
#include "game/roguelike/relics/relic_database.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/fights/mode_runs.h"
#include "tests/drivers/kill.h"
#include "tests/drivers/scripted_player.h"
#include "tests/sessions/ended_battle.h"

using namespace Varnholt;

namespace {

using Battle = BattleController;

// Adds up all entries of the currency, since a list may name it more than once, as that of
// RewardsOfGame can.
int AmountIn(const std::vector<GameResource>& rewards, CurrencyType type) {
  int amount = 0;
  for (const GameResource& reward : rewards)
    if (reward.itemCategory == ItemCategory::Currency && reward.id == int(type)) amount += reward.amount;
  return amount;
}
VnUserProfile& Player() { return *Qov::QovApp::Instance().profile; }
const ServiceContainer& Tables() { return *ServiceContainer::instance; }
// A lost defence pays the consolation of its first round. A won one pays the sum of all rounds up
// to the one that is saved, so their lists are joined here and not merged.
std::vector<GameResource> RewardsOfGame(bool isWon) {
  std::vector<GameResource> all = PVEDataManager::GetDefenderRoundData(1).loseRewards;
  if (!isWon) return all;
  all.clear();
  for (int round = 1; round <= PVEDataManager::GetDefenderLevelToSave(); ++round)
    std::ranges::copy(PVEDataManager::GetDefenderRoundData(round).winRewards, std::back_inserter(all));
  return all;
}

// What the cases need to know of a mode to compare it before and after a death. The functions read
// the tables and the profile at the time of the call, as both exist only while a game runs.
struct Mode {
  const char* name;
  CurrencyType ticket, pays;
  std::vector<GameResource> (*rewards)(bool isWon);  // of its first level
  int (*progress)();                                 // grows with a victory
  // Enough for most modes; defence replaces it, as its victory is set on its own game state.
  void (*win)() = [] { Battle::instance->ForceCallEndGame(); };
};
// In the first three modes a defeat pays nothing, so the coins, souls or gems must stay as they
// were. Defence pays in both cases.
const Mode modes[] = {
    {"gold_rush", CurrencyType::GoldRushTicket, CurrencyType::Coin,
     [](bool isWon) { return isWon ? Tables().farmCoinData->GetRewards(1) : std::vector<GameResource>(); },
     [] { return Player().coinTowerLevel; }},
    {"soul_rush", CurrencyType::SoulRushTicket, CurrencyType::Soul,
     [](bool isWon) { return isWon ? Tables().farmSoulData->GetRewards(1) : std::vector<GameResource>(); },
     [] { return Player().soulTowerLevel; }},
    {"tower", CurrencyType::TowerTicket, CurrencyType::Gem,
     [](bool isWon) { return isWon ? Tables().bossTowerData->GetRewards(1) : std::vector<GameResource>(); },
     [] { return Player().currentTowerBossLevel; }},
    {"defence", CurrencyType::DefenderTicket, CurrencyType::Coin, RewardsOfGame, [] { return Player().defenderRound; },
     [] { Find<DefenderGameState>()->SetWin(); }},
};

/// From the second one on: in the first the device may still be writing. By the last one the panel has opened.
std::vector<int> FramesToDieIn(int few) {
  constexpr int last = 45;
  // The short run dies in the one frame it is given. The long one tries 18: each from 2 to 6, then
  // every third up to 45.
  if (FewOrMany(1, 0)) return {few};
  std::vector<int> frames;
  for (int frame = 2; frame <= last; frame += frame < 6 ? 1 : 3) frames.push_back(frame);
  return frames;
}

// The audit at the end compares what the game holds after it has had time to settle the battle
// that the death cut off.
void ComeBack(Testbed& game) { game.Do("open\nframe-rate 10\nwait Heroes 60\npass 3\naudit"); }

}  // namespace

TEST_CASE("every mode has paid and moved on when its battle is decided, not when that is shown") {
  Testbed game("--player challenger --size 54x96");
  game.Do("frame-rate 10\nwait Heroes 60\npass 1");
  // Grows by 3 for each pair of mode and outcome, so the short run spreads its eight deaths over
  // the frames 5, 8, 11 and so on up to 26.
  int few = 2;
  for (const Mode& mode : modes)
    for (bool isWon : {true, false})
      for (int frame : FramesToDieIn(few += 3)) {
        INFO(std::string(mode.name), std::string(isWon ? " won" : " lost"), ", dead after frame ", frame);
        EnterLevel(game, mode.name, 1);
        game.Do("await fight 60");
        // Read once the fight has begun, when the ticket has been used. The count must therefore
        // be the same after the death: neither paid again nor given back.
        const int before = EndedBattle::Held(mode.pays), tickets = EndedBattle::Held(mode.ticket),
                  pay = AmountIn(mode.rewards(isWon), mode.pays), progress = mode.progress();
        auto end = [&] {
          isWon ? mode.win() : Battle::instance->GameOver();
          // Keeps the game going until the kill comes; 20 seconds are far more than the 45 frames
          // at most.
          game.RunFor(20);
        };
        REQUIRE(KillAt(game, KillMoment::AfterFrame, frame, end));
        ComeBack(game);
        CHECK(EndedBattle::Held(mode.pays) == before + pay);
        CHECK(EndedBattle::Held(mode.ticket) == tickets);
        // True for both outcomes: a victory must raise the progress, a defeat must leave it.
        CHECK((mode.progress() > progress) == isWon);
      }
}

TEST_CASE("a chapter is won or lost when its battle is decided") {
  for (bool isWon : {true, false})
    for (int frame : FramesToDieIn(isWon ? 7 : 20)) {
      INFO(std::string(isWon ? "won" : "lost"), ", dead after frame ", frame);
      EndedBattle battle;
      // Without a kept run, nothing would be there to find after the death.
      battle.KeepRun();
      auto end = [&] {
        isWon ? Battle::instance->RaiseVictoryEvent() : Battle::instance->GameOver();
        battle.game.RunFor(20);
      };
      REQUIRE(KillAt(battle.game, KillMoment::AfterFrame, frame, end));
      battle.Reopen();
      CHECK(battle.CoinsGained() == (isWon ? 1001 : 10'001));
      // isWon counts as 1 or 0: a victory moves on by one chapter, a defeat stays.
      CHECK(battle.Profile().rpgLevel == battle.chapter + isWon);
      // Won or lost, the run is over, so the next one starts at the first stage with new data.
      CHECK(battle.Profile().currentRpgRound == 0);
      CHECK(PVEDataManager::CurrentData().isNewData);
      CHECK(PlayerPrefsData::GetHasLostLastChapter() == !isWon);
    }
}

// The stage pays its first-win rewards in place of the usual ones. Shared by name is only what
// they are above the usual: coins 1000 - 100 = 900, wood 5 - 5 = 0, and soul, with 3 against 8,
// also 0 and not -5.
TEST_CASE("of a first win, two phones share only what a later one wouldn't have paid") {
  using enum CurrencyType;
  EndedBattle battle;
  // Has to be changed before the victory is raised, which reads these lists.
  battle.Stages()[1].winRewards = {EndedBattle::Coins(100), EndedBattle::Some(Wood, 5), EndedBattle::Some(Soul, 8)};
  battle.Stages()[1].firstWinRewards = {EndedBattle::Coins(1000), EndedBattle::Some(Wood, 5),
                                        EndedBattle::Some(Soul, 3)};
  const int wood = battle.Held(Wood), soul = battle.Held(Soul);
  Battle::instance->RaiseVictoryEvent();
  CHECK(battle.CoinsGained() == 1001);
  CHECK(battle.Held(Wood) == wood + 5);
  CHECK(battle.Held(Soul) == soul + 3);
  auto shared = [](CurrencyType type) { return Qov::NamedGains::Count(Player(), "first wins", {int(type)}); };
  CHECK(shared(Coin) == 900);
  CHECK(shared(Wood) == 0);
  CHECK(shared(Soul) == 0);
}

TEST_CASE("the last floor of the tower, which can be won again and again, is paid each time, on whichever phone") {
  Testbed game("--player challenger --size 54x96");
  game.Do("frame-rate 10\nwait Heroes 60\npass 1");
  const int last = int(Tables().bossTowerData->towerLevelData.size());
  // The floor before the last is won once and named among the shared gains. The last is won twice:
  // coins come each time, but no name, as a named gain would count only once between the phones.
  for (int level : {last - 1, last, last}) {
    // The count goes on from floor to floor, so just the difference belongs to this one.
    const int64_t shared = Qov::NamedGains::Count(Player(), "tower floors", {int(CurrencyType::Coin)});
    const int before = EndedBattle::Held(CurrencyType::Coin);
    EnterLevel(game, "tower", level);
    game.Do("await fight 60");
    Battle::instance->ForceCallEndGame();
    const int64_t named = Qov::NamedGains::Count(Player(), "tower floors", {int(CurrencyType::Coin)}) - shared;
    CHECK(EndedBattle::Held(CurrencyType::Coin) > before);
    CHECK((named > 0) == (level < last));
    // Winning the floor before leads to the last one, and winning that leads no further.
    CHECK(Player().currentTowerBossLevel == last);
    game.Do("come home 60");
  }
}

TEST_CASE("a raid that is decided is paid as soon as the backend can say what it is worth") {
  for (bool isWon : {true, false}) {
    CAPTURE(isWon);
    Testbed game("--player veteran --size 54x96");
    // The backend goes away only after the search, which needs it to find the player. From here on
    // it can't say what the raid is worth.
    game.Do("frame-rate 10\nwait Heroes 60\npass 1\nsearch for Barnaby Crumb\nawait fight 90\nmood backend away");
    // Half of each building's health is taken, so that a raid that is then given up has something
    // to be paid for too.
    for (const Ref<BaseBuilding>& house : Battle::instance->buildings)
      house->CheckTakeDamage(house->CurrentHealth() / 2, true, false, nullptr);
    const int coins = EndedBattle::Held(CurrencyType::Coin);
    auto end = [&] {
      isWon ? Battle::instance->ForceCallEndGame() : Battle::instance->GameOver();
      game.RunFor(20);
    };
    REQUIRE(KillAt(game, KillMoment::AfterFrame, isWon ? 4 : 15, end));
    // Comes before the game is opened again, so that the pay which was put off can arrive during
    // ComeBack.
    game.Do("mood backend works");
    ComeBack(game);
    const int paid = EndedBattle::Held(CurrencyType::Coin);
    CHECK(paid > coins);
    // A second start must not find the same raid unpaid and pay it again.
    game.Do("restart\nwait Heroes 60\npass 3");
    CHECK(EndedBattle::Held(CurrencyType::Coin) == paid);
  }
}

TEST_CASE("whoever closes the game in the film after the King has won the first chapter, and the hero whom it frees") {
  Testbed game("--scene start --size 54x96");
  game.Do("frame-rate 20\nawait fight 60\nplays unhurt\nclear-stage\nfight stage 60\nclear-stage\nfight stage 60");
  game.Do("fight 1\nwound-boss 0");
  // Stops at the moment when the victory is due; the second after it leads into the film, and the
  // kill falls there.
  REQUIRE(game.Kept<ScriptedPlayer>().PlayUntil(game, PVEBossFightManager::IsVictoryDue, 60));
  game.Do("pass 1");
  Kill(game);
  ComeBack(game);
  CHECK(Player().rpgLevel == 1);
  CHECK(HeroCollectionManager::Instance()->IsUnlockedHero(2));
}

// Walks one fall through three deaths: right after the squad is down, on the offer, and just after
// the payment. The gems tell how far it came: 450 before, 450 - 200 = 250 after, and never less.
TEST_CASE("a squad that has fallen gets up for its price, once, whenever the game dies") {
  EndedBattle battle;
  Testbed& game = battle.game;
  // Brings the gems to exactly 450 whatever the player had, so the difference may be negative.
  CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, 450 - battle.Held(CurrencyType::Gem), "", "");
  battle.KeepRun();
  game.Do("pass 2\nfell-squad");
  REQUIRE(KillAt(game, KillMoment::AfterFrame, 2, [&] { game.RunFor(20); }));
  const auto goOn = [&] { game.Do("open\nframe-rate 10\nwait Confirm 60\npass 0.5\ntap Confirm"); };
  goOn();
  // Still 450: to continue the run only leads back to the offer and costs nothing.
  game.Do("wait Give up 60\npass 1\nwallet Gem 450");
  Kill(game);  // on the offer
  goOn();
  game.Do("wait Give up 60\npass 0.5\ntap Revive\npass 0.2");
  CHECK(BattleController::IsGamePlaying());
  Kill(game);
  goOn();
  // Comes straight into the fight, without the offer, and the price has not been taken again.
  game.Do("await fight 60\nwallet Gem 250");
  CHECK(!BattleController::HasHeroDie());
  // The second fall ends in defeat at once, as a squad gets up only once in a run.
  game.Do("fell-squad\nwait Defeat 10\naudit");
  CHECK(battle.CoinsGained() > 0);
}

TEST_CASE("a game that dies while a squad gets up has taken its price and lets it stand, or neither") {
  using enum KillMoment;
  // These two are meant to fall on either side of the payment, even in the short run. The long one
  // adds four moments, each at its first to fourth occurrence.
  std::vector<std::pair<KillMoment, int>> moments = {{InSave, 1}, {AfterSave, 1}};
  for (int number = 1; number <= FewOrMany(0, 4); ++number)
    for (KillMoment moment : {InSave, AfterSave, BeforeUpload, InUpload}) moments.emplace_back(moment, number);
  Set<bool> outcomes;
  for (const auto& [moment, number] : moments) {
    INFO("moment ", int(moment), ", number ", number);
    EndedBattle battle;
    CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, 450 - battle.Held(CurrencyType::Gem), "", "");
    battle.Fall();
    battle.game.Do("pass 2");
    // Some moments may not occur so often within three seconds. The game is then killed
    // afterwards, and the outcome has to be just as consistent.
    if (!KillAt(battle.game, moment, number, [&] { battle.game.Do("tap Revive\npass 3"); })) Kill(battle.game);
    battle.game.Do("open\nframe-rate 10\nwait Confirm 60");
    const bool isPaid = battle.Held(CurrencyType::Gem) == 250;
    outcomes.Add(isPaid);
    // No other amount is allowed, and the two flags below must agree with it: paid and revived, or
    // unpaid and still fallen.
    CHECK((isPaid || battle.Held(CurrencyType::Gem) == 450));
    CHECK(PVEDataManager::CurrentData().hasFallen == !isPaid);
    CHECK(PVEDataManager::CurrentData().hasRevived == isPaid);
  }
  // Both outcomes have to turn up over all moments, or the deaths would have missed the payment on
  // one side.
  CHECK(outcomes.Size() == 2);
}

TEST_CASE("a first battle that was lost stays so, too") {
  Testbed game("--scene start --size 54x96");
  game.Do("frame-rate 20\nawait fight 60\nplays unhurt gives-up\nclear-stage\nfight stage 60\nfell-squad\npass 1");
  Kill(game);
  game.Do("open\nframe-rate 10\nfight until Give up 90\nfight battle 30\ntap Home\nwait Heroes 20\npass 2\naudit");
  // The defeat was played out after the restart, and must neither move the player on nor leave a
  // run to continue.
  CHECK(Player().rpgLevel == 0);
  CHECK(!PVEDataManager::CurrentData().IsUnderWay());
}

TEST_CASE("a squad that fell in its first stage gets up with what relics give at the start") {
  EndedBattle battle;
  Testbed& game = battle.game;
  CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, 500, "", "");
  // Puts the run at its first stage, where the bonus of relics is given.
  battle.Profile().UpdateCurrentRpg(battle.chapter, 0);
  game.Do("fell-squad\npass 1");
  Kill(game);
  game.Do("open\nframe-rate 10\nwait Confirm 60\npass 0.5");
  // Set after the game is open again, as the kill ended the one before, and ahead of Confirm,
  // which takes up the run.
  RelicDatabase::Instance()->rootData.numBonusLevelInCampaignMode = 1;
  game.Do("tap Confirm\nwait Give up 60\npass 0.5");
  // While the squad lies there, the bonus must not have been given yet; it comes with getting up.
  CHECK(Battle::instance->currentLevel == 0);
  game.Do("tap Revive\nfight 5");
  CHECK(Battle::instance->currentLevel >= 1);
  CHECK(!Battle::instance->abilityList.empty());
}

TEST_CASE("a squad that is left lying has lost, and what it had won is paid") {
  EndedBattle battle;
  // At stage 0 no earlier stage has been won, yet the run must still pay something.
  battle.Profile().UpdateCurrentRpg(battle.chapter, 0);
  battle.game.Do("fell-squad\nwait Give up 10\npass 2");
  Kill(battle.game);
  // Cancel refuses to continue the run, which settles it as a defeat and shows the result.
  battle.game.Do(
      "open\nframe-rate 10\nwait Confirm 60\npass 0.5\ntap Cancel\nwait Continue 10\npass 1\ntap Continue\npass 2");
  CHECK(battle.CoinsGained() > 0);
  // The run has been closed for good, so the next start must not offer it again.
  battle.game.Do("audit\nrestart\nwait Heroes 60\npass 1\nnot Confirm");
}
