#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// The windows that interrupt or end a battle.
class PopupCanvas : public FastSingleton<PopupCanvas> {
public:
  void TogglePopupRevive(bool state) { popupRevive->SetActive(state); }

  void GoHome();
  void Retry();

  void OnStart() override;

private:
  void Victory();
  void Loose();
  Routine Show(Ref<Node> panel, float delay);

  Ref<Node> popupRevive, winPanel, losePanel;
  FIELDS(PopupCanvas, popupRevive, winPanel, losePanel)
  METHODS(PopupCanvas, GoHome, Retry)
};

}  // namespace Varnholt
