/*
 * Buys packs for gems and through the payment service and checks that price and goods move
 * together, whatever happens in between. A purchase runs from BuyPack to a callback of the tile,
 * which grants the pack and shows it; if that callback can't run, the shop delivers the goods by
 * itself. Orders stay open at the payment service until their goods have been settled, so several
 * tests look at OpenOrders as well as at the wallet. The last test leaves the home out and checks
 * by a set clock which daily pack is on sale.
 */
#include "game/economy/shop/shop_data_manager.h"

#include "game/core/ads/ads_manager.h"
#include "game/core/time/world_time_api.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/tables/chapter_pay.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/home/home_ui.h"
#include "game/home/offers/home_popup_showing_manager.h"
#include "tests/home/at_home.h"

using namespace Varnholt;
using Qov::QovApp;

namespace {

ShopDataManager& Shop() { return *ShopDataManager::Instance(); }
int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }
// Reads the amount from the pack as the shop lists it at that moment, so the result for coins can
// differ after the player's level has changed.
int HeldBy(const std::string& product) { return Shop().GetPackData("qv.varnholt." + product)->listReward[0].amount; }
// Two things must be over: the purchase itself, and the node that blocks input while it runs.
bool IsScreenFree() { return !Shop().IsBuying() && !FindNode("Block"); }

/// Before a shop whose tiles hand over what they sell, as long as they are there.
struct Customer : DataFolder, AtHome {
  Customer() : AtHome(20) {
    Destroy(HomePopupShowingManager::instance);
    Pass(1);
  }

  // Both callbacks are bound to the tile, so neither runs once the tile is destroyed. Handing over
  // means granting first and showing afterwards, so the goods are in the wallet before a panel has
  // to be closed.
  void Buy(const std::string& product) {
    auto handOver = [this](const ShopPackData& pack) {
      ++sold;
      Shop().GrantPack(pack, pack.name);
      Shop().ShowBoughtPack(pack, {}, nullptr, nullptr);
    };
    Shop().BuyPack(*Shop().GetPackData("qv.varnholt." + product), {tile, handOver}, {tile, [this] { ++refused; }});
  }
  // The wait at the end gives the panel time to close, so that what follows finds the screen as
  // the player would.
  void Collect() {
    REQUIRE(Within(6, [] { return FindNode("Collect"); }));
    Press("Collect");
    Pass(3);
  }

  Node* tile = NewNode("tile");
  int sold = 0, refused = 0;
};

}  // namespace

TEST_CASE_FIXTURE(Customer, "the price is taken and the goods are given, or neither") {
  // Adding the difference sets the gems to exactly 59, one short of the price of 60, whatever the
  // player started with.
  CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, 59 - Held(CurrencyType::Gem), "", "");
  const int coins = Held(CurrencyType::Coin);
  Buy("5kcoin");
  CHECK(refused == 1);
  CHECK(IsScreenFree());
  CHECK(Held(CurrencyType::Gem) == 59);

  CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, 61, "", "");
  Buy("5kcoin");
  // With 59 + 61 = 120 gems a second purchase could be paid for. That 60 are left shows that the
  // call was ignored and not merely too expensive.
  Buy("5kcoin");  // a second finger
  CHECK(sold == 1);
  CHECK(Held(CurrencyType::Gem) == 60);
  CHECK(Held(CurrencyType::Coin) == coins + HeldBy("5kcoin"));
  CHECK(Shop().IsPurchased("qv.varnholt.5kcoin"));
  CHECK(!IsScreenFree());
  Collect();
  CHECK(IsScreenFree());
}

TEST_CASE_FIXTURE(Customer, "coins are worth as many battles in every chapter, and gems are gems") {
  const int coins = HeldBy("5kcoin"), gems = HeldBy("litegem");
  // Asks what a battle worth 1000 coins pays in a chapter; the quotient of two chapters is the
  // factor by which the coins of a pack should have grown.
  auto battle = [](int chapter) {
    return double(ChapterPay::Get().Grown({.id = int(CurrencyType::Coin), .amount = 1000}, chapter).amount);
  };
  QovApp::Instance().profile->rpgLevel = 25;
  Enter();
  // The cast to double keeps the division from being cut to a whole number. The amounts are whole,
  // so the two factors need to agree only roughly.
  CHECK(HeldBy("5kcoin") / double(coins) == doctest::Approx(battle(25) / battle(20)).epsilon(0.05));
  CHECK(HeldBy("litegem") == gems);
}

