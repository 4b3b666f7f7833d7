#pragma once
#include "engine/assets/asset.h"
#include "engine/scenes/node.h"
#include "game/core/names.h"

namespace Varnholt {

/// The key N drops a ring of bats around the leader of the squad.
class BatSpawner : public Component {
public:
  Task<> SpawnBats();
  /// Destroys all that it has called.
  void Reset();

  void OnFrame() override;

private:
  AssetId<Node> batPrefab;
  float minRadius = 2, maxRadius = 4;
  int batCount = 10;
  float batSpeed = 0;  // 0 leaves them their own
  FIELDS(BatSpawner, batPrefab, minRadius, maxRadius, batCount, batSpeed)
  METHODS(BatSpawner, Reset)

  std::vector<Ref<Node>> bats;
};

}  // namespace Varnholt
