#pragma once
#include "game/backend/profile_service.h"
#include "game/data/user_profile.h"

namespace Qov {

/// Parts of the profile that are uploaded by themselves.
ENUM(ProfileSyncTag, Profile = 1, Assets = 2, Map = 4, Heroes = 8, AdventureLog = 32, Rpg = 64, Data = 128, Daily = 256,
     BattlePass = 512, Carnival = 1024, Relic = 2048, Traning = 4096)

/// The session: who plays, and everything that is known of them. One for the whole run.
class QovApp {
public:
  static QovApp& Instance();

  /// None until somebody signed in; replaced as a whole by the next sign-in, so what keeps a part of it keeps it alive.
  std::shared_ptr<VnUserProfile> profile;
  bool isLoggedIn = false;
  int star = 0;  // after the last raid
  ProfileService profileService;

  /// To be uploaded with the next sync. `saved` also writes the local file soon, whenever it was last written.
  void MarkProfileChange(ProfileSyncTag tag, bool saved);
  void SyncChangedData();
  void SyncChangedData(ProfileSyncTag tag);
  const Set<ProfileSyncTag>& PendingTags() const { return pendingTags; }

  // Small values in the profile; kept only while a player is signed in.
  std::string GetString(const std::string& key, std::string defaultValue = "") const;
  void SetString(const std::string& key, std::string value);
  bool GetBool(const std::string& key, bool defaultValue) const;
  void SetBool(const std::string& key, bool value, bool save);
  template <class T>
  void SetSerialize(const std::string& key, const T& value, bool save) {
    SetJson(key, TypeOf<T>(), &value, save);
  }

private:
  void SetJson(const std::string& key, const Type& type, const void* value, bool save);
  void Changed(const std::string& key, std::string value, bool save);

  Set<ProfileSyncTag> pendingTags;
};

}  // namespace Qov
