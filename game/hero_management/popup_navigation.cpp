/*
 * Shows a row for each currency it is given and switches on the cards that lead to a source of it.
 * OnStart ties each card to its way once; after that Show only fills rows and turns cards on and
 * off. ShowWaysTo leaves the shop section in shopSection, where the store card's click finds it.
 */
#include "game/hero_management/popup_navigation.h"

#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/events/game_event_manager.h"
#include "game/gear/blacksmith/popup_blacksmith.h"
#include "game/gear/views/popup_gear_detail.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/hero_management/navigation_card_ui.h"
#include "game/hero_management/required_currency_ui.h"
#include "game/home/bag/bag_ui.h"
#include "game/home/home_ui.h"

namespace Varnholt {

static void GoToGameModes() {
  HeroManagementUI::instance->HideHeroDetailUI();
  HomeUI::Instance()->ClickGameMode();
}

static void GoToExpedition() {
  HeroManagementUI::instance->HideHeroDetailUI();
  BagUI::CloseIfThere();
  // ShowInfo turned these bars off, and HideHeroDetailUI has no call that turns them on.
  HomeUI::Instance()->ToggleTopBotContent(true);
  HomeUI::OnAFKCollectBtnClick();
}

static void GoToScrap() {
  if (auto* gear = Find<PopupGearDetail>()) gear->Close();
  PopupBlacksmith::InstanceSafe()->ShowScrapGear();
}

void PopupNavigation::OnStart() {
  BasePopup::OnStart();
  Open(storeCardUI, [this] { HeroManagementUI::instance->GoToShop(shopSection); });
  Open(eventCardUI, GoToGameModes);
  Open(expeditionCardUI, GoToExpedition);
  Open(scrapGearCardUI, GoToScrap);
}

void PopupNavigation::Open(const Ref<NavigationCardUI>& card, std::function<void()> way) {
  // The lambda owns the way, since clicks come after Open has returned. Hiding first keeps the
  // popup from lying over what opens next.
  card->AddListener([this, way = std::move(way)] {
    Hide();
    way();
  });
}

void PopupNavigation::Show(const std::vector<CurrencyUsageData>& currenciesData) {
  node->SetActive(true);
  // ShowWaysTo only switches cards on, so the ways of several currencies add up from here.
  for (const auto& card : {storeCardUI, eventCardUI, expeditionCardUI, scrapGearCardUI}) card->node->SetActive(false);
  for (size_t i = 0; i < currenciesData.size(); ++i) {
    Row(i).node->SetActive(true);
    Row(i).SetData(currenciesData[i]);
    ShowWaysTo(currenciesData[i].type);
  }
  // Rows are reused: after a list of 5, a list of 2 hides rows 2 to 4.
  for (size_t i = currenciesData.size(); i < _listCurrencyUIs.size(); ++i) _listCurrencyUIs[i]->node->SetActive(false);
}

RequiredCurrencyUI& PopupNavigation::Row(size_t index) {
  // Adds one row at most, so index may not go beyond the size; the loop in Show counts up from 0
  // and keeps to that.
  if (index == _listCurrencyUIs.size())
    _listCurrencyUIs.push_back(Copy(*currencyUIPrefab, currencyUIParent.Get())->Get<RequiredCurrencyUI>());
  return *_listCurrencyUIs[index];
}

void PopupNavigation::ShowWaysTo(CurrencyType type) {
  const Qov::RemoteConfigData& remote = Qov::RemoteConfigSDK::Values();
  // Both ends belong to the range, so the groups below depend on the order of values in
  // CurrencyType.
  auto isBetween = [type](CurrencyType first, CurrencyType last) { return type >= first && type <= last; };
  const bool isEarnedEverywhere = type == CurrencyType::Coin || type == CurrencyType::Soul;
  const bool isOfHero = isBetween(CurrencyType::ShardArthur, CurrencyType::ShardAriel) ||
                        isBetween(CurrencyType::ShardIceBear, CurrencyType::ShardTelsa);
  const bool isOfGear = isBetween(CurrencyType::ShardGearWeapon, CurrencyType::ShardGearBoot) ||
                        isBetween(CurrencyType::ScrollSmithWeapon, CurrencyType::ScrollSmithBoot);
  if (isEarnedEverywhere || isOfHero || isOfGear) storeCardUI->Show(remote.levelRpgUnlockShop);
  shopSection = isEarnedEverywhere ? ShopTargetShow::Resource : ShopTargetShow::CharacterPack;
  if (isEarnedEverywhere) eventCardUI->Show(remote.levelRpgUnlockGameMode);
  if (isEarnedEverywhere || isOfGear) expeditionCardUI->Show(remote.levelRpgUnlockExpedition);
  // Chapters count from 0, so this way is open from the start.
  if (isOfGear) scrapGearCardUI->Show(0);
}

}  // namespace Varnholt
