/// Kills, outages and a second device, with the whole game and the real backend: nothing that was earned is lost.
#include "engine/codecs/codecs.h"
#include "game/backend/live/rpc_events.h"
#include "game/core/popups/notification_controller.h"
#include "game/data/gear/gear_data.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "server/players/profile.h"
#include "tests/server/phone.h"
#include "tests/startup/played_game.h"

using namespace Qov;

namespace {

/// Her game, with everything uploaded.
struct Ada : PlayedGame {
  Ada() { SignInAndRest(); }
  // Also used after a restart. Waiting for the uploads sends what the file still held as unsent,
  // so checks at the backend afterwards see the final state.
  void SignInAndRest() {
    SignInAs("ada");
    REQUIRE(Await(App().FinishUploads()));
  }
  /// The backend lets her in, and is gone while the profile is fetched.
  void SignInWithoutFetch() {
    // The fault is switched on by the login event itself: earlier, the login would fail too;
    // later, the profile would already be there. The callback hangs on a node of its own, which is
    // destroyed afterwards so that later sign-ins keep their network.
    Node* network = NewNode("network");
    AuthenticationManager::Instance()->onUserLoginVerifySuccess.Add(
        network, [this](const std::string&) { backend.SetFaults({.dropped = 1}); });
    SignInAs("ada");
    DestroyNow(network);
    backend.SetFaults({});
  }
  /// One attempt is made and meets these faults; the upload then waits to try again.
  void UploadInto(const Server::Faults& faults) {
    backend.SetFaults(faults);
    App().SyncChangedTag();
    // Waiting just for no requests would end at once, before the upload had begun. So a request
    // has to be seen first, and then its end.
    Run([] { return RequestsUnderWay() > 0; });
    Run([] { return RequestsUnderWay() == 0; });
    run->Frame(2);
    backend.SetFaults({});
  }

  /// Her other device.
  Server::Phone Other() { return Server::Phone(backend, "ada"); }
  // The current time as etag makes this change the newest at the backend, so the phone under test
  // is left with an older state.
  void SyncOnOther(const std::string& part, Value::Table change) {
    change.emplace_back("Etag", DateTime::UtcNow().ToIso());
    Server::Phone other = Other();
    other.Post("api/v1/game/profile/sync/partial/" + part, change);
    REQUIRE(other.status == 200);
  }
  // Sets the amount rather than adding to it: Coins(1100) leaves 1100 coins, whatever was there
  // before.
  static Value::Table Coins(int amount) {
    return {{"Currencies",
             Value::Table{{"UpdateValues", Value::List{Value::Table{{"CurrencyId", 1}, {"Amount", amount}}}}}}};
  }
  // Read through the other device, so that the checks see what the backend holds and not what this
  // game has in memory.
  VnUserProfile AtBackend() { return FromJson<VnUserProfile>(WriteJson(Other().Profile())); }
  int CoinsAtBackend() { return Server::AmountOf(AtBackend().currencies, CurrencyType::Coin); }

  void Spend(int coins) {
    CurrencyManager::Instance()->RemoveListCurrency({{ItemCategory::Currency, int(CurrencyType::Coin), coins}}, "", "");
  }
  // The backend creates the piece, so it has an id known on both sides. The list is replaced, not
  // extended, and thus holds exactly one piece. Gear is uploaded together with the heroes, hence
  // the tag.
  void GetGear() {
    App().profile->gears = Await(App().shopService.CreateGears({11})).value();
    App().MarkProfileChange(ProfileSyncTag::Heroes, true);
  }
  void ScrapGear() {
    auto scrapped = std::make_shared<GearData>();
    scrapped->uniqueID = App().profile->gears.at(0).id;
    REQUIRE(App().inventoryService.UpdateGearLocal({}, {scrapped}, true));
  }

