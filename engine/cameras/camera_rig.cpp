#include "engine/cameras/camera_rig.h"

#include "engine/graphics/camera.h"
#include "engine/loop/loop.h"
#include "engine/reflection/static.h"
#include "engine/tweens/ease.h"

namespace Engine {

constexpr float steep = 0.4f;  // 1 is from level to straight down

class CameraRigs {
public:
  void Show() {
    for (CameraRig* rig : all) rig->Show();
  }
  std::vector<CameraRig*> all;
};
static Static<CameraRigs> rigs;
static const AtPhase show(Phase::Cameras, [] { rigs->Show(); });

void CameraRig::OnEnable() { rigs->all.push_back(this); }
void CameraRig::OnDisable() { std::erase(rigs->all, this); }

void CameraRig::TakeOver(VirtualCamera* next) {
  before = IsBlending() ? nullptr : live;
  left = shown;
  // It looks down for as long as it is high up: in between it would see only sky.
  const float dips = (left.rotation * forward).y - (next->Look().rotation * forward).y;
  turnBegins = dips < -steep ? 0.5f : 0, turnEnds = dips > steep ? 0.5f : 1;
  blendLength = live.IsNone() ? 0 : blendSeconds;  // the first one is there at once
  blended = 0;
  live = next;
}

void CameraRig::Show() {
  VirtualCamera* next = VirtualCamera::Live();
  if (!next) return;
  if (!(live == next)) TakeOver(next);
  shown = next->Look();
  if (IsBlending()) {
    blended += Time::Frame();
    if (before) left = before->Look();
    const float share = blended < blendLength ? blended / blendLength : 1;
    const float turned = std::clamp((share - turnBegins) / (turnEnds - turnBegins), 0.0f, 1.0f);
    const Quat rotation = glm::slerp(left.rotation, shown.rotation, Eased(Ease::InOutSine, turned));
    shown = Shot::Between(left, shown, Eased(Ease::InOutSine, share));
    shown.rotation = rotation;
  }
  node->SetPlace(shown.position, shown.rotation);
  for (Camera* camera : node->GetAllInChildren<Camera>(true)) camera->angle = shown.angle;
}

}  // namespace Engine
