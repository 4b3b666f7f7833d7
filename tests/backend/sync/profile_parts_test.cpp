/*
 * Tests how changes that a phone hasn't got confirmed are replayed onto a profile on which another
 * phone may have played. The usual path is short: Baselines knows the last confirmed state and the
 * uploads without an answer, Keep compares them with the present profile, and ReplayUnsent applies
 * the unsent rest to the backend's copy. The tests about gear go through Meet instead, which takes
 * the whole way over the file and SetProfile. Named gains and notes of used gear are what keeps a
 * deed done on two phones from counting twice.
 */
#include "engine/codecs/codecs.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "game/backend/sync/baselines.h"
#include "game/backend/sync/gear_uses.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/unpaid_notes.h"
#include "game/core/time/world_time_api.h"
#include "game/pve/pve_data_manager.h"
#include "tests/backend/test_backend.h"

using namespace Qov;

namespace {

VnUserProfile Holding(int coins) {
  VnUserProfile profile;
  profile.currencies = {{{}, 1, coins}};
  return profile;
}
/// The backend had confirmed 100 coins.
Baselines Telling(const std::vector<int>& unanswered) {
  Baselines baselines(Holding(100));
  // Each Tell adds an upload that has got no answer yet; the order matters, since `taken` in the
  // cases counts how many of them arrived.
  for (int told : unanswered) baselines.Tell(ProfileSyncTag::Assets, Holding(told));
  return baselines;
}

}  // namespace

TEST_CASE("what was earned and spent here counts once, whatever has arrived and whoever played meanwhile") {
  struct Case {
    const char* what;
    std::vector<int> unanswered;
    int64_t taken;  // of these
    int here, there, both;
  };
  // The base is the last upload that arrived, or else the confirmed 100, and the difference from
  // there to `here` is added to `there`. With 130 and 20 told and only the first taken, 130 + (25
  // - 130) = 25. A price that didn't arrive gives 500 + (40 - 100) = 440. If more arrived than the
  // file knows of, nothing of it is added. A sum too large for an int stops at its maximum.
  const Case cases[] = {{"never sent", {}, 0, 130, 100, 130},
                        {"arrived unheard", {130}, 1, 130, 130, 130},
                        {"the first of two arrived", {130, 20}, 1, 25, 130, 25},
                        {"spent what had arrived", {130}, 1, 100, 130, 100},
                        {"both earned", {}, 0, 130, 500, 530},
                        {"both earned the same", {}, 0, 130, 130, 160},
                        {"both spent it", {}, 0, 0, 10, -90},
                        {"a gain that came", {130}, 1, 130, 500, 500},
                        {"a gain that didn't", {130}, 0, 130, 500, 530},
                        {"a price that came", {40}, 1, 40, 500, 500},
                        {"a price that didn't", {40}, 0, 40, 500, 440},
                        {"more came than the file had heard of", {40}, 3, 60, 45, 45},
                        {"more than fits", {}, 0, 2'000'000'000, 2'000'000'000, std::numeric_limits<int>::max()}};
  for (const Case& one : cases) {
    INFO(std::string(one.what));
    VnUserProfile remote = Holding(one.there);
    // `remote` is changed in place, and the uploads that the backend has taken decide where the
    // replay begins.
    ReplayUnsent(remote, Holding(one.here), Telling(one.unanswered).Keep(Holding(one.here)).unsent,
                 TakenUploads{{ProfileSyncTag::Assets, one.taken}});
    CHECK(remote.currencies[0].amount == one.both);
  }
}

TEST_CASE("a backend that doesn't number uploads leaves a doubt, and the player its benefit") {
  // Without numbers the sums have to do. If the backend has exactly the told 130, the gain counts
  // as arrived. If it has 500, a gain of 30 is added, perhaps for the second time, but a price of
  // 60 isn't taken.
  for (const auto& [told, there, both] : {std::tuple(130, 130, 130), {130, 500, 530}, {40, 500, 500}}) {
    VnUserProfile remote = Holding(there);
    ReplayUnsent(remote, Holding(told), Telling({told}).Keep(Holding(told)).unsent);
    CHECK(remote.currencies[0].amount == both);
  }
}

