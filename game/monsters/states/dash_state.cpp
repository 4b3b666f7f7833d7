/*
 * Moves the assassin boss in straight dashes. Entering starts a routine that waits out a running
 * attack, picks the goal and plays the start clip; only then does Tick move the boss. A dash at
 * the target ends in a strike once it is in range, or leads to another dash up to a limit, while a
 * dash away ends in a skill. The boss's dashingState must be set by the time the routine picks a
 * goal, and leaving the state clears it along with the count.
 */
#include "game/monsters/states/dash_state.h"

#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/bosses/assassin/assassin_boss.h"
#include "game/bosses/assassin/assassin_boss_animation_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

// At speed 20 and a frame of 0.02 seconds a full step is 0.4, so moving less than 0.04 counts as
// blocked.
constexpr float leastHeadway = 0.1f;  // of a full step

/// Between the two that lie farthest apart.
static Vec3 BisectorOfWidest(const std::vector<Vec3>& directions) {
  // A single direction has no partner, and the loop would leave the zero vector.
  if (directions.size() == 1) return directions.front();
  Vec3 bisector(0);
  float widest = 0;
  for (auto a = directions.begin(); a != directions.end(); ++a)
    for (auto b = a + 1; b != directions.end(); ++b)
      if (float angle = DegreesBetween(*a, *b); angle > widest) widest = angle, bisector = *a + *b;
  // The sum of two unit vectors points midway between them, so 0 and 60 degrees give 30. This
  // needs the directions to come in normalised.
  return Normalized(bisector);
}

// Throws std::bad_cast for a monster of another class, so the state fits only this boss.
AssassinBoss& DashState::GetAssassinBoss() const { return dynamic_cast<AssassinBoss&>(*monster); }

void DashState::SetData(float distance, std::function<void()> onDashEnd) {
  dashDistance = distance;
  onEnd = std::move(onDashEnd);
}

void DashState::Enter() {
  // Keeps Tick from moving the boss until the start clip is over.
  isPlayingAnim = true;
  start = monster->StartRoutine(IEStartDash());
}

/// Also when ice, rage or death cut it short: the boss would never dash again.
void DashState::Exit() {
  // A start that is still waiting would otherwise pick a goal and play its clips after the state
  // was left.
  start.Stop();
  curStack = 0;
  GetAssassinBoss().dashingState = DashingState::NONE;
}

Routine DashState::IEStartDash() {
  AssassinBoss& boss = GetAssassinBoss();
  while (boss.IsAttacking()) co_await NextFrame();
  if (!(boss.dashingState == DashingState::AWAY_FROM_TARGET ? DashAwayFromTarget() : DashTowardsTarget())) {
    boss.ChangeState(boss.idleState.Get());
    co_return;
  }
  boss.LookAt(targetPos);
  co_await Seconds(boss.AnimationController().PlayDashStart());
  isPlayingAnim = false;
  boss.AnimationController().PlayDashLoop();
}

bool DashState::DashTowardsTarget() {
  if (!monster->TargetAttack()) return false;
  ++curStack;
  const float angle = float(engineRandom.Int(0, 360)) * toRadians;
  const Vec3 side{std::cos(angle), 0, std::sin(angle)};
  // A random point on a ring around the target, a little inside the range: 3 with a tolerance of
  // 0.5 puts it 2.5 away.
  targetPos = monster->TargetAttack()->Position() + side * (monster->GetAttackRange() - distanceTolerance);
  return true;
}

bool DashState::DashAwayFromTarget() {
  std::vector<Vec3> fromHeroes;
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll())
    if (hero && !hero->IsDead()) fromHeroes.push_back(Normalized(Flat(monster->Position() - hero->Position())));
  if (fromHeroes.empty()) return false;
  targetPos = monster->Position() + BisectorOfWidest(fromHeroes) * dashDistance;
  return true;
}

void DashState::Tick() {
  AssassinBoss& boss = GetAssassinBoss();
  if (isPlayingAnim || boss.IsAttacking() || boss.dashingState == DashingState::NONE || Time::Frame() == 0) return;
  const Vec3 before = boss.Position();
  bool hasArrived = boss.characterMovementController->Move(Flat(targetPos - before), speed);
  // Where the ground ends on the way, the dash does too.
  hasArrived |= glm::distance(before, boss.Position()) < speed * Time::Frame() * leastHeadway;
  if (boss.dashingState == DashingState::AWAY_FROM_TARGET) {
    if (hasArrived) EndDash([&boss] { boss.UseSkillAfterDashAway(); });
  } else if (boss.TargetAttack() && boss.characterAttackLogic->DistanceToTarget() < boss.GetAttackRange()) {
    EndDash([&boss] { boss.Attack(); });
  } else if (hasArrived && (curStack >= maxStacks || !DashTowardsTarget())) {
    // The check above itself begins the next dash: with a maxStacks of 3 and one dash done, it
    // raises curStack to 2 and sets a new goal. It ends here only after the third, or when the
    // target is gone.
    EndDash(nullptr);
  }
}

void DashState::EndDash(std::function<void()> onComplete) {
  AssassinBoss& boss = GetAssassinBoss();
  boss.SetIsAttacking(true);
  boss.ChangeState(boss.followTargetState.Get());
  if (onEnd) onEnd();
  // The follow-up waits for the end clip. It holds the boss and the callback but nothing of this
  // state, which has been left by then.
  boss.EndAttackDelay(boss.AnimationController().PlayDashEnd(), [&boss, next = std::move(onComplete)] {
    if (next && boss.CanThink() && !boss.IsBusy()) next();  // it may have been stunned or frozen meanwhile
  });
}

}  // namespace Varnholt
