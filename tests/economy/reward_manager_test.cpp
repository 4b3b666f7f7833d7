/*
 * Drives the reward panels through a running loop and checks that callers waiting for the end of a
 * list are told, whether the panel is closed, skipped or can't be loaded. Three of the tests share
 * a fixture with the real managers, which counts endings and taps buttons by name; the last one
 * builds a bare manager to make loading fail. Lists and heroes queue up inside the manager, so
 * what a closing does depends on what was asked for before it.
 */
#include "game/economy/reward_manager.h"

#include "engine/ui/controls/control.h"
#include "game/core/popups/loading_fx.h"
#include "game/economy/reward_claim.h"
#include "game/economy/rewards/show_reward_panel.h"
#include "game/economy/rewards/unlock_hero_panel.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

struct Presentation {
  TestLoop loop;
  Node* managers = Copy(GetAsset<Node>("core/managers"));
  int timesEnded = 0;

  Presentation() { loop.Frame(); }
  static Button* FindButton(std::string_view name) {
    for (Button* one : FindAll<Button>())
      if (one->node->name == name) return one;
    return nullptr;
  }
  Callback<> Counted() {
    return {managers, [this] { ++timesEnded; }};
  }
  template <class Panel>
  bool Appears() {
    return loop.Within(5, [] { return Find<Panel>(); });
  }
  /// Waits until it can be tapped, and taps it twice.
  void Close(const char* button) {
    // The button is looked up again before each tap, since the first may have removed it. The
    // second tap shows that an impatient player doesn't end a list twice or close the next one
    // unseen.
    REQUIRE(loop.Within(10, [&] { return FindButton(button); }));
    for (int taps = 0; taps < 2; ++taps)
      if (Button* shown = FindButton(button)) shown->Click();
  }
};

const std::vector<GameResource> coins = {{.id = 1, .amount = 100}};

}  // namespace

TEST_CASE("whoever waits for the end of a list hears of it once") {
  Presentation show;
  RewardManager& manager = *RewardManager::Instance();
  // Empty lists end at once, within the call: both callbacks have run before a single frame
  // passes, and no loading sign is left on.
  manager.ShowListReward({}, false, show.Counted());
  manager.ShowSummaryGearReward({}, show.Counted());
  CHECK(show.timesEnded == 2);
  CHECK(!LoadingFX::Instance()->IsLoading());

  // Two requests before the panel exists lead to a single panel, and closing it raises the count
  // by one, from 2 to 3.
  for (int early = 0; early < 2; ++early) manager.ShowListReward(coins, false, show.Counted());
  CHECK(LoadingFX::Instance()->IsLoading());
  REQUIRE(show.Appears<ShowRewardPanel>());
  show.loop.Pass(0.5f);
  CHECK(!LoadingFX::Instance()->IsLoading());
  CHECK(FindAll<ShowRewardPanel>(true).size() == 1);
  show.Close("Collect");
  manager.ShowListReward(coins, false, show.Counted());  // while the one before still shrinks
  CHECK(show.timesEnded == 3);
  show.loop.Pass(0.3f);
  CHECK(Find<ShowRewardPanel>());
  show.Close("Collect");
  show.loop.Pass(0.3f);
  CHECK(show.timesEnded == 4);
  CHECK(!Find<ShowRewardPanel>());

  const std::vector<GameResource> many(20, coins[0]);
  // The end of this list starts another from inside its own callback. The 20 rewards asked for
  // afterwards bring no callback, so the fifth ending can only come from the list started in
  // there.
  manager.ShowListReward(coins, false, {show.managers, [&] { manager.ShowListReward(coins, false, show.Counted()); }});
  show.Close("Collect");
  manager.ShowListReward(many);  // what follows the list before takes its place
  show.Close("Collect");
  show.loop.Pass(0.3f);
  CHECK(show.timesEnded == 5);

  manager.ShowListReward(coins);
  // Opening another scene takes an open panel away with it.
  show.loop.Open("elsewhere", [](Node&) {});
  CHECK(!Find<ShowRewardPanel>());
}

TEST_CASE("what was claimed waits for the list before, and shows only while its place is there") {
  Presentation show;
  // Refs are held here because one of the two places is destroyed while a list still waits for it.
  const Ref<Rectangle> here = NewNode("here")->Add<Rectangle>(), gone = NewNode("gone")->Add<Rectangle>();
  std::vector<std::string> ended;
  auto end = [&](const char* list) { return Callback<>(show.managers, [&ended, list] { ended.push_back(list); }); };
  RewardManager::Instance()->ShowListReward(coins, false, end("bought"), true);
  ShowClaimed(coins, here, end("claimed"));
  ShowClaimed(coins, gone, end("claimed elsewhere"));
  ShowClaimed(coins, here, end("claimed next"));
  Destroy(gone->node);
  // The first closing ends "bought", the second ends "claimed" and with it "claimed elsewhere",
  // whose place is gone: that list is passed over without a panel, yet its callback still runs in
  // its turn. This is why the count jumps from 1 to 3.
  for (size_t lists : {1, 3, 4}) {
    show.Close("Collect");
    show.loop.Pass(0.5f);
    CHECK(ended.size() == lists);
  }
  CHECK(ended == std::vector<std::string>{"bought", "claimed", "claimed elsewhere", "claimed next"});
  CHECK(!Find<ShowRewardPanel>());
}

TEST_CASE("heroes are shown one by one, also those without a model") {
  Presentation show;
  RewardManager& manager = *RewardManager::Instance();
  for (int heroId : {99, 2, 99}) manager.StoreUnlockHero(heroId);
  ExpectError("hero 99 has no pictures");
  ExpectError("Could not find character with id: 2");  // the tables of heroes aren't there
  ExpectError("Could not find character with id: 3");
  manager.ShowUnlockHero(show.Counted());
  REQUIRE(show.Appears<UnlockHeroPanel>());
  manager.StoreUnlockHero(3);
  manager.ShowUnlockHero(show.Counted());  // waits for the one on the screen
  // Four ids have been stored, 99 twice among them, and three closings empty the queue. Both
  // callbacks have run after the second closing, and the third adds no more.
  for (int ended : {1, 2, 2}) {
    show.Close("Welcome");
    CHECK(show.timesEnded == ended);
  }
  CHECK(!manager.CheckUnlockHero());
  CHECK(!Find<UnlockHeroPanel>());
}

TEST_CASE("a panel that can't be had leaves nobody waiting") {
  TestLoop loop;
  Node* node = NewNode("Rewards");
  // This manager stands alone on its node, without the rest of the managers, so its panels fail to
  // load. Both callbacks must run all the same, and the stored hero must not stay in the queue.
  RewardManager& manager = *node->Add<RewardManager>();
  int timesEnded = 0;
  for (const char* error : {"there is no Node", "Failed to load asset from", "while rewards were shown"})
    ExpectError(error);
  manager.ShowListReward(coins, false, {node, [&] { ++timesEnded; }});
  manager.StoreUnlockHero(2);
  manager.ShowUnlockHero({node, [&] { ++timesEnded; }});
  loop.Pass(1);
  CHECK(timesEnded == 2);
  CHECK(!manager.CheckUnlockHero());
}
