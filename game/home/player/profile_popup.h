#pragma once
#include "game/core/popups/popup_ui.h"

namespace Varnholt {

/// Who plays here: name, picture, and ways to the people behind the game.
class ProfilePopup : public PopupUI<ProfilePopup> {
  FIELDS(ProfilePopup)
};

}  // namespace Varnholt
