/*
 * Lets offers, banners, the pause panel, a fall and the end of the fight meet under the HUD, and
 * checks who then holds the screen, the time and the thumb. The cases act through taps, a steering
 * finger, the app's pause message and the battle's own events. Offers and banners queue behind
 * whatever is already showing, and the time scale has to be back at 1 when the last of the things
 * that hold it is gone. Many cases use subcases for different causes and then share the checks
 * that follow.
 */
#include "engine/graphics/window.h"
#include "engine/input/sight.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/battle/hud/pause_panel.h"
#include "game/battle/hud/ui_ultimate_skill_count_down.h"
#include "game/battle/results/popup_revive.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/transition_fx.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/pve/pve_data_manager.h"
#include "tests/battle/hud/test_hud.h"

using namespace Varnholt;

TEST_CASE_FIXTURE(TestHud, "the controls go when the battle is decided, and its result comes after a moment") {
  bool isWon = false;
  SUBCASE("won") { isWon = true; }
  SUBCASE("lost") {}
  real->ForceLevelUp();
  // The slow motion of a level is under way when the battle is decided, so its offer is due and
  // must still not open over the result.
  REQUIRE(Within(1, [&] { return Time::Scale() < 0.8f; }));
  isWon ? battle->RaiseVictoryEvent() : battle->GameOver();
  CHECK(!Shows("PauseButton"));
  // A victory shows after about 1.5 s and a defeat after about 2.5 s: still absent 0.1 s before
  // that, and there within the next 0.2 s.
  Pass(isWon ? 1.4f : 2.4f);
  CHECK(!Shows(isWon ? "Victory" : "Defeat"));
  CHECK(Within(0.2f, [&] { return Shows(isWon ? "Victory" : "Defeat"); }));
  CHECK(!BattleUIManager::IsShowingLevelUpPanel());
}

TEST_CASE_FIXTURE(TestHud, "a level heals the living by the relic's share") {
  relics.rateBonusHealthWhenLevelUp = 0.1f;
  Member(0).Dead();
  const float dead = Member(0).GetCurrentHp();
  Member(1).SetCurrentHp(500);
  hud->ShowChooseSkillPopup();
  CHECK(Member(0).GetCurrentHp() == dead);
  // The 100 points gained are a tenth of 1000, so the share isn't taken from the 500 that were
  // left, which would give 550.
  CHECK(Member(1).GetCurrentHp() == 600);
}

TEST_CASE_FIXTURE(TestHud, "offers come one after the other, and after a banner") {
  // Collects the callbacks in the order in which they run. The second offer adds nothing to it and
  // is proved by the second Pick, which fails if no offer comes.
  std::string done;
  HeroUtilSkillActionPanel::ShowHeroUtil(1, [&] { done += "cast "; });
  hud->ShowChooseMultipleSkill(1, false, {hud.Get(), [&] { done += "first"; }});
  hud->ShowChooseSkillPopup();
  // Together with the next wait this brackets the banner's two seconds, during which the offers
  // have to queue.
  CHECK(!OfferComes(1.9f));
  REQUIRE(OfferComes(0.3f));
  CHECK(done == "cast ");
  CHECK(real->Level() == 1);
  Pick();
  CHECK(done == "cast first");
  Pick();
  CHECK(!OfferComes());
}

TEST_CASE_FIXTURE(TestHud, "a cast waits for the offer, and has no banner once the battle is over") {
  bool isCast = false, isOver = false;
  SUBCASE("it goes on") {}
  SUBCASE("it ends meanwhile") { isOver = true; }
  hud->ShowChooseSkillPopup();
  HeroUtilSkillActionPanel::ShowHeroUtil(1, [&] { isCast = true; });
  CHECK(!Within(2, HeroUtilSkillActionPanel::IsShowingHeroUtilsPanel));
  // Once the battle is over, the cast must take effect at once and without a banner, while in a
  // running fight its action waits for the banner to end. Hence isCast equals isOver here, and is
  // true in both runs 2.1 s later.
  isOver ? battle->ChangeGameState(BattleState::END) : Pick();
  CHECK(Within(0.6f, HeroUtilSkillActionPanel::IsShowingHeroUtilsPanel) == !isOver);
  CHECK(isCast == isOver);
  Pass(2.1f);
  CHECK(isCast);
  CHECK(Time::Scale() == 1);
}

