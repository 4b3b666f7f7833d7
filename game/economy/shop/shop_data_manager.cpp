/*
 * Sorts the backend's catalogue into the sections of the shop and answers what is on sale and what
 * was bought. LoadData keeps the catalogue as it came in `written`; Stock makes the scaled copy
 * `_packs` from it and fills shopData from that copy. Packs for a video and daily specials have
 * their own steps, since the first are fixed for a day and the second change by turns. The counts
 * of daily specials are saved with the end of their turn, which tells whether they still hold.
 */
#include "game/economy/shop/shop_data_manager.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/preferences.h"
#include "engine/format/number.h"
#include "engine/services/payment.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/core/texts/string_format.h"
#include "game/core/time/player_day.h"
#include "game/data/currency_type.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/tables/chapter_pay.h"

namespace Varnholt {

namespace {

// Ties a list in ShopData to the catalogue group that fills it; groupName stays null where no
// title is kept.
struct Section {
  std::vector<ShopPackData> ShopData::* packs;
  std::vector<std::string_view> keysAndNames;  // of the groups that fill it
  std::string ShopData::* groupName = nullptr;
};
const Section sections[] = {
    {&ShopData::listPackGridBundle, {"super_bundle", "Super Bundle"}, &ShopData::groupNameBundle},
    {&ShopData::listPackGridCharacterPack,
     {"character_power_pack", "Character Power Up"},
     &ShopData::groupNameCharacterPack},
    {&ShopData::listPackGridUnlockCharacterPack, {"character_unlock_pack"}},
    {&ShopData::listPackGridSupperPack,
     {"super_pack", "Super Pack", "resource_pack", "Resource Pack"},
     &ShopData::groupNameSupperPack},
    {&ShopData::listGachaPack, {"gacha"}},
    {&ShopData::listChapterPack, {"chapter"}},
    {&ShopData::listBattlePassPack, {"battle_pass"}},
};

const ShopPackGroup* GroupOf(const GetShopDataResponse& catalogue, const std::vector<std::string_view>& keysAndNames) {
  // The catalogue's order decides, not that of the names: with both super_pack and resource_pack
  // there, the group that is listed first fills the section.
  for (const ShopPackGroup& group : catalogue.listPackGridGroups)
    for (std::string_view wanted : keysAndNames)
      if (group.groupKey == wanted || group.name == wanted) return &group;
  return nullptr;
}

/// Gems before coins before souls, small amounts first.
std::pair<int, int> SuperPackOrder(const ShopPackData& pack) {
  // Sorts behind the currencies, whose ranks are below zero: 100 gems give {-3, 100}, 500 coins
  // {-2, 500}.
  if (pack.listReward.empty()) return {};
  const GameResource& first = pack.listReward[0];
  const int rank = first.id == int(CurrencyType::Gem)    ? 3
                   : first.id == int(CurrencyType::Coin) ? 2
                   : first.id == int(CurrencyType::Soul) ? 1
                                                         : first.id;
  return {-rank, first.amount};
}

}  // namespace

// The pointers lead into the sections themselves, so they hold only until one of these lists is
// filled again.
std::vector<const ShopPackData*> ShopData::AllPacks() const {
  std::vector<const ShopPackData*> all;
  for (const auto* section : {&listPackFullSize, &listPackGridAds, &listPackGridBundle, &listPackGridCharacterPack,
                              &listPackGridUnlockCharacterPack, &listPackGridSupperPack, &listGachaPack,
                              &listDailySpecialPack, &listChapterPack, &listBattlePassPack})
    for (const ShopPackData& pack : *section) all.push_back(&pack);
  return all;
}

const ShopPackData* ShopData::GetDataPack(const std::string& id) const {
  const std::vector<const ShopPackData*> all = AllPacks();
  const auto pack = std::ranges::find(all, id, &ShopPackData::productId);
  return pack == all.end() ? nullptr : *pack;
}

void ShopDataManager::OnWake() {
  Singleton::OnWake();
  if (!shopData) shopData = NewAsset<ShopData>();
}

void ShopDataManager::LoadData(GetShopDataResponse catalogue) {
  // Kept unscaled, because Stock runs again later and has to start from these amounts.
  written = std::move(catalogue);
  Stock();
}

/// As much in each pack as it is worth to the player now.
void ShopDataManager::Stock() {
  const auto grow = [](std::vector<ShopPackData>& packs) {
    for (ShopPackData& pack : packs) pack.listReward = ChapterPay::ForPlayer(std::move(pack.listReward));
  };
  // A fresh copy each time; growing the old `_packs` once more would scale amounts that have
  // already been scaled.
  _packs = written;
  grow(_packs.listPackFullSize);
  for (ShopPackGroup& group : _packs.listPackGridGroups) grow(group.packs);
  // After the growth, so that the rewards settled for the day are the grown ones.
  LoadFreeResources();
  // A group that the catalogue lacks is skipped, and its section keeps the packs it had.
  for (const Section& section : sections)
    if (const ShopPackGroup* group = GroupOf(_packs, section.keysAndNames)) {
      (*shopData).*section.packs = group->packs;
      if (section.groupName) (*shopData).*section.groupName = group->name;
    }
  // Stable, so packs of the same currency and amount stay in the catalogue's order.
  std::ranges::stable_sort(shopData->listPackGridSupperPack, {}, SuperPackOrder);
  shopData->listPackFullSize = _packs.listPackFullSize;
  HandleShopRefreshDaily();
}

const ShopPackData* ShopDataManager::GetPackData(const std::string& packID) const {
  return shopData->GetDataPack(packID);
}

bool ShopDataManager::IsCurrentEventPackActivated() const {
  return 0 < std::ranges::count(shopData->listPackFullSize, currentEventPack, &ShopPackData::productId);
}

std::vector<std::string> ShopDataManager::GetPurchasedPackProductIds() const {
  std::vector<std::string> products;
  const std::vector<ShopPackData> packs = _packs.AllPacks();
  // The profile keeps numeric ids. One that the catalogue no longer holds has no product id to
  // offer and is left out.
  for (int id : Qov::QovApp::Instance().profile->purchaseProfile.purchasedPackIds) {
    const auto pack = std::ranges::find(packs, id, &ShopPackData::id);
    if (pack != packs.end()) products.push_back(pack->productId);
  }
  return products;
}

bool ShopDataManager::IsOrdered(const std::string& productId) {
  // Orders that aren't paid yet count too, but not those that another player has opened on this
  // device.
  return std::ranges::any_of(Payment::Get().OpenOrders(), [&](const Payment::Order& order) {
    return order.product == productId && Qov::QovApp::Instance().IsPlaying(order.player);
  });
}

bool ShopDataManager::IsPurchased(const std::string& productId) const {
  return IsOrdered(productId) || 0 < std::ranges::count(GetPurchasedPackProductIds(), productId);
}

std::string ShopDataManager::PriceText(const std::string& productId) { return Payment::Get().PriceText(productId); }

// ---- packs for a video

static std::vector<GameResource> KeptRewards(const std::string& name) {
  try {
    // Text that can't be read gives an empty list, which LoadFreeResources treats like nothing
    // kept.
    return FromJson<std::vector<GameResource>>(Preferences::GetText(name, "[]"));
  } catch (const DataError&) {
    return {};
  }
}

/// What they hold is settled for the day, whatever the catalogue says later.
void ShopDataManager::LoadFreeResources() {
  const ShopPackGroup* group = GroupOf(_packs, {"free_resources", "Free Resources"});
  if (!group) return;
  shopData->listPackGridAds = group->packs;
  shopData->groupNameAds = group->name;
  const std::string today = StringFormat::DateTimeToString(PlayerDay::Date(), StringFormat::DateTimeFormat::OnlyDate);
  const bool isNewDay = PlayerPrefsData::GetShopCacheDate() != today;
  for (ShopPackData& pack : shopData->listPackGridAds) {
    // If a pack held 50 coins at the first load of the day and the catalogue says 80 at noon, it
    // still shows 50. On a new day the old list isn't even read, and the new one is written over
    // it.
    std::vector<GameResource> kept = isNewDay ? std::vector<GameResource>() : KeptRewards(pack.name);
    if (kept.empty())
      Preferences::SetText(pack.name, ToJson(pack.listReward));
    else
      pack.claimedReward = pack.listReward = std::move(kept);
  }
  // Written after the packs: a loop that breaks off leaves the old date, and the next load settles
  // all of them again.
  if (isNewDay) PlayerPrefsData::SetShopCacheDate(today);
}

// ---- daily specials

namespace {

constexpr const char* countsKey = "daily_special_pack";

struct DailySpecialPackSaveData {
  DateTime refreshDay;                  // the end of the turn
  Map<std::string, int> purchaseCount;  // by product
  FIELDS(DailySpecialPackSaveData, refreshDay, purchaseCount)
};

DailySpecialPackSaveData GetDailySpecialPackSaveData() try {
  // No save, or one that can't be read, gives no counts and a default day.
  return FromJson<DailySpecialPackSaveData>(Qov::QovApp::Instance().GetString(countsKey, "{}"));
} catch (const DataError&) {
  return {};
}

void Save(const DailySpecialPackSaveData& counts) { Qov::QovApp::Instance().SetSerialize(countsKey, counts, false); }

/// No journey leads back into a turn that has ended; but one that lies far ahead was begun by a wrong clock.
void CreateNewDailySpecialPackPurchaseSaveData(const DateTime& nextRefresh, TimeSpan period) {
  const DateTime known = GetDailySpecialPackSaveData().refreshDay;
  // With a period of 3 days and a turn that ends on day 10, counts saved for day 9 are dropped,
  // those for 10 stay, those for 12 stay as well, and those for 14 are dropped. So a clock that is
  // set back by a turn doesn't clear the counts.
  if (known < nextRefresh || known > nextRefresh + period) Save({nextRefresh, {}});
}

/// Which packs are there now, and until when.
struct Turn {
  int slot = 0;
  DateTime end;  // on the player's watch
};

/// None before the first one, and where the group doesn't take turns.
std::optional<Turn> TurnOf(const ShopPackGroup& group, int slotsAhead) {
  if (!group.periodStartDay || !group.periodDuration) return {};
  // Slots count from 0, so the highest one plus one is their number: packs in slots 0, 1 and 2
  // make 3.
  int slots = 0;
  for (const ShopPackData& pack : group.packs)
    for (int slot : pack.periodDays) slots = std::max(slots, slot + 1);
  const int64_t period = int64_t(group.periodDuration->TotalMinutes());
  const DateTime now = PlayerDay::Watch();
  // Also keeps the divisions below from a zero, and each slot at least a minute long.
  if (slots == 0 || period < slots || now < *group.periodStartDay) return {};
  const double part = double(period) / slots;  // minutes
  const int64_t elapsed = int64_t((now - *group.periodStartDay).TotalMinutes());
  // Three slots in 4320 minutes last 1440 each. After 6000 minutes, 1680 of the second period have
  // passed, which is slot 1, and it ends at 4320 + 2 * 1440 = 7200.
  const int slot = int(double(elapsed % period) / part) % slots;
  const double end = double(elapsed / period * period) + (slot + 1) * part;
  // slotsAhead shifts only which packs are shown; the end stays that of the real slot.
  return Turn{(slot + slotsAhead) % slots, *group.periodStartDay + TimeSpan::FromMinutes(end)};
}

}  // namespace

void ShopDataManager::HandleShopRefreshDaily() {
  // Emptied before anything can return, so without a group or a turn no old specials stay on sale.
  shopData->listDailySpecialPack.clear();
  const ShopPackGroup* group = GroupOf(_packs, {"daily_special_packs"});
  if (!group) return;
  shopData->groupNameDailySpecialPack = group->name;
  const std::optional<Turn> turn = TurnOf(*group, testK);
  if (!turn) return;
  Log("Shop rotate: " + std::to_string(turn->slot));
  for (const ShopPackData& pack : group->packs)
    if (std::ranges::count(pack.periodDays, turn->slot)) shopData->listDailySpecialPack.push_back(pack);
  Log("Daily: " + ToJson(shopData->listDailySpecialPack));
  shopData->nextRefreshDailySpecialTime = turn->end;
  // A turn exists only if the group has a duration, so it can be read here without a check.
  CreateNewDailySpecialPackPurchaseSaveData(turn->end, *group->periodDuration);
  Qov::QovApp::Instance().SyncChangedData();
}

int ShopDataManager::GetSpecialPackPurchaseCount(const std::string& productId) const {
  // The saved count may lag behind the gains that are known by name. With 1 saved, and the name
  // ending in 1 known but not the one ending in 2, the result is 2.
  int count = GetDailySpecialPackSaveData().purchaseCount.Get(productId);
  while (Qov::NamedGains::IsKnown(NameOfSpecial(productId, count))) ++count;
  return count;
}

std::string ShopDataManager::NameOfSpecial(const std::string& productId, int count) const {
  // The day on which the turn ends keeps names of different turns apart, and the count those
  // within one turn: the first purchase ends in 0, the second in 1.
  const int turn = PlayerDailyReward::DayNumber(shopData->nextRefreshDailySpecialTime);
  return Format("shop {0} {1} {2}", {productId, turn, count});
}

void ShopDataManager::IncreaseDailySpecialPackPurchaseCount(const ShopPackData& pack) {
  DailySpecialPackSaveData counts = GetDailySpecialPackSaveData();
  ++counts.purchaseCount[pack.productId];
  Save(counts);
}

}  // namespace Varnholt