  /// A change of four parts, each followed by its own save: a gift that costs a piece of gear.
  void TakeGift() {
    // The parts go up by different requests: the text with the datas, the trophy with the battle
    // pass, the gear with the heroes and the coins with the assets. That is why some can arrive
    // without the others.
    App().SetString("gift", "taken");
    ++App().extendPlayerProfile.battlePassParticipant->trophy;
    App().MarkProfileChange(ProfileSyncTag::BattlePass, true);
    ScrapGear();
    Earn(100);
  }
  /// How many of those four parts the game has; the backend must have the same.
  int PartsOfGift() {
    // First the game and the backend must agree on each part, then the parts are added up: text,
    // trophy, missing gear and 100 coins give one each. The whole gift makes 4 and none of it 0. A
    // part counted twice would show as well, since 200 coins would make 5.
    const VnUserProfile there = AtBackend();
    const int trophies = App().extendPlayerProfile.battlePassParticipant->trophy;
    CHECK(Other().Get("api/v1/game/battle-passes/active/self")["Trophy"].Integer() == trophies);
    CHECK(there.datas.Get("gift") == App().GetString("gift"));
    CHECK(there.gears.size() == App().profile->gears.size());
    CHECK(Server::AmountOf(there.currencies, CurrencyType::Coin) == Held(CurrencyType::Coin));
    return (App().GetString("gift") == "taken") + trophies + there.gears.empty() + Held(CurrencyType::Coin) / 100;
  }
  /// As before the gift.
  void ForgetGift() {
    // Undoes each part and uploads the result, so that every round starts from 0 parts on both
    // sides, with a new piece of gear to give.
    App().SetString("gift", "");
    App().extendPlayerProfile.battlePassParticipant->trophy = 0;
    App().MarkProfileChange(ProfileSyncTag::BattlePass, true);
    Spend(Held(CurrencyType::Coin));
    GetGear();
    REQUIRE(Await(App().FinishUploads()));
  }
};

}  // namespace

TEST_CASE_FIXTURE(Ada, "a change of several parts is whole after a kill, whichever of them had arrived") {
  // Each bit stands for one upload that arrives before the kill: 1 datas, 2 assets, 4 heroes with
  // gear, 8 battle pass. With 5, for example, text and gear are there while coins and trophy are
  // still to come. The range covers all combinations but the one where nothing arrived.
  for (int arrived = 1; arrived < 16; ++arrived) {
    CAPTURE(arrived);
    ForgetGift();
    TakeGift();
    std::vector<Task<>> uploads;
    if (arrived & 1) uploads.push_back(App().profileService.SyncDiffDatas());
    if (arrived & 2) uploads.push_back(App().profileService.SyncDiffAssets());
    if (arrived & 4) uploads.push_back(App().profileService.SyncDiffHeroes());
    if (arrived & 8)
      uploads.push_back(App().battlePassService.SyncBattlePass(App().extendPlayerProfile.battlePassParticipant));
    Await(All(std::move(uploads)));
    // In rounds 3, 6, 9, 12 and 15 the saved file knows what was received. In the others it may
    // still list arrived parts as unsent, and sending them again must not count them twice.
    if (arrived % 3 == 0) App().FinishSaves();  // else the file doesn't know of the answers
    KillAndStart();
    if (arrived % 5 < 2) SyncOnOther("base-profile", {{"AvatarId", arrived}});  // the backend's copy is the later one
    SignInAndRest();
    CHECK(PartsOfGift() == 4);
  }
}

TEST_CASE_FIXTURE(Ada,
                  "a change of several parts is there whole or not at all, in whichever frame the game is killed") {
  Set<int> found;
  // Around its saves, and then frame by frame through its upload.
  for (int frames : {0, 24, 27, 52, 100, 101, 102, 103, 104, 106, 112, 200}) {
    CAPTURE(frames);
    ForgetGift();
    // The number of frames is also the seed, so each round has its own pattern of faults and a
    // failing one can be repeated.
    backend.SetFaults({.dropped = 0.4, .lost = 0.4, .seed = uint32_t(frames)});
    TakeGift();
    App().SyncChangedData();
    // The condition is never met, so exactly this many frames are played before the kill.
    Run([] { return false; }, frames);
    KillAndStart();
    backend.SetFaults({});
    SignInAndRest();
    found.Add(PartsOfGift());
  }
  // Both results have to turn up. The list of frames therefore needs kills early enough to lose
  // the whole gift as well as late enough to keep it.
  CHECK(std::vector(found.begin(), found.end()) == std::vector{0, 4});
}

TEST_CASE_FIXTURE(Ada,
                  "what was unsent at a kill joins what another device did, also after somebody else played here") {
  ForgetGift();
  TakeGift();
  // Just the text goes up; trophy, gear and coins are unsent when the game is killed.
  Await(App().profileService.SyncDiffDatas());
  KillAndStart();
  SyncOnOther("assets", {{"Currencies", ParseJson(R"({"InsertValues": [{"CurrencyId": 1, "Amount": 7}]})")}});
  // Another player signs in on the same phone in between. The unsent coins must neither reach this
  // account nor be lost for the first one.
  SignInAs("ben");
  CHECK(Await(App().FinishUploads()));
  CHECK(Held(CurrencyType::Coin) == 0);
  SignInAndRest();
  CHECK(PartsOfGift() == 4);
  // 100 coins from the gift and 7 from the other device. PartsOfGift still counts 4 above, because
  // 107 / 100 is 1 in whole numbers.
  CHECK(CoinsAtBackend() == 107);
}

