#pragma once
#include "engine/base/map.h"
#include "game/heroes/skills/skill.h"

namespace Varnholt {

class BaseHeroSkill;

ENUM(AdditionalCardType, Chance, Cooldown, Attack, Duration)

/// A crazy mode, which is on or waits.
struct ContinuousSkillData {
  Ref<BaseHeroSkill> skill;
  float duration = 0;             // seconds
  std::optional<float> cooldown;  // its own; then its time runs from the first use on, else at once
  int started = 0;                // another number for each whose time runs
};

/// Decides which skill a hero uses in the next turn of attack. In crazy mode that is the same one every time.
class HeroIngameSkillManager {
public:
  using Skills = std::vector<Ref<BaseHeroSkill>>;

  /// Locks the skills.
  HeroIngameSkillManager(BaseHeroController& hero, Skills skills, ISkill& normalAttackSkill);

  /// A skill that was drawn stays the answer until it is used. May be none.
  ISkill* GetSkillToUseThisTurn();
  void UseSkill();
  bool IsUsingUltimateSkill() const;
  const Skills& AllSkills() const { return skills; }
  ISkill& GetNormalAttackSkill() const { return normalAttackSkill; }

  /// It is the next one used, ready or not.
  void SetPrioritySkill(BaseHeroSkill& skill);
  /// Also forgets what was drawn.
  void ClearPrioritySkill();
  void SetContinuousSkill(BaseHeroSkill& skill);
  void ClearContinuousSkill() { continuesSkill = nullptr; }

  // Crazy modes come one after the other.
  void ActiveCrazyMode(BaseHeroSkill& skill, float cooldown, float duration);
  void ActiveCrazyMode(BaseHeroSkill& skill, float duration);
  void StartUseContinousSkill();
  void StopCurrentContinousSkill();
  /// The hero has fallen: ends the one whose time runs; others wait for `GoOnWithCrazyModes`.
  void StopRunningCrazyMode();
  void GoOnWithCrazyModes();
  void EndAllCrazyModes();

  void UpgradeAdditionalSkill(BaseHeroSkill& skill, float rate, AdditionalCardType additionalCardType);
  void ResetAllCooldown();
  void DecreaseCooldownAllSkills(float rate);

  // For the ultimate's button; the seconds are whole ones.
  float GetTimeCooldownUltimateSkillFloat() const;
  std::string GetStringCooldownUltimateSkill() const;
  float GetPercentCooldownUltimateSkill() const;

private:
  BaseHeroSkill* Draw(std::vector<BaseHeroSkill*>& ready);
  void RestFromCrazyMode();
  static Task<> EndCrazyMode(Ref<BaseHeroController> hero, int number, float seconds);

  BaseHeroController& hero;  // owns this
  Skills skills;
  ISkill& normalAttackSkill;
  Ref<BaseHeroSkill> ultimateSkill, prioritySkill, currSelectedSkill, continuesSkill;
  std::vector<ContinuousSkillData> crazyModes;  // the first is on while the hero lives
};

}  // namespace Varnholt
