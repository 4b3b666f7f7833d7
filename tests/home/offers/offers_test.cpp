/*
 * Checks which offers the home screen opens, which buttons it shows for them and which heroes it
 * advertises, along with the ring buffer. What is due depends on the chapter, the purchases in the
 * profile and the counters and dates in the preferences, so the cases set these directly and then
 * enter the screen. Several tables are sequences whose rows build on what the rows before them
 * left behind.
 */
#include "engine/files/preferences.h"
#include "engine/ui/hits.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/helpers/circular_buffer.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/reward_manager.h"
#include "game/economy/rewards/unlock_hero_panel.h"
#include "game/economy/shop/item_ui_shop.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/home/home_ui.h"
#include "game/home/offers/character_pack_controller.h"
#include "game/home/offers/home_popup_showing_manager.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

constexpr const char* offerScenes[] = {SceneName::StarterPack, SceneName::LimitOfferPack, SceneName::EventPack,
                                       SceneName::CharacterPack, SceneName::RatingPopup};

// Joins the names of the open scenes. Comparing the result with one name therefore also proves
// that no second offer is open, and an empty text means none.
std::string OpenOffers() {
  std::string open;
  for (const char* scene : offerScenes)
    if (AddressableSceneManager::IsSceneLoaded(scene)) open += scene;
  return open;
}

bool IsShown(const char* name) {
  Node* node = FindNode(name);
  return node && node->IsActive();
}

/// What is offered each day may come once more.
void ForgetOffers() {
  PlayerPrefsData::SetIsShowStater(false);
  PlayerPrefsData::SetCountShowStater(0);
  CharacterPackController::Instance()->SetCharacterPackShowingCount(0);
}

int Today() { return DateTime::Now().DayOfYear(); }

// Writes the purchase straight into the profile without buying anything. The product has to be in
// the shop's table, since the pack found is read at once.
void MarkBought(const char* product) {
  const ShopPackData* pack = ShopDataManager::Instance()->GetPackData(product);
  Qov::QovApp::Instance().profile->purchaseProfile.purchasedPackIds.push_back(pack->id);
}

}  // namespace

TEST_CASE("a ring keeps the newest items, and tells their slots") {
  CircularBuffer<int> ring(3);
  // The fourth item takes the slot of the first, so the slots hold 4, 2, 3. That is why 4 is found
  // at 0 and 2 at 1, while 1 is gone. Pop still starts with the oldest, 2.
  for (int item : {1, 2, 3, 4}) ring.Push(item);
  CHECK(ring.Count() == 3);
  CHECK(ring.GetLast() == 4);
  CHECK(ring.LastIndexOf(4) == 0);
  CHECK(ring.LastIndexOf(2) == 1);
  CHECK(ring.LastIndexOf(1) == -1);
  for (int item : {2, 3, 4}) CHECK(ring.Pop() == item);
  CHECK_THROWS_WITH(ring.Pop(), "Buffer is empty.");
  CHECK_THROWS_WITH(ring.GetLast(), "Buffer is empty.");
  CHECK_THROWS_WITH(CircularBuffer<int>(0), "Capacity must be greater than zero.");
}

