/*
 * Takes one claim through incomplete replies, a closed offer, two payments at once and a change of
 * user, checking after the steps that mark, coins and gears moved together or not at all. Gears
 * made for a failed attempt are kept under the claim's key, so later attempts build on earlier
 * ones and the steps can't be reordered.
 */
#include "game/economy/reward_claim.h"

#include "engine/assets/text_asset.h"
#include "game/core/popups/notification_controller.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/economy/kept_rolls.h"
#include "game/gear/gear_manager.h"
#include "game/startup/data_loader.h"
#include "tests/backend/test_backend.h"

using namespace Qov;

TEST_CASE_FIXTURE(TestBackend, "a claim is paid once, or not at all") {
  app.profile = std::make_shared<VnUserProfile>();
  Node* managers = NewNode("managers");
  managers->Add<ChestDataManager>();
  managers->Add<GearManager>();
  managers->Add<CurrencyManager>();
  Copy(GetAsset<Node>("core/message_box"));
  DataLoader::HandleConfig("gears", GetAsset<TextAsset>("gears").text);
  int marked = 0;
  bool isOpen = true;
  // The last callback may still refuse the payment. While isOpen is false the && stops before
  // ++marked, so a refusal leaves the count alone.
  const RewardClaim claim{"day 1",
                          {{ItemCategory::Currency, 1, 5}, {ItemCategory::Gear, 11, 1}, {ItemCategory::Gear, 12, 1}},
                          "here",
                          "now",
                          [&] { return isOpen && ++marked; }};
  // Each payment is worth 5 coins, so both totals follow from the number of times the claim was
  // marked.
  auto expect = [&](int times, size_t gears) {
    CHECK(marked == times);
    CHECK(CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Coin) == 5 * times);
    CHECK(app.profile->gears.size() == gears);
    CHECK(!IsBeingClaimed("day 1"));
  };

  answer = [](const Sent&) { return Reply{R"({"Data": [{"Id": 70, "GearId": 11}]})"}; };
  CHECK(!Await(PayClaim(claim)));
  expect(0, 0);
  answer = [](const Sent& sent) {  // only what it still lacks
    CHECK(sent.body.find("11") == std::string::npos);
    return Reply{R"({"Data": [{"Id": 71, "GearId": 12}]})"};
  };
  // Both gears are there by now, so it is the refusing callback alone that stops this payment.
  isOpen = false;
  CHECK(!Await(PayClaim(claim)));
  expect(0, 0);

  isOpen = true;
  // The second call comes while the first is still under way and is turned down, so the claim is
  // paid once.
  auto first = PayClaim(claim), second = PayClaim(claim);
  CHECK(IsBeingClaimed("day 1"));
  CHECK(Await(std::move(first)));
  CHECK(!Await(std::move(second)));
  expect(1, 2);
  CHECK(KeptRolls::Find("day 1").empty());

  answer = [](const Sent&) { return Reply{R"({"Data": [{"Id": 72, "GearId": 11}, {"Id": 73, "GearId": 12}]})"}; };
  auto late = PayClaim(claim);
  app.id = "8";  // signs in, and has no profile yet
  CHECK(!Await(std::move(late)));
  app.id = "7";
  // The attempt cut off by the change of user has paid nothing; this one makes the second payment,
  // hence 10 coins and 4 gears.
  CHECK(Await(PayClaim(claim)));
  expect(2, 4);
}
