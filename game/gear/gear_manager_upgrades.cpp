// What it costs to raise gear, and who can.
#include "engine/base/log.h"
#include "engine/format/number.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/gear_uses.h"
#include "game/backend/sync/named_gains.h"
#include "game/core/events/event_dispatcher.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/gear/gear_manager.h"

namespace Varnholt {

// Turns a rarity into its plain merge tier: a rarity of value 2 stands at 200, and the next one at
// 300.
constexpr int stepsPerRarity = 100;  // of merge tiers

namespace {

/// The first entry whose members have these values; none when there is none.
template <class Entry, class... Key>
const Entry* EntryOf(const std::vector<Entry>& table, std::pair<Key Entry::*, Key>... wanted) {
  for (const Entry& entry : table)
    if (((entry.*wanted.first == wanted.second) && ...)) return &entry;
  return nullptr;
}

/// Shards or scrolls for gear of that slot.
GameResource OfSlot(CurrencyType kind, GearType slot, int amount = 0) {
  // Relies on the currencies of a kind being numbered in the order of `GearType`: with a kind at
  // 50, the slot of value 3 gets currency 53. Renumbering either enum shifts prices and icons to
  // other slots.
  return {.id = int(kind) + int(slot), .amount = amount};
}

int Owned(int currency) { return CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType(currency)); }

// `All`, which `SlotOf` gives for gear that the player doesn't have, falls back to the weapon's
// currency, so amount and icon still belong to a real currency. `TypeFor` answers the same case
// with an empty resource instead.
GameResource OwnedOfSlot(CurrencyType kind, GearType slot) {
  const int id = OfSlot(kind, slot == GearType::All ? GearType::Weapon : slot).id;
  return {.id = id, .amount = Owned(id)};
}

Task<Sprite*> IconOf(GameResource currency) { return SpriteDataManager::Instance()->GetIconGamResource(currency); }

}  // namespace

// ---- prices

const GearLevelData* GearManager::GetGearLevelData(GameRarity rarity, int level) const {
  // The lookup of the table comes first; the walk through the list only serves rows that it
  // doesn't find.
  if (const GearLevelData* row = gearLevelUpData.Find(rarity, level)) return row;
  return EntryOf(gearLevelUpData.listLevelGear, std::pair(&GearLevelData::rarity, rarity),
                 std::pair(&GearLevelData::level, level));
}

const GearEvolveData* GearManager::GetGearEvolveData(GameRarity rarity) const {
  return EntryOf(gearEvolveUpData.listEvolveGear, std::pair(&GearEvolveData::rarity, rarity));
}

const GearLimitBreakData* GearManager::GetGearLimitBreakData(GameRarity rarity, GameLimitBreak limitBreak) const {
  return EntryOf(gearLimitBreakUpData.listLimitBreakGear, std::pair(&GearLimitBreakData::rarity, rarity),
                 std::pair(&GearLimitBreakData::limitBreak, limitBreak));
}

const GearAwakeningData* GearManager::GetGearAwakeningData(GameRarity rarity, GameAwakening awakening) const {
  return EntryOf(gearAwakeningUpData.listAwakeningGear, std::pair(&GearAwakeningData::rarity, rarity),
                 std::pair(&GearAwakeningData::awakening, awakening));
}

std::vector<GameResource> GearManager::GetCostUpgradeToLevel(const GearData& gear) const {
  GameResource shards = OfSlot(CurrencyType::ShardGear, gear.gearType);
  GameResource scrolls = OfSlot(CurrencyType::ScrollSmith, gear.gearType);
  // The row of a level holds the price of reaching it, so the piece's current level is included.
  // Rows go by the initial rarity, as in `CheckLevelUpAbleGear`, so merging doesn't alter the sum.
  // With rows of 0, 10 and 20 scrolls, gear of level 3 has taken 30. Levels without a row add
  // nothing.
  for (int level = 1; level <= gear.level; ++level)
    if (const GearLevelData* cost = GetGearLevelData(gear.initialRarity, level))
      scrolls.amount += cost->amountScrollSmith;
  // Limit breaks count from step 0 up to the current one, and add to both sums. If steps 0 and 1
  // cost 0 and 5 scrolls, a piece at step 1 adds 5 to the scrolls of its levels.
  for (int step = 0; step <= int(gear.limitBreak); ++step)
    if (const GearLimitBreakData* cost = GetGearLimitBreakData(gear.initialRarity, GameLimitBreak(step))) {
      scrolls.amount += cost->scroll;
      shards.amount += cost->shard;
    }
  Log(Format("Cost upgrade for level {0} and limitBreak {1} is {2} shard and {3} scroll",
             {gear.level, int(gear.limitBreak), shards.amount, scrolls.amount}));
  return {shards, scrolls};
}

