/*
 * Plays battles in simulated time and checks how they start, get decided, offer a revival and hold
 * the clock. Apart from the table of health shares, the cases make a TestBattle, call the
 * controller or a panel's static function, let time run with Pass or Frame, and then read the
 * controller's state, the popups shown and Time::Scale(). Where a case has subcases, doctest runs
 * it from the top for each of them, so the lines before are a fresh setup and the checks after
 * them hold for every branch.
 */
#include "engine/files/preferences.h"
#include "game/backend/qov_app.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/battle/results/popup_revive.h"
#include "game/buildings/towers/main_defender_tower.h"
#include "game/core/events/event_dispatcher.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/roguelike/relics/card_activate_panel.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "game/roguelike/relics/relic_database.h"
#include "tests/battle/test_battle.h"

using namespace Varnholt;

namespace {

// Writes what it hears into one string, so a single comparison checks which events came, in what
// order and how often. It listens from OnWake on, so whatever was raised before it was added is
// missing.
class BattleWitness : public Component {
public:
  std::string heard;

  void OnWake() override {
    EventDispatcher::RegisterListener(EventID::EndGame, this, &BattleWitness::End);
    GameEventManager::Instance()->onVictory->AddListener(this, [this] { heard += "won "; });
    GameEventManager::Instance()->onLoose->AddListener(this, [this] { heard += "lost "; });
    GameEventManager::Instance()->onBattleStateChangeEvent->AddListener(this, [this] { heard += "state "; });
  }

private:
  void End() { heard += "end "; }
  FIELDS(BattleWitness)
};

constexpr int phoenixEgg = 14;

RelicDatabase& AddRelics() {
  auto& relics = *NewNode("Relics")->Add<RelicDatabase>();
  relics.relicCardDB = &GetAsset<RelicCardDB>("relics");
  return relics;
}

}  // namespace

TEST_CASE("a battle ends once, in the way that comes first") {
  TestBattle game;
  Qov::QovApp::Instance().profile = std::make_shared<VnUserProfile>();
  auto& witness = *NewNode("Witness")->Add<BattleWitness>();
  bool isWon = false;
  SUBCASE("won") { isWon = true; }
  SUBCASE("lost") {}
  // Starts as the opposite of what is expected at the end: true before a victory, false before a
  // defeat. A battle that left the flag alone would fail either way.
  PlayerPrefsData::SetHasLostLastChapter(isWon);

  isWon ? game.battle->CallEndGame() : game.battle->GameOver();
  // Whatever came first, both endings and a revival are now tried on top of it. The three seconds
  // outlast the two or so that an offer of revival takes to appear.
  game.battle->GameOver();
  game.battle->CallEndGame();
  game.battle->CheckRevive();
  game.Pass(3);

  // A repeated ending would add its words a second time. EndGame is heard for a victory only.
  CHECK(witness.heard == (isWon ? "state end won " : "state lost "));
  CHECK(BattleController::IsGameEnd());
  CHECK(BattleController::IsGameOver() == !isWon);
  CHECK(game.Shows("Victory") == isWon);
  CHECK(game.Shows("Defeat") == !isWon);
  CHECK(PlayerPrefsData::GetHasLostLastChapter() == !isWon);
}

TEST_CASE("a battle that was quit isn't begun, won or lost any more") {
  TestBattle game;
  game.battle->ChangeGameState(BattleState::LOADING);
  game.battle->ShowStartGame();
  game.battle->Quit();
  // Added after the start and the quitting, so it hears only what the later calls set off. The two
  // seconds let anything still pending from the start come out.
  auto& witness = *NewNode("Witness")->Add<BattleWitness>();
  game.Pass(2);
  game.battle->CallEndGame();
  game.battle->GameOver();
  CHECK(witness.heard == "");
}

TEST_CASE("the battle in which developers try things out goes on after a stage is won") {
  TestBattle game;
  game.battle->battleMode = BattleMode::CHEAT;
  game.battle->CallEndGame();
  CHECK_FALSE(BattleController::IsNewEndGame());
  CHECK_FALSE(BattleController::IsDecided());
}

