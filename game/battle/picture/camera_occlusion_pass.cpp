/*
 * Has a second camera render into a texture with a replacement shader and hands that texture to
 * the outline camera's material. Each frame it matches the texture to the wanted size and lets the
 * second camera run only while the first has an effect.
 */
#include "game/battle/picture/camera_occlusion_pass.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "game/battle/picture/camera_post_process.h"
#include "game/core/look/quality_manager.h"

namespace Varnholt {

void CameraOcclusionPass::OnStart() {
  if (QualityManager::Exists() && QualityManager::Instance()->IsLowDevice()) return node->SetActive(false);
  Init();
}

Int2 CameraOcclusionPass::WantedSize() const {
  const Int2 screen = Window::Size();
  // Each side is chosen alone: an override of 512 by 0 gives 512 by the screen's height.
  return {resOverride.x > 0 ? resOverride.x : screen.x, resOverride.y > 0 ? resOverride.y : screen.y};
}

void CameraOcclusionPass::Init() {
  static const Parameter texture("_OcclusionTex");
  if (!_occlusionTex) _occlusionTex = NewAsset<CameraTexture>();
  _occlusionTex->Resize(WantedSize());
  if (auto* effect = outlineCam->Get<CameraPostProcess>(); effect && effect->matInstance)
    effect->matInstance->SetTexture(texture, _occlusionTex.Get());
  outlineCam->effectNear = cam;
  cam->texture = _occlusionTex;
  cam->replacement = occlusionShader, cam->replacementTag = "DisableOutline";
}

void CameraOcclusionPass::OnLate() {
  if (!cam) return;
  OnResize();
  cam->SetEnabled(bool(outlineCam->effect));  // nobody else looks at the texture
}

void CameraOcclusionPass::OnResize() {
  // Init keeps an existing texture and only resizes it.
  if (!_occlusionTex || _occlusionTex->Size() != WantedSize()) Init();
}

}  // namespace Varnholt
