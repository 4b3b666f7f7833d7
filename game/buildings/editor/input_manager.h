#pragma once
#include "engine/events/event.h"
#include "game/buildings/editor/mouse_drag_processor.h"
#include "game/core/singleton.h"

namespace Engine {
class Camera;
struct Touch;
}  // namespace Engine

namespace Varnholt {

/// Turns the fingers on the player's island into taps, holds, drags and pinches.
class InputManager : public FastSingleton<InputManager> {
public:
  bool isDraggingBuilding = false;      // drags go to the building until the finger lifts
  bool isPreventHoldingAction = false;  // the camera has moved: nothing goes to the building
  Ref<Camera> renderCam;

  // A listener runs while its owner lives, and is removed by it.
  void AddOnClick(const Object* owner, std::function<void()> call) { OnClick.Add(owner, std::move(call)); }
  void RemoveOnClick(const Object* owner) { OnClick.RemoveAll(owner); }
  void AddOnMouseDown(const Object* owner, std::function<void()> call) { OnMouseDown.Add(owner, std::move(call)); }
  void RemoveOnMouseDown(const Object* owner) { OnMouseDown.RemoveAll(owner); }
  void AddOnMouseUp(const Object* owner, std::function<void()> call) { OnMouseUp.Add(owner, std::move(call)); }
  void RemoveOnMouseUp(const Object* owner) { OnMouseUp.RemoveAll(owner); }
  /// Pixels in this frame; above 0 when the fingers close.
  void AddOnZoomAction(const Object* owner, std::function<void(float)> call) { OnZoom.Add(owner, std::move(call)); }
  void RemoveOnZoomAction(const Object* owner) { OnZoom.RemoveAll(owner); }

  // Drags are metres on the ground (x, z) since the finger went down; a hold is one of 0.
  void AddMouseDragHandlerForBuildingPlacement(const Object* owner, MouseDragHandler handler) {
    mouseDragForBuildingPlacementProcessor.Add(owner, std::move(handler));
  }
  void RemoveMouseDragHandlerForBuildingPlacement(const Object* owner) {
    mouseDragForBuildingPlacementProcessor.Remove(owner);
  }
  void AddMouseDragHandlerForCameraMovement(const Object* owner, MouseDragHandler handler) {
    mouseDragForCameraProcessor.Add(owner, std::move(handler));
  }
  void RemoveMouseDragHandlerForCameraMovement(const Object* owner) { mouseDragForCameraProcessor.Remove(owner); }

  // Of the first finger; only while there is one.
  static Vec2 GetCurrentTouchPositionMultiplePlatform();
  /// The origin when it points at the sky.
  Vec3 GetMousePosOnPlane() const;
  /// Elements tagged "UIAllowRaycast" don't count.
  static bool IsPointerOverUIObject();
  void CacheParameterOnMouseDown();
  void CacheWhenMouseDown();

  void OnFrame() override;

  float maxTimeConsiderAsClick = 0.25f;                           // seconds
  float maxMouseDistanceToTeleport = 20, minZoomModifier = 0.5f;  // pixels
  Ref<Camera> originCam;  // doesn't pan, so that the ground doesn't move under a finger that is measured
  FIELDS(InputManager, maxTimeConsiderAsClick, maxMouseDistanceToTeleport, minZoomModifier, renderCam, originCam)

private:
  void FollowFinger(const Touch& touch);
  void HoldOrDrag(Vec2 position);
  void Release(Vec2 position);
  void Pinch(const Touch& first, const Touch& second);

  Event<float> OnZoom;
  Event<> OnClick, OnMouseDown, OnMouseUp;
  MouseDragProcessor mouseDragForBuildingPlacementProcessor, mouseDragForCameraProcessor;
  float _timeCheckClick = 0;
  int _prevTouchCount = 0;
  Vec3 originTouchPos{0};
  Vec2 mousePreviousFramePos{0};
  bool isZooming = false, hasCacheWhenMouseDown = false;
};

}  // namespace Varnholt