TEST_CASE_FIXTURE(TestHud, "banners lie one above the other, and the fight stays paused behind those that go") {
  for (int hero : {1, 2, 3}) HeroUtilSkillActionPanel::ShowHeroUtil(hero, [] {});
  Pass(1);
  std::vector<int> heights;
  for (Node* banner : FindNode("Banners")->Children())
    if (banner->FindChild("Strip")) heights.push_back(int(std::lround(banner->Position().y)));
  // 960 is the middle of a screen 1920 high. The second banner lies 584 above it and the third 584
  // below.
  CHECK(heights == std::vector{960, 1544, 376});
  // The pause begins while the banners still show. Their closing must not release the time that
  // the pause panel holds.
  Tap("PauseButton");
  Pass(2);
  CHECK(!HeroUtilSkillActionPanel::IsShowingHeroUtilsPanel());
  CHECK(Time::Scale() == 0);
}

TEST_CASE_FIXTURE(TestHud, "a thumb that is lifted behind a panel steers no more") {
  Steer({1, 0});
  Pass(0.5f);
  REQUIRE(squad->InputDirection().x > 0);
  CHECK(battle->movingDuration == doctest::Approx(0.5).epsilon(0.05));
  // In each run the finger goes while something else has the screen. If the joystick missed that,
  // the squad would walk on in its last direction as soon as the fight resumes.
  SUBCASE("an offer") {
    hud->ShowChooseSkillPopup();
    Frame();
    Release();
    Pick();
  }
  SUBCASE("the pause") {
    Tap("PauseButton");
    Release();
    Tap("Resume");
  }
  SUBCASE("the app is put away") {
    // Nothing lifts the finger in this run, so the cancelling is all that the joystick can learn
    // from.
    Fingers::CancelAll();
    TellPause(true);
    TellPause(false);
    Pass(1);
    // Coming back to the app must not restart the fight by itself; that takes a tap on Resume.
    CHECK(Time::Scale() == 0);
    Tap("Resume");
  }
  const float moved = battle->movingDuration;
  Pass(1);
  CHECK(Time::Scale() == 1);
  CHECK(squad->InputDirection() == Vec3(0));
  CHECK(battle->movingDuration == moved);
}

TEST_CASE_FIXTURE(TestHud, "a thumb that stays down steers as soon as there is a stick under it") {
  SUBCASE("it was held through an offer") {
    Steer({0, 1});
    hud->ShowChooseSkillPopup();
    Pick();
  }
  SUBCASE("it came down on an offer") {
    hud->ShowChooseSkillPopup();
    Frame(2);
    // The offer is open when the finger comes down, so the stick gets hold of a touch whose
    // beginning it did not receive in play.
    Fingers::Press(0, {200, 200});
    Pick();
  }
  SUBCASE("it was held from one stage to the next") {
    Steer({0, 1});
    Frame(2);
    hud->ToggleJoystick(false);
    Frame(2);
    // The stick lets go when it is taken away, although the finger is still down, and has to find
    // it again when it returns.
    CHECK(!joystick->IsHeld());
    hud->ToggleJoystick(true);
  }
  // In two of the runs the finger was steering upwards. Drawn far to the right, it must now turn
  // the squad that way, which proves that the stick follows it again and doesn't merely keep an
  // old direction.
  for (float x : {210, 500, 800}) Fingers::Move(0, {x, 200}), Frame(2);
  CHECK(squad->InputDirection().x > 0.8f);
  Fingers::Lift(0);
  Frame(2);
  CHECK(squad->InputDirection() == Vec3(0));
}

