/*
 * Turns drags and pinches into camera movement: panning moves cameraHolder, zooming moves this
 * object's own local z. OnStart subscribes to InputManager with this object as the key, by which
 * OnDestroy unsubscribes. A press stores where the rig stands, and drag offsets count from there,
 * not from the last frame. In smooth mode LookAt only sets the target and OnFrame eases towards
 * it; otherwise the rig moves at once.
 */
#include "game/map/cameras/base_camera_controller.h"

#include "engine/loop/loop.h"
#include "game/buildings/editor/input_manager.h"
#include "game/map/cameras/camera_clamp.h"
#include "game/map/cameras/camera_clone.h"

namespace Varnholt {

void BaseCameraController::OnStart() {
  _targetCamPos = _originCamPos = cameraHolder->Position();
  const auto& input = InputManager::instance;
  if (!input) return;
  input->AddOnZoomAction(this, [this](float modifier) { ZoomCamera(modifier); });
  input->AddOnMouseDown(this, [this] { OnMouseDown(); });
  input->AddOnMouseUp(this, [this] { OnMouseUp(); });
  input->AddMouseDragHandlerForCameraMovement(this, [this](Vec2 offset) { return MoveCamera(offset); });
}

void BaseCameraController::OnDestroy() {
  FastSingleton::OnDestroy();
  const auto& input = InputManager::instance;
  if (!input) return;
  input->RemoveOnZoomAction(this);
  input->RemoveOnMouseDown(this);
  input->RemoveOnMouseUp(this);
  input->RemoveMouseDragHandlerForCameraMovement(this);
}

void BaseCameraController::OnFrame() {
  // At camSpeed 10, a frame of 0.02 s covers a fifth of the way that is left, so the rig slows
  // down as it arrives.
  if (isSmoothMode) cameraHolder->SetPosition(Lerp(cameraHolder->Position(), _targetCamPos, camSpeed * Time::Frame()));
}

void BaseCameraController::OnMouseDown() { _originCamPos = cameraHolder->Position(); }

bool BaseCameraController::MoveCamera(Vec2 moveOffset) {
  InputManager& input = *InputManager::instance;
  if (input.isDraggingBuilding || glm::dot(moveOffset, moveOffset) < 1e-10f) return false;
  // Subtracted, so that the ground goes with the finger: an offset of (2, 0) from x = 10 aims at x
  // = 8.
  LookAt(_originCamPos - Vec3(moveOffset.x, 0, moveOffset.y));
  if (glm::distance(cameraHolder->Position(), _originCamPos) > distConsiderAsMovingCamera)
    input.isPreventHoldingAction = true;
  return true;
}

void BaseCameraController::LookAt(Vec3 place) {
  _targetCamPos = clamp->ClampPosition({place.x, cameraHolder->Position().y, place.z});
  if (!isSmoothMode) cameraHolder->SetPosition(_targetCamPos);
}

void BaseCameraController::OnMouseUp() {
  InputManager::instance->isPreventHoldingAction = false;
  _targetCamPos = clamp->ClampPosition(_targetCamPos);
}

void BaseCameraController::ZoomCamera(float zoomModifier) {
  Vec3 place = node->LocalPosition();
  place.z = std::clamp(place.z - zoomSpeed * zoomModifier * Time::Frame(), minDist, maxDist);
  // The grid's position is noted before the move and restored after it, so zooming can't carry the
  // grid along.
  const Vec3 gridPlace = grid ? grid->Position() : Vec3(0);
  node->SetLocalPosition(place);
  if (grid) grid->SetPosition(gridPlace);
  cameraClone->UpdateZPosFollowTargetCam();
}

float BaseCameraController::GetPercentZoom() const {
  // Equal limits would divide by zero; otherwise z = 3 between 2 and 6 gives 0.25.
  return minDist == maxDist ? 0 : std::clamp((node->LocalPosition().z - minDist) / (maxDist - minDist), 0.0f, 1.0f);
}

}  // namespace Varnholt
