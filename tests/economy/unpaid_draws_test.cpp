/*
 * Draws from chests against a backend that numbers the gears it makes, so the numbers show whether
 * a gear is new or was kept from an earlier draw. A draw stays with the player until Grant pays it
 * out, and the next one takes the kept gears first and asks the backend for the rest. Requests
 * whose answer was lost are sent again under their old id.
 */
#include "game/economy/rewards/unpaid_draws.h"

#include "engine/assets/text_asset.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/service_container.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/gear/gear_manager.h"
#include "game/startup/data_loader.h"
#include "tests/backend/test_backend.h"

using namespace Qov;

namespace {

/// A backend that makes as many gears as it is asked for, each with a number of its own.
struct Chests : TestBackend {
  int made = 0;

  Chests() {
    app.profile = std::make_shared<VnUserProfile>();
    Node* managers = NewNode("managers");
    managers->Add<ChestDataManager>();
    managers->Add<GearManager>();
    managers->Add<CurrencyManager>();
    managers->Add<HeroCollectionManager>();
    managers->Add<ServiceContainer>();
    DataLoader::HandleConfig("gears", GetAsset<TextAsset>("gears").text);
    answer = [this](const Sent& sent) { return Answer(sent); };
  }
  // Makes one gear for each unit of the Amount asked for. The counter runs on across requests and
  // chest types, and other paths get an empty reply.
  Reply Answer(const Sent& sent) {
    if (!sent.path.ends_with("gacha/consume")) return {};
    std::string resources;
    for (int64_t left = ParseJson(sent.body)["Amount"].Integer(); left > 0; --left)
      resources += (resources.empty() ? "" : ",") +
                   (R"({"itemCategory":3,"id":11,"amount":1,"processed":true,"gear":{"GearId":11,"Rarity":2,"Id":)" +
                    std::to_string(++made) + "}}");
    return {R"({"Data":{"OpenCount":1,"Resources":[)" + resources + "]}}"};
  }
  // Gives the gear numbers as text, led by "no" if the draw failed, and keeps the rewards so that
  // a test can hand them to Grant.
  std::string Draw(int amount) {
    const ProcessRewardResult drawn = Await(UnpaidDraws::Draw(ChestType::Silver, amount));
    last = drawn.rewards;
    std::string ids = drawn.isSuccess ? "" : "no";
    for (const GameResource& one : drawn.rewards) ids += std::to_string(one.gear->id) + " ";
    return ids;
  }
  // Takes the sent requests out of the backend, so each call sees those made since the one before.
  std::vector<Sent> Requests() {
    std::vector<Sent> draws = TakeSent();
    std::erase_if(draws, [](const Sent& one) { return !one.path.ends_with("gacha/consume"); });
    return draws;
  }
  std::vector<GameResource> last;
};

}  // namespace

TEST_CASE_FIXTURE(Chests, "what was drawn and not paid for comes first next time") {
  CHECK(Draw(2) == "1 2 ");
  CHECK(Draw(2) == "1 2 ");
  CHECK(Requests().size() == 1);
  // Two of the three gears are still unpaid, so the request is for one. The draw from the other
  // chest type that follows shares none of them and gets the new gear 4.
  CHECK(Draw(3) == "1 2 3 ");
  CHECK(ParseJson(Requests().at(0).body)["Amount"].Integer() == 1);
  CHECK(Await(UnpaidDraws::Draw(ChestType::Obsidian, 1)).rewards.at(0).gear->id == 4);

  CHECK(Draw(1) == "1 ");
  // Pays for gear 1 alone. Gears 2 and 3 stay behind and lead the next draw, and the third is
  // number 5, as 4 went to the other chest.
  UnpaidDraws::Grant(ChestType::Silver, last, {});
  CHECK(app.profile->gears.size() == 1);
  CHECK(UnpaidDraws::Count(ChestType::Silver) == 2);
  CHECK(Draw(3) == "2 3 5 ");
}

TEST_CASE_FIXTURE(Chests, "a damaged draw is drawn anew") {
  // Stores a draw whose JSON breaks off. It is neither returned nor counted: two gears are made
  // anew, and two are what remains.
  UnpaidClaims::Note({{"draw/" + std::to_string(int(ChestType::Silver)) + "/1", "{\"id\":"}}).Forget();
  CHECK(Draw(2) == "1 2 ");
  CHECK(UnpaidDraws::Count(ChestType::Silver) == 2);
}

TEST_CASE_FIXTURE(Chests, "a draw whose answer was lost is the same when it is asked for again") {
  // The comma runs Answer for its effect and drops the result: the gears are made, but the player
  // hears of a server error.
  answer = [this](const Sent& sent) { return Answer(sent), Reply{"", 500}; };
  CHECK(Draw(2) == "no");
  const std::vector<Sent> lost = Requests();
  answer = [this](const Sent& sent) { return Answer(sent); };
  Draw(2);
  const std::vector<Sent> again = Requests();
  REQUIRE(again.size() == 1);
  // The same id on each attempt lets a backend recognise the draw it has already made.
  for (const Sent& one : lost) CHECK(one.id == again[0].id);
  // Two gears are kept by now, so two more are needed, and that is a new draw with an id of its
  // own.
  Draw(4);
  CHECK(Requests().at(0).id != again[0].id);
}

TEST_CASE_FIXTURE(Chests, "draws whose answer was lost come first, however many are asked for next") {
  answer = [this](const Sent& sent) { return Answer(sent), Reply{"", 500}; };
  CHECK(Draw(3) == "no");
  const std::vector<Sent> lost = Requests();
  answer = [this](const Sent& sent) { return Answer(sent); };
  // Asking for one gear still repeats the lost request for three, and all three are kept
  // afterwards.
  Draw(1);
  const std::vector<Sent> again = Requests();
  REQUIRE(again.size() == 1);
  CHECK(again[0].id == lost.at(0).id);
  CHECK(UnpaidDraws::Count(ChestType::Silver) == 3);
}