TEST_CASE_FIXTURE(TestHud, "the app that is put away is found paused, in the first battle without a way to quit") {
  bool isFirst = false;
  SUBCASE("a later stage is about to begin") { battle->ChangeGameState(BattleState::LOADING); }
  SUBCASE("the first battle") {
    isFirst = true;
    profile->rpgLevel = 0;
    // With the button gone, the app's message is what has to open the panel in this run.
    FindNode("PauseButton")->SetActive(false);
  }
  SUBCASE("a hand waits for a tap") { TutorialCanvas::ShowHand(*FindNode("PauseButton")->Get<Button>(), {0, 0}); }
  SUBCASE("an ultimate's banner shows") {
    HeroUtilSkillActionPanel::ShowHeroUtil(1, [] {});
    Pass(0.5f);
  }
  TellPause(true);
  TellPause(false);
  CHECK(!Shows("Block"));  // it would lie over the panel
  CHECK(Time::Scale() == 0);
  CHECK(Shows("Quit") == !isFirst);
  Tap("Resume");
  // Not checked at once, since the banner of the last run may still hold the time for a while
  // after the pause has let go.
  CHECK(Within(2, [] { return Time::Scale() == 1; }));
}

TEST_CASE_FIXTURE(TestHud, "the app that is put away leaves alone what has no fight to pause") {
  SUBCASE("an offer is open") { hud->ShowChooseSkillPopup(); }
  SUBCASE("the squad has fallen") { battle->CheckRevive(); }
  SUBCASE("it is decided") { battle->GameOver(); }
  // Each run has a fight that is stopped or finished already, so a pause panel would only lie on
  // top of the offer, the revival or the result.
  TellPause(true);
  CHECK(!Shows("PausePanel"));
}

TEST_CASE_FIXTURE(TestHud, "the time stands behind the question before quitting, whatever becomes of it") {
  auto& box = *Copy(GetAsset<Node>("core/message_box"))->Get<NotificationController>();
  Tap("PauseButton");
  Tap("Quit");
  CHECK(!Within(1, [] { return Time::Scale() > 0 || Shows("Resume"); }));
  // The answers are the other way round from what the labels suggest: "Yes" stays in the battle,
  // and "No" is the one that quits.
  SUBCASE("cancelled") { Tap("Yes"); }
  SUBCASE("cancelled, after a message has taken its place") {
    // Uses the same box as the question. Two answers are therefore due, one for the message and
    // one for the question, and the time must stand until both are given.
    box.Initialize().SetText("A gift").WithYesButton("OK", nullptr).Show();
    for (int answers = 0; answers < 2; ++answers) {
      Pass(0.4f);
      CHECK(Time::Scale() == 0);
      Tap("Yes");
    }
  }
  Pass(0.5f);
  CHECK(!Shows("PausePanel"));
  CHECK(Time::Scale() == 1);
}

TEST_CASE_FIXTURE(TestHud, "a battle that is won behind the pause panel is not quit") {
  Copy(GetAsset<Node>("core/curtain"));
  Copy(GetAsset<Node>("core/message_box"));
  Tap("PauseButton");
  Tap("Quit");
  battle->RaiseVictoryEvent();  // as by the ultimate of a banner that closes meanwhile
  Tap("No");
  // "No" would normally quit, but the victory came first, so the curtain must not start to close
  // on a battle that is won.
  CHECK(!TransitionFX::Instance()->isShowing);
  CHECK(Time::Scale() == 1);
}

TEST_CASE_FIXTURE(TestHud, "who quits loses the run, and the fight is over before the curtain has closed") {
  Copy(GetAsset<Node>("core/curtain"));
  auto& run = *managers->Add<PVEDataManager>();
  profile->UpdateCurrentRpg(2);
  // Stores a run and 30 kills first, so that quitting has something to clear and the checks below
  // can't pass on empty data.
  run.SaveData(30, 1, 1, 4, {}, {}, {}, {"a"});
  PVEDataManager::AddKillCount(1, 30);
  int victories = 0;
  GameEventManager::Instance()->onVictory->AddListener(hud.Get(), [&] { ++victories; });
  Tap("PauseButton");
  // Calls the method directly, so neither the question nor its answer takes part in this case.
  Find<PausePanel>()->QuitGame();
  // Comes while the curtain is still closing. The fight has to count as ended from the moment of
  // quitting, so the listener must not hear of this victory.
  battle->RaiseVictoryEvent();
  Pass(0.5f);
  CHECK(victories == 0);
  CHECK(profile->currentRpgRound == 0);
  CHECK(run.GetPVEPlayerData().isNewData);
  CHECK(PVEDataManager::GetTotalKillCount() == 0);
  CHECK(BattleController::IsGameEnd());
  CHECK(Time::Scale() == 1);
}

