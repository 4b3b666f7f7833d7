/*
 * Runs ice force as a cast followed by a timed buff. Show plays the clip and calls BeginIceForce,
 * which turns on the bear's bonuses, the effects and, with the signature, the aura; a delayed call
 * to EndIceForce takes all of it back and starts the cooldown. While isActive spans cast and buff,
 * isBuffActive covers the buff alone.
 */
#include "game/heroes/kits/ice_bear/ice_force_skill.h"

#include "engine/particles/particles.h"
#include "game/battle/battle_controller.h"
#include "game/heroes/kits/ice_bear/ice_bear_aura.h"
#include "game/heroes/kits/ice_bear/ice_bear_hero_controller.h"

namespace Varnholt {

void IceForceSkill::OnStart() {
  if (iceForceSignatureVFX) iceForceSignatureVFX->node->SetParent(nullptr);
}

void IceForceSkill::OnDestroy() {
  // Since OnStart took the effect off the bear, it wouldn't go with him.
  if (iceForceSignatureVFX) Destroy(iceForceSignatureVFX->node);
}

void IceForceSkill::OnFrame() {
  if (!isBuffActive) IceBearSkill::OnFrame();
}

bool IceForceSkill::CanUseSkill() {
  return !BattleController::IsBlockUsingSkillAfterChooseCard() && !isBuffActive && IceBearSkill::CanUseSkill();
}

void IceForceSkill::UseSkill() {
  // This also catches a cast whose buff hasn't begun yet, since isActive is set at once.
  if (isActive) EndIceForce();
  IceBearSkill::UseSkill();
  cast.Stop();
  cast = StartRoutine(Show());
}

Routine IceForceSkill::Show() {
  isActive = true;
  const float length = Play(skillData->skillName);
  co_await Seconds(timeEnableAttackCollider);

  baseHeroOwner->SetIsAttacking(false);
  BeginIceForce();
  co_await Finish(length - timeEnableAttackCollider);
}

void IceForceSkill::BeginIceForce() {
  isBuffActive = true;
  if (hasUnlockSignature) ToggleAura(true);
  Bear().SetBuffIceForceState(skillData->damageExtra, skillData->aspExtra);
  ToggleVFXWhenBuff(true);
  After("EndIceForce", skillData->timeActiveSkill);
}

void IceForceSkill::EndIceForce() {
  // A call left over would end the next buff too early: with 8 seconds, renewed after 5, it would
  // come 3 seconds into the new one.
  CancelCalls("EndIceForce");
  // If the clip is still before its strike, Show would otherwise go on and begin the buff after
  // this end.
  cast.Stop();
  ToggleAura(false);
  Bear().EndBuffIceForce();
  ToggleVFXWhenBuff(false);
  isBuffActive = isActive = false;
  ResetCooldown();
}

void IceForceSkill::ToggleVFXWhenBuff(bool isShow) {
  for (const Ref<Node>& effect : vfxWhenBuff) effect->SetActive(isShow);
}

void IceForceSkill::ToggleAura(bool isShow) {
  auraCollider->node->SetActive(isShow);
  // The effect may be missing, but the aura's collider is needed even by a bear without the
  // signature.
  if (!iceForceSignatureVFX) return;
  iceForceSignatureVFX->node->SetActive(isShow);
  if (isShow) iceForceSignatureVFX->Play();
}

void IceForceSkill::SetSpeedMultiplier(float multiplier) { auraCollider->SetSpeedMultiplier(multiplier); }

void IceForceSkill::SetRadiusAura(float radius) {
  // The scale is set, not multiplied, so the same radius given twice changes nothing.
  auraCollider->node->SetLocalScale(radius);
  if (iceForceSignatureVFX) iceForceSignatureVFX->node->SetLocalScale(radius);
}

}  // namespace Varnholt