TEST_CASE("energy that came by itself on two phones counts once; what was bought, won and spent adds up") {
  struct Energy {
    int held, grown;
  };
  struct Case {
    const char* what;
    Energy before, here, there;
    int both;
  };
  // What has grown on both phones is counted once, with the larger of the two amounts; the rest
  // adds up. For "one had more time" the local difference is 20 and the overlap of 20 and 5 is 5,
  // so 15 + 20 - 5 = 30. For "both bought some" it is 90 + 80 - 20 = 150. Without growth on both
  // sides nothing is taken off.
  const Case cases[] = {{"both were full again", {10, 0}, {30, 20}, {30, 20}, 30},
                        {"one had more time", {10, 0}, {30, 20}, {15, 5}, 30},
                        {"one of them played", {10, 0}, {5, 20}, {30, 20}, 5},
                        {"both played", {30, 0}, {25, 0}, {20, 0}, 15},
                        {"both bought some", {10, 0}, {90, 20}, {90, 20}, 150},
                        {"one bought and one had the time", {10, 0}, {70, 0}, {30, 20}, 90},
                        {"the same was spent on both", {10, 0}, {0, 20}, {0, 20}, -30}};
  auto having = [](const Energy& energy) {
    VnUserProfile profile;
    const int stamina = int(CurrencyType::Stamina);
    profile.currencies = {{{}, stamina, energy.held}};
    // The growth is part of `held` already; the note only says how much of it came by itself.
    NamedGains::Note(profile, NamedGains::byItself, stamina, energy.grown);
    return profile;
  };
  for (const Case& one : cases) {
    INFO(std::string(one.what));
    VnUserProfile remote = having(one.there);
    ReplayUnsent(remote, having(one.here), Baselines(having(one.before)).Keep(having(one.here)).unsent, TakenUploads());
    CHECK(remote.currencies[0].amount == one.both);
    const int grown = remote.gains.empty() ? 0 : remote.gains[0].amounts.Get(int(CurrencyType::Stamina));
    // The merged count has to be the larger one, or the next merge would count the same growth
    // again.
    CHECK(grown == std::max(one.here.grown, one.there.grown));
  }
}

TEST_CASE("what can be had only once counts once, with all that it brought and cost") {
  using Deeds = std::vector<std::pair<const char*, int>>;  // what for, and the coins that it brought
  struct Case {
    const char* what;
    Deeds before, here, there;
    int both;  // from 100
  };
  // Amounts under one name are compared as totals, and the one that went further counts. For "one
  // had come further" the profile there has 70 after 30 for the hero, while 70 was spent here, so
  // another 40 is taken and 30 is left. Deeds without a name can't be recognised and count on both
  // sides. What both knew before cancels out.
  const Case cases[] = {
      {"claimed on both", {}, {{"present", 30}}, {{"present", 30}}, 130},
      {"bought on both", {}, {{"castle", -60}}, {{"castle", -60}}, 40},
      {"each has done something", {}, {{"present", 30}}, {{"quest", 20}}, 150},
      {"one has done both", {}, {{"present", 30}, {"quest", 20}}, {{"quest", 20}}, 150},
      {"one had come further", {{"hero", -10}}, {{"hero", -20}, {"hero", -40}}, {{"hero", -20}}, 30},
      {"one was paid more", {}, {{"mine", 50}}, {{"mine", 80}}, 180},
      {"no name", {}, {{"", 30}}, {{"", 30}}, 160},
      {"known to both before", {{"quest", 20}}, {{"", 5}}, {{"", 5}}, 130},
  };
  auto doing = [](VnUserProfile profile, const Deeds& deeds) {
    for (const auto& [name, coins] : deeds) {
      profile.currencies[0].amount += coins;
      NamedGains::Note(profile, name, 1, coins);
    }
    return profile;
  };
  for (const Case& one : cases) {
    INFO(std::string(one.what));
    const VnUserProfile before = doing(Holding(100), one.before), here = doing(before, one.here);
    VnUserProfile there = doing(before, one.there);
    ReplayUnsent(there, here, Baselines(before).Keep(here).unsent, TakenUploads());
    CHECK(there.currencies[0].amount == one.both);
    // Replaying the same file again may not add the names a second time.
    VnUserProfile again = there;  // the same file once more: all of it is known by now
    ReplayUnsent(again, here, Baselines(before).Keep(here).unsent, TakenUploads());
    CHECK(again.gains.size() == there.gains.size());
  }
}

TEST_CASE("what has been forgotten counts from nothing") {
  const DateTime now = WorldTimeAPI::GetCurrentUtcDateTime();
  auto raised = [](VnUserProfile profile, int price) {
    profile.currencies[0].amount -= price;
    NamedGains::Note(profile, "castle", 1, -price);
    return profile;
  };
  const VnUserProfile before = raised(Holding(200), 100);
  // One day past the limit, so the 100 paid for the castle has dropped out of the count. Both
  // phones then pay 30 from 100, and it has to be taken once: 70, not 40.
  WorldTimeAPI::SetCurrentUtc(now + TimeSpan::FromDays(NamedGains::daysKept + 1));
  const VnUserProfile here = raised(before, 30);
  VnUserProfile there = raised(before, 30);
  ReplayUnsent(there, here, Baselines(before).Keep(here).unsent, TakenUploads());
  CHECK(there.currencies[0].amount == 70);
  // The clock is shared with the other tests, so it is set back.
  WorldTimeAPI::SetCurrentUtc(now);
}

