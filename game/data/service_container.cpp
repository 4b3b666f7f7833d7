/*
 * Fills in the configuration tables that content left out, answers lookups in them, and decides
 * which features are open. OnWake has to run before the lookups, which use the tables without
 * checking for null. Feature checks combine three sources: the chapter demanded by the remote
 * configuration, the furthest chapter in the signed-in player's profile, and the tutorial step
 * kept on the device.
 */
#include "game/data/service_container.h"

#include "engine/assets/text_asset.h"
#include "engine/base/log.h"
#include "engine/format/number.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/buildings/building_data_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/heroes/hero_detail_config.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/progression/adventure/adventure_log_data.h"
#include "game/pve/campaign_data.h"
#include "game/pve/defence/defender_data.h"
#include "game/pve/drop_tables.h"
#include "game/pve/game_mode_data.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/roguelike_config.h"

namespace Varnholt {

namespace {

using Remote = Qov::RemoteConfigData;

// Pairs a feature's name with the remote value that holds its chapter. It is a pointer to the
// member, not a number, so the table can be constant while the value is read afresh at each check.
struct Feature {
  std::string_view name;
  int Remote::* chapter;
};
constexpr Feature features[] = {
    {"HeroManagement", &Remote::levelRpgUnlockHeroManagement},
    {"BattlePass", &Remote::levelRpgUnlockBattlePass},
    {"Relic", &Remote::levelRpgUnlockRelic},
    {"Base", &Remote::levelRpgUnlockWorldMap},  // the player's island opens with the map
    {"Shop", &Remote::levelRpgUnlockShop},
    {"Training", &Remote::levelRpgUnlockTraining},
    {"NewTeamSlot", &Remote::levelRpgUnlockSlot3},
    {"GameMode", &Remote::levelRpgUnlockGameMode},
    {"TowerDefender", &Remote::levelRpgUnlockTowerDefender},
};

std::optional<int> UnlockChapter(std::string_view feature) {
  for (const Feature& known : features)
    if (known.name == feature) return Qov::RemoteConfigSDK::Values().*known.chapter;
  // An unlisted name has no chapter, which makes both feature checks answer false.
  return {};
}

int ReachedChapter() {
  const std::shared_ptr<VnUserProfile>& profile = Qov::QovApp::Instance().profile;
  // Without a profile the player counts as being at chapter 0, so a feature that asks for chapter
  // 0 is open even then.
  return profile ? profile->TouchedRpgIndex().chapter : 0;
}

// Goes through the given references in order and creates an asset for each null one. Tables that
// are already set stay untouched.
template <class... Tables>
void MakeMissing(Ref<Tables>&... tables) {
  ((tables ? void() : void(tables = NewAsset<Tables>())), ...);
}

}  // namespace

void ServiceContainer::OnWake() {
  FastSingleton::OnWake();
  MakeMissing(buildingDataManager, heroDetailConfig, characterLimitBreakBonus, chestItemDropRateConfig, campaignData,
              bossTowerData, farmCoinData, farmSoulData, cardDb, dropChestInBattleConfig, defenderData, dataTowerLevel,
              dataDropRateItemOnObjectDestroyed, dataDropRateItemOnBossDie, dataDropRateItemOnTowerBossDie,
              rogueLikeConfig, adventureLogData, embedShopConfigs);
}

bool ServiceContainer::IsFeatureUnlock(std::string_view feature) const {
  const std::optional<int> chapter = UnlockChapter(feature);
  // With a feature set to chapter 5, a player at 4 finds it locked unless its tutorial step is
  // above 0. A begun tutorial thus keeps it open if the remote value is raised later, but can't
  // open an unlisted feature.
  return chapter && (ReachedChapter() >= *chapter || PlayerPrefsData::GetFtueStep(std::string(feature)) > 0);
}

bool ServiceContainer::IsFeatureEnoughLevelUnlock(std::string_view feature) const {
  const std::optional<int> chapter = UnlockChapter(feature);
  // Equal, not at least: for chapter 5 this is true at 5 and false at 4 and 6, while
  // IsFeatureUnlock stays true from 5 on. The tutorial step plays no part.
  return chapter && ReachedChapter() == *chapter;
}

DropRateItemInLevel ServiceContainer::GetDataDropRateItemInLevel(int level) const {
  return dataDropRateItemOnObjectDestroyed->OfLevel(level);
}

DropRateItemInLevel ServiceContainer::GetDataDropRateItemOnBossDie(int id, int level) const {
  Log(Format("GetDataDropRateItemOnBossDie: id: {0}, level: {1}", {id, level}));
  // Two lookups: the boss gives its own table, and the level then picks the drops within that
  // table.
  return dataDropRateItemOnBossDie->OfBoss(id).dataDropRateItems->OfLevel(level);
}

DropRateItemInLevel ServiceContainer::GetDataDropRateItemOnTowerBossDie(int id, int level) const {
  Log(Format("GetDataDropRateItemOnTowerBossDie: id: {0}, level: {1}", {id, level}));
  // Same steps as for other bosses, but in a table of its own, so the same id can drop other items
  // in the tower.
  return dataDropRateItemOnTowerBossDie->OfBoss(id).dataDropRateItems->OfLevel(level);
}

const BuildingDataEntry* ServiceContainer::GetEntryById(int id) const { return buildingDataManager->GetEntryById(id); }

const BuildingConfig* ServiceContainer::GetBuildingConfigByIdAndLevel(int id, int level) const {
  return buildingDataManager->GetBuildingConfigByIdAndLevel(id, level);
}

}  // namespace Varnholt
