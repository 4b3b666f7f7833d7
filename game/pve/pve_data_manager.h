#pragma once
#include "game/battle/results/battle_stats_saver.h"
#include "game/core/singleton.h"

namespace Varnholt {

struct HeroDataBattle {
  bool isDead = false;
  int heroId = -1;  // none
  float heroCurrentHp = 0, heroMaxHP = 0;
  FIELDS(HeroDataBattle, isDead, heroId, heroCurrentHp, heroMaxHP)
};

/// A run through a chapter, as it stood after the last stage.
struct PVEPlayerData {
  int KillCount = 0;
  bool isNewData = true;  // it hasn't begun
  int level = 0;          // in battle
  float exp = 0;          // as the bar shows it
  float expVar = 0;
  HeroDataBattle hero1Data, hero2Data, hero3Data;
  std::vector<std::string> listAbility;  // cards picked, in that order
  FIELDS(PVEPlayerData, KillCount, isNewData, level, exp, expVar, hero1Data, hero2Data, hero3Data, listAbility)
};

/// The player's run through the campaign. It is kept in the profile; what each hero did there, in a file.
class PVEDataManager : public Singleton<PVEDataManager> {
public:
  static constexpr const char* PLAYER_DATA_KEY = "rpg_player_data";

  /// Of the player who signed in; without a run a new one begins.
  void LoadOldData();
  // These begin anew.
  void ResetData();
  void ResetDataStats();
  const PVEPlayerData& GetPVEPlayerData() const { return _currentData; }
  const BattleStatsData& GetBattleStatsData() const { return battleStatsData; }
  /// The same run; a fresh one where there is no manager.
  static const PVEPlayerData& CurrentData();

  // What a hero did; 0 only gives it its entry. Without a manager nothing is counted.
  static void AddKillCount(int heroId, int n) { Count(&BattleStatsData::HeroKillCount, heroId, n); }
  static void AddDmgDealt(int heroId, int dmg) { Count(&BattleStatsData::HeroDmgDealt, heroId, dmg); }
  static void AddDmgTaken(int heroId, int dmg) { Count(&BattleStatsData::HeroDmgTaken, heroId, dmg); }

private:
  static void Count(Map<int, int> BattleStatsData::* sums, int heroId, int amount);
  void SaveFile();

  PVEPlayerData _currentData;
  BattleStatsData battleStatsData;
  FIELDS(PVEDataManager)
};

}  // namespace Varnholt