TEST_CASE_FIXTURE(Customer, "whatever becomes of a payment, its goods come once or never") {
  // isSold means that the tile's callback hands over the goods. isDeliveredLater means that the
  // tile is refused first and the goods come afterwards without it. Without a button nothing is
  // tapped in the store.
  struct Case {
    const char* what;
    std::function<void(Payment&)> mood;
    const char* button;
    bool isSold, isDeliveredLater;
  };
  const Case cases[] = {
      {"paid", [](Payment&) {}, "Pay", true, false},
      {"cancelled", [](Payment&) {}, "Cancel", false, false},
      {"refused", [](Payment& store) { store.mood = ServiceMood::Refuses; }, "Pay", false, false},
      {"no connection", [](Payment& store) { store.mood = ServiceMood::Offline; }, nullptr, false, false},
      {"paid, unheard", [](Payment& store) { store.secondsUntilPaid = 0; }, "Pay", false, true},
  };
  for (const Case& one : cases) {
    INFO(std::string(one.what));
    const int gems = Held(CurrencyType::Gem);
    sold = refused = 0;
    // The payment service is shared by all cases, so what the one before has set must be undone
    // before the next mood is applied.
    Payment::Get().mood = ServiceMood::Works;
    Payment::Get().secondsUntilPaid.reset();
    one.mood(Payment::Get());
    Buy("litegem");
    Pass(0.5f);
    if (one.button) Press(one.button);
    Pass(0.5f);
    CHECK(sold == one.isSold);
    // Exactly one of the two callbacks answers each purchase, so refused has to be the opposite of
    // sold.
    CHECK(refused == !one.isSold);
    CHECK(Held(CurrencyType::Gem) == gems + 100 * one.isSold);
    // Not each outcome brings up this box, so it is tapped only where it is found.
    if (Node* box = FindNode("Yes")) box->Get<Button>()->Click();
    if (one.isSold || one.isDeliveredLater) Collect();
    Pass(2);
    // For the payment that went unheard the gems are still unchanged in the check further up and
    // 100 higher here; for a cancelled one both checks see the old amount.
    CHECK(Held(CurrencyType::Gem) == gems + 100 * (one.isSold || one.isDeliveredLater));
    CHECK(IsScreenFree());
    CHECK(Payment::Get().OpenOrders().empty());
  }
}

TEST_CASE_FIXTURE(Customer, "what was paid reaches the player when the tile is gone") {
  const int gems = Held(CurrencyType::Gem);
  Buy("starterpack");
  Pass(0.5f);
  // The order is already open when the tile goes. Since its callback can't run any more, sold
  // stays 0, and the 300 gems and the date of purchase must come from the shop itself.
  Destroy(tile);
  Press("Pay");
  Collect();
  CHECK(sold == 0);
  CHECK(Held(CurrencyType::Gem) == gems + 300);
  CHECK(QovApp::Instance().profile->purchaseProfile.purchaseStarterPackAt);
  CHECK(Shop().IsSoldOut(*Shop().GetPackData("qv.varnholt.starterpack")));
}

TEST_CASE_FIXTURE(Customer, "what was paid but lies on this phone only comes again after a sign-out") {
  // The order is expected to hold shards of hero 1, which depends on that hero being unlocked
  // already.
  REQUIRE(HeroCollectionManager::Instance()->IsUnlockedHero(1));
  QovApp& app = QovApp::Instance();
  app.baselines = Qov::Baselines(*app.profile);  // nothing that changes from here on arrives
  Buy("starterpack");
  Pass(0.5f);
  Press("Pay");
  Collect();
  Shop().OnUserForgotten();
  REQUIRE(Payment::Get().OpenOrders().size() == 1);
  // An open order carries its pack as JSON, including the rewards that were settled for it, so a
  // later delivery can give the same ones again.
  const auto left = FromJson<ShopPackData>(Payment::Get().OpenOrders()[0].goods).claimedReward;
  CHECK(std::ranges::count(left, 10001, &GameResource::id) == 1);  // shards of a hero who is there
}

