#pragma once
#include "engine/graphics/material.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Camera;
}

namespace Varnholt {

/// Paints an effect over the picture of a camera, where the quality allows for outlines.
class CameraPostProcess : public Component {
public:
  Ref<Material> matInstance;  // its own copy

  bool Enabled() const { return _effectEnabled; }
  void SetEffectEnabled(bool on);
  void Toggle() { SetEffectEnabled(!_effectEnabled); }

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  void Apply(bool on);

  Ref<Material> effectMaterial;
  Ref<Camera> cam;
  FIELDS(CameraPostProcess, effectMaterial, cam)

  bool _effectEnabled = false;
};

}  // namespace Varnholt
