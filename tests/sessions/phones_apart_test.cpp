/// What one phone of a player can't tell the other one in time.
#include <doctest/doctest.h>

#include "engine/scenes/start_now.h"
#include "engine/services/payment.h"
#include "game/backend/qov_app.h"
#include "game/buildings/gold_mine/goldminer.h"
#include "game/core/time/world_time_api.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/economy/rewards/unpaid_draws.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/home/gold_panel.h"
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "server/backend.h"
#include "server/net/handlers.h"
#include "tests/drivers/kill.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

// The first phone dies with its draw still untold, so the second one offers the same free draw
// again. Taken on one day, the two draws must end as one piece of gear; taken a day apart, both
// count.
TEST_CASE("a free draw that two phones take without knowing of each other brings one piece of gear a day") {
  // Looks the profile up at each call, so that no reference to it has to outlive a restart or a
  // change of phone.
  auto gears = [] { return Qov::QovApp::Instance().profile->gears.size(); };
  for (const int days : {0, 1}) {
    CAPTURE(days);
    Testbed game("--player veteran --size 135x240");
    auto goToChests = [&] {
      game.Do("come home 60\ntap Shop\nwait Starter Pack 10\ndrag Free Resources 0 1000\npass 1");
      game.Do("if Daily Special then drag Daily Special 0 350\npass 1");
    };
    game.Do("clock 2027-03-01 12:00");
    goToChests();
    const size_t before = gears();
    // Dies at the second upload, before it goes out. Had the kill not happened, the second phone
    // could know of the draw and the rest would prove nothing, hence REQUIRE.
    REQUIRE(KillAt(game, KillMoment::BeforeUpload, 2, [&] { game.Do("tap Draw x1\npass 3"); }));
    game.Do("wait-days " + std::to_string(days) + "\nphone second too");
    goToChests();
    CHECK(gears() == before);
    game.Do("tap Draw x1\nwait Continue 10");
    CHECK(gears() == before + 1);
    game.Do("pass 2\nphone first\ncome home 60\npass 3");
    // Now the first phone tells of its own draw. With days = 0 it falls on the day on which the
    // second has drawn too, and the count stays at before + 1. With days = 1 it belongs to another
    // day and makes it before + 2.
    CHECK(gears() == before + 1 + size_t(days));
    game.Do("audit\nphone second\ncome home 60\npass 3\naudit");
    CHECK(gears() == before + 1 + size_t(days));
  }
}

TEST_CASE("a draw that lies ready on two phones is paid once") {
  auto keys = [] { return CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::HideGradeKey); };
  Testbed game("--player veteran --size 135x240");
  game.Do("clock 2027-03-01 12:00\ncome home 60");
  // Nobody awaits this draw of ten. The two seconds and the audit below give it time to get ready
  // before a phone goes offline.
  UnpaidDraws::Draw(ChestType::Obsidian, 10).Forget();
  CurrencyManager::Instance()->AddCurrency(CurrencyType::HideGradeKey, 10, "", "");
  game.Do("pass 2\naudit");
  const int before = keys();
  // Closes the game before the network works again, so that a phone can't tell of its draw until
  // it is opened the next time. Each one therefore sees just its own price, 10 keys.
  auto draw = [&] {
    game.Do("come home 60\nmood network away\ntap Shop\nwait Starter Pack 10\ndrag Free Resources 0 1000\npass 1");
    game.Do("if Daily Special then drag Daily Special 0 350\npass 1\ntap Draw x10\nwait Skip 10");
    CHECK(keys() == before - 10);
    game.Do("close\nmood network works");
  };
  draw();
  game.Do("phone second too");
  draw();
  game.Do("phone first\ncome home 60\npass 3\naudit\nphone second\ncome home 60\npass 3\naudit");
  // Two payments that both counted would show here as more gear, and in the next check as before -
  // 20 keys.
  CHECK(Qov::QovApp::Instance().profile->gears.size() == 19);
  CHECK(keys() == before - 10);
}

TEST_CASE("what two phones have bought that is sold a few times a day is sold out by all of it") {
  Testbed game("--player veteran --size 54x96");
  auto special = [](size_t number) { return ShopDataManager::Instance()->shopData->listDailySpecialPack.at(number); };
  auto bought = [&](size_t number) {
    return ShopDataManager::Instance()->GetSpecialPackPurchaseCount(special(number).productId);
  };
  // BuyPack goes past the panels of the shop, while refills are tapped by their price. Closing
  // comes before the network is back, or the first phone could still tell the second what it has
  // bought.
  auto buy = [&](size_t number, const char* refills) {
    ShopDataManager::Instance()->BuyPack(special(number), nullptr, nullptr);
    game.Do("pass 3\ncome home 60\ntap Refill\npass 1\n" + std::string(refills) + "close\nmood network works");
  };
  game.Do("clock 2026-01-05 12:00\ncome home 60\npass 3\naudit\nmood network away");
  buy(0, "tap 100\npass 1\ntap 200\npass 1\n");
  game.Do("phone second too\ncome home 60");
  buy(1, "tap 100\npass 1\n");
  game.Do("phone first\ncome home 60");
  // Each phone has bought just one of the two packs, so both counts can be 1 only if the first
  // phone has heard of the second one's purchase.
  CHECK(bought(0) == 1);
  CHECK(bought(1) == 1);
  game.Do("tap Refill\npass 1\nsee Left today: 1/3\nsee 300");
}