TEST_CASE("profiles that count what comes by itself among the currencies go on counting") {
  VnUserProfile old;
  // The entry 100'006 moves from the currencies into the count for currency 6. The second call
  // above must change nothing: the count is still 500, and two currencies are left of three.
  old.currencies = {{{}, 6, 30}, {{}, 100'006, 500}, {{}, 200'002, 5}};
  NamedGains::TakeOverOldCounts(old);
  NamedGains::TakeOverOldCounts(old);
  REQUIRE(old.currencies.size() == 2);
  CHECK(old.gains[0].amounts.Get(6) == 500);
  CHECK(old.gains[0].since == 0);  // two copies, each read on another day, count on from the same
}

namespace {

/// Swords of one kind, in somebody's bag; each brings 40 coins as scrap.
struct Bag : VnUserProfile {
  explicit Bag(int swords) {
    currencies = {{{}, 1, 0}};
    for (int id = 1; id <= swords; ++id) gears.push_back({.id = id, .gearId = 7, .level = 1});
  }
  // The piece has to be in the bag, as the result of the search is used unchecked. The reference
  // points into `gears` and lasts only until something is added or erased.
  PlayerGearViewModel& Sword(int id) { return *std::ranges::find(gears, id, &PlayerGearViewModel::id); }
  void Use(int id, PlayerGearUse use) {
    // Copied, because the note needs the level and tier after the piece has been erased.
    const PlayerGearViewModel sword = Sword(id);
    use.id = id, use.gearId = sword.gearId, use.level = sword.level, use.tier = sword.mergeRarity;
    std::erase_if(gears, [&](const auto& one) { return one.id == id; });
    GearUses::Note(*this, use);
  }
  void Merge(int into, std::vector<int> used) {
    PlayerGearViewModel& main = Sword(into);
    const GearMergeRarity before = main.mergeRarity, after = GearMergeRarity(int(before) + 100);
    // The merged piece rises one tier, which is a step of 100, and takes the highest level among
    // all the pieces that went into it.
    const int level = main.level;
    int highest = level;
    for (int id : used) highest = std::max(highest, Sword(id).level);
    // Written before the loop, since each Use erases from the vector that `main` points into.
    main.mergeRarity = after, main.level = highest;
    for (int id : used)
      Use(id, {.into = into, .before = before, .after = after, .levelBefore = level, .levelAfter = highest});
  }
  void Scrap(int id) {
    currencies[0].amount += 40;
    // The note carries the pay, so the 40 coins can be taken back if the scrapping turns out not
    // to count.
    Use(id, {.pay = {{1, 40}}});
  }
  void Raise(int id, int price = 10) {
    ++Sword(id).level;
    currencies[0].amount -= price;
    // The price goes under a name that belongs to this piece, so the same raise on two phones is
    // paid once and can be given back with the piece.
    NamedGains::Note(*this, GearUses::LevelsOf(id), 1, -price);
  }
  /// "1+ 4*3 20": the first has risen a tier, the fourth is of level 3, and there are 20 coins.
  std::string Text() const {
    std::string text;
    // Goes by id and not by position, so the text is the same in whatever order a merge leaves the
    // bag. Only the ids 1 to 9 appear.
    for (int id = 1; id < 10; ++id)
      for (const PlayerGearViewModel& sword : gears) {
        if (sword.id != id) continue;
        text += std::to_string(id) + std::string(size_t(sword.mergeRarity) / 100, '+');
        text += (sword.level > 1 ? "*" + std::to_string(sword.level) : "") + " ";
      }
    return text + std::to_string(currencies[0].amount);
  }
};

/// What of the phone that signs in had come to the backend.
struct Past {
  ProfileSyncTag arrived = ProfileSyncTag::None;
  bool isHeard = false;    // by the phone
  bool isFileOld = false;  // in which the parts don't know what they have cost
};

void MakeOld(const std::string& path) {
  Value document = ParseJson(Gunzip(Files::Read(path).value()));
  document.Remove("HavePrices");
  for (Value& part : document.Set("Unsent").MakeList())
    if (part["Tag"] != ParseJson(ToJson(ProfileSyncTag::Assets))) part.Set("LastState").Remove("Gains");
  Files::Write(path, Gzip(WriteJson(document)));
}

/// What the player has when a phone that last heard of `before` signs in after another one.
Bag Meet(const Bag& before, const Bag& here, const Bag& there, const Past& past = {}) {
  TestBackend backend;
  QovApp& app = backend.app;
  // The backend refuses every request, so a question about unknown gear gets no decision, and the
  // outcome rests on the notes in both profiles.
  backend.answer = [](const Sent&) { return Reply{R"({"Data": null, "Error": {"Message": "no", "Code": 1}})"}; };
  app.sessionId = Guid::New();
  // `before` is what the backend had confirmed. Telling `here` comes next and before the save, so
  // that the file has an upload in it that waits for an answer.
  app.baselines = Baselines(before, UploadId{app.sessionId, 1});
  const TakenUploads taken{{past.arrived, app.baselines.Tell(past.arrived, here).number}};
  // Arriving and hearing of it are two things: `taken` tells the merge that the upload came, while
  // Confirm moves the phone's own baseline as well.
  if (past.isHeard) app.baselines[past.arrived].Confirm(taken.Get(past.arrived));
  app.profile = std::make_shared<VnUserProfile>(here);
  app.SaveLocalProfile();
  app.FinishSaves();
  if (past.isFileOld) MakeOld(Files::Persistent() + "/profile_" + app.id + ".json");
  // From here on the phone's side is known only through its file, as at a real start.
  app.profile = nullptr;
  const auto both = std::make_shared<Bag>(there);
  backend.Await(app.SetProfile(both, false, taken));
  return *both;
}

}  // namespace

