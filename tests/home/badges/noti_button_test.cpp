/*
 * Checks when the red dots for shop, heroes and relics are lit, and what the gauge of the
 * adventure log reads. The dot tests change the wallet, the clock or saved data and then ask Shows
 * about one type. Changes to saved data, settings or heroes are followed by a LoadNotify event,
 * while the wallet and the clock have to be noticed without one. The DataFolder is declared before
 * the game in each test, so it is destroyed after it.
 */
#include "game/home/badges/noti_button.h"

#include "engine/ui/controls/bar.h"
#include "engine/ui/label.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/time/world_time_api.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/economy/currency_manager.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/home/badges/adventure_log_button.h"
#include "game/progression/adventure/adventure_log_data.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "game/roguelike/relics/relic_database.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

/// Beside the home screen, a red dot of each kind.
struct Dots : AtHome {
  Dots() : AtHome(7), all(Copy(GetAsset<Node>("trials/all_dots"))) {}

  bool Shows(TypeNotify type) {
    Frame(2);
    for (const NotiButton* dot : all->GetAllInChildren<NotiButton>())
      if (dot->Type() == type) return dot->IsShown();
    // A type that has no dot counts as not shown.
    return false;
  }
  static void Earn(CurrencyType type, int amount) { CurrencyManager::Instance()->AddCurrency(type, amount, "", ""); }
  // Adds the difference to the present amount, which is negative when the wallet holds more: with
  // 300 gems, Own(Gem, 0) earns -300.
  static void Own(CurrencyType type, int amount) {
    Earn(type, amount - CurrencyManager::Instance()->GetCurrencyAmount(type));
  }
  static void PassHours(double hours) {
    WorldTimeAPI::SetCurrentUtc(WorldTimeAPI::GetCurrentUtcDateTime() + TimeSpan::FromHours(hours));
  }

  Node* all;
};

/// Two chests, and a pack that costs a video.
struct ShopDots : Dots {
  ShopDots() {
    Qov::RemoteConfigSDK::Instance()->remoteConfigData.enable_shop_ads = true;
    ShopData& shop = *ShopDataManager::Instance()->shopData;
    auto costs = [](CurrencyType type, int amount) { return GameResource{{}, int(type), amount}; };
    ShopPackData silver, obsidian, video;
    silver.priceNormal = costs(CurrencyType::NormalGradeKey, 1);
    obsidian.priceNormal = costs(CurrencyType::HideGradeKey, 1);
    obsidian.altPriceNormal = costs(CurrencyType::Gem, 300);
    video.name = "Free Coins";
    video.priceType = PackPriceType::Ads;
    shop.listGachaPack = {silver, obsidian};
    shop.listPackGridAds = {video};
    // Eight in the morning by local time, converted to UTC, so that midnight is 16 hours away in
    // the test whatever the time zone of the machine.
    WorldTimeAPI::SetCurrentUtc(DateTime(2030, 3, 5, 8, 0, 0, DateTime::Kind::Local).ToUtc());
    Own(CurrencyType::Gem, 0);
    Own(CurrencyType::HideGradeKey, 0);
  }
  void TakeFreeDraw() {
    // The stored time is when the next draw becomes free, not when the last one was taken.
    PlayerPrefsData::SetFreeNormalGradeGachaDateTime(WorldTimeAPI::GetCurrentDateTime() + TimeSpan::FromHours(12));
    EventDispatcher::PostEvent(EventID::LoadNotify);
  }
  void TakeFreePack() {
    // The key is the name of the pack plus a suffix, and the value is the day set in the
    // constructor, month first. Both have to change along with those.
    Qov::QovApp::Instance().SetString("Free Coins_Purchased", "3/5/2030");
    EventDispatcher::PostEvent(EventID::LoadNotify);
  }
  bool Calls() { return Shows(TypeNotify::Shop); }
};

}  // namespace

