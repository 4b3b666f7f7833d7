/*
 * Tests how changes to the player's profile reach the backend. A changed part is marked with its
 * tag, waits for a quiet moment or a direct call, and leaves as a difference from the last
 * confirmed state, which moves on once the upload is accepted. A refused part becomes pending
 * again. Cases let time go by with Pass and let requests end with FinishRequests or by running
 * frames; most start from a signed-in player with 100 coins. The last case covers the logs of
 * actions and currency changes, which leave in batches of their own.
 */
#include "engine/files/device.h"
#include "game/backend/live/rpc_events.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/backend/sync/sync_commands.h"
#include "game/backend/sync/sync_profile_worker.h"
#include "game/economy/currency_manager.h"
#include "tests/backend/test_backend.h"

using namespace Qov;

namespace {

struct SyncTest : TestBackend {
  SyncTest() {
    app.profile = std::make_shared<VnUserProfile>();
    // These 100 coins are set before OnProfileSet, so they are the confirmed amount that later
    // differences start from.
    app.profile->currencies = {{{}, 1, 100}};
    app.OnProfileSet(*app.profile);
    app.OnCompleteLogin();
    Pass(3);
  }
  /// Those that leave together may arrive in any order.
  std::vector<Sent> TakeSorted() {
    std::vector<Sent> sent = TakeSent();
    std::ranges::sort(sent, {}, &Sent::path);
    return sent;
  }
  /// The parts that were sent since the last look: "assets heroes".
  std::string Parts() {
    std::string parts;
    // Keeps what follows the last slash. The order is that of the whole paths, which is why "map"
    // can stand before "carnival" further down.
    for (const Sent& one : TakeSorted()) parts += (parts.empty() ? "" : " ") + one.path.substr(one.path.rfind('/') + 1);
    return parts;
  }
  std::string PartsAfter(float seconds) {
    Pass(seconds);
    // Requests that have left must end first, or a part could be missing from the list merely
    // because it was slow.
    FinishRequests();
    return Parts();
  }
  // Sets the amount instead of adding to it. The mark is needed too, as the upload goes by pending
  // tags.
  void ChangeCoins(int amount) {
    app.profile->currencies[0].amount = amount;
    app.MarkProfileChange(ProfileSyncTag::Assets, true);
  }
  // What the backend is known to have. It differs from the profile's own amount until an upload is
  // accepted.
  int ConfirmedCoins() { return app.baselines[ProfileSyncTag::Assets].lastState->currencies[0].amount; }
  void AddWorker() {
    NewNode("worker")->Add<SyncProfileWorker>();
    Frame();
  }
};

/// Each time at which the main thread looks for answers, for as long as the list lives.
using Looks = std::vector<std::chrono::steady_clock::time_point>;
void NoteLooks(std::weak_ptr<Looks> list) {
  // Each run notes the time and queues itself again. The weak pointer ends this chain: once the
  // list is gone, the comma expression is skipped as a whole and nothing is queued.
  OnMainThread([list] {
    if (auto looks = list.lock()) looks->push_back(std::chrono::steady_clock::now()), NoteLooks(list);
  });
}

}  // namespace

TEST_CASE_FIXTURE(SyncTest, "changed parts go out together once it has been quiet") {
  for (int i = 0; i < 3; ++i) app.MarkProfileChange(ProfileSyncTag::Assets, true);
  app.MarkProfileChange(ProfileSyncTag::Heroes, true);
  app.SyncChangedData();
  CHECK(PartsAfter(1) == "");
  // Asking again after one second restarts the wait: nothing has left 1.9 seconds later, and both
  // parts have at 2.1. The three marks for assets make a single upload.
  app.SyncChangedData();
  CHECK(PartsAfter(1.9f) == "");
  CHECK(PartsAfter(0.2f) == "assets heroes");
  CHECK(app.SyncTags().IsEmpty());
  CHECK(PartsAfter(10) == "");
}

TEST_CASE_FIXTURE(SyncTest, "a raid's result follows the heroes who fought there") {
  app.profile->heroes.emplace_back().heroId = 12;
  Await(app.battleService.SubmitPvpMatch({}));
  // Taken unsorted, because the order of the two requests is what is being tested.
  const std::vector<Sent> sent = TakeSent();
  REQUIRE(sent.size() == 2);
  CHECK(sent[0].path.ends_with("/heroes"));
  CHECK(sent[1].path.ends_with("/submit"));
}

