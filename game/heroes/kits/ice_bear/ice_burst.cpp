/*
 * Runs the burst as a timed cast: glow and clip first, then after a delay the hit around the bear,
 * then the rest of the clip. In crazy mode the clip and the delay are others, and a new cast
 * replaces the running one. The mythic level adds a second burst in a routine of its own.
 */
#include "game/heroes/kits/ice_bear/ice_burst.h"

#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/kits/ice_bear/ice_bear_hero_controller.h"

namespace Varnholt {

void IceBurst::UseSkill() {
  ResetCooldown();
  if (isFreeToUse) baseHeroOwner->StartUseContinousSkill();
  cast.Stop();  // in crazy mode the last one has burst, and would only put its glow out
  cast = StartRoutine(Show());
}

Routine IceBurst::Show() {
  buffVFX->SetActive(true);
  baseHeroOwner->SetIsAttacking(true);
  const float length = Play(isFreeToUse ? iceAgeSkillName : skillData->skillName);
  const float wait = isFreeToUse ? timeIceAgeSkillCastAttack : timeEnableAttackCollider;
  co_await Seconds(wait);

  ShakeCamera();
  SpawnIceBurst(node->Position());
  baseHeroOwner->SetIsAttacking(false);
  // It isn't part of the cast handle, so the Stop of a following cast doesn't cut it off.
  if (isUnlockedMythicLevel) StartRoutine(SecondBurst());
  // Only the rest of the clip is left to wait for: with 1.5 seconds in all and a burst at 0.4,
  // that is 1.1.
  co_await Finish(length - wait);
  buffVFX->SetActive(false);
}

Routine IceBurst::SecondBurst() {
  co_await Seconds(delaySecondIceBurst);
  // The place is read after the delay, so this burst follows the bear if he has walked on.
  SpawnIceBurstMythic(node->Position());
}

void IceBurst::ShowCastVFX(Vec3 position) {
  VFXPoolManager::SpawnVFXSafe(hasUnlockSignature ? signatureCastVFX : castVfxPrefab, position, node->Rotation());
}

void IceBurst::SpawnIceBurst(Vec3 position, float customScale) {
  ShowCastVFX(position);
  Blast(position, dmgRadius * customScale);
}

void IceBurst::SpawnIceBurstMythic(Vec3 position) {
  VFXPoolManager::SpawnVFXSafe(secondIceBurstVFXPrefab, position, node->Rotation());
  // Here the scale is the radius itself, not a factor on dmgRadius, so EnlargeRadius doesn't widen
  // the second burst.
  Blast(position, secondIceBurstScale);
}

void IceBurst::EnlargeRadius(float factor) {
  hasUnlockSignature = true;
  dmgRadius *= factor;
}

}  // namespace Varnholt
