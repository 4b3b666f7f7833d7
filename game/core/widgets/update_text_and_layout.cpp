/*
 * Sets a text at once and rebuilds the layout in the next frame, through a routine.
 */
#include "game/core/widgets/update_text_and_layout.h"

#include "engine/base/log.h"
#include "engine/format/number.h"
#include "engine/ui/label.h"

namespace Varnholt {

// Has to come before OnEnable and OnStart, which both lay out through this reference.
void UpdateTextAndLayout::OnWake() { parentRectTransform = &AreaOf(*node); }

void UpdateTextAndLayout::ChangeTextAndResize(const std::string& newText) {
  myText->SetText(newText);
  StartRoutine(ResizeInNextFrame());
}

Routine UpdateTextAndLayout::ResizeInNextFrame() {
  co_await NextFrame();
  Log("New preferred height: " + ToText(myText->PreferredSize().y));
  UpdateLayout();
}

void UpdateTextAndLayout::UpdateLayout() { Layout::Rebuild(*parentRectTransform); }

}  // namespace Varnholt