TEST_CASE("a piece of gear goes into one thing, whatever two phones have made of it") {
  struct Case {
    const char* what;
    std::function<void(Bag&)> here, there;
    const char* both;
  };
  // If both have used a piece up, the use there stands, and a merge or scrapping here that needed
  // the piece is undone with its pay and with all that was built on it. Scrapped here and merged
  // there gives no 40 coins; merged here and scrapped there leaves the second sword without its
  // tier. A raise is stronger than a use on the other phone: the piece comes back at level 2 for
  // 10 coins, and the scrap money is gone. The last case loses the tier, the levels and their
  // price together, since the piece that brought them was scrapped there.
  const Case cases[] = {
      {"merged on both", [](Bag& bag) { bag.Merge(2, {1, 3}); }, [](Bag& bag) { bag.Merge(1, {2, 3}); }, "1+ 4 5 0"},
      {"one of them merged twice", [](Bag& bag) { bag.Merge(4, {3, 5}); }, [](Bag& bag) { bag.Merge(1, {2, 3}); },
       "1+ 4 5 0"},
      {"the same on both, and then more here",
       [](Bag& bag) { bag.Merge(1, {2}), bag.Merge(3, {4}), bag.Merge(1, {3}); },
       [](Bag& bag) { bag.Merge(1, {2}), bag.Merge(3, {4}); }, "1++ 5 0"},
      {"different ones", [](Bag& bag) { bag.Merge(3, {4}); }, [](Bag& bag) { bag.Merge(1, {2}); }, "1+ 3+ 5 0"},
      {"scrapped on both", [](Bag& bag) { bag.Scrap(1), bag.Scrap(2); }, [](Bag& bag) { bag.Scrap(1); }, "3 4 5 80"},
      {"scrapped here, merged there", [](Bag& bag) { bag.Scrap(1); }, [](Bag& bag) { bag.Merge(2, {1}); },
       "2+ 3 4 5 0"},
      {"merged here, scrapped there", [](Bag& bag) { bag.Merge(2, {1}); }, [](Bag& bag) { bag.Scrap(1); },
       "2 3 4 5 40"},
      {"raised here, merged there", [](Bag& bag) { bag.Raise(1); }, [](Bag& bag) { bag.Merge(2, {1, 3}); },
       "1*2 2 3 4 5 -10"},
      {"raised here, scrapped there", [](Bag& bag) { bag.Raise(1); }, [](Bag& bag) { bag.Scrap(1); },
       "1*2 2 3 4 5 -10"},
      {"scrapped here, raised there", [](Bag& bag) { bag.Scrap(1); }, [](Bag& bag) { bag.Raise(1); },
       "1*2 2 3 4 5 -10"},
      {"merged on, when the first merge was none", [](Bag& bag) { bag.Merge(2, {1}), bag.Merge(2, {3}), bag.Scrap(2); },
       [](Bag& bag) { bag.Scrap(1); }, "2 3 4 5 40"},
      {"merged on both, there by a version that doesn't say so", [](Bag& bag) { bag.Merge(2, {1, 3}); },
       [](Bag& bag) { bag.Merge(1, {2, 3}), bag.gearUses.clear(); }, "1+ 4 5 0"},
      {"merged here, scrapped there by one", [](Bag& bag) { bag.Merge(2, {1}); },
       [](Bag& bag) { bag.Scrap(1), bag.gearUses.clear(); }, "2 3 4 5 40"},
      {"raised, and used up on both", [](Bag& bag) { bag.Raise(1), bag.Scrap(1); }, [](Bag& bag) { bag.Scrap(1); },
       "2 3 4 5 40"},
      {"raised with another one's levels, and that one scrapped there",
       [](Bag& bag) { bag.Raise(2), bag.Raise(2), bag.Merge(1, {2}), bag.Raise(1); }, [](Bag& bag) { bag.Scrap(2); },
       "1 3 4 5 40"},
  };
  for (const Case& one : cases) {
    INFO(std::string(one.what));
    const Bag before(5);
    // Both bags begin alike, so each difference comes from the two functions of the case.
    Bag here = before, there = before;
    one.here(here), one.there(there);
    CHECK(Meet(before, here, there).Text() == one.both);
  }
}