TEST_CASE("a raid sums what its counted buildings lose, ends with the last of them, and leaves only a crystal") {
  TestBattle game;
  game.battle->battleMode = BattleMode::Pvp;
  std::vector<Ref<BaseBuilding>> houses;
  for (int i = 0; i < 4; ++i) houses.push_back(NewNode("House")->Add<BaseBuilding>());
  const BuildingConfig withoutLoot{.health = 100, .canBeDamaged = true};
  // Houses 0 and 1 are the ones that count: house 2 is marked as left out, and house 3 is removed
  // before the level is checked.
  houses[0]->ApplyBuildingStats(withoutLoot);
  houses[2]->isCalculateToTotalDamage = false;
  houses[3]->Remove(true);
  game.Frame();
  game.battle->CheckLevel();
  game.battle->CheckLevel();
  game.battle->DestroyBuilding();  // before it is about buildings
  game.battle->endGameByClearBuildings = true;
  game.battle->ChangeGameState(BattleState::LOADING);
  game.battle->ShowStartGame();
  // Starting twice must count as one game, which "game_number" shows below.
  game.battle->ShowStartGame();
  game.Pass(2);
  CHECK(Preferences::GetInt("game_number") == 1);
  REQUIRE(game.battle->GetBuildingLeft() == 2);

  // The 30 on the uncounted house add nothing, and the blow of 130 adds only the 100 that house 0
  // had. The total of 200 leaves 100 for house 1, which keeps its default health.
  houses[2]->CheckTakeDamage(30, true, false, nullptr);
  houses[0]->CheckTakeDamage(130, true, false, nullptr);
  game.Frame();
  CHECK(game.battle->buildingDamagedAmountReference.Value() == 100);
  CHECK(game.battle->totalBuildingHPReference.Value() == 200);
  CHECK(BattleController::IsGamePlaying());

  // Both are built after the houses were counted. At the end the late house is taken away and its
  // Ref turns empty, while the crystal and the uncounted house stay.
  const Ref<BaseBuilding> late = NewNode("House")->Add<BaseBuilding>(),
                          crystal = NewNode("Crystal")->Add<MainDefenderTower>();
  game.battle->DestroyBuilding();
  CHECK(BattleController::IsDecided());
  CHECK(!late);
  CHECK((crystal && houses[2]));
}

TEST_CASE("a fallen squad is offered to get up, once, and loses without an answer") {
  TestBattle game;
  game.Pass(1);
  game.battle->CheckRevive();
  // The offer comes about two seconds after the fall: not yet after 1.9, but by 2.1. That wait
  // isn't added to `timePlay`, which stays at the one second played before.
  game.Pass(1.9f);
  CHECK(!game.Shows("PopupRevive"));
  game.Pass(0.2f);
  REQUIRE(game.Shows("PopupRevive"));
  CHECK(Time::Scale() == 0);
  CHECK(game.battle->timePlay == doctest::Approx(1));

  SUBCASE("no answer") {
    // The offer runs out after about five seconds, and has to do so while Time::Scale() is 0.
    game.Pass(4.7f);
    CHECK(!BattleController::IsGameOver());
    game.Pass(0.5f);
  }
  SUBCASE("the second fall") {
    Find<PopupRevive>()->Revive();
    // Longer than the offer would have lasted, so an accepted one must not run out later. The
    // second fall then loses at once, without another offer.
    game.Pass(6);
    CHECK(BattleController::IsGamePlaying());
    game.battle->CheckRevive();
  }
  CHECK(BattleController::IsGameOver());
  CHECK(Time::Scale() == 1);
}

TEST_CASE("larger squads get up with less health") {
  // The squad's size picks the entry: two heroes get the second, 0.7, and five, being more than
  // the list has, get its last, 0.4. Spaces don't matter, and an empty list or an unreadable entry
  // gives full health.
  const std::tuple<const char*, int, float> cases[] = {{"1.0,0.7,0.4", 1, 1},    {"1.0,0.7,0.4", 2, 0.7f},
                                                       {"1.0,0.7,0.4", 5, 0.4f}, {"0.5", 3, 0.5f},
                                                       {"1, 0.7 ,0.4", 2, 0.7f}, {"", 1, 1},
                                                       {"1,much", 2, 1}};
  for (auto [shares, heroes, share] : cases) CHECK_MESSAGE(PopupRevive::HealthShare(shares, heroes) == share, shares);
}

