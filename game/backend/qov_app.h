#pragma once
#include "game/backend/extend_player_profile.h"
#include "game/backend/hero_service.h"
#include "game/backend/inventory_service.h"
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

  std::string id;  // of the player; before a sign-in, of the device
  std::string nickName;
  /// None until there is a player; replaced as a whole by a sign-in, so what keeps a part of it keeps it alive.
  std::shared_ptr<VnUserProfile> profile;
  VnExtendPlayerProfile extendPlayerProfile;
  bool isLoggedIn = false;
  std::optional<int> star;  // after the last raid

  HeroService heroService;
  InventoryService inventoryService;
  ProfileService profileService;

  /// To be uploaded with the next sync. `saved` also writes the local file soon, whenever it was last written.
  void MarkProfileChange(ProfileSyncTag tag, bool saved);
  /// Uploads what is pending once nobody has asked for two seconds.
  void SyncChangedData();
  void SyncChangedData(ProfileSyncTag tag);
  const Set<ProfileSyncTag>& SyncTags() const { return syncTags; }
  /// Uploads these parts, in the order in which they were marked. While there is none they stay pending.
  std::function<void(const Set<ProfileSyncTag>&)> upload;

  // The local files. Damaged ones count as missing; writes wait for a quiet second.
  std::shared_ptr<VnUserProfile> LoadLocalProfile(const std::string& id) const;
  VnExtendPlayerProfile LoadExtendProfile(const std::string& id) const;
  void SaveLocalProfile() { SaveLocalProfile(id); }
  void SaveLocalProfile(const std::string& id);
  void SaveExtendLocalProfile();
  /// Whatever waits to be written, at once: the device may end the app.
  void FinishSaves();
  /// The profile of somebody who plays on this device without an account.
  void CreateDefaultProfile();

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
  bool NoteChange(ProfileSyncTag tag);
  void SyncChangedTag();
  void SetJson(const std::string& key, const Type& type, const void* value, bool save);
  void Changed(const std::string& key, std::string value, bool save);

  Set<ProfileSyncTag> syncTags;
  DateTime lastSaveCount;  // when a change last asked for a local save
  Debouncer localProfileDebounce{1000}, extendLocalProfileDebounce{500}, syncDebounce{2000};
};

}  // namespace Qov
