// What the player owns.
#include "engine/data/numbers.h"
#include "engine/ui/controls/drop_down.h"
#include "engine/ui/controls/input_field.h"
#include "game/backend/qov_app.h"
#include "game/core/popups/notification_controller.h"
#include "game/devtools/panel/cheat_manager.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/shop/ui_shop_manager.h"
#include "game/gear/gear_manager.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/progression/battle_pass/battle_pass_manager.h"

namespace Varnholt {

using Qov::QovApp;

constexpr const char *cheat = "cheat", *cheatAdd = "cheat add", *cheatRemove = "cheat Remove";
// A billion still fits into a 32-bit int, whose largest value is 2,147,483,647. Three billion
// wouldn't.
constexpr int billion = 1'000'000'000, gearSupply = 100'000'000;

constexpr CurrencyType heroSupplies[] = {
    CurrencyType::Coin,          CurrencyType::Wood,       CurrencyType::Soul,         CurrencyType::ShardArthur,
    CurrencyType::ShardLunar,    CurrencyType::ShardAriel, CurrencyType::ShardIceBear, CurrencyType::ShardBladeDancer,
    CurrencyType::ShardGunMaster};
constexpr CurrencyType gearSupplies[] = {CurrencyType::ScrollSmithWeapon, CurrencyType::ScrollSmithBoot,
                                         CurrencyType::ScrollSmithHelmet, CurrencyType::ScrollSmithArmor,
                                         CurrencyType::ShardGearArmor,    CurrencyType::ShardGearBoot,
                                         CurrencyType::ShardGearHelmet,   CurrencyType::ShardGearWeapon};

// Fills both lists and links them to the fields that AddResource and AddGear read later. The
// options keep the order of their source, so an option's number leads back to the right entry.
void CheatManager::FillResources() {
  std::vector<std::string> currencies, gears;
  for (const auto& [name, id] : TypeOf<CurrencyType>().names) currencies.push_back(name);
  for (const GearModel& model : GearManager::Instance()->GearItemModels()) gears.push_back(model.name);

  dropListResource->SetOptions(currencies);
  // An option's number isn't the currency's value: the number picks a pair of name and value, and
  // the value is what gets stored.
  dropListResource->changed.Add(
      this, [this](int option) { typeSelected = CurrencyType(TypeOf<CurrencyType>().names[size_t(option)].second); });
  dropListGear->SetOptions(gears);
  dropListGear->changed.Add(this, [this](int option) { gearName = dropListGear->Options()[size_t(option)]; });
  // Matches the option that stands first, so AddGear has a name to look for even if the player
  // never touches the list. Without models the name is left as it was.
  if (!gears.empty()) gearName = gears.front();
}

// ---- wallet

void CheatManager::AddResource() {
  if (const auto amount = TextToNumber<int>(inputCountResource->Text()))
    CurrencyManager::Instance()->AddCurrency(typeSelected, *amount, cheat, cheatAdd);
}

// Goes through the currencies by their names in the enum and takes away just as much as the wallet
// reports, for example 350 of 350, so none is asked to go below zero.
void CheatManager::ClearResource() {
  CurrencyManager& wallet = *CurrencyManager::Instance();
  for (const auto& [name, id] : TypeOf<CurrencyType>().names) {
    const auto type = CurrencyType(id);
    wallet.RemoveCurrency(type, wallet.GetCurrencyAmount(type), cheat, cheatRemove);
  }
}

// Collects currencies and heroes in one list and claims them in one go. The profile is marked and
// synced only after the claim has finished, because marking earlier could send a state without the
// rewards.
Task<> CheatManager::OnAddResources() {
  std::vector<GameResource> supplies;
  for (CurrencyType type : heroSupplies) supplies.push_back({ItemCategory::Currency, int(type), billion});
  // Pairs of hero id and amount: hero 10 once, hero 11 twice, hero 12 three times.
  for (auto [hero, amount] : {std::pair(10, 1), std::pair(11, 2), std::pair(12, 3)})
    supplies.push_back({ItemCategory::Character, hero, amount});
  co_await ChestDataManager::Instance()->ProcessAndClaimRewards(std::move(supplies), cheat, cheat);
  // The mark has to precede the sync, which deals with changed data.
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Profile, true);
  QovApp::Instance().SyncChangedData();
}

// ---- gear

void CheatManager::AddFullGear() {
  // Without a login the player gets a message, and neither gear nor materials are added.
  if (!QovApp::Instance().isLoggedIn) {
    NotificationController::instance->Initialize()
        .SetErrorTitle()
        .SetText("Login to use this feature!")
        .WithYesButton("OK", nullptr)
        .Show();
    return;
  }
  GearManager::Instance()->AddAllGearToPlayer();
  for (CurrencyType type : gearSupplies) CurrencyManager::Instance()->AddCurrency(type, gearSupply, cheat, cheatAdd);
}

// Gives as many pieces of the chosen gear as the field says. Nothing happens for a name that no
// model has, for text that isn't a number, which counts as 0, or for a count below 1.
void CheatManager::AddGear() {
  const std::vector<GearModel>& models = GearManager::Instance()->GearItemModels();
  const auto model = std::ranges::find(models, gearName, &GearModel::name);
  const int count = TextToNumber<int>(inputCountGear->Text()).value_or(0);
  // Keeps the lines below sound: the model is dereferenced there, and a negative count turned into
  // size_t would ask for an enormous list.
  if (model == models.end() || count < 1) return;
  // A count of 3 makes three entries of one piece each, not one entry with an amount of 3.
  std::vector<GameResource> gears(size_t(count), {ItemCategory::Gear, model->id, 1});
  ChestDataManager::Instance()->ProcessAndClaimRewards(std::move(gears), "", "");
}

// ---- all the rest

void CheatManager::AddTrophy() {
  if (const auto amount = TextToNumber<int>(inputTrophy->Text())) BattlePassManager::instance->AddTrophy(*amount, true);
}

// The typed number is passed on as minutes; text that can't be read as one changes nothing.
void CheatManager::AddCheatMinus() {
  if (const auto minutes = TextToNumber<int>(inputMinusTraining->Text()))
    TrainingHeroManager::Instance()->CheatMinus(*minutes);
}

void CheatManager::NextDailyShop() {
  ShopDataManager& shop = *ShopDataManager::Instance();
  // Steps through 0 to 6 and then starts over: 5 becomes 6, and 6 becomes 0. It has to change
  // before the refresh that follows.
  shop.testK = (shop.testK + 1) % 7;
  shop.HandleShopRefreshDaily();
  // The shop's data is refreshed in either case; its window is redrawn only if there is one.
  if (UIShopManager::Exists()) UIShopManager::Instance()->ReloadGridSpecialPack();
}

}  // namespace Varnholt
