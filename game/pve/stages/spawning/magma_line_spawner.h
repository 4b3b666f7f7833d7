#pragma once
#include "engine/routines/task.h"
#include "game/pve/stages/spawning/base_spawn_group.h"

namespace Varnholt {

ENUM(LineAxis, X, Z)

/// A magma slime that goes to and fro along a line through its object, from the start of the map. It never reports
/// that it is cleared, and needs no manager.
class MagmaLineSpawner : public BaseSpawnGroup {
public:
  bool ValidateMap(const std::string& nameGroup) const override;
  std::vector<CacheRefRpgData> GetCollectData() const override { return {{spawnReference, level}}; }
  SpawnGroupDto ToSpawnDto() const override;

  void OnStart() override { Begin(); }

private:
  Task<> Begin();

  AssetId<Node> spawnReference;
  float lineLength = 5;
  LineAxis axis = LineAxis::X;  // of the world
  FIELDS(MagmaLineSpawner, spawnReference, lineLength, axis)
};

}  // namespace Varnholt
