#include "game/gear/gear_manager.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/format/number.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/helpers/random_helper.h"
#include "game/data/profile/user_profile.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/game_limit_break_config.h"

namespace Varnholt {

namespace {

template <class Row>
const Row& RowOf(const std::vector<Row>& table, int id, const char* what) {
  for (const Row& row : table)
    if (row.id == id) return row;
  throw std::out_of_range(Format("the gear tables have no {0} {1}", {what, id}));
}

/// The first entry whose members have these values; none when there is none.
template <class Entry, class... Key>
const Entry* EntryOf(const std::vector<Entry>& table, std::pair<Key Entry::*, Key>... wanted) {
  for (const Entry& entry : table)
    if (((entry.*wanted.first == wanted.second) && ...)) return &entry;
  return nullptr;
}

GearStatBuff Curve(float first) {
  const float growth = 1 + Qov::RemoteConfigSDK::Values().gearLevelCoefficient;
  GearStatBuff curve{{first}};
  for (int level = 0; level < GearData::MAX_LEVEL; ++level)
    curve.levelBuffs.push_back(std::ceil(growth * curve.levelBuffs.back()));
  return curve;
}

int OwnerOf(const std::vector<CharacterGear>& heroGears, int gearId) {
  for (const CharacterGear& worn : heroGears)
    if (worn.playerGearId == gearId) return worn.characterId;
  return -1;
}

bool MeetsRequirement(const GearData& material, const GearData& main, GameGearMergeSlotRequirement requirement) {
  switch (requirement) {
    case GameGearMergeSlotRequirement::None:
      return true;
    case GameGearMergeSlotRequirement::SameItem:
      return material.id == main.id;
    case GameGearMergeSlotRequirement::SameSlot:
      return material.gearType == main.gearType;
  }
  return false;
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
  for (const GearModel& model : gearItemModels) icons[model.id] = model.iconName;
  if (SpriteDataManager::Exists()) SpriteDataManager::Instance()->LoadGearIcons(std::move(icons));
}

void GearManager::Setup(const VnUserProfile& profile) {
  gearData.clear();
  const std::vector<CharacterGear> heroGears = profile.GetCharacterGears();
  for (const PlayerGearViewModel& gear : profile.gears) Add(heroGears, gear);
}

void GearManager::Add(const std::vector<CharacterGear>& heroGears, const PlayerGearViewModel& gear) try {
  gearData.push_back(CreateGearFromRemote(heroGears, gear));
} catch (const std::out_of_range&) {
  LogError("Could not load gear: " + ToJson(gear), std::current_exception());
}

void GearManager::ReloadProfile(const VnUserProfile& profile) {
  const std::vector<CharacterGear> heroGears = profile.GetCharacterGears();
  for (const PlayerGearViewModel& gear : profile.gears) {
    auto owned = std::ranges::find(gearData, gear.id, &GearData::uniqueID);
    if (owned == gearData.end()) {
      Add(heroGears, gear);
      continue;
    }
    (*owned)->level = gear.level;
    (*owned)->limitBreak = gear.LB;
    (*owned)->awakening = gear.awakening;
  }
}

GearBuffData GearManager::BuildGearBuffModel(int gearId) const {
  const GearModel& model = ModelOf(gearId);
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
  auto buff = [&](int id, GameRarity line) { return GearBuff(RowOf(gearBuffs, id, "buff"), line); };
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

GearList GearManager::GetGearByOwner(int heroId) const {
  GearList worn;
  std::ranges::copy_if(gearData, std::back_inserter(worn), [&](const auto& gear) { return gear->ownerId == heroId; });
  return worn;
}

const GearModel* GearManager::GetRandomGearByRarityAndSlot(GearType gearType, GameRarity initialRarity) const {
  auto mayDrop = [](int id) {
    return std::ranges::any_of(CacheGameConfigs::Get().gameAssetAnalyticDtos, [id](const GameAssetAnalyticDto& asset) {
      return asset.itemCategory == ItemCategory::Gear && asset.iId == id && asset.gachable;
    });
  };
  std::vector<const GearModel*> models;
  for (const GearModel& model : gearItemModels)
    if (model.slot == gearType && model.initialRarity == initialRarity && mayDrop(model.id)) models.push_back(&model);
  return RandomHelper::SelectRandom(models);
}

GameRarity GearManager::GetModelInitialRarity(int modelId) const { return ModelOf(modelId).initialRarity; }

const GearLevelData* GearManager::GetGearLevelData(GameRarity rarity, int level) const {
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
  const int slot = int(gear.gearType);
  GameResource shards{.id = int(CurrencyType::ShardGear) + slot}, scrolls{.id = int(CurrencyType::ScrollSmith) + slot};
  const auto& levels = gearLevelUpData.GetUpgradeDataForRarity(gear.initialRarity);
  for (int level = 1; level <= gear.level; ++level) {
    const GearLevelData* cost = levels.Find(level);
    if (!cost) continue;
    scrolls.amount += cost->amountScrollSmith;
    Log(Format("Cost upgrade for level {0} is {1} scroll", {level, cost->amountScrollSmith}));
  }
  const auto& limitBreaks = gearLimitBreakUpData.GetUpgradeDataForRarity(gear.initialRarity);
  for (int step = 0; step <= int(gear.limitBreak); ++step) {
    const GearLimitBreakData* cost = limitBreaks.Find(GameLimitBreak(step));
    if (!cost) continue;
    scrolls.amount += cost->scroll;
    shards.amount += cost->shard;
    Log(Format("Cost upgrade for limitBreak {0} is {1} shard and {2} scroll", {step, cost->shard, cost->scroll}));
  }
  return {shards, scrolls};
}

bool GearManager::IsMergeable(int uniqueId) const {
  auto main = std::ranges::find(gearData, uniqueId, &GearData::uniqueID);
  if (main == gearData.end()) return false;
  const auto& formulars = CacheGameConfigs::Get().gearConfigs.mergeFomulars;
  auto formular = std::ranges::find(formulars, (*main)->mergeRarity, &GameGearMergeFormular::base);
  if (formular == formulars.end()) return false;

  auto count = [&](GearMergeRarity tier) {
    return std::ranges::count_if(gearData, [&](const auto& gear) {
      return gear != *main && gear->mergeRarity == tier && MeetsRequirement(*gear, **main, formular->slotRequirement);
    });
  };
  const bool needTwoAlike = formular->slot2 == formular->slot1;
  return count(formular->slot1) > int(needTwoAlike) && (!formular->slot2 || count(*formular->slot2) > 0);
}

const GearModel& GearManager::ModelOf(int modelId) const { return RowOf(gearItemModels, modelId, "model"); }

}  // namespace Varnholt
