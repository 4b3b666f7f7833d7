#pragma once
#include "engine/scenes/node.h"
#include "game/core/names.h"

namespace Varnholt {

/// Sends a fighter and a shooter every three seconds, until a small crowd stands there.
class SpawnEnemyTest : public Component {
public:
  void SpawnEnemy();
  void OnStart() override { SpawnEnemy(); }

private:
  Ref<Node> melee, ranged;  // templates
  int count = 0;            // sent so far
  FIELDS(SpawnEnemyTest, melee, ranged, count)
  METHODS(SpawnEnemyTest, SpawnEnemy)
};

}  // namespace Varnholt
