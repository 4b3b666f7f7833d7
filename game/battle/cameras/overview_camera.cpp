/*
 * Blends each shot between a view of the whole island and the usual one. Show puts share at 1,
 * holds it there and lets a tween ease it to 0; AfterPosition mixes by that share and leaves the
 * shot alone once it is 0.
 */
#include "game/battle/cameras/overview_camera.h"

#include "engine/graphics/light.h"
#include "engine/tweens/tween.h"

namespace Varnholt {

constexpr float clearAir = 90;  // metres farther than usual, so that the haze spares the far end

void OverviewCamera::Show(const Bounds& island) {
  middle = island.Center();
  const Ref<Atmosphere> air = Find<Atmosphere>();
  // usualFog is read once, so each step adds to the original value instead of piling up, and at 0
  // the fog is back where it began.
  const auto look = [this, air, usualFog = air ? air->fogBegin : 0](float left) {
    share = left;
    if (air) air->fogBegin = usualFog + clearAir * left;
  };
  look(1);
  Sequence(this).Wait(stayTime).Then(Tween::Value(this, 1.0f, 0.0f, moveTime, look).With(Ease::InOutSine));
}

void OverviewCamera::AfterPosition(Shot& shot) {
  if (share <= 0) return;
  VirtualCamera& camera = *Get<VirtualCamera>();
  shot = Shot::Between(shot, {middle + camera.offset, shot.rotation, angle}, share);
  camera.Jump();
}

}  // namespace Varnholt
