/*
 * Reads the touches once a frame and turns them into calls to listeners. One finger goes through
 * FollowFinger, two through Pinch, and a frame without any clears what a broken gesture left
 * behind. Drags are measured on the ground from the point cached at the press, so handlers get the
 * whole way and not the last step.
 */
#include "game/buildings/editor/input_manager.h"

#include "engine/graphics/camera.h"
#include "engine/input/touch.h"
#include "engine/loop/loop.h"
#include "engine/scenes/node.h"
#include "engine/ui/hits.h"

namespace Varnholt {

Vec2 InputManager::GetCurrentTouchPositionMultiplePlatform() { return Touches().at(0).position; }

Vec3 InputManager::GetMousePosOnPlane() const {
  const Ray ray = originCam->ToRay(GetCurrentTouchPositionMultiplePlatform());
  // From a height of 10 with a direction of -0.5 in y, the ray meets the ground 20 along it. A
  // level ray gives infinity and one that climbs a negative distance.
  const float distance = -ray.origin.y / ray.direction.y;
  return std::isfinite(distance) && distance > 0 ? ray.At(distance) : Vec3(0);
}

bool InputManager::IsPointerOverUIObject() {
  const Graphic* front = Touches().size() == 1 ? FrontAt(Touches()[0].position) : nullptr;
  return front && front->node->tag != "UIAllowRaycast";
}

void InputManager::CacheParameterOnMouseDown() {
  hasCacheWhenMouseDown = true;
  originTouchPos = GetMousePosOnPlane();
  mousePreviousFramePos = GetCurrentTouchPositionMultiplePlatform();
}

void InputManager::CacheWhenMouseDown() {
  OnMouseDown();
  CacheParameterOnMouseDown();
}

void InputManager::OnFrame() {
  const std::vector<Touch>& touches = Touches();
  if (touches.size() == 1) return FollowFinger(touches[0]);
  if (touches.size() == 2) Pinch(touches[0], touches[1]);
  _prevTouchCount = int(touches.size());
  if (!touches.empty()) return;
  // Pinches and cancelled touches end without a release, and must leave nothing to the next finger.
  isZooming = hasCacheWhenMouseDown = isDraggingBuilding = isPreventHoldingAction = false;
  _timeCheckClick = 0;
}

void InputManager::FollowFinger(const Touch& touch) {
  if (std::exchange(isZooming, false)) CacheWhenMouseDown();
  if (touch.phase == TouchPhase::End) return Release(touch.position);
  if (IsPointerOverUIObject()) return;
  if (touch.phase == TouchPhase::Begin) return CacheWhenMouseDown();
  _timeCheckClick += Time::Frame();
  // The first frame that finds another count only notes the change; drags start with the next one.
  if (std::exchange(_prevTouchCount, 1) != 1) return;
  if (!hasCacheWhenMouseDown) return CacheWhenMouseDown();
  HoldOrDrag(touch.position);
}

void InputManager::HoldOrDrag(Vec2 position) {
  if (glm::distance(position, mousePreviousFramePos) < 1e-5f) {
    if (!isPreventHoldingAction) mouseDragForBuildingPlacementProcessor.Invoke(Vec2(0));
    return;
  }
  const Vec3 offset = GetMousePosOnPlane() - originTouchPos;
  const bool isOfBuilding = isDraggingBuilding && !isPreventHoldingAction;
  (isOfBuilding ? mouseDragForBuildingPlacementProcessor : mouseDragForCameraProcessor).Invoke({offset.x, offset.z});
  mousePreviousFramePos = position;
}

void InputManager::Release(Vec2 position) {
  // Goes before the flags are cleared and before OnClick, because PlacementSystem decides here
  // whether the click that follows is a tap.
  OnMouseUp();
  isDraggingBuilding = hasCacheWhenMouseDown = false;
  if (_timeCheckClick < maxTimeConsiderAsClick &&
      glm::distance(position, mousePreviousFramePos) < maxMouseDistanceToTeleport)
    OnClick();
  _timeCheckClick = 0;
  _prevTouchCount = 1;
}

void InputManager::Pinch(const Touch& first, const Touch& second) {
  isZooming = true;
  _timeCheckClick = maxTimeConsiderAsClick;  // the finger that stays a little longer doesn't tap
  // Positions less their deltas are those of the last frame. Fingers 100 pixels apart that each
  // move 5 towards the other give closed = 10 and step = 10; two that move side by side give a
  // closed near 0, and so no zoom.
  const float closed = glm::distance(first.position - first.delta, second.position - second.delta) -
                       glm::distance(first.position, second.position);
  const float step = glm::distance(first.delta, second.delta);
  OnZoom(closed < -minZoomModifier ? -step : std::abs(closed) < minZoomModifier ? 0 : step);
}

}  // namespace Varnholt
