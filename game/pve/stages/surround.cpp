/*
 * Copies the theme's surround model into the scene, centred in x and z on the box colliders of the
 * map, and lays nothing if the theme names no model or the map has no box.
 */
#include "game/pve/stages/surround.h"

#include "engine/graphics/renderer.h"
#include "engine/physics/collider.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/pve/stages/custom_surround_position.h"

namespace Varnholt {

static std::optional<Bounds> BoundsOfIsland(const Node& map) {
  std::optional<Bounds> bounds;
  for (const BoxCollider* box : map.GetAllInChildren<BoxCollider>()) {
    // The first box seeds the bounds, so the origin isn't drawn in by a default value.
    if (!bounds) bounds = box->WorldBounds();
    bounds->Include(box->WorldBounds());
  }
  return bounds;
}

Task<> GenerateSurround(Ref<Node> map, Ref<PropConfig> props, std::optional<float> height) {
  if (!props || props->surroundRef.IsEmpty()) co_return;
  Node* model = co_await InSceneAssetManager::Instance()->LoadAssetAsync(props->surroundRef);
  // Measured after the load, since the map may have gone meanwhile.
  const std::optional<Bounds> island = map ? BoundsOfIsland(*map) : std::nullopt;
  if (!island) co_return;
  const auto& custom = CustomSurroundPosition::instance;
  const Vec3 middle(island->Center().x, height.value_or(props->surroundOffset.y), island->Center().z);
  // A custom position replaces all three coordinates, so `height` has no effect then.
  const Vec3 place = custom ? custom->customPosition : middle;
  Node* surround = Copy(*model, place, model->LocalRotation(), CoreBattleSceneStuff::EnvironmentRoot());
  surround->SetLocalScale(props->surroundScale);
  if (auto* renderer = surround->Get<MeshRenderer>()) renderer->SetCastsShadow(false);
}

}  // namespace Varnholt
