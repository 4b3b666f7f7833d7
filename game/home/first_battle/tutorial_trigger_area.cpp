/*
 * Raises its event once, on contact with a collider that is tagged Player and carries an
 * ArthurHero.
 */
#include "game/home/first_battle/tutorial_trigger_area.h"

#include "engine/physics/collider.h"
#include "game/heroes/kits/arthur/arthur_hero.h"

namespace Varnholt {

void TutorialTriggerArea::OnContactEnter(Collider& other) {
  if (other.node->tag != Tag("Player") || !other.Get<ArthurHero>()) return;
  if (!std::exchange(hasRaiseEvent, true)) triggerEvent->Raise();
}

}  // namespace Varnholt
