// What a player starts holds nothing of the tools for developers, whatever files, account and remote values say.
#include <doctest/doctest.h>

#include <filesystem>
#include <fstream>
#include <mutex>
#include <regex>
#include <set>

#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/input/keys.h"
#include "engine/input/sight.h"
#include "engine/scenes/component.h"
#include "engine/time/clock.h"
#include "game/backend/qov_app.h"
#include "game/data/saves/global_data.h"
#include "server/backend.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;
using std::filesystem::recursive_directory_iterator;

namespace {

// Collects the names from the FIELDS macro in the headers, so that a new tool is covered without a
// change here. The path is relative: the test has to run from the folder that holds game/devtools.
std::set<std::string> ToolNames() {
  const std::regex component("FIELDS\\((\\w+)");
  std::set<std::string> names;
  for (const auto& file : recursive_directory_iterator("game/devtools")) {
    if (file.path().extension() != ".h") continue;
    std::ifstream stream(file.path());
    const std::string text{std::istreambuf_iterator<char>(stream), {}};
    for (std::sregex_iterator found(text.begin(), text.end(), component), end; found != end; ++found)
      names.insert((*found)[1]);
  }
  return names;
}

// Loads the settings before it changes them, so that just the flags named here differ from what
// was stored.
void SetEveryDebugFlag() {
  GlobalData settings;
  GlobalData::Load(settings);
  FromValue(TypeOf<GlobalData>(), &settings, ParseJson(R"({"isDebug": true, "isDebugTime": true, "isShowFps": true,
                                                           "isShowPing": true, "isEnableLogViewer": true})"));
  settings.Save();
  for (const char* key : {"enableAdsDebug", "showLogXxx"}) Preferences::SetInt(key, 1);
}

// At the frame rate of 20 set below, this makes one look every 1.5 seconds of game time.
constexpr int framesToOneLook = 30;

// Turns on whatever might open the tools: stored flags before the game starts, a remote value
// followed by a restart, and the admin status of the account. From then on every 30th frame is
// searched.
struct PlayersRun {
  PlayersRun() {
    game.Backend().SetTamperer([this](const Server::Request& request, Server::Reply&) {
      for (const char* admin : {"/editor", "/cms"})
        if (request.path.find(admin) != request.path.npos) ++adminRequests;
    });
    game.Do("frame-rate 20\nremote-value isEnableDebug true\nrestart\nwait Heroes 60\npass 2");
    Qov::QovApp::Instance().playerFeatureStatus = Qov::PlayerFeatureStatus::Admin;
    game.afterFrame = [this] {
      if (Time::FrameCount() % framesToOneLook == 0) LookForTools();
    };
  }
  // The tamperer holds a pointer to this object, so it has to go before the members do.
  ~PlayersRun() { game.Backend().SetTamperer(nullptr); }

  void LookForTools() const {
    for (const Component* component : FindAll<Component>(true))
      if (toolNames.contains(component->GetType().name)) throw Problem("there is a " + component->GetType().name);
    for (const Sight& sight : LookAtScreen())
      if (!sight.node) throw Problem("over the game lies \"" + sight.text + "\"");
  }
  void TryEverything() {
    // Goes through the names of the enum, so that keys added later are pressed too. None and Count
    // are no keys.
    for (const auto& [name, key] : TypeOf<Key>().names)
      if (name != "None" && name != "Count") game.Do("key " + name);
    game.Do("swipe 10 900 to 700 900\nswipe 10 300 to 700 300\nrandom 10|1500");
  }

  // Declared before the game, and so made before it and destroyed after it: its frames and
  // requests use both.
  const std::set<std::string> toolNames = ToolNames();
  std::atomic<int> adminRequests = 0;
  Testbed game{"--player veteran --size 270x480", SetEveryDebugFlag};
};

}  // namespace

TEST_CASE_FIXTURE(PlayersRun, "a player never meets developer tools") {
  // Guards the search itself: with an empty list of names, no tool could ever be found.
  REQUIRE(toolNames.contains("UltimateCheatController"));
  TryEverything();
  game.Do("come home 600\nenter battle 60\nawait fight 90");
  TryEverything();
  game.Do("come home 600");
  CHECK(adminRequests == 0);
  for (const auto& file : recursive_directory_iterator(Files::Persistent()))
    CHECK_FALSE(file.path().filename().string().starts_with("apm_"));
}
