/*
 * Tests what a player gets from a fetch when the backend answers and when it refuses. Fetching
 * sets up the managers that receive their parts of the answer, and its reply depends on `isAway`:
 * a test first fetches or keeps something, then sets the flag and fetches again. The second result
 * is pieced together from what the device has: the player's own profile and the last full answer.
 */
#include "engine/files/preferences.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "game/pvp/data_league_manager.h"
#include "tests/backend/test_backend.h"

using namespace Qov;

namespace {

constexpr const char* everything = R"({"Data": {
  "Profile": {"AvatarId": 3, "NickName": "Ada", "Star": 12, "Currencies": [{"CurrencyId": 1, "Amount": 100}]},
  "League": {"CurrentPlayer": {"Star": 12}}, "LeagueSeason": {"Id": 4},
  "Shop": {"ListPackFullSize": [{"Name": "Start"}],
           "ListPackGridGroups": [{"Name": "Boxes", "GroupKey": "gacha", "Packs": [{"Name": "Box"}]}]},
  "BattlePass": {"Id": 2}, "BattlePassParticipant": {"SeasonId": 2, "Trophy": 40},
  "NoticeBoard": {"PlayerNoticeBoards": [{"Id": 1}, {"Id": 2}], "GlobalNoticeBoards": []}}})";

/// Player 7, whose backend answers with everything of theirs, or not at all.
struct Fetching {
  Fetching() {
    Node* managers = NewNode("managers");
    managers->Add<ShopDataManager>();
    managers->Add<DataLeagueManager>();
    managers->Add<BattlePassManager>();
    backend.answer = [this](const Sent&) { return isAway ? Reply{"", 400} : Reply{everything}; };
  }
  std::shared_ptr<VnUserProfile> Fetch() { return backend.Await(backend.app.profileService.GetProfileV2(7)); }
  /// What this device has of player 7.
  void Keep(double minutesAgo) {
    backend.app.profile = std::make_shared<VnUserProfile>();
    backend.app.profile->etag = DateTime::UtcNow() - TimeSpan::FromMinutes(minutesAgo);
    // 120 differs from the 100 in the backend's answer, so a test can tell which of the two a
    // profile came from.
    backend.app.profile->currencies = {{{}, 1, 120}};
    backend.app.baselines = {};
    // Has to come before the profile is let go; afterwards only the file can bring it back.
    backend.app.FinishSaves();
    backend.app.profile = nullptr;
  }
  bool HasOthers() const {
    const auto& participant = backend.app.extendPlayerProfile.battlePassParticipant;
    // The shop stands for the rest: packs, league season and participant must be there together or
    // be missing together, so one bool is enough for the callers.
    const bool hasShop = !ShopDataManager::Instance()->shopData->listGachaPack.empty();
    CHECK(hasShop == !ShopDataManager::Instance()->shopData->listPackFullSize.empty());
    CHECK(hasShop == DataLeagueManager::Instance()->GetPlayerInfoRankSeason().has_value());
    CHECK(hasShop == (participant && participant->trophy == 40));
    return hasShop;
  }

  TestBackend backend;
  bool isAway = false;
};

}  // namespace

TEST_CASE("the backend's answer reaches everybody it is about") {
  Fetching player;
  CHECK(player.Fetch()->avatarId == 3);
  CHECK(player.backend.app.nickName == "Ada");
  CHECK(player.backend.app.star == 12);
  CHECK(player.HasOthers());
  CHECK(DataLeagueManager::Instance()->GetCurrentPlayerTableLeague().star == 12);
  CHECK(player.backend.app.noticeBoardService.DequeueNoticeBoard()->id == 1);
  CHECK(!LoadingFX::Instance()->IsLoading());
}

TEST_CASE("while the backend is away, what was kept here minutes ago will do") {
  struct Case {
    const char* what;
    std::optional<double> minutesAgo;  // of the last change kept here
    int64_t lastFetched;               // which player's answer came last; 0 for none
    bool isThere, hasOthers;
  };
  // A copy 3 minutes old will do and one of 6 minutes won't, so the limit lies in between. The
  // other parts come back only if the last answer was player 7's and their profile is there, too.
  const Case cases[] = {{"kept just now", 3, 7, true, true},
                        {"kept too long ago", 6, 7, false, false},
                        {"nothing kept", {}, 7, false, false},
                        {"never fetched", 3, 0, true, false},
                        {"somebody else came since", 3, 8, true, false}};
  for (const Case& one : cases) {
    INFO(one.what);
    Fetching player;
    if (one.lastFetched) {
      player.backend.app.id = std::to_string(one.lastFetched);
      player.backend.Await(player.backend.app.profileService.GetProfileV2(one.lastFetched));
      // From here on the first fetch is wiped from memory and from waiting saves, or the parts
      // seen later could be leftovers instead of what was read back.
      player.backend.app.DropSaves();
      player.backend.app.id = "7";
      player.backend.app.extendPlayerProfile = {};
      ShopDataManager::Instance()->shopData = NewAsset<ShopData>();
      DataLeagueManager::Instance()->LoadData({}, {});
    }
    if (one.minutesAgo) player.Keep(*one.minutesAgo);
    player.isAway = true;
    const std::shared_ptr<VnUserProfile> profile = player.Fetch();
    CHECK(bool(profile) == one.isThere);
    CHECK(player.HasOthers() == one.hasOthers);
    if (!profile) continue;
    CHECK(profile->currencies[0].amount == 120);
    CHECK(player.backend.app.SyncTags().IsEmpty());  // nothing is known to be unsent
  }
}

TEST_CASE("a new season and what was reached in it outlive a start without the backend") {
  Fetching player;
  player.Fetch();
  VnExtendPlayerProfile& kept = player.backend.app.extendPlayerProfile;
  // Season 3 and trophy 70 aren't in the backend's answer, which has 2 and 40, so finding them
  // again proves that the later state was kept.
  kept.battlePassSeason->id = 3;
  kept.battlePassParticipant = BattlePassParticipantDto{.seasonId = 3, .trophy = 70};
  player.Keep(1);
  // `kept` refers to the app's own member, so this empties it, and the checks below see what the
  // second fetch puts there.
  kept = {};
  player.isAway = true;
  REQUIRE(player.Fetch());
  CHECK(kept.battlePassSeason->id == 3);
  CHECK(kept.battlePassParticipant->trophy == 70);
  CHECK(player.backend.app.SyncTags().Contains(ProfileSyncTag::BattlePass));
}

TEST_CASE("a damaged copy of the last answer costs nobody their profile") {
  Fetching player;
  // The text breaks off inside a list, and the profile has to come without it.
  Preferences::SetText("LastFetchAllProfile", "{\"Profile\": [");
  player.Keep(1);
  player.isAway = true;
  CHECK(player.Fetch());
}
