/// Keeps the virtual camera of its object inside a volume, so that it never shows what lies beyond the map.
#pragma once
#include "engine/cameras/virtual_camera.h"
#include "engine/physics/collider.h"

namespace Engine {

class CameraConfiner : public Component, public CameraStage {
public:
  Ref<Collider> volume;  // may be switched off: it need not touch anything

  void AfterPosition(Shot& shot) override;

  FIELDS(CameraConfiner, volume)
};

}  // namespace Engine
