/*
 * Takes a name from the player, puts it in the profile if there is one, and registers a local
 * account with it. A click leads through Register to OnLoginFlow: success closes the popup and
 * runs the callback kept by Show, while failure offers a retry that enters the click handler
 * again. isRegistering holds off further clicks while a registration is awaited.
 */
#include "game/home/player/rename_popup.h"

#include "engine/ui/controls/input_field.h"
#include "game/backend/qov_app.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/home/player/player_name.h"
#include "game/startup/authentication_manager.h"

namespace Varnholt {

using Qov::QovApp;

void RenamePopup::Show(Callback<> done) {
  cb = std::move(done);
  node->SetActive(true);
}

void RenamePopup::OnStart() {
  setNameButton->clicked.Add(this, &RenamePopup::OnBtnSetNameClick);
  if (QovApp::Instance().profile) inputName->SetText(PlayerName::Own());
}

void RenamePopup::OnFrame() { setNameButton->SetInteractable(!PlayerName::Of(inputName->Text()).empty()); }

void RenamePopup::OnBtnSetNameClick() {
  if (isRegistering) return;
  // A retry comes through here as well, so a login that has succeeded in the meantime finishes the
  // popup without a second registration.
  if (QovApp::Instance().isLoggedIn) return OnLoginFlow(true);
  const std::string name = PlayerName::Of(inputName->Text());
  if (PlayerName::IsAllowed(name)) Register(name);
}

Task<> RenamePopup::Register(std::string name) {
  isRegistering = true;
  if (auto profile = QovApp::Instance().profile) {
    profile->nickName = name;
    QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Profile, true);
  }
  const bool isLoginSuccess = co_await AuthenticationManager::Instance()->UniteRegister(name, LoginMethod::Local);
  isRegistering = false;
  if (IsAlive()) OnLoginFlow(isLoginSuccess);
}

void RenamePopup::OnLoginFlow(bool isLoginSuccess) {
  if (isLoginSuccess) {
    Close();
    // The member is emptied before the callback runs, so the callback may itself call Show with a
    // new one without losing it.
    return std::exchange(cb, nullptr)();
  }
  NotificationController::instance->Initialize()
      .SetErrorTitle()
      .SetText(Localized("LOGIN_NO_NETWORK"))
      .WithYesButton(Localized("LOGIN_RETRY"), {this, &RenamePopup::OnBtnSetNameClick})
      .Show();
}

}  // namespace Varnholt
