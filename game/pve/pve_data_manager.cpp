/*
 * Keeps the run in progress and looks up the level, round, map and rewards that fit the player's
 * standing. A campaign run passes through Keep to SaveFile, which writes it into the profile and
 * syncs only when it has changed; a tower run stays in memory, tied to its battle. What each hero
 * did is summed apart, in battleStatsData. Campaign and tower lookups fall back to a first,
 * nearest or empty row, so their callers get a valid reference even without a matching entry.
 */
#include "game/pve/pve_data_manager.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_controller.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/data/service_container.h"
#include "game/pve/rushes/farm_tower_data.h"

namespace Varnholt {

using Qov::QovApp;

constexpr const char *mapToClear = "Rpg_Level_1", *mapToHold = "Survival_level_1";
// Used when matchTime is 0 or less.
constexpr int usualMatchTime = 120;  // seconds, for a stage that names none

// ---- the run

constexpr int highestRunLevel = 1000;
constexpr float largestRunNumber = 1e9f;  // of kills, experience and health
constexpr int mostOfOneItem = 1'000'000;

static bool IsLoot(const GameResource& item) {
  if (item.amount < 0 || item.amount > mostOfOneItem) return false;
  // Other categories make the whole run unreadable, not just the item.
  return item.itemCategory == ItemCategory::Currency || item.itemCategory == ItemCategory::Gear;
}

/// Throws when it holds what no play can reach.
static PVEPlayerData ReadRun(const std::string& json) {
  PVEPlayerData run = FromJson<PVEPlayerData>(json);
  // NaN and infinity fail here as well as negative numbers.
  auto isSound = [](auto... numbers) { return ((numbers >= 0 && float(numbers) <= largestRunNumber) && ...); };
  bool areAllSound = run.level <= highestRunLevel && isSound(run.level, run.KillCount, run.exp, run.expVar);
  for (const HeroDataBattle& hero : {run.hero1Data, run.hero2Data, run.hero3Data})
    areAllSound &= isSound(std::abs(hero.heroCurrentHp), hero.heroMaxHP);
  areAllSound &= isSound(run.loot.gold, run.loot.soul);
  for (const GameResource& item : run.loot.items) areAllSound &= IsLoot(item);
  // LoadOldData catches this and begins a new run.
  if (!areAllSound) throw DataError("a number is out of its range");
  return run;
}

void PVEDataManager::LoadOldData() {
  battleStatsData = BattleStatsSaver::Load();
  // The try covers only the reading. A missing record and an unreadable one both go on to the
  // fresh start below, which overwrites what was kept.
  if (const std::string* kept = QovApp::Instance().profile->datas.Find(PLAYER_DATA_KEY)) try {
      _currentData = ReadRun(*kept);
      changedAt = _currentData.changedAt;
      if (_currentData.isNewData) battleStatsData = {};  // the game was closed on the result of the last run
      return;
    } catch (const DataError& error) {
      LogError(std::string("the run can't be read and begins anew: ") + error.what());
    }
  Log("There are no save files to load!");
  _currentData = {};
  battleStatsData = {};
  SaveFile();
}

// Clears the run of the current mode only: during a tower battle the campaign run stays.
void PVEDataManager::ResetData() { Keep({}); }

void PVEDataManager::ForgetCampaignRun(bool hasNextBegun) {
  // Doesn't go through Keep, so the campaign run is cleared even during a tower battle.
  _currentData = {.isNewData = !hasNextBegun};
  SaveFile();
  ResetDataStats();
}

void PVEDataManager::SaveData(int kill, float exp, float expVar, int level, HeroDataBattle hero1Hp,
                              HeroDataBattle hero2Hp, HeroDataBattle hero3Hp, std::vector<std::string> listAbility,
                              LootOfRun loot) {
  if (!BattleController::IsMode(BattleMode::Tower)) BattleStatsSaver::Save(battleStatsData);
  const bool hasRevived = BattleController::instance && BattleController::instance->hasRevived;
  // Filled by position: a field inserted into PVEPlayerData would shift the values after it.
  Keep({kill, false, level, exp, expVar, hero1Hp, hero2Hp, hero3Hp, std::move(listAbility), std::move(loot), false,
        hasRevived});
}

void PVEDataManager::SetFallen(bool hasFallen) {
  PVEPlayerData run = _currentData;
  // Stops when nothing changes, which spares a save.
  if (std::exchange(run.hasFallen, hasFallen) == hasFallen) return;
  Keep(std::move(run));
  QovApp::Instance().SaveBeforeUpload();
}

void PVEDataManager::GetUp(float health) {
  PVEPlayerData run = _currentData;
  run.hasFallen = false;
  run.hasRevived = true;
  for (HeroDataBattle* hero : {&run.hero1Data, &run.hero2Data, &run.hero3Data}) {
    hero->isDead = false;
    // Raises health to the given share but never lowers it: with 0.5 and a maximum of 200, a hero
    // at 30 gets 100 and one at 150 keeps 150.
    hero->heroCurrentHp = std::max(hero->heroCurrentHp, health * hero->heroMaxHP);
  }
  Keep(std::move(run));
  QovApp::Instance().SaveBeforeUpload();
}

void PVEDataManager::Keep(PVEPlayerData run) {
  if (BattleController::IsMode(BattleMode::Tower)) {
    towerRun = std::move(run);
    // Remembered with the run, because GetPVEPlayerData offers towerRun only while this is set.
    towerBattle = BattleController::instance.Get();
    return;
  }
  _currentData = std::move(run);
  SaveFile();
}

void PVEDataManager::ResetDataStats() {
  battleStatsData = {};
  BattleStatsSaver::Save(battleStatsData);
}

// Static, so that it can be returned by reference when there is no run.
static const PVEPlayerData freshRun;

const PVEPlayerData& PVEDataManager::GetPVEPlayerData() const {
  if (!BattleController::IsMode(BattleMode::Tower)) return _currentData;
  return towerBattle ? towerRun : freshRun;
}

const PVEPlayerData& PVEDataManager::CurrentData() { return Exists() ? Instance()->GetPVEPlayerData() : freshRun; }

void PVEDataManager::SaveFile() {
  std::string& kept = QovApp::Instance().profile->datas[PLAYER_DATA_KEY];
  // Puts the old time back before comparing; otherwise a run that differs only in its time would
  // count as changed.
  _currentData.changedAt = changedAt;
  if (kept == ToJson(_currentData)) return;
  // The time is part of the record, so it is set before the text is made anew.
  _currentData.changedAt = changedAt = DateTime::UtcNow();
  kept = ToJson(_currentData);
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Rpg, true);
  QovApp::Instance().SyncChangedData();
}

