#include "game/backend/qov_app.h"

#include "tests/engine/data_folder.h"
#include "tests/engine/power_cut.h"
#include "tests/engine/test_loop.h"

using namespace Qov;

namespace {

struct SignedIn {
  SignedIn() {
    app.id = "7";
    app.profile = std::make_shared<VnUserProfile>();
    app.isLoggedIn = true;
  }
  int Kept() const {
    auto profile = app.LoadLocalProfile("7");
    return profile ? profile->avatarId : 0;
  }
  QovApp& app = QovApp::Instance();
};

}  // namespace

TEST_CASE("a burst of changes is written once, after a quiet second") {
  DataFolder folder;
  TestLoop loop;
  SignedIn player;
  for (int i = 1; i <= 10; ++i) {
    player.app.profile->avatarId = i;
    player.app.MarkProfileChange(ProfileSyncTag::Profile, true);
    loop.Pass(0.2f);
    CHECK(player.Kept() == 0);
  }
  loop.Pass(1);
  CHECK(player.Kept() == 10);

  player.app.profile->avatarId = 11;
  player.app.MarkProfileChange(ProfileSyncTag::Profile, false);  // not worth a write so soon after the last one
  loop.Pass(2);
  CHECK(player.Kept() == 10);
}

TEST_CASE("a profile outlives power cuts whole, and damage only costs its file") {
  DataFolder folder;
  TestLoop loop;
  SignedIn player;
  auto save = [&](int avatarId) {
    player.app.profile->avatarId = avatarId;
    player.app.SaveLocalProfile();
    player.app.FinishSaves();
  };
  save(1);
  auto found = LoadAfterPowerCuts([&] { save(2); }, [&] { return std::to_string(player.Kept()); });
  CHECK(found.front() == "1");
  CHECK(found.back() == "2");
  for (const std::string& one : found) CHECK((one == "1" || one == "2"));

  std::string path = Files::Persistent() + "/profile_7.json", whole = *Files::Read(path);
  for (size_t i = 0; i < whole.size(); ++i) {
    std::string damaged = whole;
    damaged[i] ^= "\x01\x80\xFF"[i % 3];
    Files::Write(path, damaged);
    CHECK_NOTHROW(player.Kept());
  }
}
