#pragma once
#include "game/heroes/moving_vfx.h"

namespace Engine {
class Particles;
}

namespace Varnholt {

/// The effects that every hero has in battle, and the tomb.
class HeroBattleParticlePlayer : public Component {
public:
  void PlayAppearVFX();
  void PlayRevivalVFX();
  void PlayUnlockUltimateVFX();
  void ToggleUltimateReadyVFX(bool isOn);
  void ToggleVfxReviveImmortal(bool isOn);
  void SetMovingSpeedVfx(SPEED_TYPE speedType);
  void SpawnTomb();
  void RemoveTomb();

  void OnDestroy() override { RemoveTomb(); }

private:
  Ref<Particles> appearVFX, revivalVFX, vfxUnlockUltimate, vfxUltimateReady;
  Ref<Node> vfxReviveImmortal;
  Ref<Node> tombPrefab;
  Ref<Node> tombTransform;  // where it is put
  Ref<MovingVFX> movingVFX;
  FIELDS(HeroBattleParticlePlayer, appearVFX, revivalVFX, vfxUnlockUltimate, vfxUltimateReady, vfxReviveImmortal,
         tombPrefab, tombTransform, movingVFX)

  Ref<Node> tombObject;
};

}  // namespace Varnholt
