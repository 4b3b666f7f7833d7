/// Stones that nobody needs go along with every purchase, so that it can be counted afterwards how often each payment
/// was answered with goods, whatever else has filled and emptied the wallet.
#include "engine/data/json.h"
#include "engine/services/payment.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/data/profile/shop_records.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/economy/rewards/unpaid_draws.h"
#include "game/economy/shop/shop_data_manager.h"
#include "server/backend.h"
#include "tests/drivers/moods.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

// Each wallet purchase that AddStones has changed costs one of these, so this is also how many
// such purchases can be counted.
constexpr int stonesToSpend = 10'000;
constexpr double longestFlight = 10;  // seconds
// Goods for money bring one `ofMoney`; a wallet purchase turns one `toSpend` into one `ofWallet`.
// CheckPurchases compares the amounts, so nothing else in a script may give or take these three.
constexpr auto ofMoney = CurrencyType::AwakeningStoneWeapon, toSpend = CurrencyType::AwakeningStoneHelmet,
               ofWallet = CurrencyType::AwakeningStoneArmor;

// The testbed keeps it from `count purchases` until `purchases add up`, where LostDraws subtracts
// it.
struct GearsBefore {
  int count = 0;
};

// One stone replaces the whole price of a wallet pack and one more joins its goods, so both kinds
// together keep their sum. Packs whose first reward is a gacha stay as they are, as LostDraws
// counts those by gears. A pack priced in currency needs at least one reward, since the first is
// looked at.
void AddStones(ShopPackData& pack) {
  auto one = [](CurrencyType type) { return GameResource{ItemCategory::Currency, int(type), 1}; };
  if (pack.priceType == PackPriceType::Iap) pack.listReward.push_back(one(ofMoney));
  if (pack.priceType != PackPriceType::Currency || pack.listReward[0].itemCategory == ItemCategory::Gacha) return;
  pack.priceNormal = one(toSpend);
  pack.listReward.push_back(one(ofWallet));
}

// Rewrites the shop on its way to the game: the answer is parsed, each pack of both lists gets its
// stones, and the shop is put back among the other data. Answers to other requests, or without a
// shop, pass unchanged.
void AddStones(const Server::Request& request, Server::Reply& reply) {
  if (request.path.find("profile/all") == std::string::npos || reply.body.find("\"Shop\"") == std::string::npos) return;
  Value answer = ParseJson(reply.body);
  GetShopDataResponse shop;
  FromValue(TypeOf<GetShopDataResponse>(), &shop, answer["Data"]["Shop"]);
  for (ShopPackData& pack : shop.listPackFullSize) AddStones(pack);
  for (ShopPackGroup& group : shop.listPackGridGroups)
    for (ShopPackData& pack : group.packs) AddStones(pack);
  Value data = answer["Data"];
  data.Set("Shop", ToValue(TypeOf<GetShopDataResponse>(), &shop));
  answer.Set("Data", data);
  reply.body = WriteJson(answer);
}

int StonesOf(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }

/// Of draws whose answer was lost: the same request brings them once more, as soon as the player draws so many again.
int UnansweredDraws() {
  // The number of draws stands behind the last slash of a claim, so one that ends in "/10" adds
  // 10.
  int draws = 0;
  for (const auto& [claim, id] : Qov::UnpaidClaims::OfKind("box/"))
    draws += std::stoi(claim.substr(claim.rfind('/') + 1));
  return draws;
}

/// Each time a chest was opened at the backend the player has a gear more, or one that waits to be paid.
std::string LostDraws(Testbed& game) {
  // Gears count from the start of the counting, but openCount from the first opening ever, so no
  // chest may have been opened before. With 12 opened, 9 new gears and 1 waiting, 2 are lost,
  // which passes if at least 2 draws are unanswered. A negative result means more gears than
  // draws.
  const VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  int opened = 0;
  for (const PlayerGachaBoxViewModel& box : profile.gachaBoxes) opened += box.openCount;
  const int waiting = UnpaidDraws::Count(ChestType::Silver) + UnpaidDraws::Count(ChestType::Obsidian);
  const int got = int(profile.gears.size()) - game.Kept<GearsBefore>().count;
  const int lost = opened - got - waiting;
  if (lost >= 0 && lost <= UnansweredDraws()) return "";
  return std::to_string(opened) + " draws, but " + std::to_string(got) + " gears and " + std::to_string(waiting) +
         " that wait\n";
}

// First lets everything pending come to its end with all services working, then compares. What is
// wrong is gathered, so that one failure tells of every mismatch.
void CheckPurchases(Testbed& game, const Step&) {
  for (const char* service : {"backend", "network", "payment", "ads"}) SetMood(game, service, "works");
  game.Do("wait-hours 0.1");  // for money that is still on its way
  for (int round = 0; round < 20 && !Payment::Get().OpenOrders().empty(); ++round) game.Do("come home 600\npass 5");
  game.Do("come home 600");
  std::string wrong;
  if (const size_t open = Payment::Get().OpenOrders().size()) wrong += std::to_string(open) + " orders stay open\n";
  const auto isOver = [] { return !ShopDataManager::Instance()->IsBuying(); };  // its goods may still be flying
  if (!game.RunUntil(isOver, longestFlight)) wrong += "the last purchase never ends\n";
  if (StonesOf(ofMoney) != Payment::Get().OrdersEver())
    wrong += std::to_string(Payment::Get().OrdersEver()) + " payments, but goods " + std::to_string(StonesOf(ofMoney)) +
             " times\n";
  // After three purchases 9997 and 3 make 10000 again; if one of them brought no goods, 9997 and 2
  // make 9999.
  if (StonesOf(toSpend) + StonesOf(ofWallet) != stonesToSpend)
    wrong += "paid " + std::to_string(stonesToSpend - StonesOf(toSpend)) + " times from the wallet, but goods " +
             std::to_string(StonesOf(ofWallet)) + " times\n";
  wrong += LostDraws(game);
  if (!wrong.empty()) throw Problem("\n" + wrong);
  Log("counted: " + std::to_string(StonesOf(ofMoney)) + " purchases with money, " + std::to_string(StonesOf(ofWallet)) +
      " from the wallet");
}

}  // namespace

// The tamperer changes the answer that carries the shop, so packs which the game has already
// loaded have no stones until it loads them again.
static const StepForm countStep("count purchases", "from the next start on, for `purchases add up`",
                                [](Testbed& game, const Step&) {
                                  game.Backend().SetTamperer(
                                      [](const auto& request, auto& reply) { AddStones(request, reply); });
                                  game.Kept<GearsBefore>().count = int(Qov::QovApp::Instance().profile->gears.size());
                                  game.Do("push wallet AwakeningStoneHelmet " + std::to_string(stonesToSpend));
                                });
static const StepForm addUpStep("purchases add up", "what was paid has its goods once, and nothing else has any",
                                CheckPurchases);

}  // namespace Varnholt