TEST_CASE("what another phone did while it knew only half of a raise costs and brings what one phone would have had") {
  struct Case {
    const char* what;
    std::function<void(Bag&)> here, there;
    // The two can differ: if only the price came, the other phone saw level 1 and raised to 2,
    // which is the same raise and costs 10 in all. If only the level came, it saw 2 and raised to
    // 3, which is a second raise, so 20.
    const char *withPrice, *withLevel;  // when only that had arrived
  };
  // Scrapping shows the same split. With only the price known, the piece was scrapped at level 1,
  // so the raise brings it back. With the level known, the raised piece itself was scrapped: 40 -
  // 10 = 30. What was done to another piece costs the same either way.
  const Case cases[] = {
      {"nothing", [](Bag& bag) { bag.Raise(1); }, [](Bag&) {}, "1*2 2 3 -10", "1*2 2 3 -10"},
      {"raised the same piece", [](Bag& bag) { bag.Raise(1); }, [](Bag& bag) { bag.Raise(1); }, "1*2 2 3 -10",
       "1*3 2 3 -20"},
      {"raised it further", [](Bag& bag) { bag.Raise(1); }, [](Bag& bag) { bag.Raise(1), bag.Raise(1); }, "1*3 2 3 -20",
       "1*4 2 3 -30"},
      {"raised it less far", [](Bag& bag) { bag.Raise(1), bag.Raise(1); }, [](Bag& bag) { bag.Raise(1); },
       "1*3 2 3 -20", "1*4 2 3 -30"},
      {"raised another one", [](Bag& bag) { bag.Raise(1); }, [](Bag& bag) { bag.Raise(2); }, "1*2 2*2 3 -20",
       "1*2 2*2 3 -20"},
      {"scrapped it", [](Bag& bag) { bag.Raise(1); }, [](Bag& bag) { bag.Scrap(1); }, "1*2 2 3 -10", "2 3 30"},
      {"scrapped what was merged here", [](Bag& bag) { bag.Raise(1), bag.Merge(2, {1}); },
       [](Bag& bag) { bag.Scrap(3); }, "2+*2 30", "2+*2 30"},
  };
  for (const Case& one : cases)
    for (const auto& [arrived, isHeard] : {std::pair(ProfileSyncTag::Assets, false),
                                           {ProfileSyncTag::Assets, true},
                                           {ProfileSyncTag::Heroes, false},
                                           {ProfileSyncTag::Heroes, true}}) {
      CAPTURE(one.what);
      const bool isPrice = arrived == ProfileSyncTag::Assets;
      CAPTURE(isPrice);
      CAPTURE(isHeard);
      const Bag before(3);
      Bag here = before, there = before;
      one.here(here);
      // An upload brings one part at a time: coins with the names they went for, or gear with the
      // notes of its use. The other half stays as it was before.
      if (isPrice)
        there.currencies = here.currencies, there.gains = here.gains;
      else
        there.gears = here.gears, there.gearUses = here.gearUses;
      one.there(there);
      CHECK(Meet(before, here, there, {arrived, isHeard}).Text() == (isPrice ? one.withPrice : one.withLevel));
    }
}

