#pragma once
#include "game/heroes/kits/ice_bear/ice_bear_skill.h"

namespace Engine {
class Particles;
}

namespace Varnholt {

class IceBearAura;

/// For a while the bear strikes harder and faster, and his paws freeze. With the signature a cold wind slows whoever
/// comes near him.
class IceForceSkill : public IceBearSkill {
public:
  bool CanUseSkill() override;
  /// One that still runs ends first.
  void UseSkill() override;
  /// Its cooldown begins now.
  void EndIceForce();

  /// The factor on the pace of those in the aura.
  void SetSpeedMultiplier(float multiplier);
  /// The factor on the aura's size.
  void SetRadiusAura(float radius);
  void ToggleVFXWhenBuff(bool isShow);

  void OnStart() override;
  /// Its cooldown stands still while it lasts.
  void OnFrame() override;
  void OnDestroy() override;

private:
  Routine Show();
  void BeginIceForce();
  void ToggleAura(bool isShow);

  std::vector<Ref<Node>> vfxWhenBuff;
  Ref<Particles> iceForceSignatureVFX;  // lies on the ground, so it doesn't turn with him
  Ref<IceBearAura> auraCollider;
  FIELDS(IceForceSkill, vfxWhenBuff, iceForceSignatureVFX, auraCollider)
  METHODS(IceForceSkill, EndIceForce)

  RoutineHandle cast;
  bool isBuffActive = false;
};

}  // namespace Varnholt