TEST_CASE_FIXTURE(Ada, "a phone that was put away doesn't undo what another one has done since") {
  // The popup checked below needs the message box to be in the scene.
  Copy(GetAsset<Node>("core/message_box"));
  Earn(100);
  CHECK(Await(App().FinishUploads()));
  Spend(10);
  SyncOnOther("assets", {{"Currencies", ParseJson(R"({"UpdateValues": [{"CurrencyId": 1, "Amount": 1100}]})")}});
  // The phone holds 90 coins, based on the state before the other device's change. Sending that
  // would wipe out the 1100, so the upload must fail and the player be told.
  CHECK_FALSE(Await(App().FinishUploads(1)));
  CHECK(NotificationController::instance->IsShowing());
  CHECK(CoinsAtBackend() == 1100);
  KillAndStart();
  SignInAndRest();
  // After the restart the unsent difference of -10 is applied to the newer amount: 1100 - 10 =
  // 1090.
  CHECK(CoinsAtBackend() == 1090);
}

TEST_CASE_FIXTURE(Ada, "an upload that arrives after a newer one changes nothing") {
  Earn(500);
  // The upload with 500 coins is held back until DeliverBelated, so the one with 1500 overtakes
  // it. When the old one arrives at last, it must not set the amount back to 500.
  UploadInto({.belated = 1});
  Earn(1000);
  CHECK(Await(App().FinishUploads()));
  CHECK(CoinsAtBackend() == 1500);
  backend.DeliverBelated();
  CHECK(CoinsAtBackend() == 1500);
  KillAndStart();
  SignInAndRest();
  CHECK(Held(CurrencyType::Coin) == 1500);
}

TEST_CASE_FIXTURE(Ada, "what was paid without a network is paid once, whatever another phone did meanwhile") {
  Earn(1000);
  CHECK(Await(App().FinishUploads()));
  Spend(600);
  Server::Faults faults;
  SUBCASE("the Wi-Fi leads nowhere") { faults.dropped = 1; }
  SUBCASE("the answer is lost") { faults.lost = 1; }
  SUBCASE("it arrives too late") { faults.belated = 1; }
  // With a lost answer the backend has already taken the 600, which leaves 400. A dropped or
  // belated upload hasn't reached it yet, so it still has 1000.
  const int there = faults.lost > 0 ? 400 : 1000;
  UploadInto(faults);
  CHECK(CoinsAtBackend() == there);
  // The other phone adds 100 to whatever is there, giving 500 or 1100. If the price was already
  // taken, it must not be taken again; if not, 1100 - 600 = 500. Both ways end at the same amount.
  SyncOnOther("assets", Coins(there + 100));
  backend.DeliverBelated();
  KillAndStart();
  SignInAndRest();
  CHECK(CoinsAtBackend() == 500);
}

TEST_CASE_FIXTURE(Ada, "whoever leaves while an upload waits for another try has everything sent") {
  Earn(100);
  // These 100 coins fail to go up and wait for their next try, and 50 more are earned meanwhile.
  // Each way of leaving must send both without waiting for that try.
  UploadInto({.dropped = 1});
  Earn(50);
  SUBCASE("quit") { CloseAll(); }
  SUBCASE("logout") {
    AuthenticationManager::Instance()->LogoutSameAccount();
    Run([&] { return signInScenes == 1; });
    run->Frame(2);
  }
  SUBCASE("pause") {
    TellPause(true);
    WaitForRequests(10, [&] { return App().UploadsUnderWay() > 0; });  // on a slow machine; there is no frame
  }
  CHECK(CoinsAtBackend() == 150);
}

TEST_CASE_FIXTURE(Ada, "a sign-in during an outage replaces no profile that has unsent parts") {
  // Seconds until the network is back. The two values lie on either side of the 30 after which the
  // sign-in is expected to fail.
  float outage = 0;
  SUBCASE("it ends in time") { outage = 15; }
  SUBCASE("it ends when the uploads have given up") { outage = 31; }
  Earn(100);
  // Held on to so that the old object stays alive: a new profile then can't get the same address,
  // and comparing the pointers is reliable.
  const std::shared_ptr<VnUserProfile> before = App().profile;
  backend.SetFaults({.dropped = 1});
  Debouncer end(int(outage * 1000));
  end.Call([&] { backend.SetFaults({}); });
  const bool isIn = SignIn() != "failed";
  CHECK(isIn == (outage < 30));
  // The profile may be replaced only when the sign-in succeeds. After a failed one she must still
  // have the very same object, with the unsent 100 coins.
  CHECK(isIn == (App().profile != before));
  CHECK(Held(CurrencyType::Coin) == 100);
  // Ends the outage at once if the timer hasn't done so yet, as in the longer case.
  end.RunNow();
  SignInAndRest();
  CHECK(CoinsAtBackend() == 100);
}