TEST_CASE("nothing is uploaded before the sign-in is complete") {
  TestBackend backend;
  QovApp& app = backend.app;
  app.profile = std::make_shared<VnUserProfile>();
  app.OnProfileSet(*app.profile);
  // Asked for too early, this upload is held back, not dropped: it leaves after OnCompleteLogin
  // without being asked for again.
  app.SyncChangedData(ProfileSyncTag::Map);
  backend.Pass(3);
  backend.FinishRequests();
  CHECK(backend.TakeSent().empty());
  app.OnCompleteLogin();
  backend.Pass(3);
  backend.FinishRequests();
  CHECK(backend.TakeSent().size() == 1);

  app.isLoggedIn = false;
  // Cleared first, so that a value found below could only come from the marking.
  app.profile->etag.reset();
  app.MarkProfileChange(ProfileSyncTag::Map, true);
  CHECK(app.SyncTags().IsEmpty());
  CHECK(!app.profile->etag);
}

TEST_CASE_FIXTURE(SyncTest, "what changes while a part is under way follows it") {
  std::atomic<bool> mayAnswer = false;
  std::atomic<int> together = 0, mostTogether = 0;
  answer = [&](const Sent&) {
    // Counts how many answers are being worked on at once. Each is held until mayAnswer, so a
    // second upload sent too early would raise the count to 2.
    mostTogether = std::max(mostTogether.load(), ++together);
    while (!mayAnswer) std::this_thread::yield();
    --together;
    return Reply();
  };
  ChangeCoins(101);
  app.SyncChangedTag();
  // Three changes during the first upload become one that follows it. The bodies carry 101 and
  // then 104, while 102 and 103 are skipped.
  for (int amount : {102, 103, 104}) {
    ChangeCoins(amount);
    app.SyncChangedTag();
    Frame();
  }
  mayAnswer = true;
  while (app.UploadsUnderWay() > 0) Frame();
  CHECK(mostTogether == 1);
  const auto sent = TakeSent();
  REQUIRE(sent.size() == 2);
  CHECK(sent[0].body.find(R"("UpdateValues":[{"CurrencyId":1,"Amount":101}])") != std::string::npos);
  CHECK(sent[1].body.find(R"("UpdateValues":[{"CurrencyId":1,"Amount":104}])") != std::string::npos);
}

TEST_CASE_FIXTURE(SyncTest, "a part that didn't arrive is pending again") {
  answer = [](const Sent&) { return Reply{"{}", 400}; };
  const auto all = TypeOf<ProfileSyncTag>().names;
  app.extendPlayerProfile.battlePassParticipant.emplace();
  // The entry whose value is zero is no part to upload, hence the size minus one in the checks
  // below.
  for (const auto& [name, tag] : all)
    if (tag) app.MarkProfileChange(ProfileSyncTag(tag), true);
  app.SyncChangedTag();
  // Tags leave the pending set as soon as their uploads start, and come back only when these fail.
  CHECK(app.SyncTags().IsEmpty());
  while (app.UploadsUnderWay() > 0) Frame();
  CHECK(app.SyncTags().Size() == all.size() - 1);
  CHECK(TakeSent().size() == all.size() - 1);
}

TEST_CASE_FIXTURE(SyncTest, "a part that can't be told yet is pending again") {
  ExpectError("a difference needs something to differ from");
  // Without a baseline no difference can be worked out. The upload reports an error, and the tag
  // has to stay pending or the change would be lost.
  app.baselines = {};
  app.MarkProfileChange(ProfileSyncTag::Relic, true);
  app.SyncChangedTag();
  CHECK(app.SyncTags().Contains(ProfileSyncTag::Relic));
}

