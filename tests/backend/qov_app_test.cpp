#include "game/backend/qov_app.h"

#include "tests/engine/data_folder.h"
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
