/*
 * Places an arrow on the screen ahead of the squad and turns it to the steering input, frame by
 * frame. It shows only while there is input; without a squad or a main camera it isn't moved.
 */
#include "game/battle/hud/direction_indicator_ui.h"

#include "engine/graphics/camera.h"
#include "engine/time/clock.h"
#include "game/battle/hud/screen_pointer.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

void DirectionIndicatorUI::OnFrame() {
  const auto& squad = CharacterGroupController::instance;
  if (!squad) return;
  // Read before the line below changes it, since Follow must know whether the arrow has only just
  // appeared.
  const bool wasShown = visual->IsActive();
  // Squared, so the input counts from a length of 0.00001.
  visual->SetActive(LengthSquared(squad->InputDirection()) >= 1e-10f);
  if (visual->IsActive() && MainCamera()) Follow(*squad, wasShown);
}

void DirectionIndicatorUI::Follow(const CharacterGroupController& squad, bool wasShown) {
  const float offset = squad.GetNumHeroAlive() == 1 ? singlePlayerOffset : multiPlayerOffset;
  // At 12 and 60 frames a second it covers a fifth of the remaining way per frame. The cap keeps a
  // long frame from overshooting.
  const float share =
      wasShown ? std::min(moveSpeed * Time::Frame(), 1.0f) : 1;  // it doesn't fly in from its last place
  const Vec3 direction = squad.InputDirection();
  // The place follows where the squad faces, the turn below where it is steered; the two may
  // differ.
  ScreenPointer::Glide(*node, MainCamera()->ToScreen(squad.node->Position() + squad.node->Forward() * offset), share);
  // The ground's x and z become the screen's x and y.
  ScreenPointer::Turn(*node, {direction.x, direction.z}, share);
}

}  // namespace Varnholt