TEST_CASE_FIXTURE(SyncTest, "an answer that comes after a logout is nobody's") {
  answer = [](const Sent&) { return Reply{"{}", 400}; };
  ChangeCoins(1);
  app.SyncChangedTag();
  while (RequestsUnderWay() == 0) RunFrameWithNetwork();
  // The first request is already under way with the old player's token, so this change has to wait
  // behind it. The logout must drop it.
  ChangeCoins(2);
  app.SyncChangedTag();
  app.LogOut();
  app.isLoggedIn = true;  // the next player
  while (app.UploadsUnderWay() > 0) Frame();
  const auto sent = TakeSent();
  REQUIRE(sent.size() == 1);
  CHECK(sent[0].token == "Bearer access1");
  // The refusal arrives after the next player has signed in and must not mark a part as pending
  // for them.
  CHECK(app.SyncTags().IsEmpty());
}

TEST_CASE_FIXTURE(SyncTest, "a long outage leaves few states behind, and the last one arrives") {
  std::atomic<int> status = 403;
  answer = [&](const Sent&) { return Reply{"{}", status}; };
  for (int coins = 1; coins <= 20; ++coins) {
    ChangeCoins(coins);
    Await(app.profileService.SyncDiffAssets());
  }
  // Twenty refused uploads leave eight states, so the list doesn't grow with the length of the
  // outage.
  CHECK(app.baselines[ProfileSyncTag::Assets].unanswered.size() == 8);
  status = 200;
  CHECK(Await(app.FinishUploads()));
  CHECK(ConfirmedCoins() == 20);
}

TEST_CASE_FIXTURE(SyncTest, "a gift from the backend in the middle of an upload stays, and so does what was spent") {
  ChangeCoins(90);
  app.SyncChangedTag();
  // The reload tells of 150 where 100 was confirmed, which makes a gift of 50. Added to the 90
  // left after spending, that is 140.
  app.MergeReloadData({{}, {}, {}, {{{}, 1, 150}}});
  while (app.UploadsUnderWay() > 0) Frame();
  CHECK(app.profile->currencies[0].amount == 140);
  CHECK(ConfirmedCoins() == 140);  // the backend adds to the upload what that hadn't heard of
}

TEST_CASE_FIXTURE(SyncTest, "whole parts leave the differences as they are") {
  app.profile->relics.emplace_back();
  Await(app.profileService.SyncAssets());
  Await(app.profileService.SyncHeroes());
  Await(app.profileService.SyncDatas());
  Await(app.profileService.SyncDaily());
  Await(app.profileService.SyncCarnival());
  CHECK(Parts() == "assets carnival daily data heroes");
  // The whole uploads above have not replaced the baseline's way of telling changes: one changed
  // currency still gives one entry.
  ChangeCoins(1);
  CHECK(CommandFor<SyncDiffPlayerAssetCommand>(*app.profile, app.baselines[ProfileSyncTag::Assets])
            .currencies.updateValues.size() == 1);
}

// ---- when it is sent

TEST_CASE_FIXTURE(SyncTest, "quests are uploaded rarely, everything else soon") {
  AddWorker();
  app.MarkProfileChange(ProfileSyncTag::Daily, true);
  // The worker sends by itself here. Daily leaves between 19 and 23 seconds after its mark, the
  // other two within 7.1.
  CHECK(PartsAfter(19) == "");
  CHECK(PartsAfter(4) == "daily");
  app.MarkProfileChange(ProfileSyncTag::Carnival, true);
  app.MarkProfileChange(ProfileSyncTag::Map, true);
  CHECK(PartsAfter(7.1f) == "map carnival");

  Device::SetReachability(Device::Reachability::None);
  app.MarkProfileChange(ProfileSyncTag::Daily, true);
  app.SyncChangedData();
  CHECK(PartsAfter(60) == "");
  // The mark outlasts a minute without a network, and the part leaves soon after the connection is
  // back.
  Device::SetReachability(Device::Reachability::Carrier);
  CHECK(PartsAfter(2.1f) == "daily");
}

TEST_CASE_FIXTURE(SyncTest, "an upload goes on after the app was put away in the middle of it") {
  AddWorker();
  std::atomic<bool> isAway = true;
  answer = [&](const Sent&) { return Reply{.breaksOff = isAway}; };
  ChangeCoins(5);
  // Saving and sending must both start within this call, so the checks below run no frame in
  // between.
  TellPause(true);  // not another frame may come
  CHECK(app.LoadLocalProfile("7")->currencies[0].amount == 5);
  FinishRequests();
  CHECK(Parts().starts_with("assets"));
  isAway = false;
  TellPause(false);
  // The broken upload is sent again after the return, with no new change to set it off.
  CHECK(PartsAfter(10) == "assets");
  CHECK(ConfirmedCoins() == 5);
}

