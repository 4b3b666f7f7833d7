#pragma once
#include "game/pve/stages/spawning/hazard_group.h"

namespace Varnholt {

ENUM(LineAxis, X, Z)

/// A magma slime that goes to and fro along a line through its object, from the start of the map. It needs no manager.
class MagmaLineSpawner : public HazardGroup {
public:
  SpawnGroupDto ToSpawnDto() const override;

  void OnStart() override { Begin(); }

private:
  Task<> Begin();

  float lineLength = 5;
  LineAxis axis = LineAxis::X;  // of the world
  FIELDS(MagmaLineSpawner, lineLength, axis)
};

}  // namespace Varnholt
