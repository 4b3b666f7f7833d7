#pragma once
#include "engine/base/map.h"
#include "game/heroes/skills/skill.h"

namespace Varnholt {

class BaseHeroSkill;

ENUM(AdditionalCardType, Chance, Cooldown, Attack, Duration)

/// The skill that is in crazy mode with a cooldown of its own.
struct ContinuousSkillData {
  Ref<BaseHeroSkill> skill;
  float duration = 0;
  bool hasStart = false;  // the time runs

  void Clear() { *this = {}; }
  bool HasSkill() const { return bool(skill); }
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

  /// Lasts `duration` from the skill's first use. False when it has to wait until the one before is over.
  bool ActiveCrazyMode(BaseHeroSkill& skill, float cooldown, float duration);
  void StartUseContinousSkill();
  void StopCurrentContinousSkill();
  /// Lasts `duration` from now, or from when the one before is over.
  void ActiveCrazyMode(BaseHeroSkill& skill, float duration);
  /// Ends the one whose time runs.
  void StopRunningCrazyModes();
  /// The next one that waits, if none is left.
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
  struct WaitingCrazyMode {
    Ref<BaseHeroSkill> skill;
    float duration;
    std::optional<float> cooldown;
  };

  bool IsInCrazyMode() const { return continuousSkillData.HasSkill() || !timedCrazyModes.IsEmpty(); }
  BaseHeroSkill* Draw(std::vector<BaseHeroSkill*>& ready);
  Routine StopAfter(float seconds);
  void ReturnToNormal(BaseHeroSkill& skill);
  static Task<> EndCrazyMode(Ref<BaseHeroController> hero, Ref<BaseHeroSkill> skill, float seconds);

  BaseHeroController& hero;  // owns this
  Skills skills;
  ISkill& normalAttackSkill;
  Ref<BaseHeroSkill> ultimateSkill, prioritySkill, currSelectedSkill, continuesSkill;
  ContinuousSkillData continuousSkillData;
  RoutineHandle crazyTimer;
  Map<Ref<BaseHeroSkill>, double> timedCrazyModes;  // those without a cooldown of their own, and when they end
  std::vector<WaitingCrazyMode> waitingCrazyModes;
};

}  // namespace Varnholt
