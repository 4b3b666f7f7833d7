#pragma once
#include "game/heroes/kits/ice_bear/ice_bear_skill.h"

namespace Varnholt {

/// Cold bursts out of the bear to all sides; at the mythic level a second time, farther.
class IceBurst : public IceBearSkill {
public:
  void UseSkill() override;
  void ShowCastVFX(Vec3 position);
  /// Also for the ultimate, whose icicles burst at the mythic level.
  void SpawnIceBurst(Vec3 position, float customScale = 1);
  void SpawnIceBurstMythic(Vec3 position);
  /// The signature; a factor.
  void EnlargeRadius(float factor);

private:
  Routine Show();
  Routine SecondBurst();

  Ref<Node> buffVFX;           // while he casts
  Ref<Node> signatureCastVFX;  // in place of the cast effect
  // In crazy mode.
  std::string iceAgeSkillName = "IceAge";
  float timeIceAgeSkillCastAttack = 0;  // seconds until it bursts
  float dmgRadius = 0;                  // metres
  float delaySecondIceBurst = 0;        // seconds
  Ref<Node> secondIceBurstVFXPrefab;
  float secondIceBurstScale = 1.5f;  // metres
  FIELDS(IceBurst, buffVFX, signatureCastVFX, iceAgeSkillName, timeIceAgeSkillCastAttack, dmgRadius,
         delaySecondIceBurst, secondIceBurstVFXPrefab, secondIceBurstScale)

  RoutineHandle cast;
};

}  // namespace Varnholt
