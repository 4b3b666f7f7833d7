/// What one phone of a player can't tell the other one in time.
#include <doctest/doctest.h>

#include "game/backend/qov_app.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/economy/rewards/unpaid_draws.h"
#include "game/economy/shop/shop_data_manager.h"
#include "tests/drivers/kill.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

TEST_CASE("what two phones have bought that is sold a few times a day is sold out by all of it") {
  Testbed game("--player veteran --size 54x96");
  auto special = [](size_t number) { return ShopDataManager::Instance()->shopData->listDailySpecialPack.at(number); };
  auto bought = [&](size_t number) {
    return ShopDataManager::Instance()->GetSpecialPackPurchaseCount(special(number).productId);
  };
  auto buy = [&](size_t number, const char* refills) {
    ShopDataManager::Instance()->BuyPack(special(number), nullptr, nullptr);
    game.Do("pass 3\ncome home 60\ntap Refill\npass 1\n" + std::string(refills) + "close\nmood network works");
  };
  game.Do("clock 2026-01-05 12:00\ncome home 60\npass 3\naudit\nmood network away");
  buy(0, "tap 100\npass 1\ntap 200\npass 1\n");
  game.Do("phone second too\ncome home 60");
  buy(1, "tap 100\npass 1\n");
  game.Do("phone first\ncome home 60");
  CHECK(bought(0) == 1);
  CHECK(bought(1) == 1);
  game.Do("tap Refill\npass 1\nsee Chance: 2/3\nsee 300");
}
