/*
 * Takes the boss away from the squad in a jump, and then lets it heal behind a shield. Readiness
 * rests on health alone: a counter that starts at one picks the next milestone. It goes up only
 * when a shield is about to be shown, so a use that ends earlier doesn't spend one.
 */
#include "game/bosses/chopping_bone/shield_block_skill.h"

#include "game/bosses/chopping_bone/chopping_bone_boss.h"
#include "game/combat/character/health_component.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

constexpr float pauseBeforeShield = 0.5f;                   // seconds
constexpr std::array healingOfShield{0.03f, 0.04f, 0.05f};  // shares of its health at each interval

void ShieldBlockSkill::Configure(const Value& params) {
  BaseShieldBlockSkill::Configure(params);
  skillData->timeActiveSkill = SkillConfigExtensions::Float(params, "timeActiveSkill", skillData->timeActiveSkill);
}

bool ShieldBlockSkill::IsSkillReady() const {
  const size_t next = size_t(timeHealingHealth - 1);
  // The shorter list sets the limit: with two milestones and the counter at 3, `next` is 2 and the
  // skill is never ready.
  return next < std::min(healingOfShield.size(), healingHealthMileStones.size()) &&
         monster->characterHeath->GetCurrentHpPercentage() <= healingHealthMileStones[next];
}

void ShieldBlockSkill::UseSkill() {
  BaseShieldBlockSkill::UseSkill();
  monster->ForceEndSprout();
  monster->RemoveBurn();
  ChoppingBoneBossOf(*this).JumpFarFromPlayer([this] { StartRoutine(HoldShield()); });
}

Routine ShieldBlockSkill::HoldShield() {
  co_await Seconds(pauseBeforeShield);
  // The skill may have ended during the pause.
  if (!IsInUse()) co_return;
  const size_t number = size_t(timeHealingHealth++ - 1);
  _shieldHolder->PrepareShowShield(
      skillData->timeActiveSkill, number < healingOfShield.size() ? healingOfShield[number] : percentHpHealingEachTime);
}

void ShieldBlockSkill::CancelHoldShield() {
  StopAllRoutines();
  CancelCalls();
}

void ShieldBlockSkill::PutAway() {
  BaseShieldBlockSkill::PutAway();
  if (IsInUse()) ChoppingBoneBossOf(*this).BreakOffJump();
}

}  // namespace Varnholt
