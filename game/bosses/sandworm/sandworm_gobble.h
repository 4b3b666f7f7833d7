#pragma once
#include "engine/physics/collider.h"
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class SandwormBoss;
class SandwormBossAnimationController;
class TriggerChecker;

/// Swallows a hero who stands near, for as long as its gobble state lasts.
class SandwormGobble : public Base4PhaseMonsterSkill {
public:
  bool IsSkillReady() const override;
  void SetData(const SkillData& data) override;
  /// He lives, and is inside.
  bool HoldsHero() const;
  /// With what it has done to him; it needs a moment to bring him up.
  void Release(float damage);

  void ResetForReuse() override;
  void OnWake() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  void OnRangeEnter(Collider& other);
  void OnRangeExit(Collider& other);
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void PutAway() override;
  bool IsWithinReach(const BaseHeroController& hero) const;
  BaseHeroController* FirstWithinReach() const;
  Routine Finish();
  /// At once. Nothing when it has nobody inside.
  void SpitOut();
  SandwormBoss& Boss() const;
  SandwormBossAnimationController& Clips() const;

  Ref<TriggerChecker> rangeChecker;
  Ref<SphereCollider> range;
  float releaseDuration = 0.4f, knockbackDistance = 4, knockbackDuration = 0.5f;
  FIELDS(SandwormGobble, rangeChecker, range, releaseDuration, knockbackDistance, knockbackDuration)

  std::vector<Ref<BaseHeroController>>
      _targets;                     // who has come near; the dead and the hidden never leave by themselves
  Ref<BaseHeroController> _target;  // chosen, and then inside
};

}  // namespace Varnholt
