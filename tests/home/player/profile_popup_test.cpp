/*
 * Plays the profile popup and the rename popup by pressing nodes by name, then compares what the
 * app, the stored data and the labels hold. Time has to pass after a press, so that a popup can
 * open or close before the next step. In the profile popup a typed name is stored at Exit, while a
 * first name goes through a sign-in against a backend that is stopped and started again.
 */
#include "engine/base/developer_run.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/label.h"
#include "game/core/popups/notification_controller.h"
#include "game/data/saves/core_data.h"
#include "game/home/player/item_avatar_ui.h"
#include "tests/home/at_home.h"
#include "tests/startup/played_game.h"

using namespace Varnholt;
using Qov::PlayerFeatureStatus;
using Qov::QovApp;

namespace {

// A node that does not exist counts as hidden, so this may be asked about a popup that is already
// gone.
bool IsShown(std::string_view name) {
  Node* node = FindNode(name);
  return node && node->IsActive();
}
std::string TextOf(const char* path) { return FindNode(path)->GetInChildren<Label>()->Text(); }

void OpenProfile(AtHome& home) {
  Press("OwnPlayer");
  home.Pass(1.5f);
}

// Comparing the result with a list of one id also proves that no second picture is marked.
std::vector<int> MarkedAvatars() {
  std::vector<int> ids;
  for (ItemAvatarUI* item : FindAll<ItemAvatarUI>())
    if (item->node->FindChild("Mine")->IsActive()) ids.push_back(item->Id());
  return ids;
}

// Clicks the button component itself, without asking what lies in front of it, so a test can reach
// an item while the popup is closing.
void TakeAvatar(int id) {
  for (ItemAvatarUI* item : FindAll<ItemAvatarUI>())
    if (item->Id() == id) item->Get<Button>()->Click();
}

}  // namespace

TEST_CASE("a new name and picture stand on the home screen as the profile closes") {
  DataFolder device;
  AtHome home(2);
  VnUserProfile& profile = *QovApp::Instance().profile;
  OpenProfile(home);
  Inside("ProfilePopup", "Name").Get<InputField>()->SetText("<b>Freya</b>");
  for (int id : {3, 5}) TakeAvatar(id);
  CHECK(MarkedAvatars() == std::vector{5});
  CHECK(profile.nickName == "Hero");
  Press("Exit");
  TakeAvatar(3);  // too late
  CHECK(profile.nickName == "<b>Freya</b>");
  CHECK(profile.avatarId == 5);
  const Label& shown = *Inside("OwnPlayer", "Name").Get<Label>();
  CHECK(shown.Text() == "<b>Freya</b>");
  CHECK(!shown.Style().markup);
  CHECK(QovApp::Instance().SyncTags().Contains(Qov::ProfileSyncTag::Profile));
  home.Pass(0.5f);
  CHECK(!IsShown("ProfilePopup"));

  // None at all, one that no font has, and one that nobody may have.
  for (const char* name : {"", "   ", "\u00a0\u3000\u200b", " ", "김철수", " aDmin "}) {
    CAPTURE(name);
    OpenProfile(home);
    Inside("ProfilePopup", "Name").Get<InputField>()->SetText(name);
    Press("Exit");
    CHECK(profile.nickName == "<b>Freya</b>");
    // Five of the names are dropped silently, and the last one raises a notification. The
    // std::string makes this a comparison of letters, where two plain pointers would compare
    // addresses.
    CHECK(NotificationController::instance->IsShowing() == (name == std::string(" aDmin ")));
    home.Pass(0.5f);
  }
  // The box raised by the last name is still open here, so it is answered before the profile is
  // opened again.
  Press("Yes");
  home.Pass(0.5f);
  // Blanks at the ends go and those between words stay. The fox goes together with the blank
  // beside it, while a combining accent stays with its letter.
  for (auto [typed, name] : {std::pair(" Ada Byron ", "Ada Byron"),
                             {"🦊 Ада さくら 🦊", "Ада さくら"},
                             {"Сергеи\u0306 ", "Сергеи\u0306"}}) {  // some phones send accents by themselves
    OpenProfile(home);
    Inside("ProfilePopup", "Name").Get<InputField>()->SetText(typed);
    Press("Exit");
    CHECK(profile.nickName == name);
    home.Pass(0.5f);
  }
}

