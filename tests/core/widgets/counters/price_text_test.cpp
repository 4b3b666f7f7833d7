/*
 * Tests that a price label has the colour for payable or for too dear, and keeps up with the
 * wallet.
 */
#include "game/core/widgets/counters/price_text.h"

#include "engine/ui/label.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/currency_manager.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

TEST_CASE("a price tells whether it can be paid, also when the wallet changes and after it was out of sight") {
  DataFolder device;
  AtHome home(0);
  Label& price = *NewNode("Price")->Add<Label>();
  auto isPayable = [&] {
    const Color shown = price.GetColor();
    // Exactly one of the two colours must match, so a label that was never coloured fails here.
    CHECK((shown == SpriteDataManager::PriceColor(true)) != (shown == SpriteDataManager::PriceColor(false)));
    return shown == SpriteDataManager::PriceColor(true);
  };
  auto gain = [](int gems) { CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, gems, "", ""); };
  const int held = CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Gem);
  PriceText::Follow(price, CurrencyType::Gem, held + 10);
  CHECK(!isPayable());
  gain(10);
  CHECK(isPayable());
  PriceText::Follow(price, CurrencyType::Gem, held + 20);
  CHECK(!isPayable());
  price.node->SetActive(false);
  // The label is inactive while the gems arrive, so its colour has to be brought up to date when
  // it is shown again.
  gain(10);
  price.node->SetActive(true);
  CHECK(isPayable());
}
