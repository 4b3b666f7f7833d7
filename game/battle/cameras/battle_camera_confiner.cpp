/*
 * Fits the camera's box to the ground of the current map and later moves it to other ground. Init
 * measures the colliders or the island, adds the padding and offset of the battle's mode and
 * places the box at once. UpdateConfines only sets targets, and OnFrame brings centre and size
 * towards them, each until its own animation is done.
 */
#include "game/battle/cameras/battle_camera_confiner.h"

#include "engine/cameras/camera_confiner.h"
#include "engine/navigation/navigation.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/map/pvp_map_manager.h"
#include "game/map/ship.h"

namespace Varnholt {

constexpr float anyHeight = 1000;  // of the camera
constexpr float closeEnough = 0.1f;

static void Add(std::optional<Bounds>& whole, const Bounds& part) {
  // The first part starts the box; starting from an empty one at the origin could stretch it
  // there.
  if (!whole) whole = part;
  whole->Include(part);
}

/// With the ship that brings the squad. The rims of an island only make it wider: the picture is long enough for those
/// to the north and south.
static std::optional<Bounds> GroundOfMap() {
  const Node& map = *CoreBattleSceneStuff::EnvironmentRoot();
  std::optional<Bounds> ground, withRims;
  for (BoxCollider* box : map.GetAllInChildren<BoxCollider>()) {
    if (box->node->GetLayer() != "Ground" || box->node->Get<NavObstacle>()) continue;
    Add(withRims, box->WorldBounds());
    if (box->node->tag == "Ground" && box->node->name != "Rim") Add(ground, box->WorldBounds());
  }
  if (!ground) return {};
  // Only x takes the rims: ground from -10 to 10 with rims out to 14 becomes -14 to 14, while z
  // stays as it was. Each ground box also went into withRims, so that is set here.
  ground->min.x = withRims->min.x, ground->max.x = withRims->max.x;
  if (const auto* ship = map.GetInChildren<Ship>()) Add(ground, {ship->node->Position(), ship->node->Position()});
  return ground;
}

/// With the landing, so that the ship is seen to come.
static std::optional<Bounds> GroundOfBase(const PvPMapManager& map, Vec3 landing) {
  std::optional<Bounds> ground = map.IslandBounds();
  if (ground) ground->Include({map.playerSpawnPos - landing, map.playerSpawnPos + landing});
  return ground;
}

void BattleCameraConfiner::Init() {
  const auto ofMode =
      std::ranges::find_if(mapTypeDatas, [](auto& data) { return BattleController::IsMode(data.mode); });
  // A mode without an entry gets no padding and no offset.
  _currentData = ofMode == mapTypeDatas.end() ? MapTypeData() : *ofMode;
  const std::optional<Bounds> ground =
      PvPMapManager::Exists() ? GroundOfBase(*PvPMapManager::Instance(), -_currentData.padding / 2.0f) : GroundOfMap();
  ToggleConfiner(ground.has_value());
  if (!ground) return;
  VirtualCamera& camera = *Get<VirtualCamera>();
  // Ends a glide under way, which would otherwise pull the new box towards its old target.
  centerAnimData.isDone = sizeAnimData.isDone = true;
  _collider->SetCenter(ground->Center() + camera.offset + _currentData.offset);
  // Padding counts for both sides together: 20 wide with 4 gives 24, 2 more at each end. The
  // height is at least 1000.
  _collider->SetSize(glm::max(ground->Size() + _currentData.padding, Vec3(0, anyHeight, 0)));
  camera.Jump();
}

void BattleCameraConfiner::ToggleConfiner(bool state) { Get<CameraConfiner>()->SetEnabled(state); }

// ---- to other ground

void BattleCameraConfiner::UpdateConfines(const Bounds& totalBounds) {
  const Vec3 center = totalBounds.Center(), boxCenter = _collider->Center(), boxSize = _collider->Size();
  sizeAnimData.target = {totalBounds.Size().x + _currentData.padding.x, boxSize.y, boxSize.z};
  centerAnimData.target = {center.x, boxCenter.y, center.z + _currentData.offset.z - _camDist};
  for (AnimData* data : {&sizeAnimData, &centerAnimData}) data->currentTime = 0, data->isDone = false;
}

void BattleCameraConfiner::OnFrame() {
  if (centerAnimData.isDone && sizeAnimData.isDone) return;
  Vec3 center = _collider->Center(), size = _collider->Size();
  UpdateAnim(centerAnimData, center);
  UpdateAnim(sizeAnimData, size);
  _collider->SetCenter(center);
  _collider->SetSize(size);
}

void BattleCameraConfiner::UpdateAnim(AnimData& data, Vec3& target) const {
  if (data.isDone) return;
  data.currentTime += data.speed * Time::Frame();
  // The step starts from the present value, not from where the glide began: with the curve at 0.5,
  // a way of 10 leaves 5, then 2.5. Past time 1 the curve's last value goes on closing the gap,
  // until less than 0.1 is left and the target is taken exactly.
  target = Lerp(target, data.target, data.curve.At(std::min(data.currentTime, 1.0f)));
  data.isDone = glm::distance(target, data.target) < closeEnough;
  if (data.isDone) target = data.target;
}

}  // namespace Varnholt
