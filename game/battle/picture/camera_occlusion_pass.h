#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Camera;
class CameraTexture;
}  // namespace Engine

namespace Varnholt {

class CameraPostProcess;

/// Lets a second camera draw the fighters alone, into a texture from which the effect on the first one learns where
/// somebody is hidden. Weak devices go without.
class CameraOcclusionPass : public Component {
public:
  void OnStart() override;
  void OnLate() override;
  void Init();
  void OnResize();

private:
  Int2 WantedSize() const;

  Ref<Camera> cam, outlineCam;
  std::string occlusionShader;
  Int2 resOverride{0};  // of the texture; a side below 1 is as long as the screen's
  FIELDS(CameraOcclusionPass, cam, outlineCam, occlusionShader, resOverride)

  Ref<CameraTexture> _occlusionTex;
};

}  // namespace Varnholt