TEST_CASE_FIXTURE(Ada, "after failed fetches she goes on from her file, unless another phone has played since") {
  Earn(100);
  CHECK(Await(App().FinishUploads()));
  // She goes on from 70 coins. The first two starts add 5 each and upload 75 and then 80. Before
  // the third, the other phone sets 1100, so the upload of her 85 must be refused.
  Spend(30);
  for (int start = 1; start <= 3; ++start) {
    App().FinishSaves();
    KillAndStart();
    if (start == 3) SyncOnOther("assets", Coins(1100));
    SignInWithoutFetch();
    Earn(5);
    CHECK(Await(App().FinishUploads(1)) == (start < 3));
  }
  CHECK(CoinsAtBackend() == 1100);
  KillAndStart();
  SignInAndRest();
  // Only the last 5 coins were unsent, so they are added to the other phone's amount: 1100 + 5.
  CHECK(CoinsAtBackend() == 1105);
}

TEST_CASE_FIXTURE(Ada, "gear that came back with the merged profile is gone once it is scrapped") {
  GetGear();
  *App().profile->etag = *App().profile->etag + TimeSpan::FromSeconds(5);  // so it goes up whole
  App().FinishSaves();
  KillAndStart();
  SignInAs("ada");
  CHECK(AtBackend().gears.size() == 1);
  ScrapGear();
  Earn(40);
  CHECK(Await(App().FinishUploads()));
  // The backend was seen to hold the piece above, so an empty list proves that its removal was
  // sent.
  CHECK(AtBackend().gears.empty());
  CHECK(CoinsAtBackend() == 40);
}

TEST_CASE_FIXTURE(Ada, "a gift from the backend counts once after a kill") {
  // Waits for the socket, as the backend's gift reaches the running game through it.
  Run([&] { return backend.CountSockets() == 1; });
  Earn(100);
  // The 100 coins do arrive, but the game never learns of it and still takes them for unsent.
  UploadInto({.lost = 1});
  backend.ChangeProfile(std::stoll(App().id), [](VnUserProfile& profile) {
    Server::FindOrAdd(profile.currencies, {{}, int(CurrencyType::Coin), 0}).amount += 50;
  });
  // Any amount other than 100 means that the gift has been heard of. After the restart, 150 shows
  // that neither the earned 100 nor the given 50 was added a second time.
  Run([&] { return Held(CurrencyType::Coin) != 100; });
  run->Frame();
  KillAndStart();
  SignInAndRest();
  CHECK(CoinsAtBackend() == 150);
}

TEST_CASE_FIXTURE(Ada, "a gift and a price count once each, whichever came first, and whether she heard of the gift") {
  Earn(1000);
  CHECK(Await(App().FinishUploads()));
  bool isConnected = false;
  // An empty subcase is a run of its own, here the one that doesn't wait for a connection.
  SUBCASE("") {}
  SUBCASE("heard") { isConnected = true; }
  Run([&] { return !isConnected || backend.CountSockets() == 1; });
  Spend(600);
  // The price is held back, so the backend still has 1000 when it adds the gift of 50.
  UploadInto({.belated = 1});
  backend.ChangeProfile(std::stoll(App().id), [](VnUserProfile& profile) {
    Server::FindOrAdd(profile.currencies, {{}, int(CurrencyType::Coin), 0}).amount += 50;
  });
  if (isConnected) Run([&] { return Held(CurrencyType::Coin) == 450; });
  // The belated upload was made when 400 coins were left, but the backend has 1050 by now. It must
  // take off the 600 instead of setting 400, and the restart must not charge again.
  backend.DeliverBelated();
  CHECK(CoinsAtBackend() == 450);
  run->Frame();
  KillAndStart();
  SignInAndRest();
  CHECK(CoinsAtBackend() == 450);
}

