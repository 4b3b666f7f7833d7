#pragma once
#include "engine/events/callback.h"
#include "game/core/popups/popup_ui.h"

namespace Engine {
class Button;
class InputField;
}  // namespace Engine

namespace Varnholt {

/// Asks a new player for a name, and gets them an account with it.
class RenamePopup : public PopupUI<RenamePopup> {
public:
  /// `cb` runs once, when the account is there.
  void Show(Callback<> cb);
  /// Whoever has an account by now is done.
  void OnBtnSetNameClick();

  void OnStart() override;
  void OnFrame() override;

private:
  Task<> Register(std::string name);
  void OnLoginFlow(bool isLoginSuccess);

  Ref<Button> setNameButton;
  Ref<InputField> inputName;
  FIELDS(RenamePopup, setNameButton, inputName)

  Callback<> cb;
  bool isRegistering = false;
};

}  // namespace Varnholt
