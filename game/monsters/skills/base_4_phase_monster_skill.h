#pragma once
#include "engine/events/shared.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

class CharacterMovementByNavMeshController;
class InstancedAnimationController;

/// A blow that is announced: the monster charges for `timeCharging`, swings for `timeFrameAttack`, casts, and rests.
/// A kind fills the phases. Without `isAutoCallEndPhase` it ends the skill itself.
class Base4PhaseMonsterSkill : public BaseSimpleMonsterSkill {
public:
  float timeCharging = 0, timeFrameAttack = 0;  // seconds

  float TimeCharging() const { return timeCharging; }
  bool IsSkillReady() const override { return !isDebugLock && cooldownCounter <= 0; }
  void UseSkill() override;

  // Copies of its own `aoeIndicatorPrefab`; without a place, at the skill's object.
  using BaseSimpleMonsterSkill::InstantiateAOEIndicator;
  AOEIndicator* InstantiateAOEIndicator(AOEIndicatorType type, Vec3 size, float time,
                                        std::function<void()> onComplete = {});

protected:
  virtual void ChargingPhase();
  virtual void EnterSkillPhase() { HideChargeVFX(); }
  virtual void CastAttackPhase() {}
  /// For a kind that begins its use in its own way.
  void StartPhases();
  void PutAway() override;

  /// After `Configure`: a "chargeTime" above 0 becomes `timeCharging`.
  void TakeChargeTime();
  /// Lays the common mark at the skill's object for as long as it charges, as `aoeIndicator`.
  void Announce(AOEIndicatorType type, float radius, float length);
  /// A further common mark, for skills that threaten several places. They all go together.
  void Mark(Vec3 position, Quat rotation, AOEIndicatorType type, float radius, float length, float time);
  void RemoveIndicator();
  void ShowChargingVFX() { Show(chargingVFX, true); }
  void HideChargeVFX() { Show(chargingVFX, false); }
  void ShowImpactVFX(Vec3 position) override;
  Node* GetImpactVfxPrefab() const override { return impactVfxPrefab.Get(); }
  void ShakeCamera() const;
  /// None for a monster with a state machine.
  InstancedAnimationController* AnimatorController() const;
  /// It neither walks nor is shoved by the crowd.
  void StandFast();

  bool isAutoCallEndPhase = false;
  bool isDebugLock = false;  // never ready
  Ref<Node> impactVfxPrefab;
  Ref<Node> chargingVFX;  // an inactive child; may be none
  Ref<GameEvent> cameraShakeEvent;
  Vec3 indicatorSize{0};
  Ref<AOEIndicator> aoeIndicator;  // goes when the skill is broken off

private:
  Routine IESkillCoroutine();

  FIELDS(Base4PhaseMonsterSkill, timeCharging, timeFrameAttack, isAutoCallEndPhase, isDebugLock, impactVfxPrefab,
         chargingVFX, cameraShakeEvent, indicatorSize)
  METHODS(Base4PhaseMonsterSkill, HideChargeVFX)

  RoutineHandle phases;
  std::vector<Ref<AOEIndicator>> furtherMarks;
};

}  // namespace Varnholt
