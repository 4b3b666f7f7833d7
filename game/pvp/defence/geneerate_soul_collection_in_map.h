#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class GhostInMap;

/// Lets a ghost haunt the player's island for every soul that waits there.
class GeneerateSoulCollectionInMap : public Component {
public:
  /// Those of an earlier time go.
  Task<> LoadSoul();
  const std::vector<Ref<GhostInMap>>& Ghosts() const { return listGhost; }

  void OnEnable() override { LoadSoul(); }

private:
  Ref<GhostInMap> ghostPrefab;
  FIELDS(GeneerateSoulCollectionInMap, ghostPrefab)

  std::vector<Ref<GhostInMap>> listGhost;
  int loads = 0;
};

}  // namespace Varnholt