TEST_CASE_FIXTURE(Customer, "what waits for the next season holds nobody up") {
  const ShopPackData pass{.productId = ShopDataManager::premiumPass};
  // Goes to the payment service directly, past BuyPack, so the shop comes across a paid order it
  // didn't start. The order stays open, but it must not keep the screen blocked.
  Payment::Get().Buy(pass.productId, QovApp::Instance().id, ToJson(pass));
  Pass(0.5f);
  Press("Pay");
  Pass(2);
  CHECK(Payment::Get().OpenOrders().size() == 1);
  CHECK(IsScreenFree());
}

TEST_CASE_FIXTURE(Customer, "an unpaid roll waits for the next attempt") {
  // Reads the stored roll after the order is placed and before it is answered, so the text shows
  // what the player would get for this attempt. Cancelling keeps the roll for the next order, and
  // paying clears it.
  auto shardsOfOrder = [&](const char* answer) {
    Buy("starterpack");
    Pass(0.5f);
    const std::string kept = QovApp::Instance().GetString("unpaid_rolls");
    Press(answer);
    Pass(0.5f);
    return kept;
  };
  const std::string first = shardsOfOrder("Cancel");
  CHECK(first.find("10001") != std::string::npos);  // a shard of Arthur's, no random one
  CHECK(shardsOfOrder("Pay") == first);
  CHECK(QovApp::Instance().GetString("unpaid_rolls") == "{}");
}

TEST_CASE("daily specials take turns, and nonsense sells nothing") {
  TestLoop loop;
  DataFolder folder;
  QovApp& app = QovApp::Instance();
  app.profile = std::make_shared<VnUserProfile>();
  app.isLoggedIn = true;
  Node* managers = NewNode("managers");
  managers->Add<ChestDataManager>();
  ShopDataManager& shop = *managers->Add<ShopDataManager>();
  // Three packs share a period of 24 hours, so each is on sale for 8. On January 5 at 10:00, 34
  // hours after the start, turn 4 is running, and 4 modulo 3 gives pack 1; turn 5 begins after 40
  // hours, at 16:00.
  ShopPackGroup group{.groupKey = "daily_special_packs"};
  group.periodStartDay = DateTime(2027, 1, 4);
  group.periodDuration = TimeSpan::FromHours(24);
  for (int turn = 0; turn < 3; ++turn) {
    group.packs.push_back({.name = "Pack " + std::to_string(turn), .productId = std::to_string(turn)});
    group.packs.back().periodDays = {turn};
  }
  auto on = [&](const DateTime& time) {
    // The times are meant as local ones and are turned into UTC for the clock. The shop is loaded
    // anew after each change, since the choice of the pack is made from the loaded data.
    WorldTimeAPI::SetCurrentUtc(time.As(DateTime::Kind::Local).ToUtc());
    shop.LoadData({.listPackGridGroups = {group}});
    std::string sold;
    for (const ShopPackData& pack : shop.shopData->listDailySpecialPack) sold += pack.productId;
    return sold;
  };
  CHECK(on(DateTime(2027, 1, 5, 10)) == "1");
  CHECK(shop.shopData->nextRefreshDailySpecialTime == DateTime(2027, 1, 5, 16));
  shop.GrantPack(*shop.GetPackData("1"), "");
  CHECK(shop.GetSpecialPackPurchaseCount("1") == 1);
  // Loading again within the same turn keeps the count of purchases; one minute later the next
  // turn begins and it starts from 0.
  CHECK(on(DateTime(2027, 1, 5, 15, 59)) == "1");
  CHECK(shop.GetSpecialPackPurchaseCount("1") == 1);
  CHECK(on(DateTime(2027, 1, 5, 16)) == "2");
  CHECK(shop.GetSpecialPackPurchaseCount("1") == 0);
  CHECK(on(DateTime(2027, 1, 6)) == "0");

  // Before the first day of the period no pack is on sale, and the same goes for packs without
  // days and a group without a duration. A count that can't be parsed is read as 0.
  CHECK(on(DateTime(2027, 1, 3)) == "");
  app.profile->datas["daily_special_pack"] = "[nonsense";
  CHECK(shop.GetSpecialPackPurchaseCount("1") == 0);
  for (ShopPackData& pack : group.packs) pack.periodDays.clear();
  CHECK(on(DateTime(2027, 1, 6)) == "");
  group.periodDuration.reset();
  CHECK(on(DateTime(2027, 1, 6)) == "");
}
