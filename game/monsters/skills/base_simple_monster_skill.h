#pragma once
#include "engine/data/value.h"
#include "engine/routines/task.h"
#include "game/combat/pools/reusable.h"
#include "game/data/heroes/skill_data.h"
#include "game/monsters/skills/aoe_indicator.h"

namespace Varnholt {

class BaseHeroController;
class BaseMonster;
class BaseMonsterAttackLogic;
class BaseSkillConfig_New;

/// A skill that the phases of a boss tune.
class IConfigurableSkill {
public:
  virtual void Configure(const Value& params) = 0;
};

/// Something a monster does in a fight, on its object or below it. It is ready, in use, or cools down. A kind of skill
/// overrides `UseSkill`, calls this one's first, and sees to it that one of the two `ReturnIdle`s ends it, or that
/// another skill follows at once.
class BaseSimpleMonsterSkill : public Component, public IConfigurableSkill, public IReusable {
public:
  std::string skillId;  // by which a phase names it
  Ref<BaseMonster> monster;
  std::optional<SkillData> skillData;
  float cooldown = 0, cooldownCounter = 0;  // seconds: the whole, and what is left of it
  float moveSpeedMultiplier = 1;            // for a boss that runs up to use it
  bool isInSkillChain = true;               // otherwise a phase only tunes it

  // Its numbers.
  /// It begins on its full cooldown.
  virtual void SetData(const SkillData& data);
  /// The same with the data that content gave it.
  void SetItOwnData(BaseMonster* owner);
  /// "cooldown", "chargeTime" and "ready"; what is missing is 0.
  void Configure(const Value& params) override;
  virtual void Configure(const BaseSkillConfig_New& config);
  void Lock();
  void UnLock();

  // Its cooldown.
  virtual bool IsSkillReady() const { return cooldownCounter <= 0; }
  void InstantReady() { cooldownCounter = 0; }
  void InstantReadyDelay(float seconds);
  void SetCooldown(float seconds) { cooldown = cooldownCounter = seconds; }
  void ResetCooldown() { cooldownCounter = cooldown; }
  void IncreaseCooldown(float seconds) { cooldownCounter = std::min(cooldownCounter + seconds, cooldown); }
  void BuffAtkSpeed(float multiplier) { cooldown *= multiplier; }

  // Its use.
  /// Until the skill ends the monster counts as attacking, also after a stun, can't be pushed, and none of its skills
  /// cools down.
  virtual void UseSkill();
  /// The monster can be frozen again, and is free after `delayReturnIdleAfterSkill`.
  virtual void ReturnIdleAfterSkill();
  /// It is free after that time.
  void ReturnIdleDelay(float seconds);
  /// It is the last that the monster began, and hasn't ended.
  bool IsInUse() const;
  /// Ends at once whatever it began; a living monster that was using it is free. Death does this to all its skills.
  void BreakOff();
  /// True when the monster has lived through the wait.
  Task<bool> DelayIfAlive(float seconds);
  // None while no hero lives; no skill is chosen then.
  BaseHeroController* GetNearestHero() const;
  Node* GetNearestHeroTransform() const;
  BaseHeroController* GetRandomHero() const;
  // These hit once for each collider, with the damage and the effect of its data. The effect always takes, but only a
  // sphere poisons. The box is turned as the skill's object is.
  void SphereCheck(Vec3 center, float radius);
  void BoxCheck(Vec3 center, Vec3 halfExtents);
  void FaceSquad();
  /// Where there is no squad, that of its target, or else its own.
  Vec3 SquadPosition() const;
  /// None without an `aoeIndicatorPrefab`.
  AOEIndicator* InstantiateAOEIndicator(Vec3 position, AOEIndicatorType type, Vec3 size, float time,
                                        std::function<void()> onComplete = {});
  AOEIndicator* InstantiateAOEIndicator(Vec3 position, Quat rotation, AOEIndicatorType type, Vec3 size, float time,
                                        std::function<void()> onComplete = {});

  /// Its FIELDS, and with them its cooldown, go back to what they were when it had woken.
  void ResetForReuse() override { jsonChargeTime = 0; }
  void OnWake() override;
  void OnFrame() override;

protected:
  virtual void ShowImpactVFX(Vec3 /*position*/) {}
  /// Asked only while some of it is left.
  virtual bool CoolsDown() const;
  /// The monster walks about, and may begin its ordinary attack, while it uses the skill.
  virtual bool LetsMonsterAct() const { return false; }
  /// Shown on those whom it burns or slows down.
  virtual Node* GetImpactVfxPrefab() const { return nullptr; }
  /// It is broken off, in use or not: takes away its marks, effects and boxes.
  virtual void PutAway() {}
  void HoldMonster(bool isHeld);
  /// Nothing without a target.
  void FaceTarget();
  /// An effect that sits on the monster, or none. Switched on, it begins anew.
  static void Show(const Ref<Node>& effect, bool isOn);

  Ref<BaseMonsterAttackLogic> monsterAttackLogic;  // may be none
  float jsonChargeTime = 0;
  float delayReturnIdleAfterSkill = 0;  // seconds
  bool canFreezeWhenUsingSkill = false;
  Ref<AOEIndicator> aoeIndicatorPrefab;

private:
  float CooldownPace() const;
  Routine EndPhase(float seconds);
  void FreeMonster();
  void HitAll(std::span<Collider* const> colliders, bool canPoison);
  void ApplyEffect(const AttackData& attack, Node& target, bool canPoison);

  FIELDS(BaseSimpleMonsterSkill, skillId, skillData, cooldown, cooldownCounter, moveSpeedMultiplier, isInSkillChain,
         delayReturnIdleAfterSkill, canFreezeWhenUsingSkill, aoeIndicatorPrefab)
  METHODS(BaseSimpleMonsterSkill, InstantReady)

  RoutineHandle ending;
};

}  // namespace Varnholt
