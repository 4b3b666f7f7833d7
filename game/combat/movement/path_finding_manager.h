#pragma once
#include "engine/base/map.h"
#include "game/combat/movement/character_movement_by_nav_mesh_controller.h"
#include "game/core/singleton.h"

#include <deque>

namespace Varnholt {

/// Spreads the search for paths over frames: each walker gets one now and then, and only a few get one at once.
class PathFindingManager : public FastSingleton<PathFindingManager> {
public:
  using Mover = CharacterMovementByNavMeshController;
  struct NavmeshAgentData {
    Ref<Mover> controller;
    Vec3 destination{0};
  };

  /// Starts, waits or is dropped; until it starts the mover keeps the path it has.
  void CalculatePath(Mover& controller, Vec3 destination);
  /// Its waiting request, or none.
  NavmeshAgentData* GetDataInList(const Mover& controller);

  void OnFrame() override;

  int maxNumAgent = 10;
  /// Seconds between two requests of one mover; no delay for a priority that is missing.
  Map<AgentPriority, float> dictDelayTime{{AgentPriority::Low, 0.5f}, {AgentPriority::Medium, 0.25f}};

private:
  bool IsTooSoon(Mover& controller);
  Routine IESetDestination(Ref<Mover> controller, Vec3 destination);

  FIELDS(PathFindingManager, maxNumAgent, dictDelayTime)

  int curNumAgent = 0;
  std::deque<NavmeshAgentData> listAgentsData;
  Map<Ref<Mover>, double> dictLastTime;
};

}  // namespace Varnholt
