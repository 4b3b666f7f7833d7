/*
 * Puts developer tools on an otherwise bare screen and checks what can be seen of them: texts,
 * time scale, colours and active nodes. DeveloperScreen supplies the loop, the data folder and the
 * developer run, and ends that run in its destructor. After a change the tests let a frame pass
 * before they read the screen.
 */
#include "engine/base/developer_run.h"
#include "engine/devgui/gui.h"
#include "engine/graphics/camera.h"
#include "engine/input/keys.h"
#include "engine/input/sight.h"
#include "engine/ui/canvas.h"
#include "engine/ui/panel.h"
#include "game/buildings/base_building.h"
#include "game/core/time/game_helper.h"
#include "game/data/saves/core_data.h"
#include "game/devtools/hooks.h"
#include "game/devtools/overlays/building_data_renderer.h"
#include "game/devtools/overlays/debug_menu.h"
#include "game/devtools/overlays/marketing_help.h"
#include "game/devtools/overlays/monster_debug_component.h"
#include "game/devtools/overlays/round_timer_debugger.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/monsters/base_monster.h"
#include "tests/engine/data_folder.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

/// A developer's run with nothing on the screen but what a test adds.
class DeveloperScreen : DataFolder, public TestLoop {
public:
  DeveloperScreen() {
    SetDeveloperRun(true);
    NewNode("Device")->Add<CoreData>();
  }
  ~DeveloperScreen() override { SetDeveloperRun(false); }

  static std::vector<std::string> Texts() {
    std::vector<std::string> texts;
    // Each text goes to the front, so the list runs against the order of LookAtScreen, and the
    // expected lists below rely on that.
    for (const Sight& sight : LookAtScreen()) texts.insert(texts.begin(), sight.text);
    return texts;
  }
};
using Texts = std::vector<std::string>;

TEST_CASE("each fight of a battle is timed, and a sixth only adds to the total") {
  DeveloperScreen screen;
  NewNode("Timer")->Add<RoundTimerDebugger>();
  screen.Frame();
  // The game runs at double speed, yet a round has to show the seconds given to Pass: 0.5 becomes
  // 0.50s.
  GameHelper::SetTimeScale(2);
  for (int round = 1; round <= 6; ++round) {
    DevTools::StartRound();
    screen.Pass(float(round) / 2);
    DevTools::StopRound();
  }
  DevTools::EndGame();
  // The second after the end must not count. The first five rounds make 7.5 s, and the sixth,
  // which has no line of its own, brings 3 more.
  screen.Pass(1);
  CHECK(DeveloperScreen::Texts() == Texts{"Round 1: 0.50s", "Round 2: 1.00s", "Round 3: 1.50s", "Round 4: 2.00s",
                                          "Round 5: 2.50s", "Total    Time: 10.52s"});
}

TEST_CASE("the speed bar stops at 0 and 3, and its pause is one of several") {
  DeveloperScreen screen;
  auto& bar = *NewNode("Bar")->Add<DebugMenu>();
  const auto& offer = *NewNode("Offer")->Add<RoundTimerDebugger>();
  // A step is 0.5, as the climb from 0 shows. Without the limits, five steps up from 1 would reach
  // 3.5, and eight steps down from 3 would reach -1.
  for (int i = 0; i < 5; ++i) bar.FastForward();
  CHECK(Time::Scale() == 3);
  for (int i = 0; i < 8; ++i) bar.SlowDown();
  CHECK(Time::Scale() == 0);
  bar.FastForward();
  CHECK(Time::Scale() == 0.5f);

  GameHelper::PauseGlobal(offer);
  bar.Pause();
  // This step has to be ignored during the pause, or the speed at the end would be 1 instead of
  // 0.5.
  bar.FastForward();
  // The whole test starts anew for each subcase. Time moves again only when both pauses are gone,
  // in either order: a second call of Pause gives up the bar's, and so does destroying the bar.
  SUBCASE("the offer is answered first") {
    GameHelper::ResumeGlobal(offer);
    CHECK(Time::Scale() == 0);
    bar.Pause();
  }
  SUBCASE("the bar goes first") {
    DestroyNow(bar.node);
    CHECK(Time::Scale() == 0);
    GameHelper::ResumeGlobal(offer);
  }
  CHECK(Time::Scale() == 0.5f);
}

