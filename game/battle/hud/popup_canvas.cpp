/*
 * Switches the windows that lie over a battle. Opening the learned cards shows their panel and
 * closes the pause panel.
 */
#include "game/battle/hud/popup_canvas.h"

#include "engine/ui/controls/control.h"
#include "game/battle/wheel/battle_lucky_wheel_ui.h"

namespace Varnholt {

void PopupCanvas::OnStart() { learnedAbilityBtn->clicked.Add(this, &PopupCanvas::OnLearnBtnClick); }

void PopupCanvas::ShowLuckyWheelUI() { luckyWheelUI->Show(); }

void PopupCanvas::OnLearnBtnClick() {
  learnedAbilityPanel->SetActive(true);
  TogglePausePanel(false);
}

}  // namespace Varnholt
