#pragma once
#include "engine/data/curve.h"
#include "engine/scenes/node.h"
#include "game/core/names.h"

namespace Varnholt {

/// Falls on a slant onto a point and tells its skill, which deals the damage.
class IceMeteorController : public Component {
public:
  void SetData(Vec3 targetPos, float speed, std::function<void()> onHit, float scale = 1);
  void SetDestroyVfx(const Ref<Node>& vfx) { destroyVfx = vfx; }
  void StartMoving();

  void OnFrame() override;

private:
  void Land();

  Ref<Node> visual;                      // hidden until it falls
  float angle = 0;                       // degrees from straight above, about the world's right
  float height = 0;                      // the length of its fall
  float delayTime = 0;                   // seconds before it
  Curve dropCurve;                       // factor on its speed
  float dropAccelerationMultiplier = 1;  // how fast it runs through that curve
  Ref<Node> destroyVfx;
  float delayDestroy = 0;  // seconds after landing, in which it flies on
  FIELDS(IceMeteorController, visual, angle, height, delayTime, dropCurve, dropAccelerationMultiplier, destroyVfx,
         delayDestroy)
  METHODS(IceMeteorController, StartMoving)

  Vec3 targetPos{0};
  float speed = 0, currentTime = 0;
  std::function<void()> onHit;
  bool isMoving = false, hasHitTarget = false;
};

}  // namespace Varnholt
