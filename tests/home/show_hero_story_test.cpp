/*
 * Shows hero stories and claims their gems, checking the label texts, the Claim button and the
 * balance. The same Claim button is used across several calls of Show.
 */
#include "game/home/show_hero_story.h"
#include "engine/ui/label.h"
#include "game/economy/currency_manager.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

TEST_CASE("reading about a hero pays once, and nothing for one who is not there") {
  DataFolder device;
  AtHome home(2);
  Qov::RemoteConfigSDK::Instance()->remoteConfigData.storyClaimedGem = 250;
  auto gems = [] { return CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Gem); };
  ShowHeroStory& story = *ShowHeroStory::InstanceSafe();
  auto textOf = [](const char* name) { return Inside("HeroStory", name).GetInChildren<Label>(true)->Text(); };
  auto pays = [] { return Inside("HeroStory", "Claim").IsActive(); };

  story.Show(1);
  home.Pass(0.3f);
  CHECK(textOf("Title") == "Arthur");
  CHECK(textOf("Gift") == "x250");
  CHECK(textOf("Claim") == "Claim");
  Button& claim = *Inside("HeroStory", "Claim").Get<Button>();
  for (int tap = 0; tap < 2; ++tap) claim.Click();
  CHECK(gems() == 250);
  CHECK(!pays());
  story.Show(1);
  CHECK(!pays());

  bool& isClaimed = Qov::QovApp::Instance().profile->heroes.at(0).storyClaimed;
  isClaimed = false;
  story.Show(1);
  // The flag changes after the button was shown, so the click itself has to look at it again;
  // otherwise the gems would come twice.
  isClaimed = true;  // on another device
  claim.Click();
  CHECK(gems() == 250);
  CHECK(!pays());

  story.Show(2);  // not owned
  CHECK(pays());
  // The button is on offer for this hero too, and the click is what refuses: the balance stays at
  // 250.
  claim.Click();
  CHECK(gems() == 250);

  story.Show(77);
  CHECK(textOf("ShortNote") == "No description available");
  CHECK(textOf("Story") == "No description available");
}
