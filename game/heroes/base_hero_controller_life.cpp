// How a hero is hit, falls and comes back.
#include "engine/navigation/nav_agent.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/hero_battle_particle_player.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/heroes/squad/hero_movement_in_group_controller.h"
#include "game/pve/stages/pve_boss_fight_manager.h"

namespace Varnholt {

// Carries a hero from a hit through death to revival, and in and out of being swallowed. A hit is
// either thrown back at the attacker, in which case this hero loses nothing, or passed to the base
// class. Death and revival, like swallowing and release, are pairs that switch the same state:
// isDead, isSwallowed, canBeTargeted, the collider and the renderer. Whatever one half turns off
// the other must turn on again. Reflection and the immortality after a revival are ended by calls
// scheduled by name.
void BaseHeroController::TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker,
                                    bool applyKnockBack, bool deadKnockBack, DamageData damageData) {
  if (hasreflectDamage && !damageData.isReflected && attacker && attacker->Transform()) {
    // The amount depends on this hero's damage and not on the hit: with dmg 200 and a rate of 0.5
    // it is 100, whether the blow was worth 10 or 1000.
    float reflected = reflectDamageNormal * characterStasController->generalConfig.dmg;
    // Without this mark two fighters that both reflect would pass the same hit back and forth
    // without end.
    damageData.isReflected = true;
    attacker->CheckTakeDamage(reflected, isSkillDmg, isCrit, this, applyKnockBack, deadKnockBack, damageData);
    return;
  }
  // Before the hit: if it kills, the report of the death names this attacker.
  if (Node* source = attacker ? attacker->Transform() : nullptr) lastAttackerName = source->name;
  BaseCharacterController::TakeDamage(damage, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack, damageData);
}

void BaseHeroController::GetStopHit(IDamageable* attacker, bool) {
  characterHeath->ShowHeathBar();
  characterVisual->TriggerGetHitTintColor();
  OnHeroGetHit(attacker);
}

void BaseHeroController::OnHeroGetHit(IDamageable* attacker) {
  characterAttackLogic->UpdateTargetAttackOnGetHit(attacker);
}

// At 250 health this asks for 240 damage. With no attacker the hit cannot be reflected and
// lastAttackerName stays as it was.
void BaseHeroController::SetTo10HP() { TakeDamage(GetCurrentHp() - 10, false, false, nullptr); }

void BaseHeroController::SetCurrentHp(float hp, float maxHp, bool forceSet) {
  // A maxHp of -1 keeps the present maximum.
  if (maxHp != -1) maxHP = maxHp;
  characterHeath->SetHP(hp, maxHP);
  characterHeath->RefreshHeath(forceSet);
  Log("Animate hp: {hp}");
  // Checked after the bar is refreshed. Dead ignores a hero that is already dead, so setting zero
  // twice does not report two deaths.
  if (hp <= 0) Dead();
}

// ---- reflection

void BaseHeroController::SetDataReflectDamage(Node* vfx, float rateNormal, float rateElite, float rateBoss,
                                              float timeActive) {
  reflectDamageNormal = rateNormal;
  reflectDamageElite = rateElite;
  reflectDamageBoss = rateBoss;
  timeActiveReflectDamage = timeActive;
  // The old effect is switched off before the pointer is replaced, or it could stay visible with
  // nothing here left to hide it.
  if (reflectDamageEffect) reflectDamageEffect->SetActive(false);
  reflectDamageEffect = vfx;
  // Without an effect the rates above still hold; reflection then simply shows nothing.
  if (!vfx) return;
  vfx->SetLocalPosition(Vec3(0));
  vfx->SetActive(false);
}

void BaseHeroController::EnableReflectDamage(float timeReflectDamage) {
  hasreflectDamage = true;
  if (reflectDamageEffect) reflectDamageEffect->SetActive(true);
  // Enabling again restarts the time instead of letting the earlier call cut it short: 5 seconds
  // renewed after 3 end at 8, not at 5.
  CancelCalls("DisableReflectDamage");
  After("DisableReflectDamage", timeReflectDamage);
}

void BaseHeroController::DisableReflectDamage() {
  hasreflectDamage = false;
  if (reflectDamageEffect) reflectDamageEffect->SetActive(false);
}