TEST_CASE("what was paid on one phone, and arrived without its mark, is paid once though another phone did it, too") {
  struct Case {
    const char* gain;
    int amount;
    std::function<void(Bag&)> mark;
  };
  // Each pair is a payment and the field that shows it was made. Payment and field travel in
  // different parts, so the other phone can see the coins gone while the deed still looks open.
  // The amounts are negative for prices and positive for rewards, since both have to count once.
  const Case cases[] = {
      {"castle", -100, [](Bag& bag) { bag.castleLevel = 2; }},
      {"crystal", -100, [](Bag& bag) { bag.defenderTowerLevel = 2; }},
      {"relics", -100, [](Bag& bag) { bag.relicRoll = 1; }},
      {"hero 12", -100, [](Bag& bag) { bag.heroes[0].level = 2; }},
      {"sign_in 9", 30, [](Bag& bag) { bag.dailyRewardProfile.dayClaimDailyReward = 1; }},
      {"daily_quest 9", 30, [](Bag& bag) { bag.dailyRewardProfile.listGiftClaim = {true}; }},
      {"expendition_claim", 30, [](Bag& bag) { bag.dailyRewardProfile.latestReceiveAfkCollect = DateTime::UtcNow(); }},
      {"event_quest_3", 30, [](Bag& bag) { bag.carnivalQuest.listPackBuyed = {{{}, 1, 2}}; }},
      {"tickets 9", 5, [](Bag& bag) { bag.dailyRewardProfile.dateReceiveResourceRushTicket = 9; }},
      {"firstTicketsGameMode", 3, [](Bag& bag) { bag.datas["firstTicketsGameMode"] = "true"; }},
      {"shop gift 9", 30, [](Bag& bag) { bag.datas["Gift_Purchased"] = "9"; }},
      {"hasClaimDiscord", 30, [](Bag& bag) { bag.datas["hasClaimDiscord"] = "true"; }},
      {"letter 5", 30, [](Bag& bag) { bag.datas[UnpaidClaims::key] = "{}"; }}};
  // Two cases need something to begin with: a hero 12 to raise, and a note of letter 5 whose
  // absence can then be its mark.
  Bag before(1);
  before.heroes.push_back({.level = 1, .heroId = 12});
  before.datas[UnpaidClaims::key] = R"({"letter 5":""})";
  for (const Case& one : cases) {
    CAPTURE(one.gain);
    auto pay = [&](Bag& bag) {
      bag.currencies[0].amount += one.amount;
      NamedGains::Note(bag, one.gain, 1, one.amount);
    };
    Bag here = before, there = before;
    // The payment on `there` is the one that arrived from `here`; the next line adds the one that
    // the other phone made itself. For the castle that leaves -200 there, and the merge has to
    // bring it back to -100.
    pay(here), pay(there);
    pay(there), one.mark(here), one.mark(there);
    CHECK(Meet(before, here, there, {ProfileSyncTag::Assets}).currencies[0].amount == one.amount);
  }
}

TEST_CASE("what is in an earlier version's file was paid for with what its wallet knows") {
  Bag before(3);
  // Four raises in all at 10 each: two that both phones know, one of sword 2 here and one of sword
  // 1 there. If the old file's lack of prices were taken for free raises or new ones, the sum
  // wouldn't be -40.
  before.Raise(1), before.Raise(1);
  Bag here = before, there = before;
  here.Raise(2), there.Raise(1);
  CHECK(Meet(before, here, there, {.isFileOld = true}).Text() == "1*4 2*2 3 -40");
}

TEST_CASE("a merge that another phone has undone isn't done again by one that had heard of it") {
  Bag merged(4), there(4);
  merged.Merge(1, {2, 3});
  // The other phone has all four swords and says of 2 and 3 that their use was taken back. This
  // note has to win over the merge, though the merge is already in the confirmed baseline.
  for (int id : {2, 3}) GearUses::Note(there, {.id = id, .into = PlayerGearUse::takenBack});
  CHECK(Meet(merged, merged, there).Text() == "1 2 3 4 0");
  Bag here = merged;
  here.Raise(1), here.Raise(4);
  // The raise of the merged sword goes with the merge, and its 10 coins come back; the raise of
  // sword 4 has nothing to do with it and stays paid.
  CHECK(Meet(merged, here, there).Text() == "1 2 3 4*2 -10");
}

TEST_CASE("what was used up after another use had been taken back is known to a third phone") {
  Bag before(2);
  // The old note for sword 1 has to give way to the scrapping that follows. If it stayed, the
  // third phone wouldn't learn that the piece was used up, and its raise couldn't take the 40
  // coins back.
  GearUses::Note(before, {.id = 1, .into = PlayerGearUse::takenBack});
  Bag first = before, third = before;
  first.Scrap(1), third.Raise(1);
  const Bag both = Meet(before, first, before);
  CHECK(both.Text() == "2 40");
  CHECK(Meet(before, third, both).Text() == "1*2 2 -10");
}

TEST_CASE("nobody wears gear that the other phone has used up, and two heroes never the same piece") {
  Bag before(3);
  for (int id : {1, 2}) before.heroes.push_back({.level = 1, .heroId = id});
  Bag here = before, there = before;
  // Hero 1 loses sword 1, which was scrapped there, and wears 2 as on the other phone. Hero 2 wore
  // that same sword here, so that hand ends up empty.
  here.heroes[0].weaponGearId = 1, here.heroes[1].weaponGearId = 2;
  there.heroes[0].weaponGearId = 2;
  there.Scrap(1);
  const Bag both = Meet(before, here, there);
  CHECK(both.heroes[0].weaponGearId == 2);
  CHECK(!both.heroes[1].weaponGearId);
}

