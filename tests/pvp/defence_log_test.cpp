/*
 * Checks the age text of a raid, and the collection of souls against a backend played by Haunted.
 * Its answer to a GET lists the soul even after it was claimed, and other requests succeed or fail
 * by wasFreedElsewhere; so it is left to SoulCollectionManager to pay once and to keep the soul
 * away.
 */
#include "game/economy/currency_manager.h"
#include "game/pvp/defence/item_ui_defense_battle_log.h"
#include "game/pvp/defence/soul_collection_manager.h"
#include "tests/backend/test_backend.h"
#include "tests/core/texts/text_table.h"

using namespace Varnholt;

TEST_CASE("how long ago a raid was is told in its two largest units") {
  DataFolder folder;
  TestLoop loop;
  UseTextTable();
  const DateTime now(2026, 3, 4, 5, 6, 7);
  // 205 s is 3 min 25 s. In 7209 s the minutes are 0 and are left out, and the 9 s don't move up
  // in their place; 86459 s likewise stays at one day. A raid in the future, -1, has no age.
  const std::pair<double, const char*> cases[] = {
      {0, "0s"},        {45, "45s"},   {180, "3m"},        {205, "3m25s"},  {7500, "2h5m"},
      {7200 + 9, "2h"}, {86400, "1d"}, {86400 + 59, "1d"}, {97200, "1d3h"}, {-1, "--:--"},
  };
  for (const auto& [seconds, text] : cases)
    CHECK(ItemUIDefenseBattleLog::GetDiffTime(now - TimeSpan::FromSeconds(seconds), now) == text);
  LocalizationManager::instance->LoadDictionary("Russian");
  CHECK(ItemUIDefenseBattleLog::GetDiffTime(now - TimeSpan::FromSeconds(97200), now) == "1д3ч");
}

namespace {

/// A player on whose island one soul waits, worth 5.
struct Haunted : Qov::TestBackend {
  Haunted() {
    app.profile = std::make_shared<VnUserProfile>();
    answer = [this](const Qov::Sent& sent) {
      if (sent.method != "GET") return Qov::Reply{.status = wasFreedElsewhere ? 400 : 200};
      return Qov::Reply{R"({"Data": )" + ToJson(std::vector{soul}) + "}"};
    };
    wallet = NewNode("wallet")->Add<CurrencyManager>();
    souls = NewNode("souls")->Add<SoulCollectionManager>();
    Await(souls->LoadSoul());
    REQUIRE(souls->dataCache.size() == 1);
  }
  int Paid() const { return wallet->GetCurrencyAmount(CurrencyType::Soul); }

  const Qov::DefenderCollectedHeroSoulViewModel soul{{}, Guid::New(), 12, 5};
  bool wasFreedElsewhere = false;
  Ref<CurrencyManager> wallet;
  Ref<SoulCollectionManager> souls;
};

}  // namespace

TEST_CASE_FIXTURE(Haunted, "a soul is paid once, whatever is claimed meanwhile, and an older list keeps it away") {
  // Both claims and the list are started before the first is awaited, so the second claim and the
  // list overlap the claim that pays.
  auto claim = souls->ClaimSoul(soul.Id()), again = souls->ClaimSoul(soul.Id());
  auto older = souls->LoadSoul();
  CHECK(Await(std::move(claim)));
  CHECK(!Await(std::move(again)));
  Await(std::move(older));
  CHECK(souls->dataCache.empty());
  CHECK(Paid() == 5);
}

TEST_CASE_FIXTURE(Haunted, "a soul that another phone has set free is paid only there") {
  wasFreedElsewhere = true;
  CHECK(!Await(souls->ClaimSoul(soul.Id())));
  // Acts out a restart: the refused claim must not be left behind for the next manager to pay.
  DestroyNow(souls->node);
  NewNode("the next start")->Add<SoulCollectionManager>();
  FinishRequests();
  CHECK(Paid() == 0);
}
