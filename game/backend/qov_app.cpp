#include "game/backend/qov_app.h"

#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "engine/data/convert.h"
#include "engine/files/device.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/reflection/static.h"
#include "game/backend/remote_config_sdk.h"
#include "game/data/currency_type.h"

namespace Qov {

namespace {

constexpr float secondsBetweenSaves = 15;  // of changes that don't ask for one

std::string ProfilePath(const std::string& id) { return Files::Persistent() + "/profile_" + id + ".json"; }
std::string ExtendPath(const std::string& id) { return Files::Persistent() + "/extend_profile_" + id + ".json"; }

template <class T>
std::shared_ptr<T> ReadRecord(const std::string& path, const std::string& id) {
  Log("Load local profile");
  Files::FinishBackground();
  if (!Files::Exists(path)) return nullptr;
  try {
    return std::make_shared<T>(FromJson<T>(Gunzip(Files::Read(path).value())));
  } catch (const std::exception&) {
    LogWarning("Could not load local profile " + id + ", use remote profile");
    return nullptr;
  }
}

void WriteDocument(const std::string& path, const Value& document, const std::string& failure) {
  Files::InBackground([=, text = WriteJson(document)] {
    if (!Files::Write(path, Gzip(text))) LogWarning(failure + " to " + path);
  });
}

VnUserProfile NewProfile() {
  VnUserProfile profile;
  profile.nickName = "Hero";
  profile.star = 0;
  profile.avatarId = profile.themeId = profile.mapType = 1;
  profile.themeIds = {1};
  profile.currencies = {{{}, int(CurrencyType::LeaguePoint), 50},
                        {{}, int(CurrencyType::Stamina), RemoteConfigSDK::Values().maxStamina}};
  PlayerHeroViewModel& hero = profile.heroes.emplace_back();
  hero.heroId = hero.level = 1;
  profile.team.emplace().slot1HeroId = 1;
  profile.etag = DateTime::UtcNow();
  return profile;
}

}  // namespace

QovApp& QovApp::Instance() {
  static Static<QovApp> app;
  return *app;
}

const std::string& QovApp::Version() const { return Device::AppVersion(); }

// ---- who plays

void QovApp::SetCredentials(const UserLoginResponse& response) {
  httpClient.SetAuthenticationCredentials(response);
  isLoggedIn = true;
  nickName = response.userName;
  id = std::to_string(response.id);
  isUserInitialized = response.initialized;
  playerFeatureStatus = response.playerFeatureStatus;
}

void QovApp::LogOut() {
  SaveLocalProfile();
  FinishSaves();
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

// ---- changes

bool QovApp::NoteChange(ProfileSyncTag tag) {
  if (!isLoggedIn || !profile) return false;
  Log("SyncChangedTag: " + EnumToText(TypeOf<ProfileSyncTag>(), int64_t(tag)));
  profile->etag = DateTime::UtcNow();
  syncTags.Add(tag);
  return true;
}

void QovApp::MarkProfileChange(ProfileSyncTag tag, bool saved) {
  if (!NoteChange(tag)) return;
  if (tag == ProfileSyncTag::BattlePass) SaveExtendLocalProfile();
  DateTime now = DateTime::UtcNow();
  if (!saved && std::abs((now - lastSaveCount).TotalSeconds()) <= secondsBetweenSaves) return;
  lastSaveCount = now;
  SaveLocalProfile();
}

void QovApp::SyncChangedData(ProfileSyncTag tag) {
  if (!NoteChange(tag)) return;
  SaveLocalProfile();
  SyncChangedData();
}

void QovApp::SyncChangedData() {
  syncDebounce.Call([this] { SyncChangedTag(); });
}

void QovApp::SyncChangedTag() {
  if (!isLoggedIn || syncTags.IsEmpty() || !upload) return;
  upload(std::exchange(syncTags, {}));
}

// ---- local files

std::shared_ptr<VnUserProfile> QovApp::LoadLocalProfile(const std::string& id) const {
  return ReadRecord<VnUserProfile>(ProfilePath(id), id);
}

VnExtendPlayerProfile QovApp::LoadExtendProfile(const std::string& id) const {
  auto kept = ReadRecord<VnExtendPlayerProfile>(ExtendPath(id), id);
  return kept ? *kept : VnExtendPlayerProfile();
}

void QovApp::SaveLocalProfile(const std::string& id) {
  // Whoever plays when the second is over, the file gets the profile of its own player.
  localProfileDebounce.Call([id, kept = profile] {
    if (kept) WriteDocument(ProfilePath(id), kept->Document(), "Could not write local profile " + id);
  });
}

void QovApp::SaveExtendLocalProfile() {
  extendLocalProfileDebounce.Call([this] {
    WriteDocument(ExtendPath(id), ToValue(TypeOf<VnExtendPlayerProfile>(), &extendPlayerProfile),
                  "Could not write extend local profile " + id);
  });
}

void QovApp::FinishSaves() {
  localProfileDebounce.RunNow();
  extendLocalProfileDebounce.RunNow();
  Files::FinishBackground();
}

void QovApp::CreateDefaultProfile() {
  id = Preferences::GetText("remoteuserid");
  nickName = "Hero";
  extendPlayerProfile = LoadExtendProfile(id);
  profile = LoadLocalProfile(id);
  if (profile) return;
  profile = std::make_shared<VnUserProfile>(NewProfile());
  extendPlayerProfile = {};
  SaveLocalProfile();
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
  std::string text = GetString(key);
  for (char& c : text) c = char(std::tolower(c));
  return text == "true" ? true : text == "false" ? false : defaultValue;
}

void QovApp::SetBool(const std::string& key, bool value, bool save) {
  if (profile) Changed(key, value ? "True" : "False", save);
}

void QovApp::SetJson(const std::string& key, std::string json, bool save) {
  if (!profile || !isLoggedIn) return;
  const std::string* old = profile->datas.Find(key);
  if (!old || *old != json) Changed(key, std::move(json), save);
}

void QovApp::Changed(const std::string& key, std::string value, bool save) {
  profile->datas[key] = std::move(value);
  save ? SyncChangedData(ProfileSyncTag::Data) : MarkProfileChange(ProfileSyncTag::Data, true);
}

}  // namespace Qov
