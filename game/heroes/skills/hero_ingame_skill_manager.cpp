#include "game/heroes/skills/hero_ingame_skill_manager.h"

#include "engine/base/found.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/core/helpers/random_helper.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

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
  if (continuesSkill) return continuesSkill.Get();
  if (prioritySkill) return prioritySkill.Get();

  Found<BaseHeroSkill*> ready;
  for (const auto& skill : skills) {
    if (skill->IsLocked() || !skill->IsCooldownReady()) continue;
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
  float drawn = engineRandom.Float(0, 1), sum = 0;
  RandomHelper::Shuffle(ready, engineRandom);
  for (BaseHeroSkill* skill : ready)
    if (drawn < (sum += skill->GetRateActiveSkill())) return skill;
  return nullptr;
}

void HeroIngameSkillManager::UseSkill() {
  if (continuesSkill) return continuesSkill->UseSkill();
  Ref<BaseHeroSkill>& next = prioritySkill ? prioritySkill : currSelectedSkill;
  if (!next) return normalAttackSkill.UseSkill();
  next->UseSkill();
  next = nullptr;
}

bool HeroIngameSkillManager::IsUsingUltimateSkill() const {
  return ultimateSkill && (prioritySkill == ultimateSkill || currSelectedSkill == ultimateSkill);
}

void HeroIngameSkillManager::SetPrioritySkill(BaseHeroSkill& skill) { prioritySkill = &skill; }

void HeroIngameSkillManager::ClearPrioritySkill() { prioritySkill = currSelectedSkill = nullptr; }

void HeroIngameSkillManager::SetContinuousSkill(BaseHeroSkill& skill) { continuesSkill = &skill; }

// ---- crazy mode

void HeroIngameSkillManager::ReturnToNormal(BaseHeroSkill& skill) {
  skill.SetNormalToUse();
  skill.timeCooldownCounter = skill.cooldown;
  if (continuesSkill == &skill) continuesSkill = continuousSkillData.skill;  // one that it pushed aside goes on
}

bool HeroIngameSkillManager::ActiveCrazyMode(BaseHeroSkill& skill, float cooldown, float duration) {
  if (IsInCrazyMode()) {
    waitingCrazyModes.push_back({&skill, duration, cooldown});
    return false;
  }
  skill.SetFreeToUse(cooldown);
  continuousSkillData = {&skill, duration};
  skill.InstanceReady();
  SetContinuousSkill(skill);
  return true;
}

void HeroIngameSkillManager::StartUseContinousSkill() {
  if (!continuousSkillData.HasSkill() || continuousSkillData.hasStart) return;
  continuousSkillData.hasStart = true;
  crazyTimer = hero.StartRoutine(StopAfter(continuousSkillData.duration));
}

Routine HeroIngameSkillManager::StopAfter(float seconds) {
  co_await Seconds(seconds);
  StopCurrentContinousSkill();
  GoOnWithCrazyModes();
}

void HeroIngameSkillManager::StopCurrentContinousSkill() {
  if (!continuousSkillData.HasSkill()) return;
  crazyTimer.Stop();
  ReturnToNormal(*std::exchange(continuousSkillData, {}).skill);
  hero.SetNormalAtkSpeed();
}

void HeroIngameSkillManager::ActiveCrazyMode(BaseHeroSkill& skill, float duration) {
  if (IsInCrazyMode()) return waitingCrazyModes.push_back({&skill, duration, {}});
  skill.SetFreeToUse();
  skill.InstanceReady();
  SetContinuousSkill(skill);
  timedCrazyModes[&skill] = Time::Game() + duration;
  EndCrazyMode(&hero, &skill, duration);
}

/// A task, so that it also ends for a hero who is hidden meanwhile.
Task<> HeroIngameSkillManager::EndCrazyMode(Ref<BaseHeroController> hero, Ref<BaseHeroSkill> skill, float seconds) {
  co_await Seconds(seconds);
  if (!hero || !skill) co_return;
  HeroIngameSkillManager& manager = *hero->skillManager;
  const double* end = manager.timedCrazyModes.Find(skill);
  if (!end || Time::Game() < *end - Time::step) co_return;  // that one is over, and another has begun
  manager.timedCrazyModes.Remove(skill);
  manager.ReturnToNormal(*skill);
  manager.GoOnWithCrazyModes();
}

void HeroIngameSkillManager::StopRunningCrazyModes() {
  if (continuousSkillData.hasStart) StopCurrentContinousSkill();
  for (const auto& [skill, end] : std::exchange(timedCrazyModes, {}))
    if (skill) ReturnToNormal(*skill);
}

void HeroIngameSkillManager::GoOnWithCrazyModes() {
  if (IsInCrazyMode() || waitingCrazyModes.empty()) return;
  const WaitingCrazyMode next = waitingCrazyModes.front();
  waitingCrazyModes.erase(waitingCrazyModes.begin());
  if (!next.skill) return GoOnWithCrazyModes();
  next.cooldown ? hero.ActiveCrazyMode(*next.skill, *next.cooldown, next.duration)
                : hero.ActiveCrazyMode(*next.skill, next.duration);
}

void HeroIngameSkillManager::EndAllCrazyModes() {
  waitingCrazyModes.clear();
  StopCurrentContinousSkill();
  StopRunningCrazyModes();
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
  return std::to_string(int(GetTimeCooldownUltimateSkillFloat()));
}

float HeroIngameSkillManager::GetPercentCooldownUltimateSkill() const {
  return ultimateSkill ? ultimateSkill->GetPercentCooldown() : 0;
}

}  // namespace Varnholt
