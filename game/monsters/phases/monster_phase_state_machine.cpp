/*
 * Leads a boss through its phases as its health falls. Init picks the document, listens for hits
 * and enters phase 0. Each hit compares the health with the threshold of the next phase and marks
 * that phase as due; it begins at once, or from OnLate when the boss is no longer busy or frozen.
 * The rage phase also starts effects and a delayed shock wave.
 */
#include "game/monsters/phases/monster_phase_state_machine.h"

#include "engine/base/log.h"
#include "engine/physics/physics.h"
#include "game/battle/battle_controller.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/devtools/hooks.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/states/boss_states.h"

namespace Varnholt {

BaseMonster& MonsterPhaseStateMachine::Boss() const { return *Get<BaseMonster>(); }

void MonsterPhaseStateMachine::OnEnable() {
  if (BattleController::IsCheatMode()) DevTools::RefreshMenu();
}

// ---- its document

std::optional<BossDocument> MonsterPhaseStateMachine::Read(const TextAsset& config) const try {
  return BossDocument::Read(config.text);
} catch (const DataError& error) {
  // The empty result tells Init to leave the present document alone.
  LogError(node->name + " keeps the document it had, " + config.key + " is broken: " + error.what());
  return {};
}

void MonsterPhaseStateMachine::BeginIfDue() {
  // Init clears hasFreshStats, so this starts the phases once for each time the flag is set.
  if (hasFreshStats && !Boss().IsDead()) Init(nullptr);
}

void MonsterPhaseStateMachine::Init(const TextAsset* bossConfig) {
  // A readable config replaces the document. A broken one leaves the boss in its present phase,
  // unless fresh stats are waiting: then it starts over with the document it has.
  if (std::optional<BossDocument> given = bossConfig ? Read(*bossConfig) : std::nullopt)
    document = std::move(given);
  else if (bossConfig && !hasFreshStats)
    return;
  if (!document && bossConfigJson) document = Read(*bossConfigJson);
  if (!document && !bossConfigJson) LogError("MonsterPhaseStateMachine: Missing bossConfigJson TextAsset.");
  if (document) {
    BaseMonster& boss = Boss();
    boss.characterHeath->isShowHealthOnGetHit = document->showHealthBar;
    // Init may run again in the same life or a later one; a second listener would check each hit
    // twice.
    if (!std::exchange(isListening, true))
      boss.characterHeath->onPlayerGetHit.Add(this, &MonsterPhaseStateMachine::OnGetHit);
    if (document->level > 0) boss.level = document->level;
    // ChangeToPhase ignores the phase that is already current, so without this reset a boss still
    // in phase 0 wouldn't start it anew.
    _currPhaseIndex = duePhaseIndex = -1;
    ChangeToPhase(0);
  }
  // Cleared last, because ChangeToPhase still reads it for phase 0.
  hasFreshStats = false;
}

// ---- from phase to phase

void MonsterPhaseStateMachine::ChangeToPhase(int phaseIndex) {
  if (!document || phaseIndex < 0 || phaseIndex >= int(document->phases.size())) return;
  if (std::exchange(_currPhaseIndex, phaseIndex) == phaseIndex) return;
  duePhaseIndex = -1;
  Log("MonsterPhaseStateMachine: Changing to phase " + std::to_string(phaseIndex));
  // A copy, so that removing a key below doesn't change the document, which a later Init may use
  // again.
  Value phase = document->phases[phaseIndex];
  // Restarting without fresh stats must not hand over the first phase's buff once more.
  if (phaseIndex == 0 && !hasFreshStats) phase.Remove("buffAtk");
  Boss().SetPhaseData(phase);
  Boss().OnChangeLevel(phaseIndex);
  if (phaseIndex == ragePhase) Enrage();
}

void MonsterPhaseStateMachine::OnGetHit(IDamageable*, bool, float) {
  CheckPhaseTransition(Boss().characterHeath->GetCurrentHpPercentage());
}

void MonsterPhaseStateMachine::CheckPhaseTransition(float hpRatio) {
  // Only the next phase is looked at. With thresholds 1, 0.6 and 0.3, a hit that takes the boss
  // from 0.9 to 0.2 leads to the second phase, and the third waits for another check.
  const int next = _currPhaseIndex + 1;
  if (isBlockChangeState || !document || next >= int(document->phases.size())) return;
  if (hpRatio > BossDocument::ThresholdOf(document->phases[next])) return;
  duePhaseIndex = next;
  EnterDuePhase();
}

/// Late, when an attack has ended and the next hasn't begun: that gap may last less than a frame.
void MonsterPhaseStateMachine::OnLate() {
  BeginIfDue();
  if (duePhaseIndex >= 0 && !isBlockChangeState) EnterDuePhase();
}

void MonsterPhaseStateMachine::EnterDuePhase() {
  const BaseMonster& boss = Boss();
  // When the boss can't change now, duePhaseIndex stays set and OnLate tries again each frame.
  if (!boss.IsDead() && !boss.IsBusy() && !boss.IsFrozen()) ChangeToPhase(duePhaseIndex);
}

// ---- rage

void MonsterPhaseStateMachine::Enrage() {
  if (rageVFX) rageVFX->SetActive(true);
  if (Boss().rageState) Boss().ChangeState(Boss().rageState.Get());
  StartRoutine(IEKnockBackNearbyUnits());
  if (auto* bar = BattleProgressUI::Current()) bar->ToggleBossFires(true);
}

Routine MonsterPhaseStateMachine::IEKnockBackNearbyUnits() {
  co_await Seconds(RAGE_KNOCK_BACK_TIME);
  // The boss may have died during the wait, and then there is no shock wave.
  if (Boss().IsDead()) co_return;
  if (rageKnockBackVfx) ShowAnew(*rageKnockBackVfx);
  CamShakeManager::ShakeCamera(CamShakePower::STRONG);
  const Vec3 center = node->Position();
  for (Collider* near :
       OverlapSphere(center, RAGE_KNOCK_BACK_RADIUS * ConstValue::TILE_TO_MET, LayerMask{"Enemy", "Player"})) {
    // The sphere also finds the boss itself, which must not be pushed.
    auto* pushed = near->node == node ? nullptr : near->Get<IKnockbackable>();
    if (!pushed) continue;
    pushed->ApplyKnockBack(Flat(near->node->Position() - center), RAGE_KNOCK_BACK_DISTANCE * ConstValue::TILE_TO_MET,
                           RAGE_KNOCK_BACK_DURATION, [unit = Ref<Node>(near->node)] {
                             // The stun comes with the callback of the push, and the unit may be
                             // gone by then.
                             if (auto* stunned = unit ? unit->Get<IStunable>() : nullptr)
                               stunned->Stun(RAGE_STUN_DURATION);
                           });
  }
  // Keeps the routine waiting so that the rage effect lasts until the boss dies.
  co_await Until([this] { return Boss().IsDead(); });
  if (rageVFX) rageVFX->SetActive(false);
}

}  // namespace Varnholt
