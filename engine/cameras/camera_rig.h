/// Puts the camera of its object where the live virtual camera stands, and blends when another one takes over. Cameras
/// on children look through the same lens.
#pragma once
#include "engine/cameras/virtual_camera.h"

namespace Engine {

class CameraRig : public Component {
public:
  float blendSeconds = 0;  // eased in and out; 0 cuts

  bool IsBlending() const { return blended < blendLength; }
  void OnEnable() override;
  void OnDisable() override;

  FIELDS(CameraRig, blendSeconds)

private:
  friend class CameraRigs;
  void Show();
  void TakeOver(VirtualCamera* next);

  Shot shown;
  Ref<VirtualCamera> live;
  Ref<VirtualCamera> before;           // the one that is left; moves on while it is blended out
  Shot left;                           // or where it stood last
  float turnBegins = 0, turnEnds = 1;  // in parts of the way
  float blended = 0, blendLength = 0;
};

}  // namespace Engine
