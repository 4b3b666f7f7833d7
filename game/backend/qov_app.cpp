#include "game/backend/qov_app.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/reflection/static.h"

namespace Qov {

QovApp& QovApp::Instance() {
  static Static<QovApp> app;
  return *app;
}

void QovApp::MarkProfileChange(ProfileSyncTag tag, bool) {
  if (!isLoggedIn || !profile) return;
  Log("SyncChangedTag: " + EnumToText(TypeOf<ProfileSyncTag>(), int64_t(tag)));
  profile->etag = DateTime::UtcNow();
  pendingTags.Add(tag);
}

void QovApp::SyncChangedData() {}

void QovApp::SyncChangedData(ProfileSyncTag tag) {
  MarkProfileChange(tag, true);
  SyncChangedData();
}

std::string QovApp::GetString(const std::string& key, std::string defaultValue) const {
  return profile ? profile->datas.Get(key, std::move(defaultValue)) : defaultValue;
}

void QovApp::SetString(const std::string& key, std::string value) {
  if (profile && isLoggedIn) Changed(key, std::move(value), false);
}

bool QovApp::GetBool(const std::string& key, bool defaultValue) const {
  std::string text = GetString(key);
  for (char& c : text) c = char(std::tolower(c));
  return text == "true" ? true : text == "false" ? false : defaultValue;
}

void QovApp::SetBool(const std::string& key, bool value, bool save) {
  if (profile) Changed(key, value ? "True" : "False", save);
}

void QovApp::SetJson(const std::string& key, const Type& type, const void* value, bool save) {
  if (!profile || !isLoggedIn) return;
  std::string text = WriteJson(ToValue(type, value));
  const std::string* old = profile->datas.Find(key);
  if (!old || *old != text) Changed(key, std::move(text), save);
}

void QovApp::Changed(const std::string& key, std::string value, bool save) {
  profile->datas[key] = std::move(value);
  save ? SyncChangedData(ProfileSyncTag::Data) : MarkProfileChange(ProfileSyncTag::Data, true);
}

}  // namespace Qov
