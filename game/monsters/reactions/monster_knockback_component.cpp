/*
 * Slides a monster through its movement controller and gives its movement back at the end. Both
 * kinds of push meet in Slide; only ApplyKnockBack asks first whether one is allowed.
 */
#include "game/monsters/reactions/monster_knockback_component.h"

#include "game/combat/movement/character_movement_controller.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

void MonsterKnockbackComponent::OnWake() { monster = Get<BaseMonster>(); }

void MonsterKnockbackComponent::ApplyKnockBack(Vec3 direction, float dist, float duration,
                                               std::function<void()> onComplete) {
  // A refused push drops onComplete without calling it.
  if (!monster->isImmortal && !IsBlockKnockback()) Slide(direction, dist, duration, std::move(onComplete));
}

void MonsterKnockbackComponent::Slide(Vec3 direction, float dist, float duration, std::function<void()> onComplete) {
  if (!monster->characterMovementController) return;
  // One callback is kept at a time: a new slide replaces that of a slide still under way.
  onSlideEnd = std::move(onComplete);
  monster->characterMovementController->Slip(direction, dist, duration, [this] { OnKnockbackEnd(); });
}

void MonsterKnockbackComponent::OnKnockbackEnd() {
  monster->ReleaseMovement();
  // Emptied before the call, so that a callback may start another push without losing the new
  // one's callback.
  if (auto onComplete = std::exchange(onSlideEnd, nullptr)) onComplete();
}

}  // namespace Varnholt
