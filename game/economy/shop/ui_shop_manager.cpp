/*
 * Builds the shop's sections from the lists of ShopDataManager, keeps them up to date and scrolls
 * to the one asked for. OnStart subscribes to purchases, hero changes and language changes, then
 * builds the sections and sets initialized. Whenever the shop is enabled, Open sets up the heroes
 * and handles the daily refresh; once initialized, bought packs are dropped and the scroll
 * position is set as well. Tiles are made by AddTile, in part through Fill. Scroll requests arrive
 * in GameEventManager's shopTargetShow, which CheckScroll reads and resets.
 */
#include "game/economy/shop/ui_shop_manager.h"

#include "engine/base/log.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/shop/item_ui_shop_gacha_pack.h"
#include "game/economy/shop/item_ui_shop_grid.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/shop/shop_texts.h"
#include "game/economy/shop/shop_ui_timer_cooldown_label.h"
#include "game/hero_management/showcases/hero_shop_anim_controller.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/progression/adventure/adventure_log_manager.h"

namespace Varnholt {

using Qov::QovApp;

namespace {

constexpr int chapterBackgrounds = 4;
constexpr int pedestals = 3;
constexpr float scrollTime = 0.35f;  // seconds
constexpr float roomAbove = 120;     // a section's sign stands over its edge, and the awning hangs down to there

void Clear(const Ref<Node>& list) {
  for (Node* old : list->Children()) Destroy(old);
}

/// Whose shards are in the pack; 0 for nobody's.
int HeroOf(const ShopPackData& pack) {
  // The first reward that belongs to a hero decides; shards of a second hero in the same pack are
  // not looked at.
  for (const GameResource& reward : pack.listReward)
    if (const int hero = FragmentIdGenerator::GetHeroId(reward.id)) return hero;
  return 0;
}

// A pack with another trigger, no "chapter" entry or a value that is no integer counts as not
// reached. With "5" in the data, rpgLevel 5 passes and 4 does not.
bool IsChapterReached(const ShopPackData& pack) {
  const std::string* chapter = pack.conditionData.Find("chapter");
  if (pack.conditionTrigger != "chapter" || !chapter) return false;
  const std::optional<int64_t> wanted = ParseInteger(*chapter);
  return wanted && *wanted <= QovApp::Instance().profile->rpgLevel;
}

ShopData& Sections() { return *ShopDataManager::Instance()->shopData; }

}  // namespace

// ---- coming and going

void UIShopManager::OnStart() {
  for (EventID bought : {EventID::BuyStarterPack, EventID::BuyOneTimeOfferPack, EventID::BuyEventPack})
    EventDispatcher::RegisterListener(bought, this, &UIShopManager::DropWhatWasBought);
  GameEventManager::Instance()->onHeroListUpdate->AddListener(this, &UIShopManager::UpdateCharacterPacks);
  // Section titles are set as finished text while building, so a new language needs a rebuild.
  LocalizationManager::instance->onLanguageChange.Add(this, &UIShopManager::BuildSections);
  InitListItem();
}

void UIShopManager::OnEnable() {
  // Until InitListItem has run there are no tiles to update. Bought packs go first, so that the
  // scroll position is measured on the lists as they will stay.
  if (initialized) {
    DropWhatWasBought();
    CheckScroll();
  }
  StartRoutine(Open());
}

void UIShopManager::OnDisable() {
  for (int slot = 0; slot < pedestals; ++slot) showcase->DestroyHero(slot);
}

/// Whoever asks for a section while the shop is open gets there as well.
void UIShopManager::OnFrame() {
  // The check matters: with no request CheckScroll goes to the top, so calling it every frame
  // would keep the player from scrolling.
  if (GameEventManager::Instance()->shopTargetShow != ShopTargetShow::None) CheckScroll();
}

Routine UIShopManager::Open() {
  co_await NextFrame();  // the home screen wakes this one by showing it for less than that
  CoreAnalytic::SafeLogEvent(false, EventName::shop_sceen_appear);
  ShowTeam();
  GameEventManager::Raise(&GameEventManager::onPurchaseSuccess);
  // Copied before the refresh, which may move the time. Only a changed time means new daily packs,
  // so otherwise the tiles stay as they are.
  const DateTime shown = Sections().nextRefreshDailySpecialTime;
  ShopDataManager::Instance()->HandleShopRefreshDaily();
  if (shown != Sections().nextRefreshDailySpecialTime) ReloadGridSpecialPack();
}

void UIShopManager::ShowTeam() {
  showcase->Init();
  showcase->AddOutlineRenderers();
  showcase->PlayAnim();
}

// ---- sections

void UIShopManager::BuildSections() {
  InitListItemBig(Sections().listPackFullSize);
  InitListItemChapterPack(Sections().listChapterPack);
  InitListItemGrid();
}

void UIShopManager::InitListItem() {
  BuildSections();
  // Remembers the purchases that these tiles were built from; DropWhatWasBought compares against
  // this later.
  boughtThen = QovApp::Instance().profile->purchaseProfile.purchasedPackIds;
  LoadingFX::ToggleIfThere(false);
  initialized = true;
  CheckScroll();
  Log("Shop UI Initialized");
}

// Gives null when the pack's data does not load, after destroying the copy, so callers can count
// real tiles. The index is set first, so that it is in place while LoadData runs.
ItemUIShop* UIShopManager::AddTile(const Ref<ItemUIShop>& model, const Ref<Node>& list, const ShopPackData& pack,
                                   int index) {
  ItemUIShop* tile = Copy(model, list.Get());
  tile->index = index;
  if (tile->LoadData(pack.productId, {this, &UIShopManager::LoadPrice})) return tile;
  Destroy(tile->node);
  return nullptr;
}

void UIShopManager::Fill(const Ref<Node>& list, const Ref<ItemUIShop>& model, const std::vector<ShopPackData>& packs) {
  Clear(list);
  for (const ShopPackData& pack : packs) AddTile(model, list, pack);
}

void UIShopManager::LoadPrice(const std::string& productId, Callback<const std::string&> setPrice) {
  setPrice(ShopDataManager::PriceText(productId));
}

void UIShopManager::InitListItemBig(const std::vector<ShopPackData>& packs) {
  Clear(parentListContentBig);
  int count = 0;
  for (const ShopPackData& pack : packs) {
    ItemUIShop* tile = AddTile(itemFullSize, parentListContentBig, pack);
    // Of the packs not yet bought, only the first to load stays in view. With three of them the
    // count goes 1, 2, 3, and the second and third are hidden. The order of the tests keeps failed
    // tiles and bought packs out of the count.
    if (tile && !ShopDataManager::Instance()->IsPurchased(pack.productId) && ++count > 1) tile->node->SetActive(false);
  }
  if (count < 1) listPackLimit->SetActive(false);
}

void UIShopManager::InitListItemChapterPack(const std::vector<ShopPackData>& packs) {
  Clear(parentListContentChapterPack);
  int index = 0, count = 0;
  // Runs from the back, so the last chapter pack in the data is added first.
  for (auto pack = packs.rbegin(); pack != packs.rend(); ++pack) {
    if (IsChapterReached(*pack) && !ShopDataManager::Instance()->IsPurchased(pack->productId))
      count += AddTile(itemChapterPack, parentListContentChapterPack, *pack, index) != nullptr;
    // Moves on for skipped packs too, so buying one does not change the backgrounds of the rest.
    // In a list of six, counted from the back, the indices are 0, 1, 2, 3, 0, 1.
    index = (index + 1) % chapterBackgrounds;
  }
  if (count == 0) listChapterPack->SetActive(false);
}

void UIShopManager::InitListItemGrid() {
  const ShopData& shop = Sections();
  const bool hasAds = Qov::RemoteConfigSDK::Values().enable_shop_ads;
  adsGroup->SetActive(hasAds);
  const std::pair<Ref<Label>, std::string> titles[] = {{textContentGridAds, shop.groupNameAds},
                                                       {textContentGridBundle, shop.groupNameBundle},
                                                       {textContentGridCharacterPack, shop.groupNameCharacterPack},
                                                       {textContentGridSupperPack, shop.groupNameSupperPack},
                                                       {textContentGridSpecialPack, shop.groupNameDailySpecialPack}};
  for (const auto& [title, name] : titles) title->SetText(ShopTexts::SectionName(name));
  if (hasAds) Fill(parentListContentGridAds, itemAds, shop.listPackGridAds);
  Fill(parentListContentGridBundle, itemBundle, shop.listPackGridBundle);
  Fill(parentListContentGridSupperPack, itemSupperPack, shop.listPackGridSupperPack);
  // These two sections have their own methods because they also change alone, with the daily
  // refresh and with the hero list.
  ReloadGridSpecialPack();
  UpdateCharacterPacks();
}

void UIShopManager::UpdateCharacterPacks() {
  Clear(parentListContentGridCharacterPack);
  const HeroCollectionManager& heroes = *HeroCollectionManager::Instance();
  auto add = [&](const std::vector<ShopPackData>& packs, bool isUnlockPack) {
    for (const ShopPackData& pack : packs) {
      const int hero = HeroOf(pack);
      // Shard packs are for heroes the player has, unlock packs for those still locked. For an
      // unlocked hero the test is true == false for a shard pack, which stays, and true == true
      // for an unlock pack, which is skipped.
      if (hero == 0 || heroes.IsUnlockedHero(hero) == isUnlockPack) continue;
      if (AdventureLogManager::LevelWithHero(hero) > 0) continue;  // waits there for nothing
      // The cast is unchecked, so the itemCharacterPack model must be an
      // ItemUIShopGridCharacterPack.
      if (ItemUIShop* tile = AddTile(itemCharacterPack, parentListContentGridCharacterPack, pack))
        static_cast<ItemUIShopGridCharacterPack*>(tile)->LoadCharacterData(isUnlockPack);
    }
  };
  add(Sections().listPackGridCharacterPack, false);
  add(Sections().listPackGridUnlockCharacterPack, true);
}

void UIShopManager::ReloadGridSpecialPack() {
  Fill(parentListContentGridSpecialPack, itemSpecialPack, Sections().listDailySpecialPack);
  // Set together with the tiles, so the countdown belongs to the packs on show.
  specialPackCooldown->SetCooldownTime(Sections().nextRefreshDailySpecialTime);
}

/// Offers of the home screen sell as well, and some orders are paid late.
void UIShopManager::DropWhatWasBought() {
  const std::vector<int>& bought = QovApp::Instance().profile->purchaseProfile.purchasedPackIds;
  // The exchange stores the current list and returns the earlier one, so this compares old with
  // new. Without a difference nothing is rebuilt.
  if (std::exchange(boughtThen, bought) == bought) return;
  InitListItemBig(Sections().listPackFullSize);
  InitListItemChapterPack(Sections().listChapterPack);
  UpdateCharacterPacks();
}

// ---- scrolling

void UIShopManager::ReloadLayout() { Layout::Rebuild(*contentAll); }

void UIShopManager::CheckScroll() {
  // Taking the request also clears it, so each one scrolls once.
  const ShopTargetShow target = std::exchange(GameEventManager::Instance()->shopTargetShow, ShopTargetShow::None);
  switch (target) {
    case ShopTargetShow::Resource:
      return ScrollToItem(scrollListContentGridSupperPack);
    case ShopTargetShow::CharacterPack:
      return ScrollToItem(scrollListContentGridCharacterPack);
    case ShopTargetShow::DailySection:  // for what is free, where anything is
      return ScrollToItem(adsGroup->IsActive() ? Ref<Rectangle>(&AreaOf(*adsGroup)) : scrollListContentGridSpecialPack);
    case ShopTargetShow::Gacha:
      ScrollToItem(scrollListContentGachaPack);
      return PointAtChest();
    case ShopTargetShow::None:
      return ScrollToTop();
  }
}

float UIShopManager::PositionOf(const Rectangle& target) const {
  // Normalized positions run from 1 at the top to 0 at the bottom. Take content 3000 high with its
  // upper edge at 0 and a viewport of 1000, so room is 2000. A section edge at -920 gives top
  // -800, and 1 - 800 / 2000 = 0.6. The clamp holds sections near either end within the range, and
  // content that fits the viewport gives 1 without dividing by zero.
  const float top = contentAll->node->ToLocal(target.WorldPoint({0, 1})).y + roomAbove;
  const float room = scrollRect->ContentSize().y - scrollRect->ViewportSize().y;
  return room > 0 ? std::clamp(1 - (contentAll->Box().Max().y - top) / room, 0.0f, 1.0f) : 1;
}

void UIShopManager::ScrollToItem(const Ref<Rectangle>& target) {
  Log("ScrollToItem: " + target->node->name);
  // Tiles may just have been added or removed, so the layout is rebuilt before the target is
  // measured.
  ReloadLayout();
  scrollRect->SetNormalizedPosition({0, PositionOf(*target)});
}

void UIShopManager::ScrollToTop() {
  Log("ScrollToTop");
  scrollRect->SetNormalizedPosition({0, 1});
}

void UIShopManager::ScrollToGemPacks() {
  ReloadLayout();
  // The goal is measured once, at the start, and does not follow later changes of the layout.
  Tween::Value(this, scrollRect->NormalizedPosition().y, PositionOf(*scrollListContentGridSupperPack), scrollTime,
               [this](float position) { scrollRect->SetNormalizedPosition({0, position}); })
      .With(Ease::OutCubic)
      .InRealTime();
}

/// Once, on the road of a new player.
void UIShopManager::PointAtChest() {
  if (PlayerPrefsData::GetFtueStep("Shop") != 1) return;
  // Moved on before the hand shows, so coming back without a tap does not bring the hand up again.
  PlayerPrefsData::SetFtueStep("Shop", 2);
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Gacha_4);
  // Captures nothing, so it can run long after this method has returned.
  auto tapped = [] {
    CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Gacha_5);
    CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_40);
  };
  TutorialCanvas::ShowHand(*shopGachaPack->DrawButton(), Vec2(0), tapped, {.follow = true});
}

}  // namespace Varnholt