TEST_CASE("heroes take turns on the home screen, those whom the player has first") {
  DataFolder device;
  AtHome home(7);
  Qov::RemoteConfigSDK::Instance()->remoteConfigData.dataShowCharacterPack =
      R"({"dataShowPack": [{"packId": "qv.varnholt.icepack", "characterId": 10},
                           {"packId": "qv.varnholt.sandpack", "characterId": 11},
                           {"packId": "qv.varnholt.gunpack", "characterId": 12}]})";
  HeroCollectionManager::Instance()->AddHero({{ItemCategory::Character, 10}, {ItemCategory::Character, 11}});
  // Hero 11 drops out with this purchase. Of the two left, 10 is owned and 12 is not, so 10 has
  // the first turn.
  MarkBought("qv.varnholt.sandpack");
  CharacterPackController& packs = *CharacterPackController::Instance();
  // Saved turns may be missing, unreadable or readable with values that don't fit together. Each
  // time the turns must begin anew with hero 10.
  for (const char* kept : {"", "{broken", R"({"buffer": [], "capacity": 10, "tail": 3})"}) {
    CAPTURE(kept);
    for (const char* key : {"CharacterPackShowing_CircularBuffer", "CharacterPackShowing_HashSet"})
      Preferences::SetText(key, kept);
    for (int hero : {10, 12, 10, 12}) CHECK(packs.FindCharacterPackToShow()->characterId == hero);
  }
  // With a single pack left it is returned every time, and the saved history has to stay as it is.
  MarkBought("qv.varnholt.icepack");  // the last one needs no turns
  const std::string history = Preferences::GetText("CharacterPackShowing_CircularBuffer");
  for (int i = 0; i < 2; ++i) CHECK(packs.GetCharacterPackToShow()->packId == "qv.varnholt.gunpack");
  CHECK(Preferences::GetText("CharacterPackShowing_CircularBuffer") == history);

  packs.SetCharacterPackShowingCount(2);
  // The day passed in is the one the profile already has, so the count of 2 must stay. The event
  // for a new day is what sets it back to 0.
  packs.SetupCharacterPack(Qov::QovApp::Instance().profile->dayOpenApp);
  CHECK(packs.CharacterPackShowingCount() == 2);
  EventDispatcher::PostEvent(EventID::NewDay);
  CHECK(packs.CharacterPackShowingCount() == 0);

  // The error is announced before the broken text is read, since reporting it is part of the
  // expected behaviour.
  ExpectError("can't be read");
  Qov::RemoteConfigSDK::Instance()->remoteConfigData.dataShowCharacterPack = "{broken";
  CHECK(!packs.AnyCharacterPackToShow());
  CHECK(!packs.GetCharacterPackToShow());
  CHECK(!packs.GetRandomCharacterPackToShow());
}

TEST_CASE("nobody is sold a hero who waits in the log for nothing") {
  DataFolder device;
  AtHome home(8);
  Preferences::SetText("LastCharacterPack", "qv.varnholt.icepack");
  home.Enter();
  CHECK(!IsShown("IceBear"));
  CHECK(IsShown("BladeDancer"));
  auto isSold = [](const std::string& product) {
    return std::ranges::any_of(FindAll<ItemUIShop>(),
                               [&](const ItemUIShop* tile) { return tile->PackID() == "qv.varnholt." + product; });
  };
  // The search goes through the tiles of the shop, so the shop has to be opened first.
  HomeUI::Instance()->ClickShop();
  home.Pass(0.5f);
  CHECK(!isSold("icebear_unlock"));
  CHECK(isSold("bladedancer_unlock"));
}

TEST_CASE("the home screen offers what is due, the most urgent first") {
  DataFolder device;
  AtHome home(7);
  // The rows share one home and its saved data, so their order matters. The starter pack comes at
  // the first and third visit and is used up for the day, which is why the fourth gets the
  // character pack although the flag was cleared again.
  struct {
    const char* what;
    std::function<void()> prepare;
    std::string scene;
  } visits[] = {
      {"whoever lacks the starter pack", [] {}, SceneName::StarterPack},
      {"it was shown", [] {}, SceneName::CharacterPack},
      {"it comes back after a battle", [] { PlayerPrefsData::SetIsShowStater(false); }, SceneName::StarterPack},
      {"twice a day", [] { PlayerPrefsData::SetIsShowStater(false); }, SceneName::CharacterPack},
      {"that is enough for one day", [] {}, ""},
      {"a new day", [] { PlayerPrefsData::SetTimeShowStater(Today() - 1); }, SceneName::StarterPack},
      {"a lost battle", [] { PlayerPrefsData::SetIsLoseBattle(true); }, SceneName::LimitOfferPack},
      {"another one that day", [] { PlayerPrefsData::SetIsLoseBattle(true); }, ""},
      {"a rating is asked for", [] { PlayerPrefsData::SetShowRatingPopup(true); }, SceneName::RatingPopup},
      {"and given",
       [] {
         // Asks for the rating just as the row before does, but now the player has already said
         // yes.
         PlayerPrefsData::SetShowRatingPopup(true);
         PlayerPrefsData::SetClickYesRatingPopup(true);
       },
       ""},
      {"a feature waits to be presented",
       [] {
         // Day 0 is no day of the year, so the limited pack no longer counts as shown today. If
         // nothing opens now, it is because of the feature that chapter 8 brings.
         PlayerPrefsData::SetTimeShowLimitPack(0);
         Qov::QovApp::Instance().profile->UpdateTouchedRpg(8, 0);
       },
       ""},
  };
  ForgetOffers();
  for (const auto& visit : visits) {
    CAPTURE(visit.what);
    visit.prepare();
    home.Enter(3);
    CHECK(OpenOffers() == visit.scene);
  }
}

