/*
 * Shoots fans of splitting arrows and passes orders on to the hand of sand. NormalAttack first
 * rolls for a tornado, which takes the place of the shot; otherwise the base class attacks, and
 * LogicOnAttackFrame spawns the arrows. The arrow count is set from outside by the normal attack
 * skill.
 */
#include "game/bosses/shaman/shaman_boss.h"

#include "game/battle/battle_controller.h"
#include "game/bosses/shaman/shaman_animator_controller.h"
#include "game/bosses/shaman/shaman_boss_hand_of_desert.h"
#include "game/bosses/shaman/shaman_boss_sand_illusion.h"
#include "game/bosses/shaman/shaman_boss_sand_tornado.h"

namespace Varnholt {

constexpr int piecesOfArrow = 6;
// Pieces times angle make a full circle, 6 * 60 = 360 here and 3 * 120 below, so change both
// together.
constexpr float betweenPieces = 60;
constexpr int piecesOfMegaArrow = 3;
constexpr float betweenMegaPieces = 120;

ShamanAnimatorController& ShamanBoss::AnimatorControl() const { return *Get<ShamanAnimatorController>(); }

void ShamanBoss::ResetForReuse() {
  ShaMan::ResetForReuse();
  // A reused boss shoots single arrows until his skill sets the count again.
  _spreadAmount = 1;
}

// ---- arrows

void ShamanBoss::NormalAttack() {
  if (!BattleController::IsGamePlaying()) return;
  if (sandIllusionSkill && sandIllusionSkill->ShouldTriggerSandTornado()) return sandTornadoSkill->UseSkill();
  ShaMan::NormalAttack();
}

void ShamanBoss::LogicOnAttackFrame() {
  if (!HasTarget() || IsAttackBrokenOff()) return;
  PlayAttackSound();
  // Centres the fan on the way he faces: 3 arrows at 20 degrees go to -20, 0 and 20, 2 arrows to
  // -10 and 10.
  for (int i = 0; i < _spreadAmount; ++i)
    SpawnArrow(TurnAbout(up, spreadAngle * (float(i) + float(1 - _spreadAmount) / 2)) * node->Forward());
}

ArrowAttackBox* ShamanBoss::SpawnArrow(Vec3 direction) {
  return SpawnSplittingArrow(direction, piecesOfArrow, betweenPieces);
}

ArrowAttackBox* ShamanMega::SpawnArrow(Vec3 direction) {
  return SpawnSplittingArrow(direction, piecesOfMegaArrow, betweenMegaPieces);
}

// ---- the hand of sand

void ShamanBoss::UseHandDesert(bool ignoreAttackStatus) {
  if (ignoreAttackStatus || !IsAttacking()) handDesertSkill->UseSkill();
}

void ShamanBoss::SetHandOfDesertTimeCharging(float seconds) { handDesertSkill->timeCharging = seconds; }
void ShamanBoss::SetHandOfDesertDmg(float rate) { handDesertSkill->SetRateDmg(rate); }

}  // namespace Varnholt
