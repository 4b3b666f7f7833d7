#pragma once
#include "game/pve/stages/spawning/crab_landing_area.h"
#include "game/pve/stages/spawning/hazard_group.h"

namespace Varnholt {

class Crab;

/// Crabs that lie asleep until its turn comes; then all wake at once, and leap to its landing area. The squad wakes
/// them too when it walks into the trigger of their object, if that has one, or has beaten everybody else.
class CrabSpawnArea : public HazardGroup, public GroundArea {
public:
  CrabSpawnArea() : GroundArea{AreaShape::Box, {4, 0.1f, 4}, 2} {}
  Vec3 GetRandomPoint() const { return RandomPointAround(*node); }

  void Spawn() override;
  SpawnGroupDto ToSpawnDto() const override;
  void FromSpawnDto(const SpawnGroupDto& record, const CharacterIds& ids) override;

  void OnStart() override { Begin(); }
  void OnContactStay(Collider& other) override;
  void OnFrame() override;

private:
  Task<> Begin();
  Task<bool> PlaceCrab(Vec3 bed);
  Routine WakeCrabs();

  Ref<CrabLandingArea> landingArea;
  int numCrab = 5;
  float timeDelayWakeUp = 0.1f;  // seconds from waking to leaping
  FIELDS(CrabSpawnArea, landingArea, numCrab, shape, size, radius, yOffset, timeDelayWakeUp)

  std::vector<Ref<Crab>> crabs;  // that live
  bool initialized = false;      // all are there
  bool hasWoken = false;
};

}  // namespace Varnholt
