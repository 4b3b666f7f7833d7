#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"
#include "game/data/shared_types.h"

namespace Varnholt {

ENUM(MapType, Random, Rect)

struct ModuleEntry {
  AssetId<Node> reference;
  std::string variantID;                 // by which a stored map finds it again: never changes
  MapType moduleType = MapType::Random;  // a new map draws among those of its own layout
  FIELDS(ModuleEntry, reference, variantID, moduleType)
};

/// The variants of modules that islands are made of.
class ModuleReference : public Asset {
public:
  std::vector<ModuleEntry> castleVariants, outskirtVariants, frontierVariants;

  const std::vector<ModuleEntry>& VariantsOf(ModuleType type) const;

private:
  FIELDS(ModuleReference, castleVariants, outskirtVariants, frontierVariants)
};

}  // namespace Varnholt