TEST_CASE("the shop calls while a draw or a pack is free, or the better chest can be paid") {
  DataFolder device;
  ShopDots dots;
  CHECK(dots.Calls());
  dots.TakeFreeDraw();
  CHECK(dots.Calls());
  dots.TakeFreePack();
  CHECK(!dots.Calls());

  // One gem short of the other price of the obsidian chest, 300; the next gem pays for it.
  dots.Own(CurrencyType::Gem, 299);
  CHECK(!dots.Calls());
  dots.Earn(CurrencyType::Gem, 1);
  CHECK(dots.Calls());
  dots.Own(CurrencyType::Gem, 0);
  // Five of these keys would pay for the silver chest, yet that must not light the dot: only the
  // better chest counts.
  dots.Earn(CurrencyType::NormalGradeKey, 5);
  CHECK(!dots.Calls());
  dots.Earn(CurrencyType::HideGradeKey, 1);
  CHECK(dots.Calls());
  // Takes the key away again, so that only a free draw or pack can light the dot in the steps
  // below.
  dots.Own(CurrencyType::HideGradeKey, 0);

  dots.PassHours(11.9);  // nothing but time changes from here on
  CHECK(!dots.Calls());
  dots.PassHours(0.2);
  CHECK(dots.Calls());
  dots.TakeFreeDraw();
  CHECK(!dots.Calls());
  // It was 20:06 and is now 00:06 of the next day. The draw taken just before stays locked until
  // 08:06, so only the free pack can light the dot.
  dots.PassHours(4);
  CHECK(dots.Calls());  // a new day has its packs
  Qov::RemoteConfigSDK::Instance()->remoteConfigData.enable_shop_ads = false;
  EventDispatcher::PostEvent(EventID::LoadNotify);
  CHECK(!dots.Calls());  // the shop hides them
}

TEST_CASE("the heroes call while one of them is new or can be raised") {
  DataFolder device;
  Dots dots;
  for (CurrencyType type : {CurrencyType::Coin, CurrencyType::Soul}) dots.Own(type, 0);
  for (const auto& hero : HeroCollectionManager::Instance()->MyHeroes())
    PlayerPrefsData::SetNewHeroUnlocked(hero->id, false);
  EventDispatcher::PostEvent(EventID::LoadNotify);
  auto calls = [&] { return dots.Shows(TypeNotify::HeroManagement); };
  CHECK(!calls());
  // Coins alone aren't enough to raise a hero; souls are needed too.
  dots.Earn(CurrencyType::Coin, 100'000);
  CHECK(!calls());
  dots.Earn(CurrencyType::Soul, 100'000);
  CHECK(calls());
  // Coins and souls are still there, but a hero in a training slot doesn't count as one to raise.
  TrainingHeroManager::Instance()->UnlockSlot(1);
  TrainingHeroManager::Instance()->SetHeroToSlot(1, 1);
  EventDispatcher::PostEvent(EventID::LoadNotify);
  CHECK(!calls());
  HeroCollectionManager::Instance()->AddHero({{ItemCategory::Character, 2}});
  EventDispatcher::PostEvent(EventID::LoadNotify);
  // Without coins no hero can be raised, so the dot can only come from the new hero 2.
  dots.Own(CurrencyType::Coin, 0);
  CHECK(calls());
  PlayerPrefsData::SetNewHeroUnlocked(2, false);
  EventDispatcher::PostEvent(EventID::LoadNotify);
  CHECK(!calls());
}

TEST_CASE("relics call while there is one to win") {
  DataFolder device;
  Dots dots;
  RelicDatabase& relics = *RelicDatabase::Instance();
  dots.Own(CurrencyType::Coin, relics.GetRollPrice());
  CHECK(dots.Shows(TypeNotify::Relic));
  // Each unlock has to raise the level by itself, or the inner loop wouldn't end.
  for (const Ref<BaseRelicCard>& card : relics.relicCardDB->relicCards)
    while (relics.GetRelicUnlockedLevel(card->id) < card->maxLevel) relics.UnlockRelic(card->id);
  EventDispatcher::PostEvent(EventID::LoadNotify);
  CHECK(!dots.Shows(TypeNotify::Relic));
}

TEST_CASE("the gauge of the adventure log shows the way from one level to the next") {
  DataFolder device;
  AtHome home(2);
  // The part is counted from the level reached to the next: 15 medals between 10 and 30 give (15 -
  // 10) / (30 - 10) = 0.25. Below the first level it stays 0, and an amount that just reaches a
  // level starts the next stretch at 0.
  struct {
    std::vector<int> levels;
    int medals;
    const char* text;
    float part;
  } cases[] = {
      {{0, 10, 30}, 15, "15/30", 0.25f}, {{0, 10, 30}, 30, "Max", 1}, {{5, 10}, 3, "0/5", 0}, {{5, 10}, 5, "5/10", 0}};
  std::vector<AdventureLogLevelData>& levels = ServiceContainer::instance->adventureLogData->adventureLogLevelData;
  for (const auto& one : cases) {
    CAPTURE(one.medals);
    levels.clear();
    for (int amount : one.levels) levels.push_back({.level = int(levels.size()) + 1, .amountMedal = amount});
    Qov::QovApp::Instance().profile->adventureMedal = one.medals;
    // The screen is loaded anew so that the button is set up with the levels and medals of this
    // case.
    home.Enter();
    const Node* gauge = Find<AdventureLogButton>()->node->FindChild("Medals");
    CHECK(gauge->FindChild("Label")->Get<Label>()->Text() == one.text);
    CHECK(gauge->Get<Bar>()->Value() == one.part);
  }
}
