/*
 * Tests how a profile kept on the device and one from the backend become a single profile, at
 * sign-in and during play. TwoCopies holds both sides; Meet writes the local one to its file,
 * hands the other to SetProfile and notes which requests that caused. The result is the live
 * profile of the app, so tests can go on changing it, merge pushed data into it or ask through
 * Next what is still to be sent.
 */
#include "game/backend/live/rpc_events.h"
#include "game/backend/sync/sync_commands.h"
#include "game/core/time/world_time_api.h"
#include "tests/backend/test_backend.h"

using namespace Qov;

namespace {

const DateTime noon(2025, 3, 5, 12, 0, 0, DateTime::Kind::Utc);

PlayerHeroViewModel Hero(int id, int level) {
  PlayerHeroViewModel hero;
  hero.heroId = id, hero.level = level;
  return hero;
}
PlayerGearViewModel Gear(int id, int level, int model = 0) {
  PlayerGearViewModel gear;
  gear.id = id, gear.level = level, gear.gearId = model;
  return gear;
}
PlayerTrainingHeroDto Slot(int id, std::optional<int> heroId, bool isUnlocked) {
  PlayerTrainingHeroDto slot;
  slot.slotId = id, slot.heroId = heroId, slot.unlocked = isUnlocked;
  return slot;
}

/// Player 7, as this device and the backend know them.
struct TwoCopies {
  TwoCopies() {
    backend.answer = [this](const Sent& request) {
      // Only the question about gear gets a reply that a test can choose; other requests get a
      // plain one. Without a choice the question fails with an error, which isn't the same as an
      // empty list of accepted gear.
      if (request.path != "api/v1/shop/gear/validate") return Reply();
      return check.value_or(Reply{R"({"Data": null, "Error": {"Message": "no", "Code": 1}})"});
    };
    local.etag = remote->etag = noon;
  }
  /// What the session makes of them; what it sent meanwhile is in `sent`.
  VnUserProfile& Meet() {
    // A copy, so that `local` keeps its values for comparisons after the merge.
    backend.app.profile = std::make_shared<VnUserProfile>(local);
    backend.app.SaveLocalProfile();
    backend.app.FinishSaves();
    backend.app.profile = nullptr;
    // Throws away what was sent before the merge, so that `sent` has only the requests that
    // SetProfile made.
    backend.TakeSent();
    backend.Await(backend.app.SetProfile(remote));
    sent = backend.TakeSent();
    return *backend.app.profile;
  }
  template <class Command>
  Command Next(ProfileSyncTag tag) {
    return CommandFor<Command>(*backend.app.profile, backend.app.baselines[tag]);
  }
  void Accept(const std::vector<PlayerGearViewModel>& gears) { check = Reply{"{\"Data\": " + ToJson(gears) + "}"}; }

  TestBackend backend;
  VnUserProfile local;
  std::shared_ptr<VnUserProfile> remote = std::make_shared<VnUserProfile>();
  std::optional<Reply> check;  // of gear that only this device knows; none is a refusal
  std::vector<Sent> sent;
};

}  // namespace