TEST_CASE("no tool lies over what the player has to answer") {
  DeveloperScreen screen;
  NewNode("Bar")->Add<DebugMenu>();
  Gui::StayBehind(10);
  Node& box = *NewNode("Box");
  box.Add<Rectangle>();
  box.Add<Panel>();
  const auto isSeenBehind = [&](int order) {
    box.Get<Canvas>()->SetOrder(order);
    screen.Frame();
    return IsTextOnScreen("Speed: 1");
  };
  box.Add<Canvas>();
  // An order equal to the 10 given to StayBehind still leaves the bar in view. A higher one covers
  // it, but only while the panel stops touches.
  CHECK(isSeenBehind(10));
  CHECK_FALSE(isSeenBehind(11));
  box.Get<Panel>()->SetStopsTouches(false);  // a note in passing
  CHECK(isSeenBehind(11));
}

TEST_CASE("no tool lies where a hand shows the player what to touch") {
  DeveloperScreen screen;
  NewNode("Bar")->Add<DebugMenu>();
  Copy(GetAsset<Node>("home/tutorial_canvas"));
  const auto isSeen = [&] {
    screen.Frame();
    return IsTextOnScreen("Speed: 1");
  };
  CHECK(isSeen());
  TutorialCanvas::StepHand({0, 0});
  CHECK_FALSE(isSeen());
  TutorialCanvas::StopStepHand();
  CHECK(isSeen());
}

TEST_CASE("a picture without controls gives each its own look back, however often they are set up meanwhile") {
  DeveloperScreen screen;
  const Color blue{0, 0, 1, 0.5f};
  auto& stick = *NewNode("Stick")->Add<Panel>();
  stick.SetColor(blue);
  Node &bar = *NewNode("TopBar"), &hint = *NewNode("TopBar");
  for (Node* one : {&bar, &hint}) one->Add<Rectangle>();
  // Off before anything is hidden, so it has to be off again when the picture comes back.
  hint.SetActive(false);
  auto& help = *Copy(*GetAsset<Node>("devtools/overlays/overlays").FindChild("CleanPicture"))->Get<MarketingHelp>();
  screen.Frame();
  const auto isHidden = [&] {
    return stick.GetColor() == Color(0, 0, 0, 0) && !bar.ActiveSelf() && !hint.ActiveSelf();
  };
  const auto isBack = [&] { return stick.GetColor() == blue && bar.ActiveSelf() && !hint.ActiveSelf(); };
  GameEvent &start = GetAsset<GameEvent>("events/ui_setup_start"),
            &complete = GetAsset<GameEvent>("events/ui_setup_complete");

  help.ToogleUI();
  CHECK(isHidden());
  start.Raise();
  CHECK(isBack());
  // The second complete finds everything hidden already. If it noted the looks again, it would
  // take transparent and inactive for their own, and the check after the next toggle would fail.
  complete.Raise();
  complete.Raise();
  CHECK(isHidden());
  help.ToogleUI();
  CHECK(isBack());
  // Nothing is hidden now, so the setup events must leave this red alone and not bring the
  // remembered blue back.
  stick.SetColor({1, 0, 0, 1});
  start.Raise();
  complete.Raise();
  CHECK(stick.GetColor() == Color(1, 0, 0, 1));
}

TEST_CASE("each building has one label, until it goes") {
  DeveloperScreen screen;
  NewNode("Eye")->Add<Camera>()->main = true;
  BuildingDataRenderer labels;
  const BuildingConfig config{.health = 300, .level = 2, .attackDamage = 12.5f};
  auto& tower = *NewNode("Tower")->Add<BaseBuilding>();
  tower.node->SetPosition({0, 0, 10});
  tower.Init(1, 1, 2, &config);
  tower.Init(1, 1, 2, &config);
  const auto texts = [&] {
    labels.Render();
    screen.Frame();
    return DeveloperScreen::Texts();
  };
  screen.Frame();
  CHECK(texts() == Texts{"HP: 300\nLevel: 2\nDamage: 12.5\n"});
  Destroy(tower.node);
  screen.Frame();
  CHECK(texts().empty());
}

TEST_CASE("a monster in a developer's hand hears each key once") {
  MonsterArena arena;
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 5});
  monster.node->Add<MonsterDebugComponent>();
  SetDeveloperRun(true);
  // The key stays down for two frames. Heard in both, it could switch manual control on and then
  // off again.
  Keyboard::Press(Key::C);
  arena.Frame(2);
  Keyboard::ReleaseAll();
  SetDeveloperRun(false);
  CHECK(monster.isManualControl);
}
