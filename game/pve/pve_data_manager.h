#pragma once
#include "engine/format/date_time.h"
#include "engine/routines/task.h"
#include "game/battle/results/battle_stats_saver.h"
#include "game/core/singleton.h"
#include "game/data/profile/sync_tag.h"
#include "game/pve/defence/defender_data.h"
#include "game/pve/game_mode_data.h"

namespace Varnholt {

class FarmTowerData;

struct HeroDataBattle {
  bool isDead = false;
  int heroId = -1;  // none
  float heroCurrentHp = 0, heroMaxHP = 0;
  FIELDS(HeroDataBattle, isDead, heroId, heroCurrentHp, heroMaxHP)
};

/// What a run has picked up. It is paid at its end.
struct LootOfRun {
  int gold = 0, soul = 0;
  std::vector<GameResource> items;
  FIELDS(LootOfRun, gold, soul, items)
};

/// A run through a chapter, as it stood after the last stage.
struct PVEPlayerData {
  int KillCount = 0;
  bool isNewData = true;  // its first stage isn't won
  int level = 0;          // in battle
  float exp = 0;          // as the bar shows it
  float expVar = 0;
  HeroDataBattle hero1Data, hero2Data, hero3Data;
  std::vector<std::string> listAbility;  // cards picked and won, in that order
  LootOfRun loot;
  bool hasFallen = false;             // the squad lies there, and is offered to get up
  bool hasRevived = false;            // it got up, as it does once
  std::optional<DateTime> changedAt;  // UTC
  /// Whoever comes home may go on with it.
  bool IsUnderWay() const { return !isNewData || hasFallen || hasRevived; }
  FIELDS(PVEPlayerData, KillCount, isNewData, level, exp, expVar, hero1Data, hero2Data, hero3Data, listAbility, loot,
         hasFallen, hasRevived, changedAt)
};

struct SurvivalLevelConfig {
  int matchTime = 0;  // seconds
  Ref<Node> level;    // the template of its map
};

/// Where the player stands in campaign, tower and defence, and what the run has gathered. The run through the campaign
/// is kept in the profile; what each hero did there, in a file. A tower's run lasts only as long as its battle.
class PVEDataManager : public Singleton<PVEDataManager> {
public:
  static constexpr const char *PLAYER_DATA_KEY = Qov::keyOfRun, *TOWER_MAP = "TowerMap";

  Ref<FarmTowerData> farmTowerData;
  std::string CacheChapterId;  // of the battle that was lost, until its retry is reported

  /// Of the player who signed in; without a run a new one begins.
  void LoadOldData();
  // These begin anew.
  void ResetData();
  void ResetDataStats();
  /// Also while a tower is played, whose own run goes on. The home screen offers to go on with one that has begun.
  void ForgetCampaignRun(bool hasNextBegun = false);
  /// Between two stages.
  void SaveData(int kill, float exp, float expVar, int level, HeroDataBattle hero1Hp, HeroDataBattle hero2Hp,
                HeroDataBattle hero3Hp, std::vector<std::string> listAbility, LootOfRun loot = {});
  // Whoever closes the game meets the squad as it lies or stands, at the beginning of its stage. Kept at once.
  void SetFallen(bool hasFallen);
  /// With at least that share of their health.
  void GetUp(float health);
  const PVEPlayerData& GetPVEPlayerData() const;
  const BattleStatsData& GetBattleStatsData() const { return battleStatsData; }
  /// The same run; a fresh one where there is no manager.
  static const PVEPlayerData& CurrentData();

  // What a hero did; 0 only gives it its entry. Without a manager nothing is counted, and without an entry it is 0.
  static void AddKillCount(int heroId, int n) { Count(&BattleStatsData::HeroKillCount, heroId, n); }
  static void AddDmgDealt(int heroId, int dmg) { Count(&BattleStatsData::HeroDmgDealt, heroId, dmg); }
  static void AddDmgTaken(int heroId, int dmg) { Count(&BattleStatsData::HeroDmgTaken, heroId, dmg); }
  static int GetKillCount(int heroId) { return SumOf(&BattleStatsData::HeroKillCount, heroId); }
  static int GetDamageDealt(int heroId) { return SumOf(&BattleStatsData::HeroDmgDealt, heroId); }
  static int GetDamageTaken(int heroId) { return SumOf(&BattleStatsData::HeroDmgTaken, heroId); }
  static int GetTotalKillCount() { return SumOf(&BattleStatsData::HeroKillCount, {}); }
  static int GetTotalDamageDealt() { return SumOf(&BattleStatsData::HeroDmgDealt, {}); }
  static int GetTotalDamageTaken() { return SumOf(&BattleStatsData::HeroDmgTaken, {}); }

  // By the profile, which moves on only after the battle. An unknown chapter or level is the first, a stage beyond its
  // list the nearest. Where the tables are empty there is one nameless stage, which is the last.
  static const PVELevel& GetCurrentRPGLevel();
  static const DataRound& GetCurrentRPGRound();
  /// Behind the gate; the current one where that is the last.
  static const DataRound& GetNextRPGRound();
  /// By its place in the list.
  static const PVELevelData& GetRPGLevelData(int level);
  static bool HasReceivedFirstWinRewards(int level, int round);
  static const TowerLevel& GetCurrentTowerLevel();
  static const TowerDataRound& GetCurrentTowerRound();
  static bool IsFirstTowerRound();

  // The map of the current stage, or the one that stands in for it.
  static Task<Node*> GetLevelObjectRogueLike();
  static Task<SurvivalLevelConfig> GetLevelConfigSurvival();
  /// One for all levels; none when it can't be loaded.
  static Task<Node*> GetLevelObjectTower();

  static int GetCountDefenderLevel();
  /// The rounds of one game of defence.
  static int GetDefenderLevelToSave();
  /// Or the nearest one that the table has.
  static const DefenderRoundData& GetDefenderRoundData(int round);
  /// For so many rounds from `stage` on. After a win `stage` is where the next game begins.
  static std::vector<GameResource> GetDefenderResources(int round, int stage, bool isWin);
  static const DataDefenderTower& GetDefenderTower();
  /// None when there is no such level.
  static const DefenderTowerLevel* GetDefenderTowerLevel(int level);
  /// That the player has reached, or the highest there is now; none when the table is empty.
  static const DefenderTowerLevel* GetCurrentDefenderTower();

private:
  using Sums = Map<int, int> BattleStatsData::*;
  static void Count(Sums sums, int heroId, int amount);
  static int SumOf(Sums sums, std::optional<int> heroId);
  void Keep(PVEPlayerData run);
  void SaveFile();

  PVEPlayerData _currentData, towerRun;
  std::optional<DateTime> changedAt;  // the run of the campaign
  Ref<Component> towerBattle;         // whose run that is
  BattleStatsData battleStatsData;
  FIELDS(PVEDataManager, farmTowerData)
};

}  // namespace Varnholt
