/*
 * Gives the tests two concrete popups: one makes inherited members of AnimatedPopup public, the
 * other counts calls of Close instead of closing.
 */
#pragma once
#include "game/core/popups/base_popup.h"
#include "game/core/popups/popup_ui.h"

namespace Varnholt {

struct TestPopup : PopupUI<TestPopup> {
  using AnimatedPopup::animate, AnimatedPopup::autoCloseTime, AnimatedPopup::backGround, AnimatedPopup::window,
      AnimatedPopup::destroyOnClose, AnimatedPopup::isHideObjectWhenClose;
  FIELDS(TestPopup)
};
struct TestPanel : BasePopup {
  using BasePopup::closeButtons;
  void Close() override { ++closes; }
  int closes = 0;
  FIELDS(TestPanel)
};

}  // namespace Varnholt
