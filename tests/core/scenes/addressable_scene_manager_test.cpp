/*
 * Loads, switches and unloads small scenes and compares two views of the result: the names the
 * manager tracks and the scenes the engine has open. The fixture defines the scenes and starts
 * each case in home. Requests take effect over the next frames, so the cases order something, let
 * a few frames pass and then compare.
 */
#include "game/core/scenes/addressable_scene_manager.h"

#include "tests/engine/add_with.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;
using Scenes = AddressableSceneManager;

struct SceneTest : TestLoop {
  SceneTest() {
    for (const char* name : {"home", "battle", "quests", "league", "training"})
      DefineScene(name, [name](Node& root) { NewNode(std::string("in ") + name, &root); });
    // Its builder throws, so each load of it fails.
    DefineScene("broken", [](Node&) { throw std::runtime_error("on purpose"); });
    Switch("home");
  }
  bool Switch(const std::string& name) { return Await(Scenes::LoadNewScene(name)); }
  // The manager's own list, which can differ from what Open finds in the engine.
  static std::string Tracked() {
    std::string names;
    for (auto& [name, load] : *Scenes::loadedScenes) names += name + " ";
    return names;
  }
  // Counts a scene as open only if it has root nodes, so an emptied one is left out.
  static std::string Open() {
    std::string names;
    for (Scene* scene : LoadedScenes())
      if (!scene->Roots().empty()) names += scene->Name() + " ";
    return names;
  }
};

TEST_CASE_FIXTURE(SceneTest, "features open over home, and a full switch closes them all") {
  ExpectError("while building the scene broken: on purpose");
  ExpectError("Failed to load new scene: broken");
  for (const char* name : {"quests", "league", "training"}) Scenes::LoadSceneAddictive(name);
  // The order has only been given; nothing has loaded before a frame runs.
  CHECK(!Scenes::IsSceneLoaded("quests"));
  Frame(3);
  CHECK(Tracked() == "home quests league training ");
  Scenes::UnloadScene("league");
  Frame(2);
  CHECK(Open() == "home quests training ");
  CHECK(Tracked() == "home quests training ");
  CHECK(!Switch("broken"));
  // A failed switch must leave the former scenes open and tracked, since the player stays in them.
  CHECK(Tracked() == "home quests training ");
  CHECK(Switch("battle"));
  CHECK(Tracked() == "battle ");
  CHECK(Open() == "battle ");
  CHECK(*Scenes::loadedSceneNames == std::vector<std::string>{"battle"});
  Scenes::ClearAtlasCache();
}

TEST_CASE_FIXTURE(SceneTest, "tools close a scene without telling the list") {
  Scenes::LoadSceneAddictive("quests");
  Frame(3);
  AddWith<Scenes>(*NewNode("manager"), R"({"testSceneToUnload": "quests"})").UnloadTestScene();
  Frame(2);
  CHECK(Open() == "home ");
  // The scene is closed, yet its name stays: this way of unloading doesn't touch the list.
  CHECK(Tracked() == "home quests ");
}

TEST_CASE_FIXTURE(SceneTest, "a feature asked for again while it loads opens once") {
  Scenes::LoadSceneAddictive("quests");
  Scenes::LoadSceneAddictive("quests");
  // A third request, this time awaitable, has to finish along with the two before it.
  Task<SceneLoad> running = Scenes::LoadSceneAsync("quests", SceneMode::Additive, true, true);
  Frame(3);
  CHECK(running.IsDone());
  CHECK(Open() == "home quests ");
  Scenes::UnloadScene("quests");
  Frame(2);
  // One unload is enough, which shows that the three requests didn't open three copies.
  CHECK(Open() == "home ");
}

TEST_CASE_FIXTURE(SceneTest, "a feature that comes too late for its scene goes at once") {
  Task<bool> battle = Scenes::LoadNewScene("battle");
  // Asked for while the switch to battle is under way, so it belongs to home and must not turn up
  // over battle.
  Scenes::LoadSceneAddictive("quests");
  Frame(4);
  CHECK(Tracked() == "battle ");
  CHECK(Open() == "battle ");
  Scenes::LoadSceneAddictive("quests");  // the name is free again
  Frame(3);
  CHECK(Open() == "battle quests ");
}

TEST_CASE_FIXTURE(SceneTest, "a scene that fails, or that there is not, can be asked for again") {
  ExpectError("while building the scene broken: on purpose");
  for (const char* name : {"broken", "missing"}) {
    ExpectError("[SceneManager] Failed to load scene: " + std::string(name));
    Scenes::LoadSceneAddictive(name);
    Frame(3);
    CHECK(!Scenes::IsSceneLoaded(name));
  }
  // Switching to an undefined scene throws, while the one whose builder failed gave false.
  CHECK_THROWS(RunBlocking([]() -> Task<> { co_await Scenes::LoadNewScene("missing"); }));
  DefineScene("broken", [](Node& root) { NewNode("mended", &root); });
  Scenes::LoadSceneAddictive("broken");
  Frame(3);
  CHECK(Open() == "home broken ");
}

TEST_CASE_FIXTURE(SceneTest, "of two orders in one frame the later one counts") {
  Scenes::LoadSceneAddictive("quests");
  Frame(3);
  Scenes::UnloadScene("quests");
  Scenes::LoadSceneAddictive("quests");
  // The unloading counts at once for this question, though the new load is still to come.
  CHECK(!Scenes::IsSceneLoaded("quests"));
  Frame(4);
  CHECK(Tracked() == "home quests ");
  CHECK(Open() == "home quests ");
  // The name must be there once, not a second time for the reopened scene.
  CHECK(*Scenes::loadedSceneNames == std::vector<std::string>{"home", "quests"});
  Scenes::LoadSceneAddictive("league");
  Scenes::UnloadScene("league");
  Frame(4);
  CHECK(Tracked() == "home quests ");
  CHECK(Open() == "home quests ");
}

TEST_CASE_FIXTURE(SceneTest, "a feature whose window is closing can be opened again at any moment") {
  // Reopens 0, 1, 2 and 3 frames after the window was hidden, to meet the unloading at different
  // stages.
  for (int framesSince = 0; framesSince < 4; ++framesSince) {
    CAPTURE(framesSince);
    Scenes::LoadSceneAddictive("quests");
    Frame(4);
    Ref<Node> window = FindNode("in quests");
    // Ties the scene to its window before that is hidden; hiding it then sets off the unloading.
    Scenes::UnloadAfter(window);
    window->SetActive(false);
    Frame(framesSince);
    Scenes::LoadSceneAddictive("quests");
    Frame(5);
    CHECK(Tracked() == "home quests ");
    REQUIRE(Open() == "home quests ");
    // The old window is freed, so the one found next belongs to a newly built scene.
    CHECK(!window);
    CHECK(FindNode("in quests")->IsActive());
    Scenes::UnloadScene("quests");
    Frame(2);
  }
}
