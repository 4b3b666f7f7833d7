/*
 * Runs three states of a boss. The entrance and the rage both shield it on entering, lift the
 * shield on leaving, and go idle once their time is up; the entrance can also be held back by a
 * flag. The retreat has no set time: it walks from one spot to the next, away from the squad,
 * until a skill is ready, and then attacks.
 */
#include "game/monsters/states/boss_states.h"

#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/core/helpers/vn_utils.h"
#include "game/data/saves/core_data.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

constexpr float poseAfterIntro = 1;  // seconds, while the camera is on it
constexpr float ANGLE_RANGE = 90, DISTANCE_MOVE_AWAY = 12;

// Damage and freezing are switched together, so each Enter that turns this on relies on its Exit
// to turn it off.
static void SetUntouchable(BaseMonster& boss, bool on) {
  boss.isImmortal = on;
  if (boss.freezeComponent) boss.freezeComponent->canFreeze = !on;
}

// ---- the entrance

void IntroState::Enter() {
  timeInState = 0;
  monster->characterVisual->PlayIdleAnimation();
  SetUntouchable(*monster, true);
  const bool isFilmed = BattleController::IsMode(BattleMode::Campaign) && CoreData::Exists() &&
                        CoreData::Instance()->globalData.isShowBossIntro;
  // Only a campaign battle with the intro setting on adds the pose; elsewhere the boss goes idle
  // as soon as the clip ends.
  delayCallIntroEnd = isFilmed ? poseAfterIntro : 0;
}

void IntroState::Tick() {
  // Time stands still too while it is stopped, so the clip later starts from its beginning.
  if (stopIntroAnimFlag) return;
  timeInState += Time::Frame();
  // The clip starts on the first Tick that gets this far, and the end is counted from there: at
  // 0.02 seconds, a clip of 2 and a pose of 1 give 3.02.
  if (!std::exchange(hasPlayIntroAnimation, true))
    timeIntroState = timeInState + monster->PlayIntroAnimation() + delayCallIntroEnd;
  if (timeInState >= timeIntroState) monster->ChangeState(monster->idleState.Get());
}

void IntroState::Exit() { SetUntouchable(*monster, false); }

void IntroState::StopPlayIntroAnim() {
  timeInState = 0;
  hasPlayIntroAnimation = false;
  stopIntroAnimFlag = true;
  monster->characterVisual->PlayIdleAnimation();
}

// ---- rage

void RageState::Enter() {
  timeInState = 0;
  SetUntouchable(*monster, true);
  CharacterVisual& visual = *monster->characterVisual;
  visual.PlayIdleAnimation();
  // Without an animator the time is 0, and the first Tick already goes idle.
  timePlayRageAnimation = visual.animatorControl ? visual.animatorControl->PlayRage() : 0;
}

void RageState::Tick() {
  if ((timeInState += Time::Frame()) >= timePlayRageAnimation) monster->ChangeState(monster->idleState.Get());
}

void RageState::Exit() { SetUntouchable(*monster, false); }

// ---- the retreat

void RetreatState::RandomTargetPos() {
  // With no squad or no living hero the target stays empty; Tick then stands idle and tries again
  // each frame.
  targetPos.reset();
  if (!CharacterGroupController::instance) return;
  const BaseMonster::Heroes living = CharacterGroupController::instance->GetAllHeroAlive();
  if (living.empty()) return;
  const Vec3 center = CharacterGroupController::GetCenterOfHeroes(living);
  // Points from the squad's centre to the boss, turned by up to 90 degrees either way. Before it
  // is fitted to the ground, the spot thus lies 12 from the centre and never on the far side of
  // the squad.
  const Vec3 away =
      TurnAbout(up, engineRandom.Float(-ANGLE_RANGE, ANGLE_RANGE)) * Normalized(Flat(monster->Position() - center));
  targetPos = VNUtils::SampleNavMeshPosition(center + away * DISTANCE_MOVE_AWAY, DISTANCE_MOVE_AWAY);
}

void RetreatState::Tick() {
  if (monster->HasSkillReady()) return monster->ChangeState(monster->attackState.Get());
  if (targetPos)
    monster->Move(*targetPos, monster->characterStasController->GetMovementSpeed());
  else
    monster->Idle();
  if (!targetPos || monster->HasReachedTarget(*targetPos)) RandomTargetPos();
}

}  // namespace Varnholt
