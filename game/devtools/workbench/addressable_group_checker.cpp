/*
 * Logs an error when asked to check and no template is assigned, and is otherwise silent.
 */
#include "game/devtools/workbench/addressable_group_checker.h"

#include "engine/base/log.h"

namespace Varnholt {

void AddressableGroupChecker::Check() {
  if (prefab.IsEmpty()) LogError("AddressableGroupChecker: no template is assigned");
}

}  // namespace Varnholt