// ---- what each hero did

static int Capped(int64_t sum) { return int(std::clamp<int64_t>(sum, 0, std::numeric_limits<int>::max())); }

void PVEDataManager::Count(Sums sums, int heroId, int amount) {
  if (!Exists()) return;
  // `sums` is a pointer to a member and picks the table; a hero not yet in it starts at 0.
  int& sum = (Instance()->battleStatsData.*sums)[heroId];
  // Adds in 64 bits and then clamps, so a full sum stays at the largest int instead of wrapping to
  // a negative one.
  sum = Capped(int64_t(sum) + amount);
}

// Without a heroId every id is compared with itself, which gives the total of all heroes.
int PVEDataManager::SumOf(Sums sums, std::optional<int> heroId) {
  int64_t total = 0;
  if (Exists())
    for (const auto& [id, sum] : Instance()->battleStatsData.*sums)
      if (id == heroId.value_or(id)) total += sum;
  return Capped(total);
}

// ---- chapters and towers

static const VnUserProfile& Standing() {
  static const VnUserProfile nobody;
  return BattleController::Standing() ? *BattleController::Standing() : nobody;
}

// Searches by the level's own number, not by its place in the list. An unknown number gives the
// first level, and a missing or empty list gives a default one.
template <class Level>
static const Level& LevelOrFirst(const std::vector<Level>* levels, int number) {
  static const Level none;
  if (!levels || levels->empty()) return none;
  auto found = std::ranges::find(*levels, number, &Level::level);
  return found == levels->end() ? levels->front() : *found;
}

// Clamps the index: of 10 rounds, 12 gives the last and -1 the first. A level without rounds gives
// a blank one marked as last, so it doesn't promise another.
template <class Level, class Round = decltype(Level::listRound)::value_type>
static const Round& NearestRound(const Level& level, int index) {
  static const Round only = [] {
    Round round;
    round.isLastRound = true;
    return round;
  }();
  return level.listRound.empty() ? only : level.listRound[std::clamp(index, 0, int(level.listRound.size()) - 1)];
}

static const std::vector<PVELevel>* Chapters() {
  return ServiceContainer::instance ? &ServiceContainer::instance->campaignData->levelData : nullptr;
}

const PVELevel& PVEDataManager::GetCurrentRPGLevel() { return LevelOrFirst(Chapters(), Standing().currentRpgLevel); }

const DataRound& PVEDataManager::GetCurrentRPGRound() {
  return NearestRound(GetCurrentRPGLevel().levelData, Standing().currentRpgRound);
}

const DataRound& PVEDataManager::GetNextRPGRound() {
  // On the last round this returns that same round again.
  return NearestRound(GetCurrentRPGLevel().levelData, Standing().currentRpgRound + 1);
}

const PVELevelData& PVEDataManager::GetRPGLevelData(int level) {
  const std::vector<PVELevel>* chapters = Chapters();
  // Here the level is an index. The cast turns a negative one into a huge number, which fails the
  // test and takes the fallback.
  return (chapters && size_t(level) < chapters->size() ? (*chapters)[level] : LevelOrFirst(chapters, 0)).levelData;
}

bool PVEDataManager::HasReceivedFirstWinRewards(int level, int round) {
  const auto& profile = QovApp::Instance().profile;
  // Pairs compare the level first and then the round: once (3, 5) is claimed, (2, 9) and (3, 4)
  // count as received, (3, 6) and (4, 1) don't.
  return profile &&
         std::pair(level, round) <= std::pair(profile->maxClaimRewardRpgLevel, profile->maxClaimRewardRpgRound);
}