TEST_CASE("one thing opens at a time, and never over what the player has opened") {
  DataFolder device;
  AtHome home(7);
  ForgetOffers();
  HeroCollectionManager::Instance()->AddHero({{ItemCategory::Character, 2}});
  RewardManager::Instance()->StoreUnlockHero(2);
  // The stay is short, so that the settings are open before the new hero can be shown.
  home.Enter(0.3f);
  Press("Settings");
  auto ask = [&] {
    // Asks four times with a pause after each, so that a popup which opens with a delay would be
    // caught as well.
    for (int i = 0; i < 4; ++i, home.Pass(1)) HomePopupShowingManager::instance->CheckAndShowHomePopup();
  };
  ask();
  CHECK(!Find<UnlockHeroPanel>());
  Press("Exit");
  home.Pass(2);
  CHECK(Find<UnlockHeroPanel>());
  ask();
  CHECK(OpenOffers() == "");
  Press("Welcome");
  home.Pass(2);
  CHECK(OpenOffers() == SceneName::StarterPack);
  ask();
  CHECK(OpenOffers() == SceneName::StarterPack);
  // Closes with a double tap. The second press must not swallow the offer that comes next.
  for (int i = 0; i < 2; ++i) Press("Close");
  home.Pass(2);
  CHECK(OpenOffers() == SceneName::CharacterPack);
  CHECK(!IsShown("Block"));
}

TEST_CASE("buttons lead to the offers that can still be bought") {
  DataFolder device;
  // The chest leads to the event pack unless a row says otherwise. Once that is bought it falls
  // back on the limited pack, and with the others gone too on the shop itself, written as an empty
  // scene.
  struct {
    int chapter;
    std::vector<const char*> bought;
    std::vector<const char*> shown, hidden;
    std::string_view chestLeadsTo = SceneName::EventPack;
  } players[] = {
      {5, {}, {}, {"StarterPack", "OneTimePack", "EventPack", "CharacterPack"}},
      {7, {}, {"StarterPack", "EventPack", "CharacterPack"}, {"OneTimePack"}},
      {7, {"starterpack"}, {"OneTimePack"}, {"StarterPack"}},
      {7, {"harbourfestival"}, {"StarterPack"}, {"EventPack"}, SceneName::LimitOfferPack},
      {7, {"starterpack", "onetimeoffer", "harbourfestival"}, {}, {"StarterPack", "OneTimePack", "EventPack"}, ""},
      {7, {"icepack", "sandpack", "gunpack", "teslapack"}, {"StarterPack"}, {"CharacterPack"}},
  };
  for (const auto& player : players) {
    CAPTURE(player.chapter);
    AtHome home(player.chapter);
    // The rows use the same device, so purchases of the row before have to be removed.
    Qov::QovApp::Instance().profile->purchaseProfile.purchasedPackIds.clear();
    for (const char* pack : player.bought) MarkBought(("qv.varnholt." + std::string(pack)).c_str());
    home.Enter(0.1f);
    for (const char* name : player.shown) CHECK_MESSAGE(IsShown(name), name);
    for (const char* name : player.hidden) CHECK_MESSAGE(!IsShown(name), name);
    if (IsShown("CharacterPack")) {
      // The caption may cover what is under it. Whatever is in front at this point has to belong
      // to the button, or a tap on the name would miss it.
      const Vec2 below(AreaOf(Inside("CharacterPack", "Caption")).WorldPoint({0.5f, 0.1f}));  // in a name's last line
      const Graphic* met = FrontAt(below);
      // The second pair of parentheses makes the condition one value, as CHECK can't take an &&
      // apart.
      CHECK((met && met->node->IsChildOf(*FindNode("CharacterPack"))));
    }
    Press("OfferChest");
    home.Pass(0.5f);
    CHECK(OpenOffers() == player.chestLeadsTo);
    CHECK(IsShown("ShopPanel") == player.chestLeadsTo.empty());
  }
}
