#pragma once
#include "game/core/popups/base_popup.h"

namespace Varnholt {

class ThemeCardUI;

/// The looks that the player has for the island.
class PopupListThemes : public BasePopup {
public:
  void Show() { node->SetActive(true); }
  void Hide();
  void Close() override { Hide(); }

  void OnStart() override;

private:
  Ref<ThemeCardUI> cardPrefab;
  Ref<Node> content;
  FIELDS(PopupListThemes, cardPrefab, content)
};

}  // namespace Varnholt
