/*
 * Drives the battle pass from trophies to paid rewards against a scripted backend. The fixture
 * builds the managers, loads a season and answers requests from its own fields, so a test changes
 * season, progress or the failure flags and then has the manager load again. Coins held are the
 * measure of what was paid, as each level pays a different sum. The later tests cover merging with
 * the backend, the change of seasons, bought levels, the reward list and the progress bar.
 */
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "engine/assets/text_asset.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/label.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/files/cache_helper.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/world_time_api.h"
#include "game/data/service_container.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/progression/battle_pass/battle_pass_progress_ui.h"
#include "tests/backend/test_backend.h"

using namespace Qov;

namespace {

GameResource Coins(int amount) { return {ItemCategory::Currency, int(CurrencyType::Coin), amount}; }

/// Season 2 with levels at 0, 100, 250 and 300 trophies. Each pays its number in coins, and ten times that for premium.
struct Pass : TestBackend {
  Pass() {
    app.profile = std::make_shared<VnUserProfile>();
    Node* managers = NewNode("managers");
    // The node stays off until all managers are on it and the localization has its text, so none
    // of them runs half set up.
    managers->SetActive(false);
    managers->Add<LocalizationManager>()->localizedTextData = &GetAsset<TextAsset>("localization");
    managers->Add<ChestDataManager>();
    managers->Add<CurrencyManager>();
    managers->Add<ServiceContainer>();
    managers->Add<ShopDataManager>();
    managers->Add<BattlePassManager>();
    managers->SetActive(true);
    // The answers have to be in place before anything asks the backend.
    answer = [this](const Sent& sent) { return Answer(sent); };
    season = SeasonOf(2, {0, 100, 250, 300});
    Manager().LoadData(season, std::nullopt);
  }

  // Levels count from 1 and follow the order of the thresholds. With {0, 100, 250, 300}, level 3
  // needs 250 trophies, pays 3 coins free and 30 for premium, and is priced at 150 gems. The
  // season ends a day from now.
  static BattlePassSeasonDto SeasonOf(int id, std::vector<int> thresholds) {
    BattlePassSeasonDto season{.id = id, .name = "Lanterns", .endedAt = DateTime::UtcNow() + TimeSpan::FromDays(1)};
    for (int level = 1; int threshold : thresholds) {
      season.milestones.push_back({.milestone = level,
                                   .requiredTrophy = threshold,
                                   .freemiumReward = Coins(level),
                                   .premiumReward = Coins(10 * level),
                                   .price = GameResource{ItemCategory::Currency, int(CurrencyType::Gem), 50 * level}});
      ++level;
    }
    return season;
  }

  // isAway fails every request, while hearsNothing fails only what is posted, so that the season
  // can still be read when progress can't be delivered. Without progress the backend answers null,
  // as for a player it doesn't know.
  Reply Answer(const Sent& sent) const {
    const auto with = [](const std::string& data) { return Reply{R"({"Data": )" + data + "}"}; };
    if (isAway) return {"", 400};
    if (hearsNothing && sent.method == "POST") return {"", 500};
    if (sent.path.ends_with("battle-passes/active")) return with(ToJson(season));
    if (sent.path.ends_with("battle-passes/active/self")) return with(progress ? ToJson(*progress) : "null");
    return {};
  }
  void ComeHome() {
    // The cache goes first, so that the load sees what the fixture answers now and not an earlier
    // reply.
    CacheHelper::Clear();
    Await(Manager().GetDataAsync());
  }

  static BattlePassManager& Manager() { return *BattlePassManager::instance; }
  static int Held() { return CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Coin); }
  // True when the claim returned a reward; a refused claim comes back empty.
  bool Claim(int level, bool isFree) { return Await(Manager().ClaimReward(level, isFree)).has_value(); }

  BattlePassSeasonDto season;
  std::optional<BattlePassParticipantDto> progress;  // what the backend has
  bool isAway = false, hearsNothing = false;
};

}  // namespace

