#pragma once
#include "engine/objects/object.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseBuilding;

/// Labels with the figures of each building, for as long as it exists. Made when a scene wakes, before its buildings.
class BuildingDataRenderer {
public:
  BuildingDataRenderer();
  ~BuildingDataRenderer();
  BuildingDataRenderer(const BuildingDataRenderer&) = delete;

  /// The last one made, or none.
  static BuildingDataRenderer* Instance() { return instance; }

  void Subscribe(BaseBuilding& building);
  void Unsubscribe(BaseBuilding& building);
  /// Called in each frame in which they shall show, best by a late hook.
  void Render();

private:
  /// What stands beside a building.
  struct RenderInstance {
    std::string data;
    Vec3 position;
  };
  void Rebuild();

  static inline BuildingDataRenderer* instance = nullptr;
  std::vector<Ref<BaseBuilding>> _buildings;
  std::vector<RenderInstance> _instances;
  bool isOld = false;
};

}  // namespace Varnholt
