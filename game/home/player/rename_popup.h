#pragma once
#include "engine/events/callback.h"
#include "game/core/popups/popup_ui.h"

namespace Engine {
class Button;
class InputField;
}  // namespace Engine

namespace Varnholt {

/// Asks a new player for a name.
class RenamePopup : public PopupUI<RenamePopup> {
public:
  /// `cb` runs once, when a name is confirmed.
  void Show(Callback<> cb);
  void OnBtnSetNameClick();

  void OnStart() override;
  void OnFrame() override;

private:
  Ref<Button> setNameButton;
  Ref<InputField> inputName;
  FIELDS(RenamePopup, setNameButton, inputName)

  Callback<> cb;
};

}  // namespace Varnholt