TEST_CASE_FIXTURE(Pass, "each reward that is reached pays once") {
  // 100 trophies reach level 2 exactly, as the thresholds are 0 and 100. Level 3 needs 250 and is
  // refused below, and so is the premium side before it is bought.
  EventDispatcher::PostEvent(EventID::AddQuestPoint, nullptr, 100);
  CHECK(Manager().GetTrophy() == 100);
  CHECK(BattlePassManager::IsAnyUnclaimedRewards());
  CHECK(Claim(1, true));
  CHECK(!Claim(1, true));
  CHECK(!Claim(3, true));
  CHECK(!Claim(2, false));
  CHECK(Held() == 1);

  // Both claims are started before either is awaited, and exactly one may succeed. The coins go
  // from 1 to 3, not to 5.
  auto first = Manager().ClaimReward(2, true), second = Manager().ClaimReward(2, true);
  CHECK(Await(std::move(first)).has_value() != Await(std::move(second)).has_value());
  CHECK(Held() == 3);
  CHECK(!BattlePassManager::IsAnyUnclaimedRewards());

  Manager().OnPackGranted(ShopDataManager::premiumPass);
  CHECK(BattlePassManager::IsAnyUnclaimedRewards());
  CHECK(Claim(2, false));
  // The premium side of level 2 pays 20 on top of the 3 coins.
  CHECK(Held() == 23);
}

TEST_CASE_FIXTURE(Pass, "at home this device and the backend add up, season by season") {
  Manager().AddTrophy(120, false);
  Claim(1, true);
  ComeHome();  // nobody has heard of this player yet
  CHECK(Manager().GetTrophy() == 120);

  // The backend has fewer trophies but a claim this device lacks. The higher count stays, 120 and
  // not 220, while the claims of both sides are united: level 1 from here, level 2 from there.
  progress = BattlePassParticipantDto{.seasonId = 2, .trophy = 100, .milestones = {{{}, 2, true, false}}};
  ComeHome();
  CHECK(Manager().GetTrophy() == 120);
  CHECK(!Manager().CanClaim(1, true));
  CHECK(!Manager().CanClaim(2, true));

  isAway = true;
  // A failed load must leave the progress as it was.
  ComeHome();
  CHECK(Manager().GetTrophy() == 120);

  isAway = false;
  // The stored progress is still for season 2, and neither its trophies nor its claims may carry
  // over: level 1 can be claimed afresh.
  season = SeasonOf(3, {0, 50});  // and the backend still tells of the last one
  ComeHome();
  CHECK(Manager().GetTrophy() == 0);
  CHECK(Manager().GetNumMilestone() == 2);
  CHECK(Manager().GetCurrentMilestoneIndex() == 0);
  CHECK(Manager().CanClaim(1, true));

  // With no season there is a default name and an empty end time, and nothing to claim.
  Manager().LoadData(std::nullopt, std::nullopt);
  CHECK(Manager().GetSeasonName() == "Battle pass");
  CHECK(Manager().GetEndTime() == DateTime());
  CHECK(!BattlePassManager::IsAnyUnclaimedRewards());
}

TEST_CASE_FIXTURE(Pass,
                  "a reward that another phone was paid isn't to be had again, though its progress never arrived") {
  Manager().AddTrophy(120, false);
  // The gain is named after season 2, level 1, free side. The name alone must block the claim,
  // since the backend reports no progress; level 2 has no such entry and pays.
  app.profile->gains.push_back({.name = BattlePassParticipantDto::NameOf(2, 1, true)});
  ComeHome();
  CHECK(!Claim(1, true));
  CHECK(Claim(2, true));
  CHECK(Held() == 2);
}

TEST_CASE_FIXTURE(Pass, "the next season follows by the game's clock, wherever the player is") {
  Manager().AddTrophy(120, false);
  season = SeasonOf(3, {0, 50});
  season.endedAt = season.endedAt + TimeSpan::FromDays(42);
  // Two days ahead is past the end of season 2, which has one day left, but well before season 3
  // ends.
  WorldTimeAPI::SetCurrentUtc(DateTime::UtcNow() + TimeSpan::FromDays(2));  // the device's has another day to go
  CHECK(!Manager().IsPremiumOnSale());
  // The test never calls for a load itself; season 3 must be in place once the pending requests
  // are done.
  FinishRequests();
  CHECK(Manager().GetSeasonId() == 3);
  CHECK(Manager().GetTrophy() == 0);
  CHECK(Manager().IsPremiumOnSale());
}

