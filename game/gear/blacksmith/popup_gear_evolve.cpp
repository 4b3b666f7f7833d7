/*
 * Previews the next rarity of a piece of gear and carries out the rise. `ShowDataEvolve` fills
 * both sides and the price; `Evolve` checks the gear and the price again, pays, and hands over to
 * the completion view. That leads to `GoOn`, which shows the next step or, at Legendary, closes.
 * Both entry points close the popup for gear that is missing or already Legendary.
 */
#include "game/gear/blacksmith/popup_gear_evolve.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/economy/currency_manager.h"
#include "game/gear/blacksmith/show_evolve_complete.h"
#include "game/gear/gear_manager.h"
#include "game/gear/views/gear_item_ui.h"
#include "game/gear/views/infor_gear_buff.h"
#include "game/gear/views/popup_gear_detail.h"
#include "game/hero_management/hero_management_ui.h"

namespace Varnholt {

namespace {

// Merge rarities count in hundreds per rarity: from rarity 2 it is (2 + 1) * 100 = 300.
GearMergeRarity NextRarity(const GearData& gear) { return GearMergeRarity((int(gear.GearRarity()) + 1) * 100); }

// There must be a row for the next rarity, so Legendary gear is turned away before. The shards
// come second, where `LoadPrice` looks for them.
std::vector<GameResource> PriceOf(const GearData& gear) {
  const GearEvolveData& next = *GearManager::Instance()->GetGearEvolveData(GameRarity(int(gear.GearRarity()) + 1));
  GameResource shards = GearManager::Instance()->GetResourceTypeOfShardGear(gear.uniqueID);
  shards.amount = next.amountShard;
  return {next.resource, shards};
}

bool HasEnough(const std::vector<GameResource>& price) {
  return std::ranges::all_of(price, [](const GameResource& part) {
    return CurrencyManager::Instance()->HasEnoughCurrency(CurrencyType(part.id), part.amount);
  });
}

// Takes the rarity after a rise, -1 when the player can't pay, and -2 when the rise failed.
void Report(int rarity) {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_evolve_gear_confirm, {{EventParam::rarity, rarity}});
}

}  // namespace

void PopupGearEvolve::OnStart() {
  BasePopup::OnStart();
  btnEvolve->clicked.Add(this, [this] { Evolve(gearData); });
}

void PopupGearEvolve::ShowDataEvolve(const std::shared_ptr<GearData>& gear, Callback<> callback) {
  actionEvolve = std::move(callback);
  // Goes by the id, as the caller's object may be out of date.
  gearData = GearManager::Instance()->GetGearData(gear->uniqueID);
  if (!gearData || gearData->GearRarity() >= GameRarity::Legendary) return Close();
  node->SetActive(true);
  // A copy, so that the preview doesn't touch the player's gear.
  GearData risen = *gearData;
  risen.mergeRarity = NextRarity(*gearData);
  for (const Ref<GearItemUI>& cell : {oldGear, newGear})
    cell->Setup({.hideUpgradeTag = true, .hideIconHero = true, .hidetxtLevel = true});
  oldGear->LoadOnlyVisual(gearData);
  newGear->LoadOnlyVisual(gearData, risen.mergeRarity);
  txtRarityOldGear->SetText(GameRarityExtensions::ToLocalizedName(gearData->mergeRarity));
  txtRarityNewGear->SetText(GameRarityExtensions::ToLocalizedName(risen.mergeRarity));
  mainBuff->SetRise(*gearData, risen);
  // Below Epic the buff comes from the gear as it is, from Epic on from the risen copy; the rarity
  // passed along is the new one either way.
  newBuff->SetData(risen.GearRarity() >= GameRarity::Epic ? risen : *gearData, risen.GearRarity());
  LoadPrice().Forget();
}

Task<> PopupGearEvolve::LoadPrice() {
  const int owned = GearManager::Instance()->GetShardUpGrade(gearData->uniqueID).amount;
  const int price = PriceOf(*gearData)[1].amount;
  txtShard->SetText(MoneyFormat::FormatMoney(owned) + "/" + MoneyFormat::FormatMoney(price));
  txtShard->SetColor(SpriteDataManager::PriceColor(owned >= price));
  // Tells after the wait whether the popup still shows the gear whose icon was asked for.
  const std::shared_ptr<GearData> shown = gearData;
  Ref<Sprite> icon = co_await GearManager::Instance()->GetIconShard(gearData->uniqueID);
  if (IsAlive() && shown == gearData) iconShard->SetSprite(icon);
}

void PopupGearEvolve::Evolve(const std::shared_ptr<GearData>& gear) {
  // Time has passed since the popup was filled, so gear and price are looked up afresh.
  gearData = GearManager::Instance()->GetGearData(gear->uniqueID);
  if (!gearData || gearData->GearRarity() >= GameRarity::Legendary) return Close();
  const std::vector<GameResource> price = PriceOf(*gearData);
  if (!HasEnough(price)) return ShowLack();
  if (!GearManager::Instance()->RarityUpGear(price, gearData, "gear_scene", "gear_evolve")) {
    Report(-2);
    NotificationController::instance->Initialize()
        .SetInformationTitle()
        .SetText(Localized("SMITH_EVOLVE_FAILED"))
        .WithYesButton(Localized("OK"), nullptr)
        .Show();
    return;
  }
  Report(int(gearData->GearRarity()));
  showEvolveComplete->Show(gearData, {this, &PopupGearEvolve::GoOn});
  // Runs right here, so that saving the rise doesn't depend on `GoOn`.
  Qov::QovApp::Instance().SyncChangedData();
}

void PopupGearEvolve::GoOn() {
  actionEvolve();
  // The callback is passed as a copy and put back into the same field, so that it runs again after
  // the next rarity.
  if (gearData->GearRarity() < GameRarity::Legendary) return ShowDataEvolve(gearData, actionEvolve);
  Close();
  // A detail popup that is found would otherwise still show the gear from before the rise.
  if (auto* detail = Find<PopupGearDetail>(true)) detail->LoadDataGear(gearData);
}

void PopupGearEvolve::ShowLack() {
  Report(-1);
  NotificationController::instance->Initialize()
      .SetInformationTitle()
      .SetText(Localized("SMITH_EVOLVE_LACKING"))
      .WithWayToShop({this, &PopupGearEvolve::OpenShop})
      .WithExitButton(nullptr)
      .Show();
}

void PopupGearEvolve::OpenShop() {
  // Makes way first, so that the popup doesn't stay open over the shop.
  Close();
  HeroManagementUI::InstanceSafe()->GoToShop(ShopTargetShow::Resource);
}

}  // namespace Varnholt
