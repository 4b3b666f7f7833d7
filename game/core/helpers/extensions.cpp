/*
 * Formats fractions as percentages and loads scene assets through the scene's asset manager.
 */
#include "game/core/helpers/extensions.h"

#include "engine/format/number.h"
#include "engine/graphics/textures/texture.h"
#include "game/core/scenes/in_scene_asset_manager.h"

namespace Varnholt {

// The value is multiplied here, so the escaped percent sign is plain text; `##` leaves out
// needless decimals.
std::string Extensions::ToPercentage(float f) { return FormatNumber(f * 100, R"(0.##\%)", Culture::Current()); }

Task<Sprite*> Extensions::LoadIcon(AssetId<Sprite> icon) {
  co_return co_await InSceneAssetManager::Instance()->LoadAssetAsync(icon);
}
Task<Node*> Extensions::LoadObject(AssetId<Node> object) {
  co_return co_await InSceneAssetManager::Instance()->LoadAssetAsync(object);
}

}  // namespace Varnholt
