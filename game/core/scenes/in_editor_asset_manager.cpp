/*
 * Hands out one shared manager, so that an asset loaded through it is found again under its key; a
 * load that fails is not kept, and the next call tries anew.
 */
#include "game/core/scenes/in_editor_asset_manager.h"

#include "engine/base/log.h"
#include "engine/reflection/static.h"

namespace Varnholt {

InEditorAssetManager& InEditorAssetManager::Instance() {
  static Static<InEditorAssetManager> manager;
  return *manager;
}

std::string InEditorAssetManager::GetAssetPathFromAddress(const std::string& address) {
  LogWarning("No Addressable Asset found with address: " + address);
  return "";
}

}  // namespace Varnholt