TEST_CASE_FIXTURE(Pass, "a season that has ended pays nothing here, and is handed in before the next one begins") {
  Manager().AddTrophy(120, false);
  CHECK(Claim(1, true));
  season = SeasonOf(3, {0, 50});
  season.endedAt = season.endedAt + TimeSpan::FromDays(42);
  WorldTimeAPI::SetCurrentUtc(DateTime::UtcNow() + TimeSpan::FromDays(2));
  // 120 trophies are enough for level 2, so only the end of the season can refuse it.
  CHECK(!Claim(2, true));
  CHECK(!BattlePassManager::IsAnyUnclaimedRewards());
  // Empties the record of sent requests and keeps the bodies of posted progress. Calling it
  // without using the result discards what came before.
  auto handedIn = [this] {
    std::vector<std::string> bodies;
    for (const Sent& sent : TakeSent())
      if (sent.method == "POST" && sent.path.ends_with("battle-passes/active/self")) bodies.push_back(sent.body);
    return bodies;
  };
  handedIn();
  hearsNothing = true;
  ComeHome();
  // The final progress couldn't be delivered, so season 2 stays, although season 3 is already on
  // offer. Moving on here would lose the claim and the trophies.
  CHECK(Manager().GetSeasonId() == 2);
  handedIn();
  hearsNothing = false;
  ComeHome();
  CHECK(Manager().GetSeasonId() == 3);
  const BattlePassParticipantDto expected{.seasonId = 2, .trophy = 120, .milestones = {{{}, 1, true, false}}};
  // Exactly one delivery, with season 2's own trophies and claim, precedes the change.
  CHECK(handedIn() == std::vector{ToJson(expected)});
}

TEST_CASE_FIXTURE(Pass, "levels can be skipped up to the last, and no trophy is ever lost") {
  Manager().AddTrophy(110, false);
  CHECK(Manager().GetUnlockMilestoneResource(5).amount == 500);
  // From 110 trophies, one level up means the threshold of level 3, which is 250.
  Manager().UnlockMilestone(1);
  CHECK(Manager().GetTrophy() == 250);
  CHECK(Manager().AreLevelsOnSale());
  // Only one level is left, so asking for five stops at 300.
  Manager().UnlockMilestone(5);
  CHECK(Manager().GetTrophy() == 300);
  CHECK(!Manager().AreLevelsOnSale());
  Manager().AddTrophy(40, false);
  // Granting all levels must not pull 340 trophies down to the last threshold of 300.
  Manager().OnPackGranted(ShopDataManager::allPassLevels);
  CHECK(Manager().GetTrophy() == 340);
}

TEST_CASE_FIXTURE(Pass, "the premium pass lists each kind of reward once, and every gear") {
  const GameResource arthur{ItemCategory::Character, 1, 1}, sword{ItemCategory::Gear, 1, 1};
  // The coins of 100 and 50 merge into 150 at the place of the first; the two equal gears stay
  // separate entries.
  const std::vector<GameResource> rewards = {Coins(100), arthur, Coins(50), sword, sword};
  season = SeasonOf(2, {0, 1, 2, 3, 4});
  for (size_t i = 0; i < rewards.size(); ++i) season.milestones[i].premiumReward = rewards[i];
  Manager().LoadData(season, std::nullopt);
  std::string found;
  for (const GameResource& one : Manager().GetListPremiumRewards()) found += one.ToString() + "; ";
  CHECK(found == "Currency - 1: 150; Character - 1: 1; Gear - 1: 1; Gear - 1: 1; ");
}

TEST_CASE_FIXTURE(Pass, "the bar leads to the next level") {
  Node* screen = NewNode("screen");
  screen->Add<Canvas>();
  Node* header = Copy(GetAsset<Node>("progression/battle_pass/pass_header"), screen);
  struct Case {
    std::vector<int> thresholds;
    int trophy;
    const char *level, *text;
    float part;
  };
  // The number is the level being worked towards, and the text counts from the threshold before
  // it: 175 of {0, 100, 250} is 75 of 150, half the bar. Beyond the last threshold the bar stays
  // full. The text is empty below the first of several levels, with a single threshold of 0, and
  // with no levels.
  const Case cases[] = {
      {{0, 100, 250}, 0, "2", "0/100", 0},
      {{0, 100, 250}, 175, "3", "75/150", 0.5f},
      {{0, 100, 250}, 250, "3", "150/150", 1},
      {{0, 100, 250}, 900, "3", "150/150", 1},
      {{20, 40}, 10, "1", "", 0},
      {{0}, 0, "1", "", 1},
      {{20}, 20, "1", "20/20", 1},
      {{}, 0, "1", "", 0},
  };
  for (const Case& one : cases) {
    CAPTURE(one.thresholds.size());
    CAPTURE(one.trophy);
    // SetProgress is given only the trophies, so the thresholds must be loaded first.
    Manager().LoadData(SeasonOf(2, one.thresholds), std::nullopt);
    header->Get<BattlePassProgressUI>()->SetProgress(one.trophy);
    CHECK(header->FindChild("Disc/Number")->Get<Label>()->Text() == one.level);
    CHECK(header->FindChild("Way/Label")->Get<Label>()->Text() == one.text);
    CHECK(header->FindChild("Way")->Get<Bar>()->Value() == doctest::Approx(one.part));
  }
}
