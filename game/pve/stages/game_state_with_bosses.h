#pragma once
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

class BossIntro;
class BossSpawner;

/// What the stages share on which bosses may come: their spawners, and their introduction.
class GameStateWithBosses : public PVEGameState {
public:
  /// Numbered from 1, the inactive ones too.
  const std::vector<Ref<BossSpawner>>& BossSpawners() const { return bossSpawners; }
  void ExportLevelDesign(MapLevelDesignDto& mapInfo) const override;

protected:
  void CollectInfoMap() override;
  Task<> LoadLevelDesign(const MapLevelDesignDto& mapInfo) override;

  std::vector<BossSpawner*> ActiveSpawners() const;
  // The steps of the introduction. Those that wait are cancelled when the map goes.
  void HoldBosses();
  Task<> CreateIntro();
  Task<> WaitForBosses();
  void ShowIntro();
  Task<> WaitForEndOfIntro();
  /// They act a moment later.
  void ReleaseBosses();
  /// Those that a map has instead.
  Task<> WaitForEndOfCutScenes();

private:
  FIELDS(GameStateWithBosses)

  std::vector<Ref<BossSpawner>> bossSpawners;
  Ref<BossIntro> intro;
};

}  // namespace Varnholt
