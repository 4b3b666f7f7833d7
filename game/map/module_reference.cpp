/*
 * Picks the list of variants for a type of module; whatever is neither castle nor outskirt gets
 * the frontier list.
 */
#include "game/map/module_reference.h"

#include "engine/scenes/node.h"

namespace Varnholt {

const std::vector<ModuleEntry>& ModuleReference::VariantsOf(ModuleType type) const {
  if (type == ModuleType::Castle) return castleVariants;
  return type == ModuleType::Outskirt ? outskirtVariants : frontierVariants;
}

}  // namespace Varnholt