TEST_CASE(
    "of the gear that two phones got for one thing, one piece stays, and nobody pays for the levels of the other") {
  const Bag before(1);
  auto drawing = [&](int id, int levels) {
    Bag bag = before;
    bag.gears.push_back({.id = id, .gearId = 7, .level = 1});
    // Ties the piece to the name, so two pieces with different ids are known to come from the same
    // draw.
    NamedGains::NoteGear(bag, "free draw", id);
    for (int level = 0; level < levels; ++level) bag.Raise(id);
    return bag;
  };
  // The piece there stays with its one level for 10. Piece 2 goes, and the 30 paid for its three
  // levels must not be charged.
  CHECK(Meet(before, drawing(2, 3), drawing(3, 1)).Text() == "1 3*2 -10");
}

TEST_CASE("hundreds of pieces that both phones have scrapped are paid once") {
  constexpr int swords = 500;
  const Bag before(swords);
  Bag here = before, there = before;
  for (Bag* bag : {&here, &there})
    for (int id = 1; id <= swords; ++id) bag->Scrap(id);
  ReplayUnsent(there, here, Baselines(before).Keep(here).unsent, TakenUploads());
  // 500 pieces at 40 coins are 20'000; each counted twice would give double that.
  CHECK(there.currencies[0].amount == 40 * swords);
}

TEST_CASE("a mine that both phones have emptied fills up since the last time") {
  const DateTime now = DateTime::UtcNow();
  auto emptied = [&](int hoursAgo) {
    VnUserProfile profile;
    profile.datas["LastCollectTime1"] = TextForm<DateTime>::ToText(now - TimeSpan::FromHours(hoursAgo));
    return profile;
  };
  // Either side may have been the later one. The time of one hour ago has to stay in both orders,
  // as the older one would let the mine fill for hours that were already collected.
  for (const auto& [here, there] : {std::pair(1, 8), {8, 1}}) {
    VnUserProfile both = emptied(there);
    ReplayUnsent(both, emptied(here), Baselines(emptied(20)).Keep(emptied(here)).unsent, TakenUploads());
    CHECK(both.datas["LastCollectTime1"] == emptied(1).datas["LastCollectTime1"]);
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
    // The profile's own time points the other way on purpose: the copy with the earlier run has
    // the newer etag. If the etag decided, both passes would pick the wrong round.
    const VnUserProfile here = playing(2, isLocalLater ? 3 : 4, isLocalLater ? 3 : 0);
    VnUserProfile there = playing(4, isLocalLater ? 4 : 3, isLocalLater ? 0 : 3);
    ReplayUnsent(there, here, Baselines(VnUserProfile()).Keep(here).unsent);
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
      // Taken before the purchase, so both phones have bought the same kind of building
      // independently, here as 2 and there as 3.
      VnUserProfile there = here;
      here.buildings = {castle, bought};
      // Told but not taken: the change still has to count as unsent, with the same result as if it
      // had never been told.
      if (isSent) baselines.Tell(ProfileSyncTag::Map, here);  // and never arrived
      there.buildings = {castle, bought};
      there.buildings[1].id = 3;
      here.etag = DateTime::UtcNow(), there.etag = *here.etag + TimeSpan::FromHours(isLocalLater ? -1 : 1);
      ReplayUnsent(there, here, baselines.Keep(here).unsent);
      // The castle, the building of the later island in its place, and the one of the other
      // island, which is kept but not active.
      REQUIRE(there.buildings.size() == 3);
      CHECK(there.buildings[1].id == (isLocalLater ? 2 : 3));
      CHECK(there.buildings[1].active);
      CHECK(!there.buildings[2].active);
    }
}

TEST_CASE("what is still to be paid is noted until either device has paid it, whatever both noted meanwhile") {
  auto owing = [](const char* notes) {
    VnUserProfile profile;
    profile.datas[UnpaidClaims::key] = notes;
    return profile;
  };
  // A note that was known before and is missing on either side has been paid: "here" and "both"
  // are gone here, "there" and "both" there. "neither" is still on both, and the two raids are
  // new, so these three remain.
  const VnUserProfile before = owing(R"({"here":"","there":"","both":"","neither":"1"})");
  const VnUserProfile here = owing(R"({"there":"","neither":"1","raid here":"2"})");
  VnUserProfile there = owing(R"({"here":"","neither":"1","raid there":"3"})");
  ReplayUnsent(there, here, Baselines(before).Keep(here).unsent);
  CHECK(ParseJson(there.datas.Get(UnpaidClaims::key)) ==
        ParseJson(R"({"neither":"1","raid there":"3","raid here":"2"})"));

  there = owing("{}");  // its first one, paid already
  // The baseline is empty here, so notes missing on the other side weren't paid there; it just
  // never had them, and they are all kept.
  ReplayUnsent(there, here, Baselines(VnUserProfile()).Keep(here).unsent);
  CHECK(ParseJson(there.datas.Get(UnpaidClaims::key)) == ParseJson(here.datas.Get(UnpaidClaims::key)));
}

