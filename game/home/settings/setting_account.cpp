// How SettingPopup ties the player's progress to an account elsewhere, and lets go of it.
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/saves/core_data.h"
#include "game/home/home_ui.h"
#include "game/home/settings/setting_popup.h"
#include "game/startup/account_link.h"
#include "game/startup/authentication_manager.h"

namespace Varnholt {

namespace {

AuthenticationManager& Manager() { return *AuthenticationManager::Instance(); }

void BlockHome(bool isBlocked) {
  if (HomeUI::Exists()) HomeUI::Instance()->SetStatsBlock(isBlocked);
}

void TellError(const std::string& key) {
  if (!NotificationController::instance) return;
  NotificationController::instance->Initialize()
      .SetErrorTitle()
      .SetText(Localized(key))
      .WithYesButton(Localized("OK"), nullptr)
      .Show();
}
void TellThatLinkFailed() { TellError("ACCOUNT_LINK_FAILED"); }

/// Goes on whatever becomes of the popup: everything on the screen is still the other player's.
Task<> ChangeOver(LoginMethod method) {
  // The home screen is blocked before the wait, and only the failure path below releases it. On
  // success the sign-out and the return to sign-in follow with the block still on.
  BlockHome(true);
  co_await Manager().ContinueLogin();
  // The outcome is read from the stored login method: the change counts as done only if it now
  // equals the one asked for, such as Google after a request for Google.
  if (CoreData::Instance()->globalData.loginMethod == method) {
    CoreAnalytic::SafeLogEvent(false, EventName::override_account_done);
    Manager().OnUserSignOut();
    co_return AuthenticationManager::BackToSignIn();
  }
  BlockHome(false);
  Manager().CancelContinueLogin();
  TellThatLinkFailed();
}

}  // namespace

void SettingPopup::ListenToAccountButtons() {
  btnLoginGoogle->clicked.Add(this, &SettingPopup::HandleClickBtnLinkGoogle);
  btnLoginFacebook->clicked.Add(this, &SettingPopup::HandleClickBtnLinkFacebook);
  btnUnlink->clicked.Add(this, &SettingPopup::HandleClickBtnUnlink);
  btnLogout->clicked.Add(this, &SettingPopup::ShowConfirmLogoutPopup);
  btnConfirmLogout->clicked.Add(this, [this] { HandleConfirmLogout(); });
  btnConfirmLink->clicked.Add(this, &SettingPopup::HandleConfirmLink);
  for (const Ref<Button>& button : {btnCancel, btnCloseMsg})
    button->clicked.Add(this, &SettingPopup::CloseMessagePopup);
}

void SettingPopup::HandleLoginChange() {
  const LoginMethod method = CoreData::Instance()->globalData.loginMethod;
  // Any other method, Local included, counts as not linked, so exactly one of the two nodes is
  // active afterwards.
  const bool isLinked = method == LoginMethod::Google || method == LoginMethod::Facebook;
  notLinked->SetActive(!isLinked);
  linked->SetActive(isLinked);
}

// ---- linking

void SettingPopup::HandleClickBtnLinkGoogle() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_google_login_start);
  Link(LoginMethod::Google);
}

void SettingPopup::HandleClickBtnLinkFacebook() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_facebook_login_start);
  Link(LoginMethod::Facebook);
}

Task<> SettingPopup::Link(LoginMethod method) {
  // A second click while a link is under way ends here. The flag goes back to false once the waits
  // below are over.
  if (std::exchange(isLinking, true)) co_return;
  // Kept in a member because the steps after the wait need it: the result handler picks its event
  // by it, and HandleConfirmLink passes it to ChangeOver.
  loginMethod = method;
  bool hasAccount = CoreData::Instance()->globalData.IsRequireLogin();
  // A link needs an account to attach to, so one is registered locally if there is none. If that
  // fails, LinkAccount isn't called and the result handler is skipped.
  if (!hasAccount) hasAccount = co_await Manager().UniteRegister(NewNickName(), LoginMethod::Local);
  Qov::LinkAccountResult result;
  if (hasAccount) result = co_await Manager().LinkAccount(method);
  isLinking = false;
  if (hasAccount && IsAlive()) HandleLinkAccountResult(result);
}

