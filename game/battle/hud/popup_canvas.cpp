#include "game/battle/hud/popup_canvas.h"

#include "engine/ui/controls/control.h"

namespace Varnholt {

void PopupCanvas::OnStart() {
  learnedAbilityBtn->node->SetActive(bool(learnedAbilityPanel));
  learnedAbilityBtn->clicked.Add(this, &PopupCanvas::OnLearnBtnClick);
}

void PopupCanvas::OnLearnBtnClick() {
  if (!learnedAbilityPanel) return;
  learnedAbilityPanel->SetActive(true);
  TogglePausePanel(false);
}

}  // namespace Varnholt
