/*
 * Carries out a series of leaps, each of which may leave a spreading ring where it lands.
 * ChargingPhase counts a leap and starts it; the jump calls back to EndDash, which breaks the
 * ground, and to OnJumpDone, which pauses in idle. The count alone links the leaps, since it keeps
 * the skill ready between them.
 */
#include "game/bosses/rhino/rhino_boss_earth_quake.h"

#include "game/battle/battle_controller.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/bosses/rhino/rhino_boss.h"
#include "game/bosses/rhino/rhino_boss_earth_quake_slow_ring_effect.h"
#include "game/combat/movement/jump_controller.h"

namespace Varnholt {

RhinoBoss& RhinoBossEarthQuake::Boss() const { return static_cast<RhinoBoss&>(*monster); }

bool RhinoBossEarthQuake::IsSkillReady() const {
  // With numAttack 3, counts 1 and 2 are within the series and pass over the readiness check of
  // the base; 0 and 3 are not.
  const bool isInSeries = _numAttacked > 0 && _numAttacked < numAttack;
  return !isDebugLock && (isInSeries || Base4PhaseMonsterSkill::IsSkillReady());
}

void RhinoBossEarthQuake::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  ++_numAttacked;
  FaceTarget();
  JumpController& legs = *monster->Get<JumpController>();
  const Vec3 place = legs.LandingFor(monster->HasTarget() ? monster->TargetAttack()->Position() : monster->Position());
  Boss().Jump(timeCharging, place, [this] { EndDash(); }, [this] { OnJumpDone(); });
  RemoveIndicator();
  if (!radius.empty())
    aoeIndicator = AOEIndicatorHelper::InstantiateAOEIndicator(place, Quat(1, 0, 0, 0), AOEIndicatorType::CIRCLE,
                                                               radius.front(), 1, legs.TimeToLand());
}

void RhinoBossEarthQuake::EndDash() {
  RemoveIndicator();
  ShakeCamera();
  if (!poisingRingPrefab || radius.empty()) return;
  Copy(*poisingRingPrefab->node, node->Position(), Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot())
      ->Get<RhinoBossEarthQuakeSlowRingEffect>()
      ->Init(*monster, skillData.value().attackData, slowVfxPrefab, radius, puddleDmgMultiplier, puddleInterval);
}

void RhinoBossEarthQuake::OnJumpDone() {
  // A full count has to go back to 0, or the next series would end after a single leap.
  if (_numAttacked >= numAttack || !BattleController::IsGamePlaying()) _numAttacked = 0;
  ReturnIdleDelay(intervalBetweenAttack);
}

/// Who dies in the air still comes down.
void RhinoBossEarthQuake::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  _numAttacked = 0;
  if (!IsInUse() || monster->IsDead()) return;
  monster->Get<JumpController>()->Abandon();
  monster->StepOntoGround();
}

}  // namespace Varnholt
