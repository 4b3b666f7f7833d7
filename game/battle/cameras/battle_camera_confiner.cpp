#include "game/battle/cameras/battle_camera_confiner.h"

#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "game/battle/cameras/camera_position_clamp.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/map/pvp_map_manager.h"
#include "game/map/ship.h"

namespace Varnholt {

static void Add(std::optional<Bounds>& whole, const Bounds& part) {
  if (!whole) whole = part;
  whole->Include(part);
}

/// With the ship that brings the squad. The rims of an island, which have no tag, only make it wider: the picture is
/// long enough for those to the north and south.
static std::optional<Bounds> GroundOfMap() {
  const Node& map = *CoreBattleSceneStuff::EnvironmentRoot();
  std::optional<Bounds> ground, withRims;
  for (BoxCollider* box : map.GetAllInChildren<BoxCollider>()) {
    if (box->node->GetLayer() != "Ground" || box->node->Get<NavObstacle>()) continue;
    Add(withRims, box->WorldBounds());
    if (box->node->tag == "Ground") Add(ground, box->WorldBounds());
  }
  if (!ground) return {};
  ground->min.x = withRims->min.x, ground->max.x = withRims->max.x;
  if (const auto* ship = map.GetInChildren<Ship>()) Add(ground, {ship->node->Position(), ship->node->Position()});
  return ground;
}

/// With the landing, so that the ship is seen to come.
static std::optional<Bounds> GroundOfBase(const PvPMapManager& map, Vec3 padding) {
  std::optional<Bounds> ground = map.IslandBounds();
  if (ground) ground->Include({map.playerSpawnPos - padding, map.playerSpawnPos + padding});
  return ground;
}

void BattleCameraConfiner::Init() {
  CameraPositionClamp& clamp = *Get<CameraPositionClamp>();
  const std::optional<Bounds> ground =
      PvPMapManager::Exists() ? GroundOfBase(*PvPMapManager::Instance(), padding) : GroundOfMap();
  if (!ground) return clamp.SetDefaultParemeter();
  VirtualCamera& camera = *Get<VirtualCamera>();
  const Vec3 middle = ground->Center() + camera.offset, room = glm::max(ground->Size() / 2.0f - padding, Vec3(0));
  clamp.SetParemeter(middle.x - room.x, middle.x + room.x, middle.z - room.z, middle.z + room.z);
  camera.Jump();
}

}  // namespace Varnholt
