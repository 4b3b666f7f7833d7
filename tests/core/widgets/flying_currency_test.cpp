/*
 * Tests the icons that fly to a currency's counter and the counter itself. TestScreen builds a
 * wallet with 1137 coins, a counter and the effect manager; the tests start a flight or post an
 * event and then read the label's text, or the amounts given to callbacks, as frames go by.
 */
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/core/widgets/counters/currency_text.h"
#include "game/data/profile/user_profile.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/currency_manager.h"
#include "tests/engine/add_with.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

/// A screen with a wallet and a counter for coins.
struct TestScreen : TestLoop {
  CurrencyEffectManager* effects = nullptr;
  CurrencyManager* wallet = nullptr;
  Label* label = nullptr;
  Rectangle* chest = nullptr;

  TestScreen() {
    Node *screen = NewNode("screen"), *icon = NewNode("icon");
    icon->Add<Rectangle>();
    icon->Add<ImageView>();
    screen->Add<SpriteDataManager>()->listCurrencySpr[0] = nullptr;
    wallet = screen->Add<CurrencyManager>();
    effects = screen->Add<CurrencyEffectManager>();
    Link(*effects, "parent", screen);
    Link(*effects, "animatedCurrencyPrefab", icon);

    Node* counter = NewNode("counter", screen);
    counter->Add<Rectangle>();
    // Switched off while it is put together, so that CurrencyText has its type and label by the
    // time it becomes active.
    counter->SetActive(false);
    label = counter->Add<Label>();
    auto* text = counter->Add<CurrencyText>();
    text->type = CurrencyType::Coin;
    text->text = label;
    counter->SetActive(true);
    chest = NewNode("chest", screen)->Add<Rectangle>();

    VnUserProfile profile;
    profile.currencies.push_back({{}, int(CurrencyType::Coin), 1137});
    wallet->Setup(profile);
    Frame(2);
  }
  /// What the counter shows until nothing flies any more.
  std::vector<std::string> Watch() {
    // Repeats are left out, so the result is the order of the texts and not their timing.
    std::vector<std::string> seen{label->Text()};
    for (int frame = 0; frame < 100; ++frame, Frame())
      if (seen.back() != label->Text()) seen.push_back(label->Text());
    return seen;
  }
};

}  // namespace

TEST_CASE("what was won flies to its counter, which counts up and settles on the wallet") {
  TestScreen screen;
  CHECK(screen.label->Text() == "1.1k");
  int completed = 0;
  // The wallet holds the 137 coins already, so the counter first steps back to 1137 - 137 = 1000
  // and then counts up again.
  screen.effects->ShowEff({{ItemCategory::Currency, int(CurrencyType::Star), 3},
                           {ItemCategory::Gear, 5, 1},
                           {ItemCategory::Currency, int(CurrencyType::Coin), 137}},
                          screen.chest, {screen.label, [&] { ++completed; }});
  screen.Frame();
  auto seen = screen.Watch();
  CHECK(seen.front() == "1000");
  // The texts fit ten icons of 13 coins: nine bring 9 * 13 = 117, and the tenth brings the
  // remaining 20 instead of stopping at 1130.
  CHECK(std::find(seen.begin(), seen.end(), "1117") != seen.end());
  CHECK(std::find(seen.begin(), seen.end(), "1130") == seen.end());  // the last icon brings the rest
  CHECK(seen.back() == "1.1k");
  // Three rewards were shown, but the end is reported once.
  CHECK(completed == 1);
}

TEST_CASE("a counter listens to its own currency only") {
  TestScreen screen;
  EventDispatcher::PostEvent(EventID::UpdateCurrencyText, nullptr, CurrencyTextMsg{CurrencyType::Gem, 5});
  CHECK(screen.label->Text() == "1.1k");
  // The text comes from the message's amount; the wallet still has 1137.
  EventDispatcher::PostEvent(EventID::UpdateCurrencyText, nullptr, CurrencyTextMsg{CurrencyType::Coin, 12345});
  CHECK(screen.label->Text() == "12.3k");
}

TEST_CASE("icons are used again, and those too many go after a while") {
  TestScreen screen;
  std::vector<int> running;
  bool isDone = false;
  screen.effects->AddCurrencyEff(Vec3(0), Vec3(100), 0, 25, nullptr, 30, 50, nullptr,
                                 {screen.label, [&] { isDone = true; }},
                                 {screen.label, [&](int amount) { running.push_back(amount); }});
  screen.Pass(2);
  CHECK(isDone);
  CHECK(running.size() == 25);
  // The callback gets the sum so far, not what the single icon brings.
  CHECK(running.back() == 25);
  // All the icons that have landed wait to be used again; after ten more seconds ten of them are
  // kept.
  CHECK(screen.effects->Icons().IdleCount() == 25);
  screen.Pass(10.5f);
  CHECK(screen.effects->Icons().IdleCount() == 10);
}
