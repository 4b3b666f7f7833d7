#pragma once
#include "game/pve/drop_tables.h"
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

class DungeonChest;
class ItemDropInMap;
class SpawnGroupManager;

/// A chest of gear lies behind its guards. Opening it calls an ambush, and beating that ends the stage.
class DungeonGameState : public PVEGameState {
public:
  static constexpr float TIME_SHOW_ITEM = 2.05f, TIME_SPAWN_RETURN_WAVE = 1;  // seconds, one after the other

  /// The chest has been opened.
  void CallReturnWave() { After("SpawnItem", TIME_SHOW_ITEM); }
  GameRarity GetRandomRarity() const;

  void OnDestroy() override;

protected:
  Task<> InitState() override;
  void StartState() override;

private:
  int GetRandomGearId(GameRarity rarity) const;
  void EnableChest();
  void SpawnItem();
  void SpawnReturnWave();
  void EndStage();

  Ref<SpawnGroupManager> returnSpawnGroupManager;
  Ref<DungeonChest> dungeonChest;
  int firstWinGearRewardId = 0;
  Map<GameRarity, int> dictGearRarityWeights;  // when the chapter is played again
  FIELDS(DungeonGameState, returnSpawnGroupManager, dungeonChest, firstWinGearRewardId, dictGearRarityWeights)
  METHODS(DungeonGameState, SpawnItem, SpawnReturnWave)

  DropRateItem _chestItem;
  Ref<ItemDropInMap> shownItem;  // only for the eye: the gear counts from the start
  bool isChestEnabled = false;
};

}  // namespace Varnholt
