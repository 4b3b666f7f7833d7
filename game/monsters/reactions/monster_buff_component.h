#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class CharacterMovementController;
class CharacterStasController;
class HealthComponent;

/// Takes what bosses and auras give a monster, and shows it. Amounts are shares: 0.3 is 30 % less damage taken, or
/// 30 % faster.
class MonsterBuffComponent : public Component {
public:
  void SetData(HealthComponent* health, CharacterMovementController* movement, CharacterStasController* ownStats);

  void UseHauntedAura(float buffAmount, float timeHauntedAura) {
    BuffDancingShield(buffAmount, timeHauntedAura, buffAmount);
  }
  /// For the rest of its life.
  void BuffDancingAura(float shieldAmount, float speedBuffAmount, float atkRateBuff);
  void BuffDancingShield(float shieldAmount, float duration, float speedBuffAmount);

  /// For that many seconds from now; INFITITY_TIME until it is hidden.
  void ShowBuffVFX(float time);
  void HideBuffVFX();

private:
  Routine HideBuffAfter(float time);

  Ref<Node> buffVFX;  // a child; may be none
  FIELDS(MonsterBuffComponent, buffVFX)

  Ref<HealthComponent> characterHeath;
  Ref<CharacterMovementController> characterMovementController;
  Ref<CharacterStasController> stats;
  RoutineHandle buffRoutine;
};

}  // namespace Varnholt