GearType GearManager::SlotOf(int uniqueId) const {
  const std::shared_ptr<GearData> gear = GetGearData(uniqueId);
  return gear ? gear->gearType : GearType::All;
}

static GameResource TypeFor(CurrencyType kind, GearType slot) {
  return slot == GearType::All ? GameResource() : OfSlot(kind, slot);
}
GameResource GearManager::GetResourceTypeOfShardGear(int uniqueId) const {
  return TypeFor(CurrencyType::ShardGear, SlotOf(uniqueId));
}
GameResource GearManager::GetResourceTypeOfScrollSmithGear(int uniqueId) const {
  return TypeFor(CurrencyType::ScrollSmith, SlotOf(uniqueId));
}
GameResource GearManager::GetShardUpGrade(int uniqueId) const {
  return OwnedOfSlot(CurrencyType::ShardGear, SlotOf(uniqueId));
}
GameResource GearManager::GetScrollSmithUpGrade(int uniqueId) const {
  return OwnedOfSlot(CurrencyType::ScrollSmith, SlotOf(uniqueId));
}
Task<Sprite*> GearManager::GetIconShard(int uniqueId) const { return IconOf(GetShardUpGrade(uniqueId)); }
Task<Sprite*> GearManager::GetIconScrollSmith(int uniqueId) const { return IconOf(GetScrollSmithUpGrade(uniqueId)); }

// ---- raising

GearReadiness GearManager::CheckLevelUpAbleGear(int uniqueId, int countLevel) const {
  GearReadiness result;
  const std::shared_ptr<GearData> gear = GetGearData(uniqueId);
  if (!gear) return result;
  GameResource scrolls = OfSlot(CurrencyType::ScrollSmith, gear->gearType), resource;
  // The cap shortens the request: asked for 5 levels, a piece 3 below `MAX_LEVEL` gets a price for
  // 3. A count of zero or less never enters the loop.
  for (const int most = std::min(countLevel, GearData::MAX_LEVEL - gear->level); result.countLevel < most;) {
    // Asks for the row of the level to be reached: from level 4 these are the rows 5, 6, 7 and so
    // on. A gap in the table ends the stretch, and the levels before it still count.
    const GearLevelData* row = GetGearLevelData(gear->initialRarity, gear->level + result.countLevel + 1);
    if (!row) break;
    if (++result.countLevel == 1) resource.id = row->resource.id;  // the same for all levels
    scrolls.amount += row->amountScrollSmith;
    resource.amount += row->resource.amount;
  }
  if (result.countLevel == 0) return result;
  // Both currencies are checked, so a screen can name everything that is short: 20 scrolls owned
  // against a price of 30 is listed as 20 of 30.
  for (const GameResource& price : {scrolls, resource})
    if (const int owned = Owned(price.id); owned < price.amount)
      result.listCurrencies.push_back({owned, price.amount, CurrencyType(price.id)});
  result.answer = result.listCurrencies.empty() ? GearReadiness::Ready : GearReadiness::TooDear;
  // A price of zero is left out, so the payment only deals with currencies that cost something.
  // The price is filled in for `TooDear`, too.
  for (const GameResource& price : {resource, scrolls})
    if (price.amount > 0) result.price.push_back(price);
  return result;
}

GearReadiness GearManager::CheckRarityUpAbleGear(int uniqueId) const {
  GearReadiness result = CheckLevelUpAbleGear(uniqueId);
  // Sets gear that the player doesn't have apart from gear that can't rise further; the level
  // check answers `Impossible` to both.
  if (!GetGearData(uniqueId)) result.answer = GearReadiness::Unknown;
  return result;
}

