#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class BattleLuckyWheelUI;

/// The windows that interrupt a battle.
class PopupCanvas : public FastSingleton<PopupCanvas> {
public:
  void TogglePausePanel(bool state) { pausePanel->SetActive(state); }
  void TogglePopupRevive(bool state) { popupRevive->SetActive(state); }
  void ShowLuckyWheelUI();
  /// The learned cards take the place of the pause panel.
  void OnLearnBtnClick();

  void OnStart() override;

private:
  Ref<Node> pausePanel, popupRevive;
  Ref<Button> learnedAbilityBtn;
  Ref<Node> learnedAbilityPanel;
  Ref<BattleLuckyWheelUI> luckyWheelUI;
  FIELDS(PopupCanvas, pausePanel, popupRevive, learnedAbilityBtn, learnedAbilityPanel, luckyWheelUI)
  METHODS(PopupCanvas, TogglePausePanel, TogglePopupRevive)
};

}  // namespace Varnholt
