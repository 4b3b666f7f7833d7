/*
 * Follows each channel's button out of the game and back, and checks that 100 gems arrive when
 * focus returns, the first time only.
 */
#include "engine/app/platform.h"
#include "engine/loop/loop.h"
#include "game/economy/currency_manager.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

TEST_CASE("whoever comes back from following the game is paid, once for each channel") {
  DataFolder device;
  AtHome home(2);
  std::string opened;
  Device::SetBrowser([&](const std::string& address) { opened = address; });
  auto gems = [] { return CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Gem); };
  auto leave = [] { TellFocus(false), TellFocus(true); };
  auto pays = [](const char* button) { return FindNode(button)->Child(0)->IsActive(); };
  Press("Settings");
  home.Pass(0.5f);
  leave();
  CHECK(gems() == 0);
  int visits = 0;
  for (const char* button : {"Discord", "Followers", "TikTok"}) {
    CAPTURE(button);
    opened = "";
    CHECK(pays(button));
    for (int visit = 0; visit < 2; ++visit) {
      Press(button);
      CHECK(opened.starts_with("https://"));
      TellFocus(false);
      // For the second channel visits is 1: 100 gems while away on the first visit, 200 once back,
      // and still 200 throughout the second visit.
      CHECK(gems() == 100 * (visits + visit));
      for (int i = 0; i < 2; ++i) leave();
      CHECK(gems() == 100 * (visits + 1));
    }
    ++visits;
    home.Pass(3);
    CHECK(!pays(button));
  }
  Press("Exit");
  home.Pass(0.5f);
  Press("Settings");
  CHECK(!pays("Discord"));
  // The callback holds a reference to the local opened, so it must go before this case ends.
  Device::SetBrowser(nullptr);
}