TEST_CASE_FIXTURE(TestHud, "the joystick is explained in the very first stage, once, until it is touched") {
  CHECK(!Shows("DraggingHand"));
  // The fixture starts in the fourth chapter, where the hand must not show; the first stage of the
  // first chapter has to be set before StartGame is called again.
  profile->UpdateCurrentRpg(0, 0);
  hud->StartGame();
  Frame();
  REQUIRE(Shows("DraggingHand"));
  CHECK(glm::distance(FindNode("DraggingHand")->Position(), joystick->Plate()->node->Position()) < 1);
  CHECK(PlayerPrefsData::GetFtueStep("Battle") == 1);
  const char* advice = "Tap and Drag the joystick to move";
  CHECK(IsTextOnScreen(advice));
  battle->CheckRevive();  // the squad has fallen before it moved
  REQUIRE(Within(5, [] { return Shows("GiveUp"); }));
  Frame();
  CHECK(!IsTextOnScreen(advice));
  Find<PopupRevive>()->FightOn();
  Pass(0.5f);
  CHECK(IsTextOnScreen(advice));

  Steer({0, 1});
  // The hand goes with the touch, but the advice stays a little longer: it can still be read after
  // 2.8 s and is gone 0.8 s after the release. Another start of the game must not bring it back.
  Pass(2.8f);
  CHECK(!Shows("DraggingHand"));
  CHECK(Reads("Noti") == advice);
  Release();
  Pass(0.8f);
  hud->StartGame();
  CHECK(!Shows("Noti"));
}

/// What can be pressed or tells of an ultimate, and lies on another such thing.
static std::string LyingOnEachOther(const Node& screen) {
  std::vector<Node*> things;
  for (Button* button : screen.GetAllInChildren<Button>()) things.push_back(button->node);
  for (auto* ultimate : screen.GetAllInChildren<UIUltimateSkillCountDown>()) things.push_back(ultimate->node);
  std::string found;
  // As j stays below i, nothing is compared with itself and no pair is reported twice.
  for (size_t i = 0; i < things.size(); ++i)
    for (size_t j = 0; j < i; ++j) {
      const Rectangle &a = AreaOf(*things[i]), &b = AreaOf(*things[j]);
      // The common part of two areas reaches from the greater of their lower corners to the lesser
      // of their upper ones. Widths from 0 to 100 and from 80 to 200 share 80 to 100 and overlap;
      // from 0 to 100 and from 100 to 200 leave 100 < 100, so touching is allowed.
      const Vec2 least(glm::max(a.WorldPoint(Vec2(0)), b.WorldPoint(Vec2(0)))),
          most(glm::min(a.WorldPoint(Vec2(1)), b.WorldPoint(Vec2(1))));
      if (least.x < most.x && least.y < most.y) found += things[i]->name + " on " + things[j]->name + "\n";
    }
  // With fewer than two things there would be no pair, and the empty result would prove nothing.
  CHECK(things.size() > 1);
  return found;
}

TEST_CASE_FIXTURE(TestHud, "no button of a battle lies on another, on any screen") {
  // 9:16, then a narrower 3:7 and a wider 3:4, so the layout is squeezed and stretched in both
  // directions.
  for (const Int2 size : {Int2{1080, 1920}, {1080, 2520}, {1440, 1920}}) {
    CAPTURE(size.x);
    CAPTURE(size.y);
    Window::Resize(size);
    Pass(0.1f);
    CHECK(LyingOnEachOther(*hud->node) == "");
    Tap("PauseButton");
    Pass(0.5f);
    CHECK(LyingOnEachOther(*FindNode("PausePanel")) == "");
    Tap("Resume");
    Pass(0.5f);
  }
  battle->CheckRevive();
  REQUIRE(Within(5, [] { return Shows("PopupRevive"); }));
  Pass(0.5f);
  CHECK(LyingOnEachOther(*FindNode("PopupRevive")) == "");
}