TEST_CASE_FIXTURE(SyncTest, "whoever quits has everything saved and sent, without a long wait") {
  AddWorker();
  bool isSlow = false;
  // The case runs once for each subcase: first with a backend that answers at once, then with one
  // that stays silent.
  SUBCASE("") {}
  SUBCASE("the backend doesn't answer") { isSlow = true; }
  std::atomic<bool> mayAnswer = !isSlow;
  answer = [&](const Sent&) {
    while (!mayAnswer) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return Reply();
  };
  ChangeCoins(5);
  auto looks = std::make_shared<Looks>();
  NoteLooks(looks);
  CloseAll();
  CHECK(app.LoadLocalProfile("7")->currencies[0].amount == 5);
  // Without an answer the confirmed amount stays at 100, though the local save already holds 5.
  CHECK(ConfirmedCoins() == (isSlow ? 100 : 5));
  REQUIRE(!looks->empty());
  looks->pop_back();  // a busy machine may put off the last for any time; each other one was followed by more waiting
  // The time between the first and the last look shows how long closing waited for the backend.
  if (!looks->empty()) CHECK(std::chrono::duration<double>(looks->back() - looks->front()).count() < 2.5);
  // The held answers read local variables by reference, so they must be let go and finished before
  // the case ends.
  mayAnswer = true;
  WaitForRequests(5, [&] { return app.UploadsUnderWay() > 0; });
}

// ---- logs

TEST_CASE_FIXTURE(SyncTest, "what the player does is told in batches") {
  NewNode("wallet")->Add<CurrencyManager>()->Setup(*app.profile);
  CurrencyManager& wallet = *CurrencyManager::Instance();
  wallet.AddCurrency(CurrencyType::Coin, 20, "test", "found");
  // Two removals of the same currency are logged one by one, each starting from what the one
  // before left: 120 to 70, then 70 to 60.
  wallet.RemoveListCurrency({{ItemCategory::Currency, 1, 50}, {ItemCategory::Currency, 1, 10}}, "test", "spent");
  ServerLogIngression::EnqueueLog("Update", "LevelupHero", "Hero", {{"CharacterId", 1}, {"Level", 5}});
  // Nothing leaves in the first 19 seconds. By 20.1 both logs have, each with a request of its
  // own.
  CHECK(PartsAfter(19) == "");
  Pass(1.1f);
  FinishRequests();
  const auto sent = TakeSorted();
  REQUIRE(sent.size() == 2);
  CHECK(sent[0].path == "api/v1/game/log-ingression/actions");
  // Parameters is JSON packed into a string, hence the escaped quotes. The comparison stops before
  // the value of CreatedAt, which changes with each run.
  CHECK(sent[0].body.starts_with(R"({"Actions":[{"Action":"Update","SubAction":"LevelupHero",)"
                                 R"("Parameters":"{\"CharacterId\":1,\"Level\":5}","Subject":"Hero","CreatedAt":")"));
  CHECK(sent[1].path == "api/v1/game/log-ingression/resource-changeds");
  const Value changes = ParseJson(sent[1].body)["Actions"];
  std::string told;
  for (const Value& change : changes.Items())
    told += std::to_string(change["IId"].Integer()) + ": " + std::to_string(change["BeforeAmount"].Integer()) + " " +
            std::to_string(change["Amount"].Integer()) + " " + std::to_string(change["AfterAmount"].Integer()) + " " +
            change["Action"].Text() + "; ";
  // Amount is positive for spending as well, so the direction shows only in the amounts before and
  // after.
  CHECK(told == "1: 100 20 120 found; 1: 120 50 70 spent; 1: 70 10 60 spent; ");
  CHECK(PartsAfter(21) == "");

  // Without a signed-in player the entry is not sent.
  app.isLoggedIn = false;
  ServerLogIngression::EnqueueLog("Update", "", "", {});
  CHECK(PartsAfter(21) == "");
}
