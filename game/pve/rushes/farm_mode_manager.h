#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"
#include "game/data/game_resource.h"
#include "game/map/themes/prop_config.h"
#include "game/pve/pve_map_loader.h"
#include "game/pve/rushes/farm_tower_data.h"

namespace Varnholt {

class FarmModeUI;
class VFXPoolItemSO;

struct FarmTheme {
  AssetId<Node> mapRef;
  Ref<PropConfig> propConfig;
  FIELDS(FarmTheme, mapRef, propConfig)
};

/// Stands in a gold rush or a soul rush, and in no other battle: sends the waves, and shares out the reward among all
/// who come, so that each bursts into its part of it.
class FarmModeManager : public Singleton<FarmModeManager> {
public:
  FarmResourceType resourceType = FarmResourceType::Coin;

  FarmResourceType ResourceType() const { return resourceType; }
  bool IsCoin() const { return resourceType == FarmResourceType::Coin; }
  /// That is being played, from 1.
  int Level() const;
  /// What it pays.
  std::vector<GameResource> Rewards() const { return RewardsOf(resourceType, Level()); }
  /// With all that relics add.
  static std::vector<GameResource> RewardsOf(FarmResourceType rush, int level);

  /// Done when the curtain begins to open over the island.
  Task<> LoadLevel();

  void OnWake() override;

private:
  const FarmTowerLevelSO& CurrentLevel() const;
  Task<> ChooseWaves();
  void ShareReward();
  float AmountOfReward() const;
  void FitOrbs();
  Task<> RegisterPools() const;
  Task<> InstantiateMap();
  Task<> SetSpawnPos();
  void BeginBattle();

  void OnBattleStart();
  void OnClearMonsters();
  Routine WaitForWave();
  Routine SpawnWave();
  void GoOn();
  Task<> SpawnMonster(FarmSpawnEntry entry, FarmSpawnPoint point, int level);
  void OnMonsterDead(Vec3 pos, float amount);
  void OnGainResource(float amount);

  AssetId<Node> uiReference;
  Map<FarmResourceType, FarmTheme> dictThemes;
  Ref<Node> spawnIndicator;  // where somebody is about to appear
  Ref<VFXPoolItemSO> vfxPoolItemSo;
  std::optional<float> surroundHeight;  // without one the sea lies as its theme says
  float delayBeforeSpawn = 1;           // seconds that the indicators show
  FIELDS(FarmModeManager, resourceType, uiReference, dictThemes, spawnIndicator, vfxPoolItemSo, surroundHeight,
         delayBeforeSpawn)

  FarmTowerLevelSO _levelData;
  std::vector<Ref<FarmWavePattern>> _wavePatterns;  // of each wave
  Ref<FarmModeUI> _ui;
  size_t _waveIndex = 0;                          // of the next one
  int _numMonster = 0;                            // to be felled yet, in all waves
  Map<MonsterType, float> _dictMonsterResources;  // what each drops
  float worthOfOrb = 1;
  bool _isSpawningMonsters = false;
  float _collectedAmount = 0;
  double fraction = 0;  // that no orb has carried yet: they hold whole coins
};

/// Brings the island of a rush.
class FarmMapLoader : public PVEMapLoader {
protected:
  Task<> LoadMap() override { return FarmModeManager::Instance()->LoadLevel(); }

private:
  FIELDS(FarmMapLoader)
};

}  // namespace Varnholt
