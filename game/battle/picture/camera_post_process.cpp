/*
 * Gives a camera a private material copy as its effect and takes it away again. SetEffectEnabled
 * stores the wish, but Apply puts it on the camera only while the component is active.
 */
#include "game/battle/picture/camera_post_process.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/quality.h"

namespace Varnholt {

void CameraPostProcess::OnWake() {
  if (effectMaterial) matInstance = Clone(*effectMaterial);
}

void CameraPostProcess::OnEnable() { SetEffectEnabled(CurrentQuality().outlines); }

void CameraPostProcess::OnDisable() { Apply(false); }

void CameraPostProcess::SetEffectEnabled(bool on) {
  _effectEnabled = on;
  Apply(on && IsActive());
}

void CameraPostProcess::Apply(bool on) {
  if (!cam) return;
  cam->effect = on ? matInstance : Ref<Material>();
  cam->keepsDepth = on;
}

}  // namespace Varnholt