// ---- death and revival

void BaseHeroController::Dead(DeathType deathType) {
  // Keeps HeroDie to one report for each death. SetDeadNotSpawn also sets isDead, so a hero put
  // down that way does not pass this line.
  if (isDead) return;
  BaseCharacterController::Dead(deathType);
  // The calls and routines that would have ended these two are gone now.
  if (skillManager) skillManager->StopRunningCrazyMode();
  heroBattleParticlePlayer->ToggleVfxReviveImmortal(false);
  StopVFXReady();
  if (const auto& squad = CharacterGroupController::instance) squad->GetBattleHeroFactory().HeroDie(*this);
}

void BaseHeroController::HideOnDead() {
  characterVisual->DisableRenderer();
  heroBattleParticlePlayer->SpawnTomb();
}

void BaseHeroController::SetDeadNotSpawn() {
  characterHeath->ResetHp();
  characterHeath->ToggleHealthBar(false);
  ToggleCollider(false);
  Agent()->SetEnabled(false);
  Log("Set agent enable false");
  isDead = true;
  canBeTargeted = false;
  characterVisual->DisableRenderer();
  // The listeners are told before they are removed, and they will not hear of any later death.
  listeners.onDead(this);
  listeners.onDead.RemoveAll();
}

void BaseHeroController::Revival(float percentHealth) {
  if (!IsDead()) return;
  // A hero may have died stunned or swallowed, and either flag left set would make
  // UpdateWhenNotControl return at once.
  IsStunned = isSwallowed = false;
  SetIsAttacking(false);
  node->SetActive(true);
  BaseCharacterController::Revival(percentHealth);
  canBeTargeted = isImmortal = true;
  heroBattleParticlePlayer->PlayRevivalVFX();
  if (hasUnlockUltimateSkill) HeroUtilSkillActionPanel::UnlockUltimate(id);
  heroBattleParticlePlayer->RemoveTomb();
  heroBattleParticlePlayer->ToggleVfxReviveImmortal(true);
  // The hero is put at its place in the formation before the agent is enabled, so that the agent
  // starts from there.
  RejoinSquad();
  Agent()->SetEnabled(true);
  ShowVisual();
  ResetAllSkillCooldown();
  if (skillManager) skillManager->GoOnWithCrazyModes();
  listeners.onRevival(this);
  After("ImmortalTimeOver", Qov::RemoteConfigSDK::Values().immortalTimeInSecondsAfterRevive);
  // Reflection still on at the time of death ends here.
  DisableReflectDamage();
}

void BaseHeroController::RejoinSquad() {
  const auto& squad = CharacterGroupController::instance;
  // Without a squad the hero comes back where it fell.
  if (!squad) return;
  squad->GetBattleHeroFactory().HeroRevival();
  PlaceOnGround(heroMovementInGroupController->GetPosFromGroupPos());
}

void BaseHeroController::ImmortalTimeOver() {
  isImmortal = PVEBossFightManager::IsVictoryDue();  // whoever has won stays so
  heroBattleParticlePlayer->ToggleVfxReviveImmortal(false);
}

// ---- swallowed

void BaseHeroController::OnGobble() {
  isSwallowed = true;
  canBeTargeted = false;
  // The attack ends here and now; left pending, the call could clear the flag of a later attack.
  CancelCalls("LogicOnAttackFrame");
  SetIsAttacking(false);
  characterHeath->ToggleHealthBar(false);
  ToggleCollider(false);
  characterMovementController->StopMove();
  characterVisual->DisableRenderer();
}

void BaseHeroController::OnRelease(Vec3 knockbackDir, float knockbackDist, float knockbackDuration) {
  isSwallowed = false;
  // A hero that died while swallowed stays hidden and cannot be targeted; Revival brings it back.
  // The slip below happens in either case.
  if (!IsDead()) {
    canBeTargeted = true;
    characterHeath->ToggleHealthBar(true);
    characterHeath->RefreshHeath(true);
    ToggleCollider(true);
    characterVisual->ToggleRenderer(true);  // a giant stays one
  }
  characterMovementController->Slip(knockbackDir, knockbackDist, knockbackDuration, {});
}

}  // namespace Varnholt
