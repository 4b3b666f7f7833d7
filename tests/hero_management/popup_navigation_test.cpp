/*
 * Opens the popup for missing currencies and checks which ways to earn them it offers at different
 * stages of progress. Ways() turns the cards into one string, so a single comparison covers their
 * order, their names and whether they are locked. The other two cases follow a way out of the bag
 * and a visit to the shop from a hero's details.
 */
#include "game/hero_management/popup_navigation.h"

#include "engine/ui/label.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/hero_management/details/hero_detail_ui.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/hero_management/navigation_card_ui.h"
#include "game/hero_management/required_currency_ui.h"
#include "game/home/bag/bag_ui.h"
#include "game/home/home_ui.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

/// What each way that shows says, in their order.
std::string Ways() {
  std::string all;
  for (const auto* card : Find<PopupNavigation>()->node->GetAllInChildren<NavigationCardUI>()) {
    const std::string& words = card->node->FindChild("Way/Words")->Get<Label>()->Text();
    // A locked way carries its words after the name, an open one the name alone: "Store Unlock at
    // Chap. 7|" against "Store|".
    all += card->node->name + (card->Get<Button>()->IsInteractable() ? "" : " " + words) + "|";
  }
  return all;
}

}  // namespace

TEST_CASE("whoever lacks something is shown where it is earned, or when that opens") {
  DataFolder device;
  const int coin = 1, gem = 2, soul = 4;
  // A chapter of 6 already opens the Store that is announced for Chap. 7 at chapter 5. A way that
  // serves several of the missing currencies comes once, and an empty string means that no way is
  // offered.
  struct {
    int chapter;
    std::vector<int> missing;
    std::string ways;
  } cases[] = {
      {5, {coin}, "Store Unlock at Chap. 7|Event Unlock at Chap. 11|Expedition Unlock at Chap. 7|"},
      {5, {30004}, "Store Unlock at Chap. 7|Expedition Unlock at Chap. 7|ScrapGear|"},
      {10, {soul}, "Store|Event|Expedition|"},
      {6, {10001, 10013}, "Store|"},
      {0, {10009}, ""},
      {12, {gem, 30001, coin}, "Store|Event|Expedition|ScrapGear|"},
      {12, {gem}, ""},
  };
  for (const auto& one : cases) {
    CAPTURE(one.ways);
    AtHome home(one.chapter);
    std::vector<CurrencyUsageData> list;
    for (int type : one.missing) list.push_back({3, 10, CurrencyType(type)});
    HeroManagementUI::InstanceSafe()->ShowPopupNavigation(list);  // its tab is closed
    home.Pass(0.5f);
    CHECK(Ways() == one.ways);
    CHECK(FindAll<RequiredCurrencyUI>().size() == one.missing.size());
    Find<PopupNavigation>()->node->FindChild("Safe/Window/Body/Close")->Get<Button>()->Click();
    home.Pass(0.5f);
    CHECK(!Find<PopupNavigation>());
    HeroManagementUI::instance->ShowPopupNavigation({{7, 8, CurrencyType::Coin}});
    home.Pass(0.1f);
    CHECK(FindNode("Missing"));
    // One row shows that those of the first opening are gone; the case with three missing
    // currencies would otherwise leave four.
    REQUIRE(FindAll<RequiredCurrencyUI>().size() == 1);
    CHECK(Find<RequiredCurrencyUI>()->node->FindChild("Amount/Label")->Get<Label>()->Text() == "7/8");
  }
}

TEST_CASE("who looks for more from the bag leaves it on the way") {
  DataFolder device;
  AtHome home(12);
  for (const char* way : {"Store", "Event", "Expedition"}) {
    CAPTURE(way);
    HomeUI::Instance()->ShowBagPanel();
    HeroManagementUI::InstanceSafe()->ShowPopupNavigation({{0, 10, CurrencyType::Coin}});
    home.Pass(0.5f);
    Press(way);
    home.Pass(0.5f);
    CHECK(!Find<BagUI>());
  }
}

TEST_CASE("a shop that isn't open yet takes nobody out of a hero's details") {
  DataFolder device;
  for (const bool isOpen : {false, true}) {
    AtHome home(isOpen ? 12 : 2);
    Press("Heroes");
    home.Pass(0.5f);
    HeroManagementUI::instance->OnClickedDetailButton(1);
    HeroManagementUI::instance->GoToShop(ShopTargetShow::Resource);
    // No time passes after GoToShop(), so the details have to close, or the notification to
    // appear, within the call itself.
    CHECK(HeroDetailUI::Instance()->IsShown() == !isOpen);
    CHECK(NotificationController::instance->IsShowing() == !isOpen);
  }
}
