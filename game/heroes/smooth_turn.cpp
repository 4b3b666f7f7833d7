/*
 * Turns the node each frame by a share of what is left, reckoned from the frame's time.
 */
#include "game/heroes/smooth_turn.h"

#include "engine/time/clock.h"

namespace Varnholt {

void SmoothTurn::OnLate() {
  shown = glm::normalize(glm::slerp(shown, node->Parent()->Rotation(), 1 - std::exp(-rate * Time::Frame())));
  node->SetRotation(shown);
}

}  // namespace Varnholt
