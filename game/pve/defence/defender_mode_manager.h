#pragma once
#include "game/core/singleton.h"
#include "game/pve/pve_map_loader.h"
#include "game/pve/stages/defender_game_state.h"

namespace Varnholt {

/// Builds and holds the map of a battle in which the crystal is defended; no other battle has one. A game goes on for
/// several rounds of the table, each with waves of its own.
class DefenderModeManager : public Singleton<DefenderModeManager> {
public:
  Ref<DefenderGameState> state;

  DefenderGameState* State() const { return state.Get(); }
  Node* EnvironmentRoot() const;
  Task<> LoadMap(Ref<ThemeConfig> themeConfig);

  void OnStart() override;
  void OnFrame() override;

private:
  Task<SpawnGroupManager*> GetDefenderRoundObject(int index);

  AssetId<Node> mapReference;
  int numSkillAtStart = 3;  // cards to pick before the first wave
  Ref<Node> heroChange;     // a panel for developers
  FIELDS(DefenderModeManager, mapReference, numSkillAtStart, heroChange)
};

class DefenderMapLoader : public PVEMapLoader {
protected:
  Task<> LoadMap() override { return DefenderModeManager::Instance()->LoadMap(themeConfig); }

private:
  FIELDS(DefenderMapLoader)
};

/// Stands beside it.
class DefenderModeDataManager : public Singleton<DefenderModeDataManager> {
  FIELDS(DefenderModeDataManager)
};

}  // namespace Varnholt
