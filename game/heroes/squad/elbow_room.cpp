/*
 * After the heroes' own updates it looks at each pair once and pushes both sides apart along the
 * ground, by a share of their overlap.
 */
#include "game/heroes/squad/elbow_room.h"

#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

// Both heroes move by this share, so at 0.5 they close the whole overlap and more would overshoot.
// A frame of 0.1 seconds would ask for 16 * 0.1 = 1.6 and gets 0.5.
constexpr float mostAtOnce = 0.5f;  // of an overlap, in one frame

static bool TakesRoom(const BaseHeroController& hero) {
  if (hero.IsDead() || hero.IsPulling() || !hero.col->IsActive()) return false;
  return hero.isControlByJoyStick || !hero.HasAttackCooldownEnded() || hero.IsAttacking() || hero.HasTarget();
}

static void Push(BaseHeroController& hero, Vec3 step) {
  // A stunned hero stays put while the other still moves, so such a pair parts at half the speed.
  if (!hero.IsStunned) hero.characterMovementController->ControllerMove(step);
}

void ElbowRoom::OnLate() {
  if (!BattleController::IsGamePlaying()) return;
  const Heroes& heroes = Get<CharacterGroupController>()->ListHeroesAll();
  float share = std::min(firmness * Time::Frame(), mostAtOnce);
  for (size_t i = 0; i < heroes.size(); ++i)
    for (size_t k = i + 1; k < heroes.size(); ++k) {
      BaseHeroController &a = *heroes[i], &b = *heroes[k];
      Vec3 between = Flat(b.Position() - a.Position());
      float overlap = room - glm::length(between);
      if (overlap <= 0 || !TakesRoom(a) || !TakesRoom(b)) continue;
      // Two heroes on the very same spot have no direction between them; the first one's right
      // side stands in for it.
      Vec3 apart = Normalized(between) == Vec3(0) ? a.node->Right() : Normalized(between);
      Push(a, -apart * overlap * share);
      Push(b, apart * overlap * share);
    }
}

}  // namespace Varnholt
