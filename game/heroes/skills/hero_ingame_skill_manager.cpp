/*
 * Chooses the skill for a hero's next attack, uses it, and runs a queue of crazy modes that
 * overrule the choice. GetSkillToUseThisTurn fills currSelectedSkill by a draw, and UseSkill later
 * reads the same slots in the same order: continuous, priority, drawn, then the normal attack. The
 * first entry of crazyModes sets the continuous skill; when its time is over, EndCrazyMode removes
 * it and turns on the next.
 */
#include "game/heroes/skills/hero_ingame_skill_manager.h"

#include "engine/base/found.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/core/helpers/random_helper.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

// The parameter has been moved from by the time the body runs, hence `this->skills`. If several
// skills are marked as ultimate, the last one is kept.
HeroIngameSkillManager::HeroIngameSkillManager(BaseHeroController& hero, Skills skills, ISkill& normalAttackSkill)
    : hero(hero), skills(std::move(skills)), normalAttackSkill(normalAttackSkill) {
  for (const auto& skill : this->skills) {
    skill->Lock();
    if (skill->isUltimateSkill) ultimateSkill = skill;
  }
}

ISkill* HeroIngameSkillManager::GetSkillToUseThisTurn() {
  if (BattleController::IsBlockUsingSkillAfterChooseCard())
    return normalAttackSkill.CanUseSkill() ? &normalAttackSkill : nullptr;
  // A crazy mode hides a priority skill but doesn't clear it, so that one gets its turn
  // afterwards.
  if (continuesSkill) return continuesSkill.Get();
  if (prioritySkill) return prioritySkill.Get();

  Found<BaseHeroSkill*> ready;
  for (const auto& skill : skills) {
    if (skill->IsLocked() || !skill->IsCooldownReady()) continue;
    // A ready ultimate skips the draw and takes the slot even from a skill drawn earlier.
    if (skill->isUltimateSkill)
      currSelectedSkill = skill;
    else
      ready.push_back(skill.Get());
  }
  if (!currSelectedSkill && !ready.empty()) currSelectedSkill = Draw(ready);
  return currSelectedSkill ? currSelectedSkill.Get() : &normalAttackSkill;
}

/// Each by its own chance; none with what chance is left.
BaseHeroSkill* HeroIngameSkillManager::Draw(std::vector<BaseHeroSkill*>& ready) {
  // With chances of 0.3 and 0.5, in that order, 0.6 passes the first sum (0.3) but not the second
  // (0.8), so the second skill is taken; 0.9 takes none, which leaves the normal attack.
  float drawn = engineRandom.Float(0, 1), sum = 0;
  // Order matters once the chances add up to more than 1: after a skill with 0.7, one with 0.6 has
  // only 0.3 left. Shuffling spreads that loss.
  RandomHelper::Shuffle(ready, engineRandom);
  for (BaseHeroSkill* skill : ready)
    if (drawn < (sum += skill->GetRateActiveSkill())) return skill;
  return nullptr;
}

void HeroIngameSkillManager::UseSkill() {
  // Held in a Ref of its own, because using the skill may change the slots. Only slots that still
  // hold this skill are emptied below, and continuesSkill stays until its mode ends.
  const Ref<BaseHeroSkill> next = continuesSkill ? continuesSkill : prioritySkill ? prioritySkill : currSelectedSkill;
  if (!next) return normalAttackSkill.UseSkill();
  next->UseSkill();
  for (Ref<BaseHeroSkill>* chosen : {&prioritySkill, &currSelectedSkill})
    if (*chosen == next) *chosen = nullptr;  // a card may have asked for what was drawn already
}

bool HeroIngameSkillManager::IsUsingUltimateSkill() const {
  return ultimateSkill && (prioritySkill == ultimateSkill || currSelectedSkill == ultimateSkill);
}

void HeroIngameSkillManager::SetPrioritySkill(BaseHeroSkill& skill) { prioritySkill = &skill; }

void HeroIngameSkillManager::ClearPrioritySkill() { prioritySkill = currSelectedSkill = nullptr; }

void HeroIngameSkillManager::SetContinuousSkill(BaseHeroSkill& skill) { continuesSkill = &skill; }

// ---- crazy mode

void HeroIngameSkillManager::ActiveCrazyMode(BaseHeroSkill& skill, float cooldown, float duration) {
  // The struct takes the duration before the cooldown, the reverse of the parameters. A swap would
  // still compile.
  crazyModes.push_back({&skill, duration, cooldown});
  GoOnWithCrazyModes();
}

void HeroIngameSkillManager::ActiveCrazyMode(BaseHeroSkill& skill, float duration) {
  crazyModes.push_back({&skill, duration});
  GoOnWithCrazyModes();
}

