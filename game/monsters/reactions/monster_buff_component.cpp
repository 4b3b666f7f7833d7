/*
 * Passes shares of shield and speed, with their duration, to the health and movement components,
 * and shows the effect for the same time. SetData must come before any buff, as the calls go
 * straight through the references that it stores.
 */
#include "game/monsters/reactions/monster_buff_component.h"

#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/data/shared_types.h"

namespace Varnholt {

void MonsterBuffComponent::SetData(HealthComponent* health, CharacterMovementController* movement,
                                   CharacterStasController* ownStats) {
  characterHeath = health;
  characterMovementController = movement;
  stats = ownStats;
}

void MonsterBuffComponent::BuffDancingAura(float shieldAmount, float speedBuffAmount, float atkRateBuff) {
  BuffDancingShield(shieldAmount, ConstValue::INFITITY_TIME, speedBuffAmount);
  // Set, not added: a rate of 0.2 after one of 0.3 leaves 0.2. It takes no duration.
  stats->buffAtkDmgRate = atkRateBuff;
}

void MonsterBuffComponent::BuffDancingShield(float shieldAmount, float duration, float speedBuffAmount) {
  ShowBuffVFX(duration);
  characterHeath->Buff(shieldAmount, duration);
  characterMovementController->Buff(speedBuffAmount, duration);
}

void MonsterBuffComponent::ShowBuffVFX(float time) {
  if (!buffVFX || !node->IsActive()) return;
  // The latest call decides. Were the old timer left running, 5 seconds begun 3 seconds into an
  // older 4 would end after 1.
  buffRoutine.Stop();
  buffVFX->SetActive(true);
  if (time != ConstValue::INFITITY_TIME) buffRoutine = StartRoutine(HideBuffAfter(time));
}

Routine MonsterBuffComponent::HideBuffAfter(float time) {
  co_await Seconds(time);
  HideBuffVFX();
}

void MonsterBuffComponent::HideBuffVFX() {
  if (buffVFX) buffVFX->SetActive(false);
}

}  // namespace Varnholt
