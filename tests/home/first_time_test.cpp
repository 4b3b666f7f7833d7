/*
 * Exercises the guidance of a new player: the hand that points at a button, the area that notices
 * the knight in the first battle, and the sign-in after it. The cases on the hand copy the
 * tutorial canvas before they call its static methods, then look up its nodes by name. The last
 * case runs a whole game with a backend, which it stops and starts to steer the sign-in.
 */
#include "engine/events/shared.h"
#include "engine/graphics/window.h"
#include "engine/physics/collider.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/panel.h"
#include "game/core/popups/notification_controller.h"
#include "game/heroes/kits/arthur/arthur_hero.h"
#include "game/home/first_battle/login_after_ftue.h"
#include "game/home/first_battle/tutorial_trigger_area.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "tests/engine/add_with.h"
#include "tests/startup/played_game.h"

using namespace Varnholt;

TEST_CASE("a guided tap runs the caller's part, then the button's own, and puts the button back") {
  TestLoop game;
  Copy(GetAsset<Node>("home/tutorial_canvas"));
  Node* screen = Copy(GetAsset<Node>("ui/screen"));
  Button& target = *Copy(GetAsset<Node>("ui/button"), screen)->Get<Button>();
  target.node->Add<Canvas>();  // also one that was there before goes
  game.Frame();
  std::string story;
  // The button's own listener is registered before the hand is shown, yet it must run after the
  // caller's part, so the story tells the real order of the two.
  target.clicked.Add(&target, [&] { story += "button "; });
  const Callback<> callback{&target, [&] { story += "caller "; }};
  auto isShown = [](const char* name) { return FindNode(name) && FindNode(name)->IsActive(); };
  auto isBlocked = [&] { return isShown("Block"); };

  // The case runs once for each SUBCASE, from its first line, so both values of keepsBlock meet a
  // new button and an empty story.
  bool keepsBlock = false;
  SUBCASE("the block ends with it") {}
  SUBCASE("the block stays") { keepsBlock = true; }
  TutorialCanvas::ShowHand(target, {30, -34}, callback, {.keepBlockOn = keepsBlock});
  CHECK(target.node->Get<Canvas>()->Order() == 31000);
  CHECK(isBlocked());
  FindNode("GuidedButton")->Get<Button>()->Click();
  CHECK(story == "caller button ");
  CHECK(!target.node->Get<Canvas>());
  CHECK(isBlocked() == keepsBlock);

  // The plus sign turns the lambda into a plain function pointer, because both entries of the list
  // need the same type.
  for (auto* giveUp : {+[] { TutorialCanvas::StopShowHand(); }, &TutorialCanvas::HideAll}) {
    TutorialCanvas::ShowHand(target, {0, 0});
    giveUp();
    CHECK(!target.node->Get<Canvas>());
    CHECK(!isBlocked());
    CHECK(!isShown("GuidedButton"));  // else it would answer for a button that may be gone
  }
}

TEST_CASE("the hand is whole wherever it points") {
  TestLoop game;
  Window::Resize({1080, 1920});
  Copy(GetAsset<Node>("home/tutorial_canvas"));
  Button& target = *Copy(GetAsset<Node>("ui/button"), Copy(GetAsset<Node>("ui/screen")))->Get<Button>();
  AreaOf(*target.node).SetSize(Vec2(100));
  const Rectangle& screen = *AreaOf(*target.node).Parent();
  game.Frame();
  for (const Vec2 corner : {Vec2(0.05f, 0.05f), Vec2(0.95f, 0.05f), Vec2(0.05f, 0.95f), Vec2(0.95f, 0.95f)}) {
    CAPTURE(ToJson(corner));
    target.node->SetPosition(screen.WorldPoint(corner));
    TutorialCanvas::ShowHand(target, {30, -34});
    const Vec2 palm(AreaOf(*FindNode("Tip")->Child(0)).WorldPoint({0.9f, 0.1f}));
    const Vec2 least(screen.WorldPoint(Vec2(0))), most(screen.WorldPoint(Vec2(1)));
    // Clamping leaves a point unchanged only if it lies between the two corners, so equality means
    // that the palm is on the screen.
    CHECK(palm == glm::clamp(palm, least, most));
  }
}

TEST_CASE("only the knight is noticed where the first battle waits for him, and once") {
  TestLoop game;
  int times = 0;
  Ref<GameEvent> event = NewAsset<GameEvent>();
  event->AddListener(event.Get(), [&] { ++times; });
  Node* place = NewNode("Place");
  auto* area = place->Add<TutorialTriggerArea>();
  Link(*area, "triggerEvent", event.Get());
  Node* stranger = NewNode("Stranger");
  // The stranger has the player's tag and a collider, so neither of them may be enough to raise
  // the event.
  stranger->tag = "Player";
  area->OnContactEnter(*stranger->Add<BoxCollider>());
  CHECK(times == 0);
  Node* knight = Copy(GetAsset<Node>("heroes/arthur/arthur_in_battle"));
  for (int i = 0; i < 2; ++i) area->OnContactEnter(*knight->Get<Collider>());
  CHECK(times == 1);
}

TEST_CASE("after the first battle one sign-in leads home, however often it is asked for") {
  PlayedGame game;
  int homes = 0;
  DefineScene("UI_Home", [&](Node&) { ++homes; });
  game.SignInAs("ada");
  // Signed out and without a backend, the screen's own attempt must end in a message and not at
  // home.
  game.App().isLoggedIn = false;
  game.backend.Kill();
  Node* screen = NewNode("Screen");
  LoginAfterFTUE& login = *screen->Add<LoginAfterFTUE>();
  Link(login, "loading", NewNode("Loading"));
  game.Run([] { return NotificationController::instance->IsShowing(); });
  CHECK(homes == 0);
  game.backend.Start();
  NotificationController::instance->Hide();
  login.Login();
  login.Login();
  LoginAfterFTUE::LoginStatic();
  game.Run([&] { return homes > 0; });
  // Time goes on after the first arrival, so that a second one caused by the other requests would
  // still be counted.
  game.run->Pass(1);
  CHECK(homes == 1);
}
