/*
 * Answers questions to the configuration tables, which live in one shared instance. The tables
 * have to be filled first: the getters that go through RowOf throw on an empty one. FindCharacter
 * differs, as it gives null both for an empty table and for an unknown id. The last two methods
 * belong together and keep the adventure log's position shifted by one.
 */
#include "game/data/tables/cache_game_configs.h"

#include "engine/base/log.h"
#include "engine/format/number.h"
#include "engine/reflection/static.h"
#include "game/pve/level_design.h"

namespace Varnholt {

namespace {

// The key is a pointer to a member, so one search serves every table. The first matching row wins.
// The result points into the vector and is no longer valid once the table is refilled.
template <class Row, class Key>
const Row& RowOf(const std::vector<Row>& table, Key Row::* key, Key wanted) {
  // Needed before back() below, which is undefined on an empty vector.
  if (table.empty()) throw std::logic_error("a configuration table was asked before it was loaded");
  for (const Row& row : table)
    if (row.*key == wanted) return row;
  // With rows for levels 1 to 100, level 101 gets row 100, but so does level 0: the order of the
  // table decides, not the nearest key.
  return table.back();
}

}  // namespace

// Defined here and not in the header, where MapLevelDesignDto is only declared: making and
// destroying the vector of them needs the whole type.
CacheGameConfigs::CacheGameConfigs() = default;
CacheGameConfigs::~CacheGameConfigs() = default;

CacheGameConfigs& CacheGameConfigs::Get() {
  static Static<CacheGameConfigs> all;
  return *all;
}

const GameCharacterConfig* CacheGameConfigs::FindCharacter(int id) const {
  for (const GameCharacterConfig& character : characters)
    if (character.id == id) return &character;
  return nullptr;
}

const HeroUpgradeLevelConfigModel& CacheGameConfigs::GetUpgradeLevelConfig(int level) const {
  Log("Get level of: " + std::to_string(level));
  return RowOf(heroUpgradeLevelConfigs, &HeroUpgradeLevelConfigModel::level, level);
}

const HeroUpgradeRarityConfigModel& CacheGameConfigs::GetUpgradeRarityConfig(GameRarity rarity) const {
  return RowOf(heroUpgradeRarityConfigs, &HeroUpgradeRarityConfigModel::rarity, rarity);
}

const HeroUpgradeLimitBreakConfigModel& CacheGameConfigs::GetHeroUpgradeLimitBreakConfig(
    GameLimitBreak limitBreak) const {
  return RowOf(heroUpgradeLimitBreakConfigs, &HeroUpgradeLimitBreakConfigModel::limitBreak, limitBreak);
}

const GameRarityLimitUpgradeConfigModel& CacheGameConfigs::GetHeroRarityLimitUpgradeConfig(GameRarity rarity) const {
  return RowOf(rarityHeroLimitUpgradeConfigs, &GameRarityLimitUpgradeConfigModel::rarity, rarity);
}

const BuildingUpgradeLevelConfigModel& CacheGameConfigs::GetBuildingUpgradeLevelConfig(int level) const {
  return RowOf(buildingUpgradeLevelConfigs, &BuildingUpgradeLevelConfigModel::level, level);
}

GameResourceAnalyticData CacheGameConfigs::GetAnalyticForResource(const GameResource& resource) const {
  for (const GameAssetAnalyticDto& asset : gameAssetAnalyticDtos)
    if (asset.itemCategory == resource.itemCategory && asset.iId == resource.id)
      return {ToLower(EnumToText(TypeOf<GameRarity>(), int64_t(asset.analyticRarity))), asset.analyticName};
  // A resource without a row still gets a usable name: currency 7 is reported as common, with its
  // category, an underscore and 7.
  return {"common",
          EnumToText(TypeOf<ItemCategory>(), int64_t(resource.itemCategory)) + "_" + std::to_string(resource.id)};
}

RpgIndex CacheGameConfigs::OldAdvRpgIndex() const {
  if (!oldAdvRpgLevel || !oldAdvRpgRound) return RpgIndex::LoadIndex(0, 0);
  // Takes back the step that SetOldAdvRpgIndex adds. If 12 was set, the stored chapter and stage
  // are those of 13, and this returns 12.
  return RpgIndex::LoadIndex(RpgIndex::LoadIndex(*oldAdvRpgLevel, *oldAdvRpgRound).index - 1);
}

void CacheGameConfigs::SetOldAdvRpgIndex(const RpgIndex& index) {
  // Stores the place after the given one, as chapter and stage; OldAdvRpgIndex relies on that
  // shift, so change both together.
  RpgIndex next = RpgIndex::LoadIndex(index.index + 1);
  oldAdvRpgLevel = next.chapter;
  oldAdvRpgRound = next.stage;
}

}  // namespace Varnholt
