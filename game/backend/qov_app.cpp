/*
 * Handles who is signed in and the small values in their profile. A sign-in changes the id at once
 * while the old profile stays until the new one arrives, so `profileOf` remembers whose it is and
 * `Owner` names the right file. Small values are kept as text in `datas`, and every change to them
 * passes through `Changed`, which marks them for upload.
 */
#include "game/backend/qov_app.h"

#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "engine/data/convert.h"
#include "engine/files/device.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/format/number.h"
#include "engine/reflection/static.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/data/currency_type.h"
#include "game/startup/authentication_manager.h"

namespace Qov {

QovApp& QovApp::Instance() {
  static Static<QovApp> app;
  return *app;
}

const std::string& QovApp::Version() const { return Device::AppVersion(); }

// ---- who plays

void QovApp::SetCredentials(const UserLoginResponse& response) {
  EndUploadRetries();  // an old state must not arrive after the profile was fetched
  httpClient.SetAuthenticationCredentials(response);
  BecomePlayer(std::to_string(response.id));
  _isSignInedComplete = false;  // until their profile is here
  isLoggedIn = true;
  nickName = response.userName;
  isUserInitialized = response.initialized;
  isForgotten = response.isMigrate;
  playerFeatureStatus = response.playerFeatureStatus;
}

void QovApp::BecomePlayer(std::string newId) {
  if (newId == id) return;
  // Before the id changes, so that what waits is still written for the player it belongs to.
  WriteFiles();
  // Set only once: if A's profile is loaded and B, then C sign in before another arrives, it still
  // says A.
  if (!profileOf) profileOf = id;
  id = std::move(newId);
}

void QovApp::LogOut() {
  EndUploadRetries();
  // Must come before the profile and the pending tags are cleared, or unsent changes would be
  // missing from the player's file.
  WriteFiles();
  syncTags = {};
  profile = nullptr;
  isLoggedIn = false;
  sessionId = {};
  httpClient.SetAccessToken("");
  httpClient.SetRefreshToken("");
  CreateDefaultProfile();
  SaveExtendLocalProfile();
  _isSignInedComplete = false;
}

void QovApp::HandleDomainServiceError(const ServiceError& error) {
  Log(error.message);
  if (error.code == ServiceError::VersionNotValid.code) Log("[QOV] Show please upgrade version");
  if (error.code == ServiceError::UserIsBan.code) Log("[QOV] User is banned");
}

void QovApp::HandleServerAuthenticationSessionEnd() {
  // Asks `Exists` first, so that the end of a session doesn't call for an instance that isn't
  // there.
  if (AuthenticationManager::Exists()) AuthenticationManager::Instance()->OnSessionEnd();
}

// ---- small values

std::string QovApp::GetString(const std::string& key, std::string defaultValue) const {
  return profile ? profile->datas.Get(key, std::move(defaultValue)) : defaultValue;
}

void QovApp::SetString(const std::string& key, std::string value) {
  if (profile && isLoggedIn) Changed(key, std::move(value), false);
}

int QovApp::GetInt(const std::string& key, int defaultValue) const {
  int number = defaultValue;
  ReadSingle(TypeOf<int>(), &number, GetString(key));
  return number;
}

bool QovApp::GetBool(const std::string& key, bool defaultValue) const {
  // `SetBool` writes "True" and "False", hence the lower case. Missing or other text gives the
  // default.
  const std::string text = ToLower(GetString(key));
  return text == "true" ? true : text == "false" ? false : defaultValue;
}

void QovApp::SetBool(const std::string& key, bool value, bool save) {
  if (profile) Changed(key, value ? "True" : "False", save);
}

void QovApp::SetJson(const std::string& key, std::string json, bool save) {
  if (!profile || !isLoggedIn) return;
  const std::string* old = profile->datas.Find(key);
  // An equal value is passed over, so it causes no save or upload.
  if (!old || *old != json) Changed(key, std::move(json), save);
}

void QovApp::Changed(const std::string& key, std::string value, bool save) {
  profile->datas[key] = std::move(value);
  // With `save` the upload follows after two quiet seconds; otherwise the value goes into the
  // local file soon and waits for the next sync.
  save ? SyncChangedData(ProfileSyncTag::Data) : MarkProfileChange(ProfileSyncTag::Data, true);
}

}  // namespace Qov