void SettingPopup::HandleLinkAccountResult(const Qov::IRegisterResponse& linkResult) {
  CoreAnalytic::SafeLogEvent(
      false, loginMethod == LoginMethod::Facebook ? EventName::facebook_login_done : EventName::google_login_done);
  // Two flags give four cases. Equal ones, both true or both false, are reported as a failure.
  // Success alone refreshes the linked state, and isAccountLinked alone goes on to the question
  // whether to change over.
  if (linkResult.isSuccess == linkResult.isAccountLinked) return TellThatLinkFailed();
  if (linkResult.isSuccess) return HandleLoginChange();
  // From here on a login is pending, and the flag decides who settles it: HandleConfirmLink clears
  // it and continues the login, CloseMessagePopup clears it and cancels.
  isLinkAccountFlow = true;
  ShowOverrideMesssage(linkResult.datas);
}

void SettingPopup::ShowOverrideMesssage(const Map<std::string, std::string>& dict) {
  // If the answer lacks these entries, the text speaks of 3 heroes and 0 gems.
  ShowMessage(Localized("ACCOUNT_FOUND", {dict.Get("hero_count", "3"), dict.Get("gem", "0")}), btnConfirmLink);
  CoreAnalytic::SafeLogEvent(false, EventName::setting_override_account_popup_appear);
}

void SettingPopup::HandleConfirmLink() {
  // Clearing the flag here makes a second click do nothing, and keeps a later CloseMessagePopup
  // from cancelling the login that ChangeOver is continuing.
  if (!std::exchange(isLinkAccountFlow, false)) return;
  CoreAnalytic::SafeLogEvent(false, EventName::bc_override_account_confirm);
  messageContainer->SetActive(false);
  ChangeOver(loginMethod);
}

void SettingPopup::HandleClickBtnUnlink() {
  Manager().UnlinkAccount({this, [this] { HandleLoginChange(); }});
}

// ---- out

void SettingPopup::ShowConfirmLogoutPopup() {
  // After an unlinking without an answer this phone may be the only way back to the account.
  if (CoreData::Instance()->globalData.loginMethod == LoginMethod::Local) return HandleLoginChange();
  ShowMessage(Localized("ACCOUNT_SIGN_OUT_NOTE"), btnConfirmLogout);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_logout);
  CoreAnalytic::SafeLogEvent(false, EventName::logout_confirmation_popup_appear);
}

Task<> SettingPopup::HandleConfirmLogout() {
  // Holds off further clicks while a logout runs. After a success it stays true; a failure with
  // the popup still there resets it, so that the player can try again.
  if (std::exchange(isLoggingOut, true)) co_return;
  BlockHome(true);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_logout_confirm);
  messageContainer->SetActive(false);
  if (co_await Manager().LogoutResetAccount() || !IsAlive()) co_return;
  isLoggingOut = false;
  BlockHome(false);
  TellError("NOTIF_CHECK_NETWORK");
}

// ---- questions

void SettingPopup::ShowMessage(const std::string& text, const Ref<Button>& confirm) {
  txtMessage->SetText(text);
  // Both questions share one message box. Only the button passed in stays active, since the other
  // one would confirm a different action.
  for (const Ref<Button>& button : {btnConfirmLink, btnConfirmLogout}) button->node->SetActive(button == confirm);
  messageContainer->SetActive(true);
}

// Runs for the cancel and close buttons and from OnEnable. Only the question about changing over
// has a login to cancel; for the logout question hiding the box is enough.
void SettingPopup::CloseMessagePopup() {
  messageContainer->SetActive(false);
  if (std::exchange(isLinkAccountFlow, false)) Manager().CancelContinueLogin();
}

}  // namespace Varnholt
