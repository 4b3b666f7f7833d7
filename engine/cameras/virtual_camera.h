/// One way to look at the scene. Of all that are active the main camera's rig shows the one activated last:
///
///   finish->SetActive(true);    // blends over to it
///   finish->SetActive(false);   // and back
#pragma once
#include "engine/cameras/camera_path.h"
#include "engine/cameras/shot.h"
#include "engine/scenes/component.h"

namespace Engine {

class VirtualCamera : public Component {
public:
  Ref<Node> follow;  // keeps `offset` away from it; without one it stands where its object does
  Vec3 offset{0};
  float damping = 0;  // seconds until it has all but caught up
  Ref<Node> lookAt;   // without one it looks along its object
  Ref<CameraPath> path;
  float pathPlace = 0;  // 0 at the start of the path, 1 at its end

  float angle = 35;  // of the lens, in degrees from bottom to top

  // How far it strays all the time, in units, and how often it turns round in a second.
  float noiseAmplitude = 0;
  float noiseFrequency = 8;
  /// Strays so far, and then less and less.
  void Shake(float amplitude, float seconds);

  /// Where it stands in this frame.
  const Shot& Look();
  /// No damping at the next update.
  void Jump() { isFresh = true; }

  static VirtualCamera* Live();

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(VirtualCamera, follow, offset, damping, lookAt, path, pathPlace, angle, noiseAmplitude, noiseFrequency)
  METHODS(VirtualCamera, Shake)

private:
  Vec3 NextPosition() const;
  void Stray();

  Shot shot;
  int lookedIn = -1;  // frame
  bool isFresh = true;
  float noiseTime = 0;
};

/// A step of your own between where a virtual camera would stand and where it does. Components of its object that have
/// this are asked in their order while they are enabled.
class CameraStage {
public:
  virtual ~CameraStage() = default;
  virtual void AfterPosition(Shot& shot) = 0;
};

}  // namespace Engine