TEST_CASE("whatever either copy has reached is kept") {
  TwoCopies copies;
  VnUserProfile &here = copies.local, &there = *copies.remote;
  // The backend's order stays and local heroes are added behind: 2, 1, 4, 3. Hero 10'001 is left
  // out, which is why four are expected from five different ids.
  here.heroes = {Hero(1, 30), Hero(2, 5), Hero(3, 9)};
  there.heroes = {Hero(2, 25), Hero(1, 25), Hero(4, 1), Hero(10'001, 1)};
  // Progress is compared field by field and not hero by hero: hero 2 takes its level 25, limit
  // break and star from there, but its rarity from here.
  here.heroes[1].rarity = GameRarity::Epic, there.heroes[0].LB = GameLimitBreak::LB3, there.heroes[0].star = 2;
  here.gears = {Gear(71, 4)}, there.gears = {Gear(71, 2), Gear(72, 1)};
  here.gears[0].awakening = GameAwakening::Awakening;
  here.relics = {{{}, 5, 1}, {{}, 6, 2}}, there.relics = {{{}, 5, 3}};
  // In slot 1 the two rules part: the backend says which hero trains, 2 instead of 12, while a
  // slot that either copy has unlocked stays unlocked. Slot 2 is known only here and is taken
  // whole.
  here.traningHeroes = {Slot(1, 12, true), Slot(2, 13, true)}, there.traningHeroes = {Slot(1, 2, false)};
  here.currencies = {{{}, 1, 900}}, there.currencies = {{{}, 1, 100}};

  const VnUserProfile& both = copies.Meet();
  REQUIRE(both.heroes.size() == 4);
  CHECK(both.heroes[0].level == 25);
  CHECK(both.heroes[0].rarity == GameRarity::Epic);
  CHECK(both.heroes[0].LB == GameLimitBreak::LB3);
  CHECK(both.heroes[0].star == 2);
  CHECK(both.heroes[1].level == 30);
  CHECK(both.heroes[3].heroId == 3);
  CHECK(both.gears[0].level == 4);
  CHECK(both.gears[0].awakening == GameAwakening::Awakening);
  CHECK(both.gears.size() == 2);
  CHECK(both.relics[0].level == 3);
  CHECK(both.relics[1].Equals({{}, 6, 2}));
  CHECK(both.traningHeroes[0].Equals(Slot(1, 2, true)));
  CHECK(both.traningHeroes[1].Equals(Slot(2, 13, true)));
  CHECK(both.currencies[0].amount == 100);  // money is the backend's
  // Both copies are of noon and no gear is known only here, so there is neither an upload nor a
  // question.
  CHECK(copies.sent.empty());
}

TEST_CASE("the furthest stage of either copy counts, as it was reached") {
  struct Case {
    std::pair<int, int> here, there, both;
  };
  // Level and round are compared as a pair. Taking the larger of each would make {5, 4} of {5, 0}
  // and {4, 4}, a stage that neither copy has reached.
  for (const Case& one : {Case{{5, 0}, {4, 4}, {5, 0}}, Case{{4, 4}, {5, 0}, {5, 0}}, Case{{4, 6}, {4, 4}, {4, 6}},
                          Case{{4, 4}, {4, 4}, {4, 4}}}) {
    TwoCopies copies;
    std::tie(copies.local.rpgLevel, copies.local.rpgRound) = one.here;
    std::tie(copies.remote->rpgLevel, copies.remote->rpgRound) = one.there;
    const VnUserProfile& both = copies.Meet();
    CHECK(std::pair(both.rpgLevel, both.rpgRound) == one.both);
  }
}

TEST_CASE("gear that only this device knows is asked about, and lost only when the backend denies it") {
  struct Case {
    const char* what;
    std::optional<std::vector<PlayerGearViewModel>> accepted;  // none: the question fails
    std::vector<std::pair<int, int>> levels;                   // by id
  };
  // Accepted gear still gets the higher level of the two copies: 81 is 9 here and 1 there, so 9;
  // 82 is 3 here and 5 there, so 5. An empty list removes what was asked about, while a failed
  // question removes nothing.
  const Case cases[] = {
      {"all known", std::vector{Gear(81, 1), Gear(82, 1)}, {{71, 1}, {81, 9}, {82, 3}}},
      {"one known", std::vector{Gear(82, 5)}, {{71, 1}, {82, 5}}},
      {"none known", std::vector<PlayerGearViewModel>(), {{71, 1}}},
      {"what the profile has already comes only once", std::vector{Gear(71, 1), Gear(81, 1)}, {{71, 1}, {81, 9}}},
      {"no answer", {}, {{71, 1}, {81, 9}, {82, 3}}},
  };
  for (const Case& one : cases) {
    INFO(one.what);
    TwoCopies copies;
    copies.remote->gears = {Gear(71, 1)};
    copies.local.gears = {Gear(81, 9), Gear(71, 1), Gear(82, 3)};
    if (one.accepted) copies.Accept(*one.accepted);
    std::vector<std::pair<int, int>> levels;
    for (const PlayerGearViewModel& gear : copies.Meet().gears) levels.emplace_back(gear.id, gear.level);
    CHECK(levels == one.levels);
    // 71 isn't asked about, because the backend's copy has it already.
    CHECK(copies.sent[0].body == R"({"PlayerGearIds":[81,82]})");
  }
}

TEST_CASE("the newer copy, by whole seconds, decides whether the backend hears of the other one") {
  struct Case {
    const char* what;
    std::optional<double> here, there;  // seconds after noon
    bool isUploaded;
  };
  // 0.9 and 0.1 seconds after noon are the same second, so neither copy is newer. If either time
  // is missing, nothing is uploaded.
  const Case cases[] = {{"local ahead", 1, 0, true},
                        {"backend ahead", 0, 1, false},
                        {"the same second", 0.9, 0.1, false},
                        {"no time here", {}, 0, false},
                        {"no time there", 5, {}, false}};
  for (const Case& one : cases) {
    INFO(one.what);
    TwoCopies copies;
    auto at = [](std::optional<double> seconds) {
      return seconds ? std::optional(noon + TimeSpan::FromSeconds(*seconds)) : std::nullopt;
    };
    copies.local.etag = at(one.here), copies.remote->etag = at(one.there);
    copies.local.heroes = {Hero(1, 30)}, copies.remote->heroes = {Hero(1, 25)};
    // The times decide only about the upload; the higher level is kept in each case.
    CHECK(copies.Meet().heroes[0].level == 30);
    REQUIRE(copies.sent.size() == size_t(one.isUploaded));
    if (one.isUploaded) CHECK(copies.sent[0].path == "api/v1/game/profile/sync");
    if (one.isUploaded) CHECK(copies.backend.app.profile->etag == copies.local.etag);
    copies.backend.Pass(1.1f);
    CHECK(copies.backend.app.LoadLocalProfile("7")->heroes[0].level == 30);
    // After an upload there is no difference left to send. Without one, level 30 has to remain as
    // a change against the baseline, or the backend would not hear of it with the next sync.
    CHECK(copies.Next<SyncPlayerHeroesV2Command>(ProfileSyncTag::Heroes).heroes.IsEmpty() == one.isUploaded);
  }
}

TEST_CASE("a free draw that was taken isn't free again before its time, also on the next day") {
  // With 5 the next free draw is still ahead and the local time wins over the backend's "0"; with
  // -5 it has passed and "0" stays.
  for (int hours : {5, -5}) {
    TwoCopies copies;
    WorldTimeAPI::SetCurrentUtc(noon);
    const DateTime now = WorldTimeAPI::GetCurrentDateTime();
    // The backend's copy was last opened on the day before, so the merge also goes through the
    // change of day.
    copies.remote->dayOpenApp = now.DayOfYear() - 1;
    const std::string next = std::to_string((now + TimeSpan::FromHours(hours)).ToBinary());
    copies.local.datas["FreeNormalGradeGachaDateTime"] = next;
    copies.remote->datas["FreeNormalGradeGachaDateTime"] = "0";
    // Text that isn't a time must not get into the merged profile.
    copies.local.datas["AdsNormalGradeGachaDateTime"] = "never";
    const VnUserProfile& both = copies.Meet();
    CHECK(both.datas.Get("FreeNormalGradeGachaDateTime") == (hours > 0 ? next : "0"));
    CHECK(!both.datas.Find("AdsNormalGradeGachaDateTime"));
  }
}

TEST_CASE("until both copies are one, nobody sees or writes half of it") {
  TwoCopies copies;
  QovApp& app = copies.backend.app;
  // Gear that only this device knows makes the merge wait for an answer, which holds the task open
  // long enough to look at the state in between.
  copies.local.gears = {Gear(81, 9)};
  copies.local.heroes = {Hero(1, 30)};
  copies.Accept({Gear(81, 1)});
  app.profile = std::make_shared<VnUserProfile>(copies.local);
  app.SaveLocalProfile();
  Task<bool> merging = app.SetProfile(copies.remote);
  REQUIRE(!merging.IsDone());
  // Saving in the middle of the merge has to write the old profile, still whole, and not the one
  // that is being put together.
  app.FinishSaves();  // the player puts the app away
  CHECK(app.profile->heroes[0].level == 30);
  CHECK(app.LoadLocalProfile("7")->gears.size() == 1);
  copies.backend.Await(std::move(merging));
  // The merge works on the object it was given, and that object becomes the live profile only at
  // the end.
  CHECK(app.profile == copies.remote);
  CHECK(app.profile->gears[0].level == 9);
}

TEST_CASE("what the backend changes while the player plays joins what it hasn't heard of yet") {
  TwoCopies copies;
  copies.remote->currencies = {{{}, 1, 100}, {{}, 2, 50}};
  copies.remote->heroes = {Hero(1, 5)};
  copies.remote->gears = {Gear(71, 1, 3), Gear(72, 6, 3), Gear(70, 5, 4)};
  // The live profile itself, so the changes below are what the player does after the sign-in.
  VnUserProfile& profile = copies.Meet();
  profile.currencies[0].amount += 20;  // earned
  profile.currencies[1].amount -= 50;  // spent
  profile.heroes[0].level = 7;
  profile.gears.pop_back();

  RpcLoadResourceEvent pushed;
  // The player's own difference is put on top of the new amounts: 150 + 20 = 170 and 40 - 50 =
  // -10. The debt is kept as it is and not cut off at 0.
  pushed.playerCurrencies = {{{}, 1, 150}, {{}, 2, 40}, {{}, 3, 8}};
  pushed.playerHeros = {Hero(1, 6), Hero(2, 1)};
  // 72 is raised to 9 and 73 is new. The piece with id 0 can only be matched by its model 3, so it
  // raises 71, the first of that model, to 2. 70 was given away here and must not come back with
  // the push.
  pushed.characterGears = {Gear(72, 9, 3), Gear(73, 4, 3), Gear(0, 2, 3), Gear(70, 5, 4)};
  copies.backend.app.MergeReloadData(pushed);
  CHECK(profile.currencies[0].amount == 170);
  CHECK(profile.currencies[1].amount == -10);
  CHECK(profile.currencies[2].amount == 8);
  CHECK(profile.heroes[0].level == 7);
  CHECK(profile.heroes.size() == 2);
  std::vector<int> levels;
  for (const PlayerGearViewModel& gear : profile.gears) levels.push_back(gear.level);
  CHECK(levels == std::vector{2, 9, 4});  // the one without an id is the first of its model

  const auto assets = copies.Next<SyncDiffPlayerAssetCommand>(ProfileSyncTag::Assets);
  // Only the player's own changes remain to be sent: currencies 1 and 2, but not 3, which the
  // backend itself has brought.
  REQUIRE(assets.currencies.updateValues.size() == 2);
  CHECK(assets.currencies.updateValues[0].amount == 170);
  CHECK(assets.currencies.insertValues.empty());
  const auto heroes = copies.Next<SyncPlayerHeroesV2Command>(ProfileSyncTag::Heroes);
  CHECK(heroes.heroes.updateValues.size() == 1);
  CHECK(heroes.gears.updateValues.empty());
  // The removal of 70 is still to be told, though the push has just named that piece again.
  CHECK(heroes.gears.deleteValues.size() == 1);
}

TEST_CASE("a base that was set up at the backend is the player's; everything else stays") {
  TwoCopies copies;
  copies.remote->avatarId = 3;
  VnUserProfile& profile = copies.Meet();
  VnUserProfile answer;
  // Avatar 9 is there to be ignored: the profile keeps its 3, since only what belongs to the base
  // is taken from the answer.
  answer.initialized = true, answer.avatarId = 9, answer.mapType = 2, answer.castleLevel = 4;
  answer.buildings.resize(2), answer.moduleDatas.resize(3), answer.bridgePositions.resize(1);
  answer.etag = noon;
  copies.backend.answer = [&](const Sent&) { return Reply{"{\"Data\": " + ToJson(answer) + "}"}; };
  CHECK(copies.backend.Await(copies.backend.app.profileService.SetupProfile("", 2, {}, {}, {})).get() == &profile);
  CHECK(copies.backend.TakeSent()[0].body.starts_with(R"({"NickName":null,"MapType":2)"));
  CHECK(copies.backend.app.isUserInitialized);
  CHECK(profile.avatarId == 3);
  CHECK(profile.castleLevel == 4);
  CHECK(profile.buildings.size() == 2);
  CHECK(profile.moduleDatas.size() == 3);

  // What is bought meanwhile stays, and of two bases the later one.
  auto first = copies.backend.app.profileService.SetupProfile("", 2, {}, {}, {});
  // A second setup begins before the first has been answered, so the first one's task ends without
  // a profile.
  auto second = copies.backend.app.profileService.SetupProfile("", 2, {}, {}, {});
  profile.buildings.push_back({{}, 9, 2});
  profile.castleLevel = 5;
  CHECK(!copies.backend.Await(std::move(first)));
  CHECK(copies.backend.Await(std::move(second)));
  // Two buildings from the answer and the one bought during the wait. The castle stays at 5,
  // though the answer says 4.
  CHECK(profile.buildings.size() == 3);
  CHECK(profile.castleLevel == 5);

  auto late = copies.backend.app.profileService.SetupProfile("", 2, {}, {}, {});
  copies.backend.app.id = "8";  // somebody else plays by now
  profile.castleLevel = 9;
  // An answer for player 7 must not touch what is in memory once the id has become 8.
  CHECK(!copies.backend.Await(std::move(late)));
  CHECK(profile.castleLevel == 9);
}