TEST_CASE("only whoever is signed in sees an id: the other one opens the account") {
  DataFolder device;
  AtHome home(2);
  for (bool isLoggedIn : {true, false}) {
    QovApp::Instance().isLoggedIn = isLoggedIn;
    OpenProfile(home);
    CHECK(TextOf("PlayerId") == (isLoggedIn ? "Id: " + QovApp::Instance().id : ""));
    Press("Exit");
    home.Pass(0.5f);
  }
}

TEST_CASE("developer mode opens with ten taps where that is allowed, else with the first one of an admin") {
  DataFolder device;
  AtHome home(2);
  SetDeveloperRun(true);
  struct {
    bool isEnabled;
    PlayerFeatureStatus status;
    int taps;  // 0: never
  } players[] = {{false, PlayerFeatureStatus::Attack, 0},
                 {false, PlayerFeatureStatus(9), 1},
                 {true, PlayerFeatureStatus::None, 10},
                 {true, PlayerFeatureStatus::Admin, 10}};
  for (const auto& player : players) {
    CAPTURE(player.isEnabled);
    CAPTURE(int(player.status));
    Qov::RemoteConfigSDK::Instance()->remoteConfigData.isEnableDebug = player.isEnabled;
    QovApp::Instance().playerFeatureStatus = player.status;
    OpenProfile(home);
    // Twelve taps go past the limit: with 10 the tab must be missing after tap 9, there after tap
    // 10, and still there after tap 12.
    for (int tap = 1; tap <= 12; ++tap) {
      Press("unseen_button(Clone)");
      CHECK(IsShown("debug_tab(Clone)") == (player.taps > 0 && tap >= player.taps));
    }
    if (player.taps > 0) {
      Press("DebugOn");
      CHECK(CoreData::Instance()->globalData.isDebug);
      CHECK(!IsShown("debug_tab(Clone)"));
      Press("unseen_button(Clone)");
      Press("DebugOff");
      CHECK(!CoreData::Instance()->globalData.isDebug);
    }
    Press("Exit");
    home.Pass(0.5f);
  }
}

TEST_CASE("a first name comes with an account, and can be tried again while there is no network") {
  PlayedGame game;
  CHECK(game.SignIn(LoginMethod::Guest) == "4 6 8 end in");
  NotificationController& box = *NotificationController::instance;
  Node* asker = NewNode("asker");
  int named = 0;
  game.backend.Kill();
  box.ShowSetNamePanel({asker, [&] { ++named; }});
  game.run->Frame(2);
  InputField& name = *Inside("RenamePopup", "Name").Get<InputField>();
  for (const char* none : {"", "  "}) {
    name.SetText(none);
    game.run->Frame();
    CHECK(!FindNode("SetName")->Get<Button>()->IsInteractable());
  }
  name.SetText("Idiot");
  game.run->Frame();
  Press("SetName");
  CHECK(box.IsShowing());
  Press("Yes");
  game.run->Frame(60);
  CHECK(!game.App().isLoggedIn);
  name.SetText("Freya");
  // The second tap comes while the first try is still under way. It must not lead to a second
  // callback, which is why named has to end at exactly 1.
  for (int tap = 0; tap < 2; ++tap) Press("SetName");
  game.Run([&] { return box.IsShowing(); });
  CHECK(named == 0);
  game.backend.Start();
  // Yes in the box tries again with the name already typed; SetName is not pressed again.
  Press("Yes");
  game.Run([&] { return named > 0; });
  CHECK(named == 1);
  CHECK(game.App().isLoggedIn);
  CHECK(game.App().profile->nickName == "Freya");
  game.Run([] { return !IsShown("RenamePopup"); });
  CHECK(!IsShown("RenamePopup"));
}
