/*
 * Sums up the health of a stage's bosses and turns the last death into a victory. AddBoss hooks up
 * each boss: hits lead to OnBossGetHit, deaths to CheckBattle, which settles the victory and
 * leaves RaiseVictory to end the game after a delay. ResetData has to come before AddBoss, as it
 * clears the list, the total and both flags.
 */
#include "game/pve/stages/pve_boss_fight_manager.h"

#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/combat/character/health_component.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

PVEBossFightManager* PVEBossFightManager::Current() { return Find<PVEBossFightManager>(); }

bool PVEBossFightManager::IsVictoryDue() {
  const PVEBossFightManager* fight = BattleController::IsNewEndGame() ? nullptr : Current();
  return fight && fight->_victoryRaised;
}

void PVEBossFightManager::ResetData() {
  // A victory still pending from the stage before would otherwise end the new one.
  CancelCalls("RaiseVictory");
  _listBosses.clear();
  _totalBossHp = 0;
  _hasBoss = _victoryRaised = false;
  if (auto* bar = BattleProgressUI::Current()) bar->ToggleBossFires(false);
}

void PVEBossFightManager::AddBoss(BaseMonster& monster) {
  _listBosses.push_back(&monster);
  _hasBoss = true;
  _totalBossHp += monster.characterHeath->maxHp;
  monster.AddDestroyListener(this, &PVEBossFightManager::CheckBattle);
  monster.characterHeath->onPlayerGetHit.Add(this, &PVEBossFightManager::OnBossGetHit);
  UpdateHealthBar();
}

// Dead bosses leave the list but stay in the total, so the bar never jumps back up at a death. Two
// bosses of 1000, one dead and one at 500, give 500 / 2000 = 0.25.
float PVEBossFightManager::GetBossHpPercentage() const {
  float left = 0;
  for (const Ref<BaseMonster>& boss : _listBosses)
    if (boss) left += std::max(boss->characterHeath->hp, 0.0f);
  return _totalBossHp > 0 ? std::min(left / _totalBossHp, 1.0f) : 0;
}

void PVEBossFightManager::UpdateHealthBar() {
  if (auto* bar = BattleProgressUI::Current()) bar->SetBossHpProgress(GetBossHpPercentage());
}

void PVEBossFightManager::OnBossGetHit(IDamageable*, bool, float) {
  if (auto* bar = BattleProgressUI::Current()) bar->ShakeBossHealthUI();
  UpdateHealthBar();
}

void PVEBossFightManager::CheckBattle(IDamageable* unit) {
  std::erase_if(_listBosses, [&](const Ref<BaseMonster>& boss) { return !boss || boss->isDead || boss.Get() == unit; });
  UpdateHealthBar();
  // The list is tested first, so the flag goes up only with the last boss, and a repeated report
  // cannot start a second victory.
  if (!_listBosses.empty() || std::exchange(_victoryRaised, true) || !BattleController::instance) return;
  BattleController::instance->DestroyAllStuffWhenVictory();
  BattleController::instance->SettleDueVictory();
  After("RaiseVictory", timeDelayRaiseVictory);
}

void PVEBossFightManager::RaiseVictory() {
  // A run that goes on shows its experience again, for the orbs that are called now.
  if (auto* bar = BattleProgressUI::Current()) bar->ToggleTopUIs(true, false, false);
  if (BattleUIManager::instance) BattleUIManager::instance->ShowExpBar();
  BattleController::instance->CallEndGame();
}

}  // namespace Varnholt