std::shared_ptr<GearData> GearManager::PayFor(const GearData& gear, const std::vector<GameResource>& price,
                                              const std::string& location, const std::string& event) {
  std::shared_ptr<GearData> owned = GetGearData(gear.uniqueID);
  // Lives until the function returns, so it spans the payment, but not the raise that the caller
  // makes afterwards.
  const Qov::GainFor levels(Qov::GearUses::LevelsOf(gear.uniqueID));
  // Ownership is settled before the currencies are touched, so nothing is charged for gear that is
  // gone. That branch falls through to return the null `owned`.
  if (!owned) {
    Log(Format("Couldn't level up {0} Id: {1}!", {gear.nameGear, gear.uniqueID}));
  } else if (!CurrencyManager::Instance()->RemoveListCurrency(price, location, event)) {
    Log(Format("Couldn't Minus Resource to Update Gear  :{0} Id: {1}!", {gear.nameGear, gear.uniqueID}));
    return nullptr;
  }
  return owned;
}

// Expects the new level or tier to be set on `gear` already, since this is what goes to the
// profile and what listeners of the two events will read.
void GearManager::KeepRaised(const std::shared_ptr<GearData>& gear, const char* how) {
  Qov::QovApp::Instance().inventoryService.UpdateGearLocal({gear}, {}, true);
  Log(Format("{0} up {1} Id: {2}!", {how, gear->nameGear, gear->uniqueID}));
  EventDispatcher::PostEvent(EventID::ChangeGear, this, gear->gearType);
  EventDispatcher::PostEvent(EventID::UpdateGear, this, gear->gearType);
}

// `lv` and `rsUpdate` have to belong together, like `countLevel` and `price` of one answer from
// `CheckLevelUpAbleGear`, which also keeps within `MAX_LEVEL`.
bool GearManager::LevelUpGear(int lv, const std::vector<GameResource>& rsUpdate, const std::shared_ptr<GearData>& gear,
                              const std::string& location, const std::string& eventIc) {
  const std::shared_ptr<GearData> owned = PayFor(*gear, rsUpdate, location, eventIc);
  if (!owned) return false;
  // The caller's object may be a copy or the owned piece itself. The levels are added once, to the
  // owned piece, and the result is then assigned: level 4 raised by 3 gives 7 in either case.
  gear->level = owned->level += lv;
  KeepRaised(owned, "level");
  return true;
}

bool GearManager::RarityUpGear(const std::vector<GameResource>& rsUpdate, const std::shared_ptr<GearData>& gear,
                               const std::string& location, const std::string& eventIc) {
  const std::shared_ptr<GearData> held = GetGearData(gear->uniqueID);
  // Stands before the payment, so Legendary gear isn't charged for a raise it can't get. Missing
  // gear passes here and is turned down by `PayFor`.
  if (held && held->GearRarity() >= GameRarity::Legendary) return false;
  const std::shared_ptr<GearData> owned = PayFor(*gear, rsUpdate, location, eventIc);
  if (!owned) return false;
  // Counts from the rarity and not from the tier, so steps between two plain tiers are dropped:
  // rarity value 2 leads to 300 from whichever of its tiers.
  gear->mergeRarity = owned->mergeRarity = GearMergeRarity((int(owned->GearRarity()) + 1) * stepsPerRarity);
  KeepRaised(owned, "rarity");
  return true;
}

// ---- power

float GearManager::GetRarityCoff(GameRarity rarity) const {
  constexpr float other = 1;
  const float* coefficient = OfRarity(rarity, formular.commonCoefficient, formular.rareCoefficient,
                                      formular.epicCoefficient, formular.legendaryCoefficient, other);
  return coefficient ? *coefficient : other;
}

// Growth compounds by level, and level 1 has the exponent 0, so only the rarity scales it there. A
// base of 100 at level 3, with a level coefficient of 1.1 and a rarity coefficient of 1.5, gives
// 1.5 * 1.21 * 100 = 181.5.
double GearManager::CalculateGearStat(float baseStat, int level, GameRarity rarity) const {
  return GetRarityCoff(rarity) * std::pow(formular.levelCoefficient, float(level - 1)) * baseStat;
}

}  // namespace Varnholt