void HeroIngameSkillManager::GoOnWithCrazyModes() {
  // The skill's isFreeToUse tells that the first mode is already on, so a further call while it
  // runs changes nothing.
  if (crazyModes.empty() || crazyModes.front().skill->isFreeToUse) return;
  const ContinuousSkillData& next = crazyModes.front();
  next.skill->SetFreeToUse(next.cooldown);
  next.skill->InstanceReady();
  SetContinuousSkill(*next.skill);
  hero.characterAttackLogic->InstantAttackReady();
  // This asks whether a cooldown was given, not whether it is above zero. With one, the time waits
  // for a call of StartUseContinousSkill.
  next.cooldown ? hero.SetCrazyAtkSpeed() : StartUseContinousSkill();
}

void HeroIngameSkillManager::StartUseContinousSkill() {
  // Shared by all heroes, so each run gets a number of its own; 0 is left to mean "not started".
  static int last = 0;
  if (crazyModes.empty() || crazyModes.front().started) return;
  crazyModes.front().started = ++last;
  EndCrazyMode(&hero, last, crazyModes.front().duration);
}

/// A task, so that it also ends for a hero who is hidden meanwhile.
Task<> HeroIngameSkillManager::EndCrazyMode(Ref<BaseHeroController> hero, int number, float seconds) {
  co_await Seconds(seconds);
  if (!hero) co_return;
  HeroIngameSkillManager& manager = *hero->skillManager;
  // If run 4 was stopped early and run 5 is now first, the timer of run 4 finds a 5 here and
  // leaves it alone.
  if (manager.crazyModes.empty() || manager.crazyModes.front().started != number) co_return;
  manager.StopCurrentContinousSkill();
  manager.GoOnWithCrazyModes();
}

void HeroIngameSkillManager::StopCurrentContinousSkill() {
  // Must come before the erase, since it reads the first entry to undo its effects.
  RestFromCrazyMode();
  if (!crazyModes.empty()) crazyModes.erase(crazyModes.begin());
}

void HeroIngameSkillManager::RestFromCrazyMode() {
  if (crazyModes.empty() || !crazyModes.front().skill->isFreeToUse) return;
  BaseHeroSkill& skill = *crazyModes.front().skill;
  skill.SetNormalToUse();
  skill.timeCooldownCounter = skill.cooldown;
  ClearContinuousSkill();
  if (crazyModes.front().cooldown) hero.SetNormalAtkSpeed();
}

void HeroIngameSkillManager::StopRunningCrazyMode() {
  // A mode whose time runs is dropped. One that is on but not yet started is only switched off and
  // keeps its place, so it can be turned on again in full.
  if (!crazyModes.empty() && crazyModes.front().started) return StopCurrentContinousSkill();
  RestFromCrazyMode();
}

void HeroIngameSkillManager::EndAllCrazyModes() {
  RestFromCrazyMode();
  crazyModes.clear();
}

// ---- upgrades and cooldowns

void HeroIngameSkillManager::UpgradeAdditionalSkill(BaseHeroSkill& skill, float rate,
                                                    AdditionalCardType additionalCardType) {
  switch (additionalCardType) {
    case AdditionalCardType::Chance:
      skill.AddBonusChance(rate);
      break;
    case AdditionalCardType::Cooldown:
      skill.AddCooldownSkill(rate);
      break;
    case AdditionalCardType::Attack:
      skill.AddBonusAttack(rate);
      break;
    case AdditionalCardType::Duration:
      skill.AddDuration(rate);
      break;
  }
  // Whichever value was raised, the upgraded skill is also put first for the next attack.
  SetPrioritySkill(skill);
}

void HeroIngameSkillManager::ResetAllCooldown() {
  for (const auto& skill : skills) skill->ResetCooldown();
}

void HeroIngameSkillManager::DecreaseCooldownAllSkills(float rate) {
  for (const auto& skill : skills) skill->DecreaseCooldown(rate);
}

float HeroIngameSkillManager::GetTimeCooldownUltimateSkillFloat() const {
  return ultimateSkill ? float(ultimateSkill->GetTimeCooldown()) : 0;
}

std::string HeroIngameSkillManager::GetStringCooldownUltimateSkill() const {
  // The fraction is cut off, not rounded: 3.9 gives "3". Without an ultimate the text is "0".
  return std::to_string(int(GetTimeCooldownUltimateSkillFloat()));
}

float HeroIngameSkillManager::GetPercentCooldownUltimateSkill() const {
  return ultimateSkill ? ultimateSkill->GetPercentCooldown() : 0;
}

}  // namespace Varnholt
