#include "engine/data/json.h"
#include "game/backend/sync/baselines.h"
#include "game/pve/pve_data_manager.h"
#include "tests/engine/test_loop.h"

using namespace Qov;

TEST_CASE("what was earned and spent here counts once, whatever has arrived and whoever played meanwhile") {
  struct Case {
    const char* what;
    std::vector<int> unanswered;  // the backend had confirmed 100
    int here, there, both;
  };
  const Case cases[] = {{"never sent", {}, 130, 100, 130},
                        {"arrived unheard", {130}, 130, 130, 130},
                        {"the first of two arrived", {130, 20}, 25, 130, 25},
                        {"spent what had arrived", {130}, 100, 130, 100},
                        {"both earned", {}, 130, 500, 530},
                        {"both earned the same", {}, 130, 130, 160},
                        {"both spent it", {}, 0, 10, 0},
                        {"a gain in doubt", {130}, 130, 500, 530},
                        {"a price in doubt", {40}, 40, 500, 500},
                        {"more than fits", {}, 2'000'000'000, 2'000'000'000, std::numeric_limits<int>::max()}};
  for (const Case& one : cases) {
    INFO(std::string(one.what));
    auto holding = [](int coins) {
      VnUserProfile profile;
      profile.currencies = {{{}, 1, coins}};
      return profile;
    };
    Baselines baselines(holding(100));
    for (int told : one.unanswered)
      baselines[ProfileSyncTag::Assets].Tell(PartOf(holding(told), ProfileSyncTag::Assets));
    VnUserProfile remote = holding(one.there);
    ReplayUnsent(remote, holding(one.here), baselines.Unsent(holding(one.here)));
    CHECK(remote.currencies[0].amount == one.both);
  }
}

TEST_CASE("of two runs the one that was played later counts, whatever else has happened since") {
  const DateTime now = DateTime::UtcNow();
  auto playing = [&](int round, int hoursAgo, int seenHoursAgo) {
    VnUserProfile profile;
    PVEPlayerData run;
    run.changedAt = now - TimeSpan::FromHours(hoursAgo);
    profile.currentRpgRound = round, profile.etag = now - TimeSpan::FromHours(seenHoursAgo);
    profile.datas[PVEDataManager::PLAYER_DATA_KEY] = ToJson(run);
    return profile;
  };
  for (bool isLocalLater : {true, false}) {
    CAPTURE(isLocalLater);
    const VnUserProfile here = playing(2, isLocalLater ? 3 : 4, isLocalLater ? 3 : 0);
    VnUserProfile there = playing(4, isLocalLater ? 4 : 3, isLocalLater ? 0 : 3);
    ReplayUnsent(there, here, Baselines(VnUserProfile()).Unsent(here));
    CHECK(there.currentRpgRound == (isLocalLater ? 2 : 4));
  }
}

TEST_CASE("of two islands the later one counts, and what was bought for the other is in its store") {
  const BuildingPlacementViewModel castle{{}, 1, 1, {2, 3}, ModuleType::Castle, true},
      bought{{}, 2, 6, {4, 4}, ModuleType::Outskirt, true};
  for (bool isLocalLater : {true, false})
    for (bool isSent : {true, false}) {
      CAPTURE(isLocalLater);
      CAPTURE(isSent);
      VnUserProfile here;
      here.buildings = {castle};
      Baselines baselines(here);
      VnUserProfile there = here;
      here.buildings = {castle, bought};
      if (isSent) baselines[ProfileSyncTag::Map].Tell(PartOf(here, ProfileSyncTag::Map));  // and never arrived
      there.buildings = {castle, bought};
      there.buildings[1].id = 3;
      here.etag = DateTime::UtcNow(), there.etag = *here.etag + TimeSpan::FromHours(isLocalLater ? -1 : 1);
      ReplayUnsent(there, here, baselines.Unsent(here));
      REQUIRE(there.buildings.size() == 3);
      CHECK(there.buildings[1].id == (isLocalLater ? 2 : 3));
      CHECK(there.buildings[1].active);
      CHECK(!there.buildings[2].active);
    }
}

TEST_CASE("unsent changes take nothing from a device that came further") {
  for (bool isLocalLater : {true, false}) {
    CAPTURE(isLocalLater);
    VnUserProfile before;
    before.gears.resize(3);
    for (int id = 1; PlayerGearViewModel & gear : before.gears) gear.id = id++;
    VnUserProfile here = before, there = before;
    here.etag = DateTime::UtcNow(), there.etag = *here.etag + TimeSpan::FromHours(isLocalLater ? -1 : 1);
    here.rpgLevel = 1, there.rpgLevel = 5;
    here.castleLevel = 2, there.castleLevel = 7;
    here.coinTowerLevel = 4, there.coinTowerLevel = 3;
    here.avatarId = 2, there.themeId = 3;
    here.nickName = "here", there.nickName = "there";
    here.themeIds = {2}, there.themeIds = {3};
    here.purchaseProfile.purchasedPackIds = {7, 8}, there.purchaseProfile.purchasedPackIds = {7, 9};
    here.datas = {{"mine", "here"}, {"both", "here"}}, there.datas["both"] = "there";
    here.gears[0].level = here.gears[1].level = 2, there.gears[1].level = there.gears[2].level = 9;
    here.gears.pop_back();
    PlayerDailyReward &dayHere = here.dailyRewardProfile, &dayThere = there.dailyRewardProfile;
    dayHere.dayInit = dayThere.dayInit = 12;
    dayHere.listGiftClaim = {false, true}, dayThere.listGiftClaim = {false, false, true};
    dayHere.listPlayerQuestItem = {{.id = 0, .currentValue = 5}},
    dayThere.listPlayerQuestItem = {{.id = 0, .hasClaim = true}};
    const int today = DateTime::UtcNow().DayOfYear();
    dayHere.dateClaimDailyReward = today, dayHere.dayClaimDailyReward = 4;
    dayThere.dateClaimDailyReward = today > 2 ? today - 2 : today + 364, dayThere.dayClaimDailyReward = 3;
    here.carnivalQuest.listPackBuyed = {{{}, 1, 2}}, there.carnivalQuest.listPackBuyed = {{{}, 1, 1}, {{}, 2, 1}};

    ReplayUnsent(there, here, Baselines(before).Unsent(here));
    CHECK(there.rpgLevel == 5);
    CHECK(there.castleLevel == 7);
    CHECK(there.coinTowerLevel == 4);
    CHECK(there.avatarId == 2);
    CHECK(there.themeId == 3);
    CHECK(there.nickName == (isLocalLater ? "here" : "there"));
    CHECK(there.themeIds == std::vector{3, 2});
    CHECK(there.purchaseProfile.purchasedPackIds == std::vector{7, 9, 8});
    CHECK(there.datas.Get("mine") + " " + there.datas.Get("both") == "here there");
    REQUIRE(there.gears.size() == 2);  // the third was paid for
    CHECK(there.gears[0].level == 2);
    CHECK(there.gears[1].level == 9);
    CHECK(dayThere.listGiftClaim == std::vector{false, true, true});
    CHECK(dayThere.listPlayerQuestItem[0].hasClaim);
    CHECK(dayThere.listPlayerQuestItem[0].currentValue == 5);
    CHECK(dayThere.dayClaimDailyReward == 4);
    CHECK(there.carnivalQuest.listPackBuyed.size() == 2);
    CHECK(there.carnivalQuest.listPackBuyed[0].purchaseCount == 2);
  }
}
