#include "game/economy/currency_manager.h"
#include "game/pvp/defence/item_ui_defense_battle_log.h"
#include "game/pvp/defence/soul_collection_manager.h"
#include "tests/backend/test_backend.h"

using namespace Varnholt;

TEST_CASE("how long ago a raid was is told in its two largest units") {
  const DateTime now(2026, 3, 4, 5, 6, 7);
  const std::pair<double, const char*> cases[] = {
      {0, "0s"},        {45, "45s"},   {180, "3m"},        {205, "3m25s"},  {7500, "2h5m"},
      {7200 + 9, "2h"}, {86400, "1d"}, {86400 + 59, "1d"}, {97200, "1d3h"}, {-1, "--:--"},
  };
  for (const auto& [seconds, text] : cases)
    CHECK(ItemUIDefenseBattleLog::GetDiffTime(now - TimeSpan::FromSeconds(seconds), now) == text);
}

TEST_CASE("a soul is paid once, however often it is claimed meanwhile, and an older list doesn't bring it back") {
  Qov::TestBackend backend;
  backend.app.profile = std::make_shared<VnUserProfile>();
  const Qov::DefenderCollectedHeroSoulViewModel soul{{}, Guid::New(), 12, 5};
  backend.answer = [list = ToJson(std::vector{soul})](const Qov::Sent& sent) {
    return sent.method == "GET" ? Qov::Reply{R"({"Data": )" + list + "}"} : Qov::Reply();
  };
  const CurrencyManager& wallet = *NewNode("wallet")->Add<CurrencyManager>();
  SoulCollectionManager& souls = *NewNode("souls")->Add<SoulCollectionManager>();
  backend.Await(souls.LoadSoul());
  REQUIRE(souls.dataCache.size() == 1);

  auto claim = souls.ClaimSoul(soul.Id()), again = souls.ClaimSoul(soul.Id());
  auto older = souls.LoadSoul();
  CHECK(backend.Await(std::move(claim)));
  CHECK(!backend.Await(std::move(again)));
  backend.Await(std::move(older));
  CHECK(souls.dataCache.empty());
  CHECK(wallet.GetCurrencyAmount(CurrencyType::Soul) == 5);
}
