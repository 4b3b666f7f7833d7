#include "game/home/home_ui.h"

#include "engine/time/clock.h"
#include "engine/ui/rectangle.h"

namespace Varnholt {

void HomeUI::SetArrowsPosition(const Ref<Rectangle>& buttonRect) {
  moving.Stop();
  if (arrows) moving = StartRoutine(MoveArrows(buttonRect));
}

Routine HomeUI::MoveArrows(Ref<Rectangle> buttonRect) {
  // Followed frame by frame: the bar lays its buttons out anew while the chosen one swells.
  for (float time = 0; time < ARROWS_MOVE_TIME && buttonRect; time += Time::Frame()) {
    arrows->SetAnchoredPosition({buttonRect->AnchoredPosition().x, arrows->AnchoredPosition().y});
    arrows->SetSize(buttonRect->Size());
    co_await NextFrame();
  }
}

}  // namespace Varnholt
