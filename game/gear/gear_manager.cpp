/*
 * Keeps the player's gear in memory, as a list for searches and as a map by id, and builds each
 * piece from profile data and config tables. SetupConfig has to run before Setup or ReloadProfile,
 * or the lookups fail and the pieces are left out. Gains and losses go to the inventory store
 * first and reach memory, reports and events only if it accepts them. Pieces are shared objects,
 * so a change made in place, such as wearing, is seen by everyone who holds one.
 */
#include "game/gear/gear_manager.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/format/number.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/analytics/resource_report.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/helpers/random_helper.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/economy/chest_data_manager.h"

namespace Varnholt {

constexpr int syncDelay = 5000;  // milliseconds

namespace {

// Finds a row by id, one after another. A missing id throws out_of_range, which Load turns into a
// skipped piece; BuildGearBuffModel and GetModelInitialRarity pass it on to their caller.
template <class Row>
const Row& RowOf(const std::vector<Row>& table, int id, const char* what) {
  for (const Row& row : table)
    if (row.id == id) return row;
  throw std::out_of_range(Format("the gear tables have no {0} {1}", {what, id}));
}

// Gives the first value and then MAX_LEVEL more, each grown from the one before and rounded up, so
// the rounding adds up along the way. With a coefficient of 0.25, 10 is followed by 13 (from
// 12.5), 17 (from 16.25) and 22 (from 21.25). A first value of 0 stays 0 at every level.
GearStatBuff Curve(float first) {
  const float growth = 1 + Qov::RemoteConfigSDK::Values().gearLevelCoefficient;
  GearStatBuff curve{{first}};
  for (int level = 0; level < GearData::MAX_LEVEL; ++level)
    curve.levelBuffs.push_back(std::ceil(growth * curve.levelBuffs.back()));
  return curve;
}

std::string NameOf(GearType type) { return EnumToText(TypeOf<GearType>(), int64_t(type)); }

Qov::InventoryService& Store() { return Qov::QovApp::Instance().inventoryService; }

// Gives -1 if no hero wears the piece, the value that stands for unworn gear throughout this
// class.
int OwnerOf(const std::vector<CharacterGear>& heroGears, int gearId) {
  for (const CharacterGear& worn : heroGears)
    if (worn.playerGearId == gearId) return worn.characterId;
  return -1;
}

}  // namespace

void GearManager::SetupConfig(std::vector<GearSetModel> sets, std::vector<GearBuffModel> buffs,
                              std::vector<GearModel> models, const std::vector<GearUpgradeRarityConfig>& rarityRows,
                              const std::vector<GearUpgradeLevelConfig>& levelRows,
                              const std::vector<GameGearUpgradeLimitBreakConfig>& limitBreakRows,
                              const std::vector<GameGearUpgradeAwakeningConfig>& awakeningRows,
                              GamePowerFormular powerFormular, GearCostPowerFormular costFormular) {
  gearSets = std::move(sets);
  gearBuffs = std::move(buffs);
  gearItemModels = std::move(models);
  formular = powerFormular;
  costPowerFormular = costFormular;
  gearLevelUpData.Setup(levelRows, costFormular);
  gearEvolveUpData.Setup(rarityRows, costFormular);
  gearLimitBreakUpData.Setup(limitBreakRows, costFormular);
  gearAwakeningUpData.Setup(awakeningRows, costFormular);
  Map<int, std::string> icons;
  // Reads the member, because the parameter models has been moved from by now.
  for (const GearModel& model : gearItemModels) icons[model.id] = model.iconName;
  if (SpriteDataManager::Exists()) SpriteDataManager::Instance()->LoadGearIcons(std::move(icons));
}

void GearManager::Setup(const VnUserProfile& profile) {
  // Starts over with new objects. Pointers to earlier pieces that others still hold no longer
  // belong to the manager.
  gearData.clear();
  gearById.clear();
  const std::vector<CharacterGear> heroGears = profile.GetCharacterGears();
  for (const PlayerGearViewModel& gear : profile.gears)
    if (auto loaded = Load(heroGears, gear)) Keep(loaded);
  isInitialized = true;
}

// Updates owned pieces in place, so pointers held elsewhere stay good, and adds those that are
// new. An owned piece takes over only level, limit break and awakening; its rarity, owner and slot
// stay, and pieces absent from the profile aren't removed.
void GearManager::ReloadProfile(const VnUserProfile& profile) {
  const std::vector<CharacterGear> heroGears = profile.GetCharacterGears();
  for (const PlayerGearViewModel& gear : profile.gears) {
    const std::shared_ptr<GearData> owned = GetGearData(gear.id);
    if (!owned) {
      if (auto loaded = Load(heroGears, gear)) Keep(loaded);
      continue;
    }
    owned->level = gear.level;
    owned->limitBreak = gear.LB;
    owned->awakening = gear.awakening;
  }
}

// The handler covers the whole function. An id that the tables lack costs just this one piece,
// which is logged and comes back as nullptr, so callers have to check. Other exceptions pass
// through.
std::shared_ptr<GearData> GearManager::Load(const std::vector<CharacterGear>& heroGears,
                                            const PlayerGearViewModel& gear) const try {
  return CreateGearFromRemote(heroGears, gear);
} catch (const std::out_of_range&) {
  LogError("Could not load gear: " + ToJson(gear), std::current_exception());
  return nullptr;
}

// List and map have to change together, since GetGearData reads the map and the searches read the
// list. The id must be new: emplace wouldn't replace an entry, while the list would take a second
// one.
void GearManager::Keep(const std::shared_ptr<GearData>& gear) {
  gearData.push_back(gear);
  gearById.emplace(gear->uniqueID, gear);
}

// The caller has to hold the piece itself, because its id is read again after the list has let go
// of it and while the map does. Remove does so through its own copy of the list.
void GearManager::Drop(const GearData& gear) {
  std::erase_if(gearData, [&](const auto& one) { return one->uniqueID == gear.uniqueID; });
  gearById.erase(gear.uniqueID);
}

// ---- coming and going

void GearManager::AddGear(const PlayerGearViewModel& data, const std::string& location, const std::string& eventIc) {
  // An id already owned is ignored, so the same piece arriving twice is added and reported once.
  if (GetGearData(data.id)) return;
  // Without a list of heroes, OwnerOf finds nobody and the piece starts out unworn.
  const std::shared_ptr<GearData> gear = Load({}, data);
  if (gear && AddGear(gear, location, eventIc)) EventDispatcher::PostEvent(EventID::ObtainGear, this);
}

bool GearManager::AddGear(const std::shared_ptr<GearData>& gear, const std::string& location,
                          const std::string& eventIc) {
  return AddListGear({gear}, location, eventIc);
}

bool GearManager::AddListGear(const GearList& listReward, const std::string& location, const std::string& eventIc) {
  // The store comes first: if it refuses, memory stays as it was and nothing is reported or
  // posted.
  if (!Store().UpdateGearLocal(listReward, {}, true)) return false;
  for (const auto& gear : listReward) {
    Keep(gear);
    Log(Format("Added {0} Id {1} to List Gear", {gear->nameGear, gear->uniqueID}));
    ReportResourceIncome(NameOf(gear->gearType), gear->id, location, eventIc);
  }
  // Posted once for the whole list, after the last piece is in, so listeners find all of them.
  EventDispatcher::PostEvent(EventID::ChangeGear, this, GearType::All);
  return true;
}

bool GearManager::RemoveGear(const std::shared_ptr<GearData>& gear, const std::string& location,
                             const std::string& eventOc) {
  return Remove({gear}, gear->gearType, location, eventOc);
}

bool GearManager::RemoveListGear(const GearList& listReward, const std::string& location, const std::string& eventOc) {
  return Remove(listReward, GearType::All, location, eventOc);
}

bool GearManager::Remove(GearList gears, GearType changed, const std::string& location, const std::string& eventOc) {
  if (!Store().UpdateGearLocal({}, gears, true)) {
    Log("Couldn't remove list gear !");
    return false;
  }
  for (const auto& gear : gears) {
    Drop(*gear);
    ReportResourceOutcome(NameOf(gear->gearType), gear->id, location, eventOc);
  }
  EventDispatcher::PostEvent(EventID::ChangeGear, this, changed);
  return true;
}

// Claims one piece of each droppable model as a reward, and syncs when syncDelay has passed after
// the claim.
Task<> GearManager::AddAllGearToPlayer() {
  std::vector<GameResource> all;
  for (int model : GearIdDropables()) all.push_back({ItemCategory::Gear, model, 1});
  co_await ChestDataManager::Instance()->ProcessAndClaimRewards(std::move(all), "cheat", "cheat");
  co_await Delay(syncDelay);
  Qov::QovApp::Instance().SyncChangedData();
}

// ---- wearing

bool GearManager::EquipGear(int uniqueId, GearType slot, int owner) {
  const bool isWorn = Wear(uniqueId, int(slot), owner);
  Log(Format(isWorn ? "equip gear Id: {0} to Slot {1}!" : "Couldn't equip gear Id: {0} to Slot {1}!",
             {uniqueId, NameOf(slot)}));
  return isWorn;
}

bool GearManager::UnEquipGear(int uniqueId) {
  const bool isFree = Wear(uniqueId, -1, -1);
  Log(Format(isFree ? "UnEquip gear Id: {0}" : "Couldn't UnEquip gear Id: {0}", {uniqueId}));
  return isFree;
}

// Putting on and taking off are the same step, with -1 as slot and owner for the latter. An
// unknown id changes nothing and gives false. Another piece that the hero wears in the same slot
// isn't freed here.
bool GearManager::Wear(int uniqueId, int slot, int owner) {
  const std::shared_ptr<GearData> gear = GetGearData(uniqueId);
  if (!gear) return false;
  gear->slotEquip = slot;
  gear->ownerId = owner;
  Store().UpdateGearLocal({gear}, {}, true);
  EventDispatcher::PostEvent(EventID::ChangeGear, this, gear->gearType);
  return true;
}

// ---- what there is

template <class Fits>
GearList GearManager::Choose(Fits fits) const {
  // A new list of the same shared pieces, in the order of gearData.
  GearList chosen;
  std::ranges::copy_if(gearData, std::back_inserter(chosen), fits);
  return chosen;
}

std::shared_ptr<GearData> GearManager::GetGearData(int uniqueId) const {
  auto gear = gearById.find(uniqueId);
  return gear == gearById.end() ? nullptr : gear->second;
}

GearList GearManager::GetAllItemGear(GearType type) const {
  return Choose([&](const auto& gear) { return gear->gearType == type; });
}

GearList GearManager::GetGearByOwner(int heroId) const {
  return Choose([&](const auto& gear) { return gear->ownerId == heroId; });
}

int GearManager::CountWornOfSet(int gearSetId, int heroId) const {
  // Unworn gear has the owner -1, so without this check asking for no hero would count the free
  // pieces of the set.
  return heroId == -1 ? 0 : int(std::ranges::count(GetGearByOwner(heroId), gearSetId, &GearData::gearSetId));
}

BonusStasData GearManager::LoadBonusStats(int heroId) const {
  BonusStasData sum;
  for (const auto& gear : gearData)
    if (gear->ownerId == heroId) sum = sum + gear->LoadBonusStats();
  return sum;
}

std::shared_ptr<GearData> GearManager::GetGearInSlot(GearType slot, int heroId) const {
  auto worn = std::ranges::find_if(
      gearData, [&](const auto& gear) { return gear->ownerId == heroId && gear->slotEquip == int(slot); });
  return worn == gearData.end() ? nullptr : *worn;
}

bool GearManager::HasItemUpper(int heroId, GearType slot, const GearData* oldGear,
                               const CharacterStasConfig& statConfig) const {
  // Compared as a pair: power decides, and rarity counts only when power is equal. A power of 121
  // beats 120 whatever the rarities are.
  auto worth = [&](const GearData& gear) {
    return std::pair(GearDataExtensions::LoadPowerForHero(gear, heroId, statConfig), gear.GearRarity());
  };
  // Worked out once, ahead of the search. Without old gear there is no bar, and one unworn piece
  // for the slot is enough; otherwise a piece of equal worth doesn't count as better.
  const auto least = oldGear ? std::optional(worth(*oldGear)) : std::nullopt;
  return std::ranges::any_of(gearData, [&](const auto& gear) {
    return gear->ownerId == -1 && gear->gearType == slot && (!least || worth(*gear) > *least);
  });
}

// ---- models

GearBuffData GearManager::BuildGearBuffModel(int gearId) const {
  const GearModel& model = ModelOf(gearId);
  // Curve leaves its first value unrounded, so attack is rounded up beforehand: a base of 12.4
  // starts at 13. Health goes in as it is, and the plain base values are kept beside the curves.
  GearBuffData stats{Curve(std::ceil(model.baseAttackDamage)), Curve(model.baseHp), model.baseHp,
                     model.baseAttackDamage};
  Log(Format("gear rarity: {0}, gearId: {1}, modelAtk {2}, level1 atk: {3}",
             {GameRarityExtensions::ToDisplayName(model.initialRarity), gearId, model.baseAttackDamage,
              stats.atkGearStats.levelBuffs[0]}));
  return stats;
}

std::shared_ptr<GearData> GearManager::CreateGearFromRemote(const std::vector<CharacterGear>& heroGears,
                                                            const PlayerGearViewModel& data) const {
  const GearModel& model = ModelOf(data.gearId);
  GearBuffData stats = BuildGearBuffModel(data.gearId);
  // Each of the five buff ids must be in the table. One that is missing throws, and Load then
  // leaves out the whole piece.
  auto buff = [&](int id, GameRarity line) { return GearBuff(RowOf(gearBuffs, id, "buff"), line); };
  // What the player has raised comes from the profile, the rest mostly from the model. slotEquip
  // gets the model's slot even if nobody wears the piece, so ownerId is what tells whether it is
  // worn.
  return std::make_shared<GearData>(GearData{
      .uniqueID = data.id,
      .id = data.gearId,
      .gearSetId = model.gearSetId,
      .level = data.level,
      .mergeRarity = data.mergeRarity,
      .limitBreak = data.LB,
      .awakening = data.awakening,
      .iconName = data.iconName,
      .description = model.description,
      .gearType = model.slot,
      .slotEquip = int(model.slot),
      .nameGear = model.name,
      .ownerId = OwnerOf(heroGears, data.id),
      .baseAtk = stats.baseAtk,
      .baseHp = stats.baseHp,
      .hpBuff = std::move(stats.hpGearStats),
      .atkBuff = std::move(stats.atkGearStats),
      .commonBuff = buff(model.commonBuffId, GameRarity::Common),
      .rareBuff = buff(model.rareBuffId, GameRarity::Rare),
      .epicBuff = buff(model.epicBuffId, GameRarity::Epic),
      .legendaryBuff = buff(model.legendaryBuffId, GameRarity::Legendary),
      .mythicBuff = buff(model.mythicBuffId, GameRarity::Mythic),
      .increasePower = model.increasePower,
      .increaseEffectiveHP = model.increaseEffectiveHP,
      .initialRarity = model.initialRarity,
  });
}

const std::vector<int>& GearManager::GearIdDropables() const {
  // Filled on first use and kept from then on; as long as nothing qualifies, each call searches
  // again.
  if (gearIdDropables.empty())
    for (const GameAssetAnalyticDto& asset : CacheGameConfigs::Get().gameAssetAnalyticDtos)
      if (asset.itemCategory == ItemCategory::Gear && asset.gachable) gearIdDropables.push_back(asset.iId);
  return gearIdDropables;
}

const GearModel* GearManager::GetRandomGearByRarityAndSlot(GearType gearType, GameRarity initialRarity) const {
  // Holds pointers into gearItemModels, so the result is good only until SetupConfig replaces that
  // table. Models that aren't droppable are left out even if slot and rarity match.
  std::vector<const GearModel*> models;
  for (const GearModel& model : gearItemModels)
    if (model.slot == gearType && model.initialRarity == initialRarity &&
        std::ranges::find(GearIdDropables(), model.id) != GearIdDropables().end())
      models.push_back(&model);
  return RandomHelper::SelectRandom(models);
}

GameRarity GearManager::GetModelInitialRarity(int modelId) const { return ModelOf(modelId).initialRarity; }

const GearModel& GearManager::ModelOf(int modelId) const { return RowOf(gearItemModels, modelId, "model"); }

}  // namespace Varnholt
