#pragma once
#include "engine/assets/asset.h"
#include "engine/scenes/node.h"
#include "game/core/names.h"

namespace Varnholt {

/// Lets the loading screen open the sandbox: the game's own content has no battle of that mode.
class CheatModeEntry : public Component {
public:
  void OnStart() override;

private:
  AssetId<Node> mapStuffs;
  FIELDS(CheatModeEntry, mapStuffs)
};

}  // namespace Varnholt
