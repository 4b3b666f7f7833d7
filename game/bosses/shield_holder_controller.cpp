/*
 * Runs a shield block as a chain of delayed calls. PrepareShowShield starts the clip, and
 * ShowShield turns the box on and plans HideShield and, if asked for, Heal. HideShield ends the
 * block when time is up or health is full, BreakShieldBlock when a hit gets through; both take the
 * shield down with PutAway. Whether the box's node is active is the one record of the guard being
 * up.
 */
#include "game/bosses/shield_holder_controller.h"

#include "game/battle/numbers/battle_text_spawner.h"
#include "game/combat/attacks/shield_box.h"
#include "game/combat/character/health_component.h"
#include "game/monsters/animation/shield_holder_animator.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/skills/base_simple_monster_skill.h"
#include "game/pve/stages/pve_boss_fight_manager.h"

namespace Varnholt {

void ShieldHolderController::OnStart() {
  _monster = Get<BaseMonster>();
  shieldBox->SetData(*_monster, shieldImpactVfxPrefab.Get());
  _monster->characterHeath->onPlayerGetHit.Add(this, [this](IDamageable*, bool, float) { BreakShieldBlock(); });
}

IShieldHolderAnimator& ShieldHolderController::Animator() const { return *Get<IShieldHolderAnimator>(); }
bool ShieldHolderController::IsBlocking() const { return shieldBox->node->IsActive(); }

void ShieldHolderController::PrepareShowShield(float timeActive, float healingPercentage) {
  _timeActive = timeActive;
  _healingPercentage = healingPercentage;
  // Remembered for the end, when skillInUse may no longer name the skill that raised the shield.
  raisedBy = _monster->skillInUse;
  raisedBy->FaceSquad();
  Animator().PlayShieldBlockStart();
  After("ShowShield", timeShow);
}

void ShieldHolderController::ShowShield() {
  shieldBox->node->SetActive(true);
  Animator().SetBlocking(true);
  After("HideShield", _timeActive);
  if (_healingPercentage > 0) After("Heal", healingInterval);
}

void ShieldHolderController::Heal() {
  _monster->characterHeath->HealingByPercentage(_healingPercentage);
  if (auto* fight = PVEBossFightManager::Current()) fight->UpdateHealthBar();
  // Full health ends the block before its time; otherwise the next healing is planned.
  _monster->characterHeath->IsFullHealth() ? HideShield() : After("Heal", healingInterval);
}

void ShieldHolderController::PutAway() {
  // Comes before the check, so that a shield whose clip has started but which isn't up yet is
  // called off too.
  CancelCalls();
  if (!IsBlocking()) return;
  shieldBox->node->SetActive(false);
  Animator().SetBlocking(false);
}

void ShieldHolderController::HideShield() {
  PutAway();
  _monster->isPauseSkillCooldown = false;
  // The clip's call returns the seconds to wait before the skill goes back to idle.
  if (!onReflect || !onReflect()) EndSkillAfter(Animator().PlayShieldBlockEnd());
}

void ShieldHolderController::BreakShieldBlock() {
  // Hits are reported without a raised shield too, and must not daze the monster then.
  if (!IsBlocking()) return;
  BattleTextSpawner::SpawnBreakTxt(_monster->GetDmgTxtSpawnYPosition(), _monster->objectDimensionInfo.size);
  PutAway();
  _monster->SetIsAttacking(true);
  _monster->isPauseSkillCooldown = false;
  Animator().PlayShieldBreakStart();
  // Has to follow PutAway, which cancels pending calls. With 3 for the stun, the end clip starts
  // three seconds after the break.
  After("EndBreakShieldBlock", timeStunAfterBreak);
}

void ShieldHolderController::EndBreakShieldBlock() { EndSkillAfter(Animator().PlayShieldBreakEnd()); }

void ShieldHolderController::EndSkillAfter(float seconds) {
  if (_monster->freezeComponent) _monster->freezeComponent->canFreeze = true;
  raisedBy->ReturnIdleDelay(seconds);
}

}  // namespace Varnholt