TEST_CASE_FIXTURE(Ada, "gear that the backend gives during a long outage of the uploads stays") {
  Run([&] { return backend.CountSockets() == 1; });
  GetGear();
  // Takes the piece out of the profile but keeps it, so the backend can give her one with a valid
  // id later.
  const auto gift = std::exchange(App().profile->gears, {});
  backend.SetFaults({.dropped = 1});
  // Ten failed uploads of the heroes pile up, and all of them were made before the gift.
  for (int level = 2; level < 12; ++level) {
    App().profile->heroes[0].level = level;
    Await(App().profileService.SyncDiffHeroes());
  }
  backend.ChangeProfile(std::stoll(App().id), [&](VnUserProfile& profile) { profile.gears = gift; });
  Run([&] { return !App().profile->gears.empty(); });
  backend.SetFaults({});
  // What is sent now must bring level 11 but not the older, empty list of gear, which would delete
  // the gift.
  CHECK(Await(App().FinishUploads()));
  CHECK(AtBackend().gears.size() == 1);
  CHECK(AtBackend().heroes[0].level == 11);
}

TEST_CASE_FIXTURE(Ada, "a push doesn't bring back gear that came and went without an answer") {
  GetGear();
  // The backend has the gear from here on, though the game got no answer. The scrapping that
  // follows is known to the game alone.
  UploadInto({.lost = 1});
  ScrapGear();
  // Hands the game the backend's list, which still contains the scrapped piece, the way a push
  // would.
  AuthenticationManager::Instance()->ReloadProfile({{}, AtBackend().gears});
  CHECK(App().profile->gears.empty());
  CHECK(Await(App().FinishUploads()));
  CHECK(AtBackend().gears.empty());
}

TEST_CASE_FIXTURE(Ada, "a part that the backend refused for its size goes up once it fits") {
  // Ten different names of 200 letters each, so that every round has a new change to the same part
  // to send.
  for (char letter = 'a'; letter < 'k'; ++letter) {
    App().profile->nickName = std::string(200, letter);
    Await(App().profileService.SyncBaseProfile());
  }
  App().profile->nickName = "Ada";
  CHECK(Await(App().FinishUploads()));
  CHECK(AtBackend().nickName == "Ada");
}

TEST_CASE_FIXTURE(Ada, "a file that a full disk keeps from being replaced is not played again") {
  Earn(1000);
  CHECK(Await(App().FinishUploads()));
  Spend(600);
  App().FinishSaves();
  // A folder in this place makes writing the next file fail, so the older file stays on disk.
  Files::MakeFolder(Files::Persistent() + "/profile_" + App().id + ".json.new");  // where the next one is written
  Earn(50);
  CHECK(Await(App().FinishUploads()));
  Start();
  SignInAndRest();
  // The old file still lists the 600 as unsent, although the upload above has delivered them.
  // Applying it again would charge twice; the right amount is 1000 - 600 + 50 = 450.
  CHECK(CoinsAtBackend() == 450);
}

TEST_CASE_FIXTURE(Ada, "files from before there were baselines are read, and have nothing unsent") {
  const std::string name = App().id + ".json";
  VnUserProfile old = *App().profile;
  old.heroes[0].level = 9;
  old.currencies.push_back({{}, int(CurrencyType::Coin), 900});
  Start();
  // Writes still running in the background could otherwise replace the two files made below.
  Files::FinishBackground();
  Files::Write(Files::Persistent() + "/profile_" + name, Gzip(ToJson(old)));
  // The GearsGivenAway entry must not keep the rest of the file from being read, which the check
  // for step 3 shows.
  Files::Write(Files::Persistent() + "/extend_profile_" + name,
               Gzip(R"({"FtueStep": 3, "GearsGivenAway": {"4": "2025-03-05T12:00:00Z"}})"));
  SignInAndRest();
  CHECK(AtBackend().heroes[0].level == 9);
  // The 900 coins in the old file are not taken for unsent earnings, so the backend's amount stays
  // at 0.
  CHECK(CoinsAtBackend() == 0);
  CHECK(App().extendPlayerProfile.ftueStep == 3);
}

TEST_CASE_FIXTURE(Ada, "the backend hears of a tutorial step at the next sign-in") {
  backend.SetFaults({.dropped = 1});
  TutInHomeManager::SetFtueStepBattle(3);
  // An empty subcase, so that one run is killed without waiting for the save.
  SUBCASE("killed at once") {}
  SUBCASE("saved") { App().FinishSaves(); }
  KillAndStart();
  backend.SetFaults({});
  SignInAndRest();
  // The step may travel in a request of its own, so the test waits until none is under way before
  // asking the backend.
  Run([] { return RequestsUnderWay() == 0; });
  CHECK(Other().SignIn("ada")["FtueStep"].Integer() == 3);
}
