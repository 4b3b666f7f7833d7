/*
 * Checks how a quality level is chosen from the video memory, the remotely loaded levels and the
 * player's stored choice. Each test starts the managers through the fixture, which plays the load
 * in order: built-in levels first, then the remote ones, then the end of loading. The results are
 * read from the manager, from the current graphics settings and from a painted shadow.
 */
#include "game/core/look/quality_manager.h"

#include "engine/files/device.h"
#include "engine/files/preferences.h"
#include "engine/graphics/quality.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/look/performance_mode_shadow_handler.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

// The levels aren't in order of memory, so neither the first nor the last of them is simply the
// best.
constexpr const char* threeLevels = R"([{"vram": 2000, "enableShadows": false, "enableOutline": true}, {"vram": 0},
                                        {"vram": 4000, "enableShadows": true, "enableOutline": true}])";

struct Devices : DataFolder, TestLoop {
  Ref<Node> node;

  /// Starts the game anew.
  QualityManager& Start(int vram, const char* levels) {
    // The former managers must be gone before new ones come. Preferences stay, which makes a
    // second Start a restart for the same player.
    if (node) DestroyNow(node.Get());
    node = NewNode("managers");
    Device::SetVideoMemory(vram);
    auto* values = node->Add<Qov::RemoteConfigSDK>();
    values->remoteConfigData.qualitySettings = R"([{"vram": 50}])";
    auto* manager = node->Add<QualityManager>();
    Frame();
    // The manager has to wait for EndLoad; if it chose earlier, it would settle on the built-in
    // level of 50.
    CHECK(!manager->isDoneInit);
    values->remoteConfigData.qualitySettings = levels;
    values->EndLoad();
    Frame();
    return *manager;
  }
  bool ShowsPaintedShadow() {
    Node* shadow = NewNode("shadow");
    // The empty entry must not trip the handler.
    NewNode("hero")->Add<PerformanceModeShadowHandler>()->shadows = {shadow, nullptr};
    Frame();
    return shadow->IsActive();
  }
};

}  // namespace

TEST_CASE_FIXTURE(Devices, "a device gets the best picture that its memory allows") {
  for (auto [vram, level] : {std::pair{3000, 2000}, {1000, 0}, {6000, 4000}}) {
    // Without this, a choice stored in one round could decide the next.
    Preferences::DeleteAll();
    QualityManager& manager = Start(vram, threeLevels);
    CHECK(manager.isDoneInit);
    REQUIRE(manager.GetQualityLevel());
    CHECK(manager.GetQualityLevel()->vram == level);
    // With 3000 the level of 4000 is out of reach, so 2000 wins. That level asks for outlines as
    // well, yet only the one of 4000 ends up with them.
    CHECK(CurrentQuality().outlines == (level == 4000));
    CHECK((CurrentQuality().shadowSize == 0) == (level == 0));
    CHECK(ShowsPaintedShadow() == (level == 0));
  }
  Preferences::DeleteAll();
  CHECK(!Start(100, R"([{"vram": 4000}])").GetQualityLevel());
}

TEST_CASE_FIXTURE(Devices, "the built-in levels stand in for remote ones that are of no use") {
  ExpectError("qualitySettings is of no use");
  // Broken text, no text, an empty list, null and an object in place of a list all lead to the
  // built-in level.
  for (const char* levels : {"oops", "", "[]", "null", R"({"Error": "busy"})"}) {
    CAPTURE(levels);
    QualityManager& manager = Start(100, levels);
    CHECK(manager.isDoneInit);
    CHECK(manager.GetQualityLevel().value_or(QualityLevel()).vram == 50);
  }
}

TEST_CASE_FIXTURE(Devices, "the player's own choice of the picture counts more, and survives a restart") {
  // The index counts from the most demanding level down: 4000, 2000, 0. Index 2 is therefore the
  // level of 0, though it stands second in the text.
  Start(6000, threeLevels).SwitchQualityByLevel(2);
  CHECK(Start(6000, threeLevels).GetQualityLevel()->vram == 0);
  CHECK(Start(6000, R"([{"vram": 4000}])").GetQualityLevel()->vram == 4000);  // there is no third level any more
}
