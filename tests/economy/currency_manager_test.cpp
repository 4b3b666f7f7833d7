/*
 * Checks the wallet without running the whole game. `Player` sets up a profile, the wallet over
 * it, and a `Purse` whose record shows what labels and quests are told. The cases change amounts
 * and then compare wallet, profile and record, among them prices that can't be paid, currencies
 * missing from the profile, and sums beyond the range of an int.
 */
#include "tests/economy/currency_manager_test.h"

#include "engine/files/preferences.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/economy/stamina_manager.h"
#include "tests/data/tables/test_campaign.h"
#include "tests/engine/data_folder.h"

using namespace Varnholt;

namespace {

struct Player {
  Player() {
    // Starts with 100 Coin and 40 Soul; the cases count from there.
    campaign.Profile().currencies = {{{}, 1, 100}, {{}, 4, 40}};
    wallet.Setup(campaign.Profile());
  }
  /// What wallet and profile agree on.
  int Held(CurrencyType type) const {
    // A currency that the profile doesn't list counts as 0, and the wallet has to say the same.
    int inProfile = 0;
    for (const PlayerCurrencyViewModel& currency : Qov::QovApp::Instance().profile->currencies)
      if (currency.currencyId == int(type)) inProfile = currency.amount;
    CHECK(wallet.GetCurrencyAmount(type) == inProfile);
    return inProfile;
  }
  // Empties the record, so that a check sees only what came since the one before.
  std::string Heard() { return std::exchange(purse.heard, ""); }

  // The order counts: members are made from top to bottom, so folder and loop exist before the
  // campaign and the nodes, and outlast the campaign.
  DataFolder folder;
  TestLoop loop;
  TestCampaign campaign{5};
  Purse& purse = *NewNode("purse")->Add<Purse>();
  CurrencyManager& wallet = *NewNode("wallet")->Add<CurrencyManager>();
};

GameResource Price(CurrencyType type, int amount) { return {ItemCategory::Currency, int(type), amount}; }

}  // namespace

TEST_CASE("what is gained and spent reaches profile, labels and quests") {
  Player player;
  CHECK(player.wallet.AddCurrency(CurrencyType::Coin, 5, "castle", "gift"));
  CHECK(player.Heard() == "show 1: 105; ");
  CHECK(player.wallet.RemoveCurrency(CurrencyType::Coin, 30, "castle", "castle_level_up"));
  CHECK(player.Heard() == "show 1: 75; spend 30; ");
  CHECK(player.wallet.AddCurrency(CurrencyType::PvpTicket, 2, "home", "gift"));
  CHECK(player.wallet.RemoveListCurrency({Price(CurrencyType::Soul, 40), Price(CurrencyType::PvpTicket, 1)}, "", ""));
  // The first entry still belongs to the gain of two tickets, as nobody listened in between. The
  // quest hears of the spent ticket before either label changes.
  CHECK(player.Heard() == "show 10: 2; spend a ticket; show 4: 0; show 10: 1; ");
  CHECK(player.Held(CurrencyType::Coin) == 75);
  CHECK(player.Held(CurrencyType::Soul) == 0);
  CHECK(player.Held(CurrencyType::PvpTicket) == 1);
  CHECK(player.campaign.app.SyncTags().Contains(Qov::ProfileSyncTag::Assets));
  // Counts only the Coin: 5 gained and 30 spent.
  CHECK(Preferences::GetText("total_coin_income_outcome") == "{\"income\":5,\"outcome\":30}");
  CHECK(!Preferences::Has("total_pvp_income_outcome"));
}

TEST_CASE("counters show what the backend has changed") {
  Player player;
  player.campaign.Profile().currencies[0].amount = 70;
  player.wallet.ReloadProfile(player.campaign.Profile());
  // Soul is still at 40, so its label isn't told again.
  CHECK(player.Heard() == "show 1: 70; ");
}