const TowerLevel& PVEDataManager::GetCurrentTowerLevel() {
  const auto& services = ServiceContainer::instance;
  return LevelOrFirst(services ? &services->bossTowerData->towerLevelData : nullptr, Standing().currentTowerBossLevel);
}

const TowerDataRound& PVEDataManager::GetCurrentTowerRound() {
  // Tower rounds count from 1, unlike those of the campaign, hence the subtraction.
  return NearestRound(GetCurrentTowerLevel().levelData, Standing().currentTowerBossRound - 1);
}

bool PVEDataManager::IsFirstTowerRound() { return Standing().currentTowerBossRound == 1; }

// ---- maps

static const char* StandInFor(CampaignMapType type) {
  using enum CampaignMapType;
  return type == Survival || type == Defender || type == Bonus ? mapToHold : mapToClear;
}

static Task<Node*> LoadStageMap(std::string key, std::string standIn) {
  if (AssetExists<Node>(key)) try {
      co_return co_await InSceneAssetManager::Instance()->LoadAssetAsync<Node>(key);
    } catch (const Cancelled&) {
      // A cancelled load must not go on to load another map.
      throw;
    } catch (...) {
      LogError("Config not found!", std::current_exception());
    }
  Log(standIn + " stands in for the map \"" + key + "\"");
  // Stands after the try because C++ allows no co_await in a handler. A failure here reaches the
  // caller.
  co_return co_await InSceneAssetManager::Instance()->LoadAssetAsync<Node>(standIn);
}

Task<Node*> PVEDataManager::GetLevelObjectRogueLike() {
  return LoadStageMap(GetCurrentRPGRound().mapName, StandInFor(GetCurrentRPGRound().mapType));
}

Task<SurvivalLevelConfig> PVEDataManager::GetLevelConfigSurvival() {
  // Read before the wait, so that time and map belong to the same round even if the standing
  // changes meanwhile.
  const int matchTime = GetCurrentRPGRound().matchTime;
  Node* level = co_await LoadStageMap(GetCurrentRPGRound().mapName, mapToHold);
  co_return SurvivalLevelConfig{matchTime > 0 ? matchTime : usualMatchTime, level};
}

Task<Node*> PVEDataManager::GetLevelObjectTower() {
  try {
    co_return co_await InSceneAssetManager::Instance()->LoadAssetAsync<Node>(TOWER_MAP);
  } catch (const Cancelled&) {
    throw;
  } catch (...) {
    LogError("Can't load tower map!", std::current_exception());
  }
  // Callers have to expect null when the map fails to load.
  co_return nullptr;
}

// ---- defence

int PVEDataManager::GetCountDefenderLevel() {
  return int(ServiceContainer::instance->defenderData->defenderRoundDatas.size());
}

int PVEDataManager::GetDefenderLevelToSave() { return ServiceContainer::instance->defenderData->countLeveToSave; }

const DefenderRoundData& PVEDataManager::GetDefenderRoundData(int round) {
  static const DefenderRoundData none;
  const std::vector<DefenderRoundData>& rounds = ServiceContainer::instance->defenderData->defenderRoundDatas;
  // Picks the closest round: if the table ends at 10, then 14 gives 10. Of two equally close, the
  // earlier in the list wins. The 64-bit difference can't overflow.
  const auto nearest = std::ranges::min_element(
      rounds, {}, [round](const DefenderRoundData& row) { return std::abs(int64_t(row.round) - round); });
  return nearest == rounds.end() ? none : *nearest;
}

std::vector<GameResource> PVEDataManager::GetDefenderResources(int round, int stage, bool isWin) {
  // After a win the rounds lie before `stage`: with stage 10 and 5 rounds per game they start at
  // 5. After a loss they start at `stage` itself.
  const int first = isWin ? stage - Qov::RemoteConfigSDK::Values().maxDefenderRoundPerGame : stage;
  std::vector<GameResource> rewards;
  for (int i = 0; i < round; ++i) {
    const DefenderRoundData& data = GetDefenderRoundData(first + i);
    // A loss in the third round gives two win rewards and one lose reward. Equal resources are not
    // merged.
    std::ranges::copy(isWin || i < round - 1 ? data.winRewards : data.loseRewards, std::back_inserter(rewards));
  }
  return rewards;
}

const DataDefenderTower& PVEDataManager::GetDefenderTower() { return *ServiceContainer::instance->dataTowerLevel; }

const DefenderTowerLevel* PVEDataManager::GetDefenderTowerLevel(int level) {
  const std::vector<DefenderTowerLevel>& levels = GetDefenderTower().dataTowerLevel;
  auto found = std::ranges::find(levels, level, &DefenderTowerLevel::level);
  return found == levels.end() ? nullptr : &*found;
}

const DefenderTowerLevel* PVEDataManager::GetCurrentDefenderTower() {
  // A standing above the number of levels is held at that number, which finds the top level as
  // long as levels are numbered from 1 without gaps. Otherwise the result may be null.
  return GetDefenderTowerLevel(std::min(Standing().defenderTowerLevel, int(GetDefenderTower().dataTowerLevel.size())));
}

}  // namespace Varnholt
