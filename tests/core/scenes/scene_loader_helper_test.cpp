/*
 * Changes scenes behind the real curtain and looks at moments around its two turning points: it is
 * closed about 1 s after the start and open again about 1 s after that. The loader closes the
 * curtain, switches while nothing can be seen and opens it, offering another try if the switch
 * failed. The last cases drive the curtain directly to fix which callbacks run.
 */
#include "game/core/scenes/scene_loader_helper.h"

#include "engine/ui/controls/control.h"
#include "game/battle/battle_controller.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "tests/engine/ui/interface.h"

using namespace Varnholt;

/// The real curtain and message box, and scenes with next to nothing in them.
struct CurtainTest : TestInterface {
  CurtainTest() {
    // The curtain and message box must survive the very switches they accompany, so they are kept
    // across scenes.
    for (const char* lasting : {"core/curtain", "core/message_box"}) Copy(GetAsset<Node>(lasting))->KeepAcrossScenes();
    NewNode("events")->Add<GameEventManager>()->node->KeepAcrossScenes();
    DefineScene("home", [](Node&) {});
    DefineScene("BattleScene", [](Node& root) { NewNode("battle", &root)->Add<BattleController>(); });
    DefineScene("broken", [](Node&) { throw std::runtime_error("on purpose"); });
    Frame();
  }
  // The clouds can be found only while the curtain covers the screen, wholly or in part.
  static bool IsCovered() { return FindNode("Clouds") != nullptr; }
  static std::string Open() { return ActiveScene()->Name(); }

  static TransitionFX& Curtain() { return *TransitionFX::Instance(); }
};

TEST_CASE_FIXTURE(CurtainTest, "scenes change while the curtain is closed, also out of a paused game") {
  Time::SetScale(0);
  SceneLoaderHelper::LoadSceneAddictive("home", true);
  SUBCASE("the time runs again") { CHECK(Time::Scale() == 1); }
  // The case runs once for each SUBCASE. In this one the scale is 0 again while the curtain moves,
  // so it can't depend on game time.
  SUBCASE("something stops it anew") { Time::SetScale(0); }
  Pass(0.9f);
  CHECK(IsCovered());
  // At 0.9 s the curtain is still closing and the old scene must stand; at 1.1 s the new one is
  // there, still covered.
  CHECK(Open() != "home");
  Pass(0.2f);
  CHECK(Open() == "home");
  CHECK(IsCovered());
  CHECK(Curtain().isShowing);
  Pass(1);
  CHECK(!IsCovered());
  CHECK(!Curtain().isShowing);
}

TEST_CASE_FIXTURE(CurtainTest, "when a switch fails the curtain opens, and the player may try again") {
  ExpectError("scene broken");
  ExpectError("Failed to load new scene: broken");
  ExpectError("there is no Node \"scenes/missing\"");
  std::string before = Open();
  for (const char* scene : {"broken", "missing"}) {
    SceneLoaderHelper::LoadSceneAddictive(scene, true);
    Pass(2.2f);
    CHECK(Open() == before);
    CHECK(!IsCovered());
    REQUIRE(FindNode("Yes"));
    // Makes the scene loadable, so that the click on Yes succeeds where the first try failed.
    DefineScene(scene, [](Node&) {});
    FindNode("Yes")->Get<Button>()->Click();
    Pass(1.2f);
    CHECK(Open() == scene);
    // The next round starts from this scene and must stay in it when its own switch fails.
    before = scene;
    Pass(1);
  }
}

TEST_CASE_FIXTURE(CurtainTest, "a battle is told its kind before anybody goes on, and the curtain waits for its map") {
  bool isReady = false;
  // Notes the mode at the moment of the call, so it stays false if the callback comes before the
  // mode is set.
  Callback<> look(&Curtain(), [&] { isReady = BattleController::instance->battleMode == BattleMode::Tower; });
  Curtain().StartFade({&Curtain(), [&] { SceneLoaderHelper::LoadBattleScene(BattleMode::Tower, 3, look); }});
  Pass(1.1f);
  CHECK(isReady);
  CHECK(GameEventManager::Instance()->targetMapType == 3);
  // Loading a battle doesn't open the curtain by itself.
  CHECK(Curtain().isClosing);
}

TEST_CASE_FIXTURE(CurtainTest, "of two callbacks for one closing the later runs, once") {
  std::string calls;
  Curtain().StartFade({&Curtain(), [&] { calls += "first "; }});
  Pass(0.5f);
  Curtain().StartFade({&Curtain(), [&] { calls += "second "; }});
  Pass(0.6f);
  // 1.1 s after the first start: the second call swapped the callback but didn't begin the closing
  // anew, which would last until 1.5 s.
  CHECK(calls == "second ");
  Curtain().EndFade({&Curtain(), [&] { calls += "open "; }});
  Pass(0.6f);  // the second closing would be over now
  CHECK(!FindNode("Tip"));
  Pass(0.5f);
  Curtain().EndFade({&Curtain(), [&] { calls += "open still "; }});
  // On a curtain that is already open the last callback runs at once, without a frame.
  CHECK(calls == "second open open still ");
}

TEST_CASE_FIXTURE(CurtainTest, "the curtain opens again when whoever closed it has gone") {
  Node* caller = NewNode("caller");
  Callback<> onClosed(caller, [] { FAIL_CHECK("its owner is gone"); });
  SUBCASE("meanwhile") { Curtain().StartFade(onClosed), Destroy(caller); }
  // The callback's owner is destroyed before the closing starts. The callback must not run, and
  // the curtain must not wait for it.
  SUBCASE("before, in a task that outlived it") { Destroy(caller), Curtain().StartFade(onClosed); }
  Pass(2.2f);
  CHECK(!IsCovered());
}
