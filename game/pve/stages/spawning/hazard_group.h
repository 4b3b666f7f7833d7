#pragma once
#include "engine/routines/task.h"
#include "game/pve/stages/spawning/base_spawn_group.h"

namespace Varnholt {

class BaseMonster;

/// Units of one kind that belong to the map and to no wave. It never reports that it is cleared: keep it out of
/// managers whose clearing matters.
class HazardGroup : public BaseSpawnGroup {
public:
  bool ValidateMap(const std::string& nameGroup) const override;
  std::vector<CacheRefRpgData> GetCollectData() const override { return {{spawnReference, level}}; }

protected:
  /// The design of the battle has had its say by then. False when there is none any more.
  Task<bool> FightBegins();
  /// One that goes for the squad, turned as the group is; none once the stage has ended.
  Task<BaseMonster*> Bring(Vec3 place, std::function<void(BaseMonster&)> onRemove = {});

  AssetId<Node> spawnReference;

private:
  FIELDS(HazardGroup, spawnReference)
};

}  // namespace Varnholt
