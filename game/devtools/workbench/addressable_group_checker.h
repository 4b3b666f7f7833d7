#pragma once
#include "engine/assets/asset.h"
#include "engine/scenes/node.h"
#include "game/core/names.h"

namespace Varnholt {

/// Tells when no template is assigned. Which group a template belongs to is for content tools to say.
class AddressableGroupChecker : public Component {
public:
  void Check();

private:
  AssetId<Node> prefab;
  FIELDS(AddressableGroupChecker, prefab)
  METHODS(AddressableGroupChecker, Check)
};

}  // namespace Varnholt
