/*
 * Shows one kind of building in the list and sells it. Init fills the card, and UpdateUI picks its
 * buttons from how many the player has built and owns. Buying runs as a task that may outlive the
 * card: the shop service gets PayFor as a callback to take the price, and success ends in
 * _onChoose if the card still exists.
 */
#include "game/buildings/screens/building_card_ui.h"

#include "engine/reflection/static.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/buildings/building_data_manager.h"
#include "game/buildings/screens/build_map_ui.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/helpers/extensions.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/counters/price_text.h"
#include "game/data/money_format.h"
#include "game/data/service_container.h"
#include "game/economy/currency_manager.h"

namespace Varnholt {

using Qov::QovApp;

constexpr const char *buildingLocation = "building", *buyEvent = "buy_building";

static Static<bool> isBuying;  // two fingers may tap two cards in one frame

const BuildingDataEntry& BuildingCardUI::Kind() const { return *ServiceContainer::instance->GetEntryById(buildingId); }

void BuildingCardUI::OnStart() {
  _chooseButton->clicked.Add(this, &BuildingCardUI::OnChooseButtonClicked);
  ownedButton->clicked.Add(this, &BuildingCardUI::OnChooseButtonClicked);
  detailsButton->clicked.Add(this, &BuildingCardUI::OnDetailsButtonClicked);
  buyButton->clicked.Add(this, [this] { BuyBuilding(); });
}

void BuildingCardUI::Init(const BuildingDataEntry& kind, int built, int owned, const std::string& warning,
                          Callback<> onChoose, Callback<> onShowBuildingDetails) {
  // Set first, since UpdateUI below looks the kind up by this id.
  buildingId = kind.id;
  _onChoose = std::move(onChoose);
  _onShowBuildingDetails = std::move(onShowBuildingDetails);
  nameText->SetText(kind.ShownName());
  noteText->SetText(Localized(kind.description));
  partsText->SetText(kind.ShownParts());
  costText->SetText(MoneyFormat::FormatMoney(kind.buyCost));
  PriceText::Follow(*costText, kind.buyCostCurrencyType, kind.buyCost);
  txtSpacePoint->SetText(std::to_string(kind.spacePoints));
  UpdateUI(built, owned);
  // At the limit the warning gives way, for then no more can be built anyway.
  warningText->SetText(built < kind.maxNum ? warning : "");
  LoadIcon(kind);
}

Task<> BuildingCardUI::LoadIcon(const BuildingDataEntry& kind) {
  if (kind.sprite.IsEmpty()) co_return;
  const Ref<Sprite> picture = co_await Extensions::LoadIcon(kind.sprite);
  // The card may be gone by the time the picture has loaded.
  if (IsAlive()) icon->SetSprite(picture);
}

void BuildingCardUI::UpdateUI(int built, int owned) {
  // With 5 allowed, 3 owned and 1 built, 2 are stored: the card can be chosen and offers no
  // purchase. With 2 owned and 2 built it can be bought; with 5 and 5 it is blocked.
  const int most = Kind().maxNum, stored = owned - built;
  numText->SetText(stored > 0 ? Localized("BUILDINGS_OWNED", {stored}) : Localized("BUILDINGS_BUILT", {built, most}));
  _chooseButton->SetInteractable(stored > 0);
  ownedButton->node->SetActive(stored > 0 || built >= most);
  buyButton->node->SetActive(stored <= 0 && owned < most);
  blockAll->SetActive(stored <= 0 && owned >= most);
}

void BuildingCardUI::OnDetailsButtonClicked() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_info_click, {{EventParam::building_name, Kind().name}});
  _onShowBuildingDetails();
}

/// The price, while the island may still have one more.
static bool PayFor(const BuildingDataEntry& kind) {
  const auto& owned = QovApp::Instance().profile->buildings;
  // Counted anew from the profile when the price falls due. The limit is tested first, so nothing
  // is taken from a player who has reached it.
  return std::ranges::count(owned, kind.id, &BuildingPlacementViewModel::buildingId) < kind.maxNum &&
         CurrencyManager::Instance()->RemoveCurrency(kind.buyCostCurrencyType, kind.buyCost, buildingLocation,
                                                     buyEvent);
}

/// Whatever becomes of the card meanwhile.
Task<> BuildingCardUI::BuyBuilding() {
  // Looked up before the wait, for buildingId can't be read once the card is gone.
  const BuildingDataEntry& kind = Kind();
  if (*isBuying) co_return;
  if (!CurrencyManager::Instance()->HasEnoughCurrency(kind.buyCostCurrencyType, kind.buyCost))
    co_return BuildMapUI::ReportLackOfResources();
  buyButton->SetInteractable(false);
  *isBuying = true;
  const std::string player = QovApp::Instance().id;
  const Cancellation wait;  // by the player, who has enough of it
  const bool isBought =
      co_await QovApp::Instance().shopService.PurchaseBuildingAsync(kind.id, [&] { return PayFor(kind); }, wait);
  *isBuying = false;
  // If another player has signed in during the wait, the answer isn't theirs: no notice, log or
  // callback follows, though isBuying is already lowered.
  if (QovApp::Instance().id != player) co_return;
  if (IsAlive()) buyButton->SetInteractable(true);
  // A player who cancelled knows why, so only a failure of another kind brings the notice.
  if (!isBought && wait.IsCancelled()) co_return;
  if (!isBought) {
    NotificationController::instance->Initialize()
        .SetErrorTitle()
        .SetText(Localized("BUILDINGS_NOT_BOUGHT"))
        .WithYesButton(Localized("OK"), nullptr)
        .Show();
    co_return;
  }
  Qov::ServerLogIngression::EnqueueLog("Buy", "PurchaseBuilding", "Building", {{"BuildingId", kind.id}});
  CoreAnalytic::SafeLogEvent(false, EventName::building_purchase_success, {{EventParam::building_name, kind.name}});
  if (IsAlive()) _onChoose();
}

}  // namespace Varnholt