TEST_CASE("unsent changes take nothing from a device that came further") {
  // The time of the copies decides only about the nickname, which both have changed. The other
  // results have to be the same in both passes.
  for (bool isLocalLater : {true, false}) {
    CAPTURE(isLocalLater);
    VnUserProfile before;
    before.gears.resize(4);
    for (int id = 1; PlayerGearViewModel & gear : before.gears) gear.id = id++;
    VnUserProfile here = before, there = before;
    here.etag = DateTime::UtcNow(), there.etag = *here.etag + TimeSpan::FromHours(isLocalLater ? -1 : 1);
    // Levels take the higher value from whichever side has it, here 5, 7 and 4.
    here.rpgLevel = 1, there.rpgLevel = 5;
    here.castleLevel = 2, there.castleLevel = 7;
    here.coinTowerLevel = 4, there.coinTowerLevel = 3;
    // Each side has changed another field, so both changes stay; the untouched value of the other
    // copy doesn't count as a change.
    here.avatarId = 2, there.themeId = 3;
    here.nickName = "here", there.nickName = "there";
    // Lists are joined with the backend's entries first and duplicates left out: 3, 2 for the
    // themes and 7, 9, 8 for the packs.
    here.themeIds = {2}, there.themeIds = {3};
    here.purchaseProfile.purchasedPackIds = {7, 8}, there.purchaseProfile.purchasedPackIds = {7, 9};
    here.datas = {{"mine", "here"}, {"both", "here"}}, there.datas["both"] = "there";
    // Gear 1 was raised only here and gear 2 further there. The resize below takes 3 and 4 away
    // here, but 3 comes back because it was raised there.
    here.gears[0].level = here.gears[1].level = 2, there.gears[1].level = there.gears[2].level = 9;
    here.gears.resize(2);
    PlayerDailyReward &dayHere = here.dailyRewardProfile, &dayThere = there.dailyRewardProfile;
    dayHere.dayInit = dayThere.dayInit = 12;
    // A gift claimed on either side is claimed, also where one list is shorter: the second comes
    // from here and the third from there. The quest likewise gets its value from one side and its
    // claim from the other.
    dayHere.listGiftClaim = {false, true}, dayThere.listGiftClaim = {false, false, true};
    dayHere.listPlayerQuestItem = {{.id = 0, .currentValue = 5}},
    dayThere.listPlayerQuestItem = {{.id = 0, .hasClaim = true}};
    const int today = DateTime::UtcNow().DayOfYear();
    dayHere.dateClaimDailyReward = today, dayHere.dayClaimDailyReward = 4;
    // Days are counted within a year, so two days before day 1 is given as 365. That number is
    // larger than today's but earlier, and the claim of today, with 4, still has to win.
    dayThere.dateClaimDailyReward = today > 2 ? today - 2 : today + 364, dayThere.dayClaimDailyReward = 3;
    here.carnivalQuest.listPackBuyed = {{{}, 1, 2}}, there.carnivalQuest.listPackBuyed = {{{}, 1, 1}, {{}, 2, 1}};

    ReplayUnsent(there, here, Baselines(before).Keep(here).unsent);
    CHECK(there.rpgLevel == 5);
    CHECK(there.castleLevel == 7);
    CHECK(there.coinTowerLevel == 4);
    CHECK(there.avatarId == 2);
    CHECK(there.themeId == 3);
    CHECK(there.nickName == (isLocalLater ? "here" : "there"));
    CHECK(there.themeIds == std::vector{3, 2});
    CHECK(there.purchaseProfile.purchasedPackIds == std::vector{7, 9, 8});
    CHECK(there.datas.Get("mine") + " " + there.datas.Get("both") == "here there");
    REQUIRE(there.gears.size() == 3);  // the fourth was paid for; the other phone has raised the third
    CHECK(there.gears[0].level == 2);
    CHECK(there.gears[1].level == 9);
    CHECK(dayThere.listGiftClaim == std::vector{false, true, true});
    CHECK(dayThere.listPlayerQuestItem[0].hasClaim);
    CHECK(dayThere.listPlayerQuestItem[0].currentValue == 5);
    CHECK(dayThere.dayClaimDailyReward == 4);
    CHECK(there.carnivalQuest.listPackBuyed.size() == 2);
    // The purchase counts of pack 1 are 2 and 1, and the larger stays; they aren't added up.
    CHECK(there.carnivalQuest.listPackBuyed[0].purchaseCount == 2);
  }
}