TEST_CASE("skills wait half a second after the last card") {
  TestBattle game;
  game.battle->BlockUsingSkillAfterChooseCard();
  game.Pass(0.4f);
  // The second card starts the wait again: at 0.8 seconds only 0.4 have passed since it, so skills
  // are still blocked, and at 1.0 they are free.
  game.battle->BlockUsingSkillAfterChooseCard();
  game.Pass(0.4f);
  CHECK(BattleController::IsBlockUsingSkillAfterChooseCard());
  game.Pass(0.2f);
  CHECK(!BattleController::IsBlockUsingSkillAfterChooseCard());
}

TEST_CASE("the game stands for the banners of ultimates, until two seconds after the last") {
  TestBattle game;
  std::string cast;
  HeroUtilSkillActionPanel::ShowHeroUtil(1, [&] { cast += "1"; });
  game.Pass(1);
  HeroUtilSkillActionPanel::ShowHeroUtil(2, [&] { cast += "2"; });
  // The second banner came at second 1, so at 2.9 it has been up for 1.9. The first ultimate is
  // still held back too, since both wait for the last banner.
  game.Pass(1.9f);
  CHECK(Time::Scale() == 0);
  CHECK(cast == "");

  SUBCASE("they go") {
    game.Pass(0.2f);
    CHECK(cast == "12");
  }
  SUBCASE("the battle ends") {
    // The end of the battle lets the waiting ultimates act at once, in their order, and one that
    // is cast afterwards doesn't wait at all.
    game.battle->CallEndGame();
    HeroUtilSkillActionPanel::ShowHeroUtil(3, [&] { cast += "3"; });
    CHECK(cast == "123");
  }
  SUBCASE("the scene closes") {
    // Here the waiting ultimates are dropped instead of cast, but the clock must still be given
    // back.
    game.Open("elsewhere", [](Node&) {});
    CHECK(cast == "");
  }
  CHECK(Time::Scale() == 1);
}

TEST_CASE("without its banner an ultimate comes at once") {
  TestBattle game;
  SUBCASE("switched off") { NewNode("Settings")->Add<CoreData>()->globalData.isOffUltimateBanner = true; }
  SUBCASE("a battle for testers") { game.battle->battleMode = BattleMode::CHEAT; }
  SUBCASE("no panel") { Destroy(game.panels); }
  bool isCast = false;
  // No time passes before the checks, so the action has to run within this very call.
  HeroUtilSkillActionPanel::ShowHeroUtil(1, [&] { isCast = true; });
  CHECK(isCast);
  CHECK(Time::Scale() == 1);
}

TEST_CASE("a relic that is owned acts, and the game stands until its card and a banner have both gone") {
  TestBattle game;
  VnUserProfile profile;
  profile.relics.emplace_back().relicId = phoenixEgg;
  RelicDatabase& relics = AddRelics();
  relics.Initialize(profile);
  CHECK(RelicDatabase::RootData().revivalFirstHeroDie);
  // Initializing again with an empty profile must clear what the earlier relic switched on, not
  // add to it.
  relics.Initialize({});
  CHECK(!RelicDatabase::RootData().revivalFirstHeroDie);

  int completions = 0;
  HeroUtilSkillActionPanel::ShowHeroUtil(1, [] {});
  CardActivatePanel::ShowCardActivatePanel(phoenixEgg, "", [&] { ++completions; });
  // By now the banner's two seconds are over, but the card is still up. One of them leaving must
  // not start the clock while the other holds it.
  game.Pass(2.2f);
  CHECK(Time::Scale() == 0);
  CHECK(completions == 0);
  SUBCASE("it goes") {
    game.Pass(3);
    CHECK(completions == 1);
  }
  SUBCASE("the scene closes") {
    game.Open("elsewhere", [](Node&) {});
  }
  CHECK(Time::Scale() == 1);
}

TEST_CASE("a new note of the tutorial isn't taken away with the old one") {
  TestBattle game;
  TutorialCanvas::ShowNoti("old");
  TutorialCanvas::TurnOffNoti(1);
  // The old note was told to go after one second. At 0.5 it is still fully there and at 1.06
  // already on its way out; in both cases its removal falls due while the new note shows, and must
  // not take that along.
  SUBCASE("that still shows") { game.Pass(0.5f); }
  SUBCASE("that is just leaving") { game.Pass(1.06f); }
  TutorialCanvas::ShowNoti("new");
  game.Pass(2);
  CHECK(game.Shows("Noti"));
  TutorialCanvas::TurnOffNoti(1);
  game.Pass(1.5f);
  CHECK(!game.Shows("Noti"));
}
