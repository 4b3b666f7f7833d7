/*
 * Opens the bag and the info window on a running home screen and reads them by node name. The
 * wallet is changed through CurrencyManager, and short passes of time let the panels open or close
 * before their nodes are looked up.
 */
#include "game/home/bag/bag_ui.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/economy/currency_manager.h"
#include "game/economy/item_reward_battle.h"
#include "game/home/bag/show_currency_info.h"
#include "game/home/home_ui.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

std::string TextOf(const char* name) { return Inside("CurrencyInfo", name).Get<Label>()->Text(); }
// Works only while the bag is open: once it is closed there is no such node.
size_t Tiles() { return FindNode("Materials")->Children().size(); }

void Add(CurrencyType type, int amount) { CurrencyManager::Instance()->AddCurrency(type, amount, "", ""); }

}  // namespace

TEST_CASE("the bag shows what the wallet holds whenever it opens, and tells what it is good for") {
  DataFolder device;
  AtHome home(2);
  CurrencyManager::Instance()->RemoveCurrency(CurrencyType::PvpTicket, 5, "", "");  // those of the day
  Add(CurrencyType::Coin, 120);
  Add(CurrencyType::Stamina, 5);
  Add(CurrencyType::RandomShard, 4);
  Add(CurrencyType::ShardArthur, 3);
  // The first opening shows coins and Arthur's shards; stamina and random shards get no tile. The
  // shards are removed while the bag is open, so the second opening has to count again and finds
  // one tile.
  for (size_t tiles : {2, 1}) {
    HomeUI::Instance()->ShowBagPanel();
    home.Pass(0.3f);
    CHECK(Tiles() == tiles);
    CurrencyManager::Instance()->RemoveCurrency(CurrencyType::ShardArthur, 3, "", "");
    BagUI::instance->Close();
    home.Pass(0.3f);
    CHECK(!FindNode("Materials"));
  }
  HomeUI::Instance()->ShowBagPanel();
  home.Pass(0.3f);
  FindNode("Materials")->GetInChildren<Button>()->Click();
  home.Pass(0.3f);
  CHECK(TextOf("Title") == "Coins");
  CHECK(TextOf("Kind") == "Currency");
  CHECK(TextOf("About") == "They pay for nearly everything.");
  CHECK(!Inside("CurrencyInfo", "Amount").IsActive());
}

TEST_CASE("a thing of the wallet has a name, a text and a picture; an unknown one only its number") {
  DataFolder device;
  AtHome home(2);
  // Goes through the names known to reflection, so a currency added to the enum is checked without
  // a change here.
  for (const auto& [name, id] : TypeOf<CurrencyType>().names) {
    CAPTURE(name);
    ShowCurrencyInfo::instance->Show(CurrencyType(int(id)), true);
    CHECK(!TextOf("Title").starts_with("CURRENCY_"));
    CHECK(TextOf("About").size() > 10);
    CHECK(Inside("CurrencyInfo", "Icon").Get<ImageView>()->GetSprite());
  }
  // No currency has this value, so the number itself serves as title, while text and picture stay
  // empty.
  ShowCurrencyInfo::instance->Show(CurrencyType(10020), true);
  CHECK(TextOf("Title") == "10020");
  CHECK(TextOf("About") == "");
  CHECK(!Inside("CurrencyInfo", "Icon").Get<ImageView>()->GetSprite());
}
