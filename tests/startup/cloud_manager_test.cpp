/*
 * Opens the game's first scene against a simulated network and looks at where the player ends up:
 * in the next scene, or before a message box with a button. Remote values or the mood of the cloud
 * library are set first, then the scene is loaded and frames run, since the outcome shows only
 * after some of them. The scene that would follow is replaced by one that sets a flag, and the
 * checks compare this flag with the texts on the buttons.
 */
#include "game/startup/cloud_manager.h"

#include "engine/assets/text_asset.h"
#include "engine/files/device.h"
#include "engine/loop/loop.h"
#include "engine/services/analytics.h"
#include "engine/services/remote_values.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/popups/notification_controller.h"
#include "game/startup/cloud_initializer.h"
#include "tests/backend/network_frame.h"
#include "tests/engine/add_with.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/ui/interface.h"

using namespace Varnholt;

namespace {

/// A phone on which the game was just opened.
struct CloudStart : DataFolder, TestInterface {
  CloudStart() {
    DefineScene("InitialScene", [this](Node&) { isIn = true; });
  }
  /// The start asks the network, which takes none of this time.
  void Pass(float seconds) {
    for (const double end = Time::Unscaled() + seconds; Time::Unscaled() < end;) RunFrameWithNetwork();
  }
  void Open() {
    LoadScene("start");
    Pass(2);
  }
  /// What the message box offers.
  std::string Offers() const {
    // The texts are joined without a separator, so a second button would make the result differ
    // from the single word a case expects. No box gives an empty text.
    const NotificationController& box = *NotificationController::instance;
    if (!box.IsShowing()) return "";
    std::string offers;
    for (Button* button : box.node->GetAllInChildren<Button>()) offers += button->node->GetInChildren<Label>()->Text();
    return offers;
  }
  void Press() { NotificationController::instance->node->GetInChildren<Button>()->Click(); }

  bool isIn = false;
};

}  // namespace

TEST_CASE("players get in unless there is maintenance or their app is too old") {
  struct {
    // With "0.6.0" demanded, the app "0.6" is too old, as a part that is absent ranks below a
    // zero. A minimum that is empty or no number lets everybody in. The last case is both too old
    // and under maintenance, and maintenance wins.
    const char *maintainance, *minVersion, *appVersion, *offers;
  } cases[] = {
      {"false", "0.6", "1.0.0", ""},        {"false", "0.6", "0.6", ""},          {"false", "0.6", "0.6.1", ""},
      {"false", "0.6", "0.5.9", "UPGRADE"}, {"false", "0.6.0", "0.6", "UPGRADE"}, {"false", "", "0.1", ""},
      {"false", "soon", "0.1", ""},         {"true", "0.6", "0.5.9", "QUIT"},
  };
  for (const auto& one : cases) {
    CAPTURE(one.minVersion);
    CAPTURE(one.appVersion);
    CloudStart start;
    Device::SetAppVersion(one.appVersion);
    RemoteValues::Get().Publish({{"maintainance", one.maintainance}, {"minVersion", one.minVersion}});
    start.Open();
    CHECK(start.Offers() == one.offers);
    CHECK(start.isIn == !*one.offers);
    if (start.isIn) continue;
    start.Press();
    start.Pass(1);
    // For UPGRADE the right side is false, so the app must stay open. For QUIT the app must be
    // quitting exactly if the box has gone.
    CHECK(IsQuitting() == (start.Offers().empty() && std::string(one.offers) == "QUIT"));
    CHECK(!start.isIn);
  }
}

TEST_CASE_FIXTURE(CloudStart, "a phone without the cloud library gets in, and reports why it goes without") {
  CloudLibrary::Get().mood = ServiceMood::Refuses;
  Device::SetReachability(Device::Reachability::Carrier);
  Open();
  CHECK(isIn);
  CHECK(!CloudManager::instance->initialized);

  CloudLibrary::Get().mood = ServiceMood::Works;  // an update brought it: a services scene tries again
  LoadScene("CloudInitializeScene");
  Pass(2);
  CHECK(CloudManager::instance->initialized);
  Link(*CloudManager::instance, "developmentConfig", TextAsset::From(R"({"project": "test"})"));
  CHECK(CloudManager::instance->SetDevelopmentEnvironment().options == R"({"project": "test"})");
  const auto& events = Analytics::Get().Events();
  auto failure = std::ranges::find(events, "splash_scene_init_cloud_fail", &Analytics::Entry::event);
  REQUIRE(failure != events.end());
  std::string told;
  // Parameters of other types are passed over, and the texts are joined in the order in which they
  // were reported.
  for (const auto& [name, value] : failure->parameters)
    if (const std::string* text = std::get_if<std::string>(&value)) told += name + "=" + *text + " ";
  CHECK(told == "status=Missing internet_reachability=Carrier is_network_available=False ");
}
