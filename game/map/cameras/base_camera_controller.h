#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class CameraClamp;
class CameraClone;

/// Pans the rig over the player's island as a finger drags, and moves its own object along z as two fingers pinch.
class BaseCameraController : public FastSingleton<BaseCameraController> {
public:
  void ZoomCamera(float zoomModifier);
  /// By the way of the finger on the ground since it went down. False when that is none of its business.
  bool MoveCamera(Vec2 moveOffset);
  /// Brings that place into the middle of the screen.
  void LookAt(Vec3 place);
  void OnMouseDown();
  void OnMouseUp();
  /// 0 at `minDist`, far away; 1 at `maxDist`.
  float GetPercentZoom() const;

  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  Ref<Node> cameraHolder;
  Ref<Node> grid;       // doesn't zoom; may be absent
  float camSpeed = 10;  // a second, in smooth mode
  float zoomSpeed = 1, minDist = 0, maxDist = 0;
  Ref<CameraClamp> clamp;
  float distConsiderAsMovingCamera = 0.5f;  // metres after which a drag is no hold any more
  bool isSmoothMode = false;
  Ref<CameraClone> cameraClone;
  FIELDS(BaseCameraController, cameraHolder, grid, camSpeed, zoomSpeed, minDist, maxDist, clamp,
         distConsiderAsMovingCamera, isSmoothMode, cameraClone)

  Vec3 _originCamPos{0}, _targetCamPos{0};
};

}  // namespace Varnholt
