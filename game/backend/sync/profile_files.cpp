#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/data/const_string.h"
#include "game/data/profile/new_player_profile.h"
#include "game/data/profile/profile_nonsense.h"

namespace Qov {

namespace {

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

void WriteProfile(const std::string& id, const VnUserProfile& profile) {
  WriteDocument(ProfilePath(id), profile.Document(), "Could not write local profile " + id);
}

}  // namespace

std::shared_ptr<VnUserProfile> QovApp::LoadLocalProfile(const std::string& id) const {
  auto kept = ReadRecord<VnUserProfile>(ProfilePath(id), id);
  if (kept) ForgetNonsense(*kept);
  return kept;
}

VnExtendPlayerProfile QovApp::LoadExtendProfile(const std::string& id) const {
  auto kept = ReadRecord<VnExtendPlayerProfile>(ExtendPath(id), id);
  return kept ? *kept : VnExtendPlayerProfile();
}

void QovApp::UseScratchProfile() {
  isLoggedIn = false;
  profileOf = "scratch";
  profile = std::make_shared<VnUserProfile>();
}

void QovApp::SaveLocalProfile(const std::string& id) {
  if (id != Owner() || !profile) return;
  // Whoever plays when the second is over, the file gets the profile of its own player.
  localProfileDebounce.Call([id, kept = profile] { WriteProfile(id, *kept); });
}

void QovApp::SaveExtendLocalProfile() {
  extendLocalProfileDebounce.Call([this, id = Owner()] {
    if (id == Owner()) SaveExtendLocalProfile(id);
  });
}

void QovApp::SaveExtendLocalProfile(const std::string& id) {
  WriteDocument(ExtendPath(id), ToValue(TypeOf<VnExtendPlayerProfile>(), &extendPlayerProfile),
                "Could not write extend local profile " + id);
}

void QovApp::WriteFiles() {
  if (!profile) return;
  SaveLocalProfile();
  SaveExtendLocalProfile();
  localProfileDebounce.RunNow();
  extendLocalProfileDebounce.RunNow();
}

void QovApp::FinishSaves() {
  WriteFiles();
  Files::FinishBackground();
}

void QovApp::DropSaves() {
  localProfileDebounce.Drop();
  extendLocalProfileDebounce.Drop();
  Files::FinishBackground();
}

void QovApp::CreateDefaultProfile() {
  id = Preferences::GetText(PlayerPrefsKey::REMOTE_USER_ID);
  profileOf.reset();
  nickName = "Hero";
  extendPlayerProfile = LoadExtendProfile(id);
  profile = LoadLocalProfile(id);
  if (profile) return;
  profile = std::make_shared<VnUserProfile>(NewPlayerProfile(RemoteConfigSDK::Values().maxStamina));
  extendPlayerProfile = {};
  SaveLocalProfile();
}

}  // namespace Qov
