#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Builds the island that a battle is fought on.
class PvPMapManager : public Singleton<PvPMapManager> {
public:
  bool isInitialized = false;  // the island stands
  Vec3 playerSpawnPos{0};      // where the attackers land

  /// The result of a battle takes the place of the island.
  void HideAll() { node->SetActive(false); }

  /// For the props, which give way to the squad.
  void SetGroupPosition(Vec3 pos) { groupPosition = pos; }
  Vec3 GroupPosition() const { return groupPosition; }
  /// The places that a walker passes on its way, the last being `end`.
  std::vector<Vec3> GetPathThroughBridges(Vec3 start, Vec3 end) const { return {(start + end) * 0.5f, end}; }

private:
  FIELDS(PvPMapManager, playerSpawnPos)

  Vec3 groupPosition{0};
};

}  // namespace Varnholt
