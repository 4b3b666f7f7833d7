#pragma once
#include "engine/scenes/component.h"
#include "game/data/profile/battle_records.h"
#include "game/data/profile/map_data_management_service.h"

namespace Engine {
class Label;
class MeshRenderer;
}  // namespace Engine

namespace Varnholt {

class BaseCameraController;

/// One of the bases that come with the game.
struct TrialOpponent {
  std::string name;
  IslandMap island;
  int themeId = 1;

  static std::vector<TrialOpponent> All();
  /// All that a search would tell of them.
  static std::vector<MatchMakingResponse> Matches();
};

/// The buttons of the scene "island". It begins with a new one.
class TrialIsland : public Component {
public:
  /// What a new player owns, none of it placed.
  static BuildingDataContainer FirstBuildings();

  Task<> Generate();
  Task<> Rebuild();
  Task<> NextOpponent();
  Task<> NextTheme();
  void ToggleGrid();

  void OnStart() override { Generate(); }

private:
  void Show(const std::string& name);

  Ref<BaseCameraController> camera;
  Ref<MeshRenderer> grid;
  Ref<Label> caption;
  FIELDS(TrialIsland, camera, grid, caption)
  METHODS(TrialIsland, Generate, Rebuild, NextOpponent, NextTheme, ToggleGrid)

  size_t opponents = 0;  // that were shown
  int themeId = 1;
};

/// Raids the first of them.
class TrialRaid : public Component {
public:
  void OnStart() override;

private:
  FIELDS(TrialRaid)
};

}  // namespace Varnholt