TEST_CASE("what every day brings comes for two days, though the player was on another phone on each") {
  constexpr int mineId = 90;
  // Hands out a reference into the profile, so that the case can also set an amount, as it does
  // with -3 below. The profile must already hold an entry for the currency.
  auto amountOf = [](CurrencyType type) -> int& {  // which may be owed
    auto& held = Qov::QovApp::Instance().profile->currencies;
    return std::ranges::find(held, int(type), &PlayerCurrencyViewModel::currencyId)->amount;
  };
  // Leaves no ticket over, so that the 5 of the next day can be told from older ones.
  auto spendTickets = [&] {
    const int tickets = amountOf(CurrencyType::PvpTicket);
    CurrencyManager::Instance()->RemoveCurrency(CurrencyType::PvpTicket, tickets, "", "");
    return tickets;
  };
  // Builds a mine for a single claim. Its panel has to be active and started before ClaimGold,
  // which can't wait for a later frame here because the mine is destroyed right after.
  auto emptyMine = [] {
    auto* mine = Copy(GetAsset<Node>("buildings/gold_mine"))->Get<Goldminer>();
    mine->Init(mineId, 5, 1, nullptr);
    Node* panel = mine->node->FindChild("GoldPanel");
    panel->SetActive(true);
    StartNow(*panel);
    panel->Get<GoldPanel>()->ClaimGold();
    DestroyNow(mine->node);
  };
  Testbed game("--player veteran --size 135x240");
  // Plays one day: 5 new tickets, an expedition, the mine. Returns the coins it brought, so that
  // the days of both phones can be added up.
  auto liveDay = [&] {
    game.Do("come home 60\npass 3");
    const int before = amountOf(CurrencyType::Coin);
    CHECK(spendTickets() == 5);
    game.Do(
        "come home 60\ntap Expedition\npass 1\ntap Claim\nwait Continue 5\npass 0.5\ntap Continue\npass 3\ntap Close");
    const int found = amountOf(CurrencyType::Coin);
    CHECK(found > before);
    emptyMine();
    CHECK(amountOf(CurrencyType::Coin) > found);
    return amountOf(CurrencyType::Coin) - before;
  };
  game.Do("clock 2027-03-01 12:00\ncome home 60\npass 3");
  spendTickets();
  // Collecting starts now for the mine that emptyMine builds, as the key ends in the same id.
  Qov::QovApp::Instance().SetString("LastCollectTime" + std::to_string(mineId),
                                    WorldTimeAPI::GetCurrentUtcDateTime().ToIso());
  game.Do("pass 3\naudit");
  int coins = amountOf(CurrencyType::Coin);
  // The first phone lives its day offline and is closed so, and the second one starts the next day
  // without knowing of it.
  game.Do("mood network away\nwait-days 1");
  coins += liveDay();
  game.Do("close\nmood network works\nwait-days 1\nphone second too");
  coins += liveDay();
  game.Do("phone first\ncome home 60\npass 3");
  // The coins at the start plus both days: neither phone's gains may get lost or be counted twice.
  CHECK(amountOf(CurrencyType::Coin) == coins);
  CHECK(amountOf(CurrencyType::PvpTicket) == 0);
  // What is owed must not eat into the new day's tickets: 5 are expected, not 5 - 3 = 2.
  amountOf(CurrencyType::PvpTicket) = -3;  // of some left over, which both have used
  game.Do("wait-days 1\ncome home 60\npass 3");
  CHECK(amountOf(CurrencyType::PvpTicket) == 5);
}

TEST_CASE("levels of the battle pass of which only the price had arrived are there on the other phone") {
  Testbed game("--player regular --size 270x480");
  game.Do("come home 60\npush gift Gem 300\ntap BattlePass\nwait Premium 10\npass 1");
  game.Do("tap UnlockLevels\nwait +10 3\npass 0.5\ntap Five\npass 3\naudit");
  const int level = BattlePassManager::instance->GetCurrentMilestoneIndex();
  REQUIRE(level >= 5);
  // Has to be asked while the game is open, since the row is deleted after Close.
  const int64_t player = SignedInPlayer();
  game.Close();
  // Without its row in battle_passes the backend is left as if the price had come through and the
  // levels hadn't, so the second phone must learn of them in another way.
  game.Backend().ActAs(player,
                       [&](Server::Call& call) { call.data.Do("DELETE FROM battle_passes WHERE player = ?", player); });
  game.Do("phone second too\ncome home 60");
  CHECK(BattlePassManager::instance->GetCurrentMilestoneIndex() == level);
}

TEST_CASE("of two passes that two phones have paid for in one season, the second is for the next one") {
  Testbed game("--player regular --size 135x240");
  auto hasPass = [] { return BattlePassManager::instance->HasBattlePassPremium(); };
  auto buyPass = [&] {
    game.Do("come home 60\npass 3");
    ShopDataManager& shop = *ShopDataManager::Instance();
    shop.BuyPack(*shop.GetPackData(ShopDataManager::premiumPass), nullptr, nullptr);
    game.Do("wait Pay 5\npass 0.4\ntap Pay\npass 3\ncome home 60");
    CHECK(hasPass());
  };
  game.Do("come home 60\npass 3\naudit\nmood backend away");
  buyPass();
  game.Do("close\nmood backend works\nphone second too");
  buyPass();
  game.Do("pass 5");
  CHECK(Payment::Get().OpenOrders().empty());
  // This season already has its pass from the second phone, so the order of the first one stays
  // open instead of being used up.
  game.Do("phone first\ncome home 60\npass 5");
  CHECK(hasPass());
  CHECK(Payment::Get().OpenOrders().size() == 1);
  // In the first turn, 42 days on, the waiting order becomes the pass of that season. In the
  // second no order is left, so there is no pass either.
  for (const bool isPaid : {true, false}) {
    game.Do("close\nwait-days 42\nopen\ncome home 60\npass 5\ncome home 60\npass 5");
    CHECK(hasPass() == isPaid);
    CHECK(Payment::Get().OpenOrders().empty());
  }
}