TEST_CASE("a price that can't be paid in full costs nothing") {
  Player player;
  CHECK(!player.wallet.RemoveCurrency(CurrencyType::Coin, 101, "", ""));
  // The Coin could be paid, but 50 Soul are more than 40, so the Coin must stay too.
  CHECK(!player.wallet.RemoveListCurrency({Price(CurrencyType::Coin, 100), Price(CurrencyType::Soul, 50)}, "", ""));
  // Either 60 alone would pass; together they ask for 120 of 100. Prices in one currency have to
  // be added up before they are compared.
  CHECK(!player.wallet.RemoveListCurrency({Price(CurrencyType::Coin, 60), Price(CurrencyType::Coin, 60)}, "", ""));
  CHECK(!player.wallet.RemoveCurrency(CurrencyType::Gem, 1, "", ""));
  CHECK(player.Heard() == "");
  CHECK(player.Held(CurrencyType::Coin) == 100);
  CHECK(player.Held(CurrencyType::Soul) == 40);
}

TEST_CASE("what the wallet holds of currencies that nobody has given it") {
  Player player;
  CHECK(player.wallet.HasEnoughCurrency(CurrencyType::Wood, 0));
  // Wood is missing from the profile but counts as 0, which covers a price of 0. This id isn't
  // covered even for 0 until some of it has been added.
  CHECK(!player.wallet.HasEnoughCurrency(CurrencyType(10'077), 0));
  CHECK(player.wallet.AddListCurrency({Price(CurrencyType(10'077), 3), Price(CurrencyType::LeaguePoint, 5)}, "", ""));
  CHECK(player.wallet.HasEnoughCurrency(CurrencyType(10'077), 3));
  CHECK(player.wallet.AddCurrency(CurrencyType::LeaguePoint, 5, "", ""));  // kept by the league
  // Only the 5 from the list have arrived: the later gain is accepted but leaves this amount
  // alone.
  CHECK(player.Held(CurrencyType::LeaguePoint) == 5);
}

TEST_CASE("every currency stays between nothing and the largest amount") {
  // Two of `huge` make 4'000'000'000, well beyond `most`, which is 2'147'483'647.
  constexpr int huge = 2'000'000'000, most = std::numeric_limits<int>::max();
  constexpr CurrencyType type = CurrencyType::Stamina;
  const GameResource much = Price(type, huge);
  Player player;
  CurrencyManager& wallet = player.wallet;
  auto* stamina = NewNode("stamina")->Add<StaminaManager>();
  auto* chests = NewNode("chests")->Add<ChestDataManager>();
  // Each case starts with `huge` in hand and names what must be held afterwards. In the list that
  // takes it back, the changes have to be added up before the limit applies: cutting off after the
  // first would leave 147'483'647 instead of `huge`.
  struct {
    const char* what;
    std::function<void()> happen;
    int held;
  } const cases[] = {
      {"a gain", [&] { wallet.AddCurrency(type, huge, "", ""); }, most},
      {"a list", [&] { wallet.AddListCurrency({much, much}, "", ""); }, most},
      {"a list that takes it back", [&] { wallet.AddListCurrency({much, much * -1}, "", ""); }, huge},
      {"a price below nothing", [&] { wallet.RemoveCurrency(type, -huge, "", ""); }, most},
      {"a loss", [&] { wallet.AddCurrency(type, -most, "", ""); }, 0},
      {"stamina", [&] { stamina->AddStamina(huge); }, most},
      {"rewards of one kind", [&] { chests->ProcessAndClaimRewards({much, much}, "", ""); }, most},
      {"a doubled reward", [&] { wallet.AddListCurrency({much * 2}, "", ""); }, most},
      {"a reward with a bonus", [&] { wallet.AddListCurrency({much.Multiply(1.5f)}, "", ""); }, most},
  };
  for (const auto& one : cases) {
    INFO(std::string(one.what));
    // Puts the amount back before each case, so that none depends on the one before.
    player.campaign.Profile().currencies = {{{}, int(type), huge}};
    wallet.ReloadProfile(player.campaign.Profile());
    one.happen();
    CHECK(player.Held(type) == one.held);
  }
}
