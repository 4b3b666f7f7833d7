/*
 * Shows a way as open or locked by the chapter the player has reached, and hands on the clicks.
 */
#include "game/hero_management/navigation_card_ui.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

void NavigationCardUI::AddListener(std::function<void()> action) { button->clicked.Add(this, std::move(action)); }

void NavigationCardUI::Show(int levelUnlock) {
  const bool isOpen = Qov::QovApp::Instance().profile->TouchedRpgIndex().chapter >= levelUnlock;
  node->SetActive(true);
  // The text counts chapters from 1: a levelUnlock of 4 is shown as 5.
  txtUnlock->SetText(isOpen ? Localized(defaultText) : Localized("HEROES_WAY_LOCKED", {levelUnlock + 1}));
  button->SetInteractable(isOpen);
  surface->SetLook(isOpen ? onSpr : offSpr);
}

}  // namespace Varnholt
