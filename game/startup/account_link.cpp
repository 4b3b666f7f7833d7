/*
 * Binds a Google or Facebook identity to the player who is signed in, and takes such a binding
 * away again. LinkAccount signs in at the provider, MigrateUser remembers that identity and its
 * method, and Link asks the backend. When the account turns out to be linked already,
 * ContinueLogin, CancelContinueLogin or LinkOverrideAccount goes on with the remembered pair, so
 * MigrateUser has to run before them. A mark in the preferences tells of a player from before,
 * whose number is read from the name of a profile file.
 */
#include "game/startup/account_link.h"

#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/format/number.h"
#include "engine/random/random.h"
#include "engine/services/sign_in.h"
#include "game/backend/qov_app.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/saves/core_data.h"
#include "game/startup/authentication_manager.h"

namespace Varnholt {

constexpr const char* oldAccountMark = "acc-google-play";

namespace {

void KeepMethod(LoginMethod method) {
  CoreData::Instance()->globalData.loginMethod = method;
  CoreData::Instance()->SaveAllData();
}

}  // namespace

std::string NewNickName() { return Format("Adventure_{0}", {engineRandom.Int(1'000'000, 2'000'000)}); }

// ---- linking

Task<Qov::LinkAccountResult> AuthenticationManager::LinkAccount(LoginMethod loginMethod) {
  // Leaves before the overlay is raised or a method is saved, so a call with another method
  // changes nothing.
  if (loginMethod != LoginMethod::Google && loginMethod != LoginMethod::Facebook) co_return Qov::LinkAccountResult();
  ToggleOverlay(true);
  std::optional<Identity> identity = co_await SignInWith(loginMethod);
  if (!identity) {
    // Link, which lowers the overlay otherwise, isn't reached on this way out.
    ToggleOverlay(false);
    KeepMethod(LoginMethod::Local);
    co_return Qov::LinkAccountResult();
  }
  Qov::LinkAccountResult result = co_await MigrateUser(*identity, loginMethod);
  // While the player is asked about the other account, nothing is decided yet.
  if (!result.isAccountLinked) KeepMethod(result.isSuccess ? loginMethod : LoginMethod::Local);
  co_return result;
}

Task<Qov::LinkAccountResult> AuthenticationManager::MigrateUser(Identity identity, LoginMethod loginMethod) {
  // Kept before the backend answers, because the three ways to go on take no arguments and read
  // these two.
  cached = identity;
  cacheMethodLogin = loginMethod;
  co_return co_await Link(identity, false, loginMethod);
}

Task<Qov::LinkAccountResult> AuthenticationManager::Link(Identity identity, bool isOverride, LoginMethod loginMethod) {
  auto result = co_await Qov::QovApp::Instance().authService.MigrateAccount(identity.token, identity.userId, isOverride,
                                                                            GetLoginProvider(loginMethod));
  ToggleOverlay(false);
  if (result && result->isSuccess)
    CoreData::Instance()->KeepPlayerBehind(loginMethod, identity.userId, Qov::QovApp::Instance().id);
  // A missing answer becomes a default result, so callers needn't tell the two apart.
  co_return result.value_or(Qov::LinkAccountResult());
}

Task<> AuthenticationManager::ContinueLogin() {
  ToggleOverlay(true);
  // Hands on the task of the sign-in itself: whoever awaits this waits for all of it.
  return OnCloudLoginSuccess(cached, cacheMethodLogin);
}

void AuthenticationManager::CancelContinueLogin() {
  KeepMethod(LoginMethod::Local);
  if (cacheMethodLogin == LoginMethod::Facebook) SocialNetwork::Get().LogOut();
  if (cacheMethodLogin == LoginMethod::Google) AccountSignIn::Get().SignOut();
}

Task<Qov::LinkAccountResult> AuthenticationManager::LinkOverrideAccount() {
  Qov::LinkAccountResult result = co_await Link(cached, true, cacheMethodLogin);
  // After a failure the saved method and the cached identity stay as they were.
  if (!result.isSuccess) co_return result;
  KeepMethod(cacheMethodLogin);
  CoreData::Instance()->OnMigrateUserSuccess();
  co_return result;
}

Task<> AuthenticationManager::ContinueMigrateAcc(std::string token, std::string playerId, LoginMethod loginMethod) {
  // In the order of Identity: user id, email, token. Link doesn't read the email.
  Qov::LinkAccountResult result = co_await Link({playerId, "", token}, true, loginMethod);
  // Makes OldGooglePlayPlayer look for a profile file from now on, until MigrateGooglePlay takes
  // the mark away.
  if (result.isSuccess && loginMethod == LoginMethod::Local) Preferences::SetInt(oldAccountMark, 1);
}

Task<> AuthenticationManager::UnlinkAccount(Callback<> cb) {
  ToggleOverlay(true);
  // Before the backend has heard of it: should its answer be lost, this phone must still find the account.
  KeepMethod(LoginMethod::Local);
  const bool isUnlinked = co_await Qov::QovApp::Instance().authService.UnlinkAccount();
  ToggleOverlay(false);
  if (isUnlinked) {
    // Both providers are signed out, since the saved method no longer tells which of them was
    // linked.
    AccountSignIn::Get().SignOut();
    SocialNetwork::Get().LogOut();
    CoreData::Instance()->globalData.isAutoLogin = true;
    cb();
  } else if (auto box = NotificationController::instance) {
    box->Initialize()
        .SetErrorTitle()
        .SetText(Localized("ACCOUNT_UNLINK_FAILED"))
        .WithYesButton(Localized("OK"), nullptr)
        .Show();
  }
}

// ---- accounts from before

std::optional<int> OldGooglePlayPlayer() {
  if (Preferences::GetInt(oldAccountMark) != 1) return std::nullopt;
  constexpr std::string_view start = "profile_", end = ".json";
  std::optional<Files::Entry> oldest;
  // The file changed longest ago wins; of two with the same time, the one listed first stays.
  for (Files::Entry& entry : Files::List(Files::Persistent()))
    if (!entry.isFolder && entry.name.starts_with(start) && (!oldest || entry.changed < oldest->changed))
      oldest = std::move(entry);
  // The ending is looked at after the choice: if the oldest file has another one, no newer file is
  // tried.
  if (!oldest || !oldest->name.ends_with(end)) return std::nullopt;
  // "profile_123.json" has 16 characters; less 8 for the start and 5 for the end, 3 remain: "123".
  // Start and end can't overlap, so the length doesn't fall below 0.
  auto id = ParseInteger(oldest->name.substr(start.size(), oldest->name.size() - start.size() - end.size()));
  // A number too big for int, such as 4294967297, would become 1 in the cast; the comparison
  // notices and gives none.
  return id && *id == int(*id) ? std::optional(int(*id)) : std::nullopt;
}

Task<> AuthenticationManager::MigrateGooglePlay(int oldPlayerId) {
  co_await Qov::QovApp::Instance().authService.MigrateGooglePlayAccount(CoreData::Instance()->GetLocalUserId(),
                                                                        oldPlayerId);
  // Stays if the call throws, so that the takeover can be tried again.
  Preferences::Delete(oldAccountMark);
}

}  // namespace Varnholt
