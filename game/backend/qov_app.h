#pragma once
#include "game/backend/services/auth_service.h"
#include "game/backend/services/battle_pass_service.h"
#include "game/backend/services/battle_service.h"
#include "game/backend/services/game_config_service.h"
#include "game/backend/services/gift_code_service.h"
#include "game/backend/services/hero_service.h"
#include "game/backend/services/inventory_service.h"
#include "game/backend/services/leaderboard_service.h"
#include "game/backend/services/league_service.h"
#include "game/backend/services/notice_board_service.h"
#include "game/backend/services/review_service.h"
#include "game/backend/services/shop_service.h"
#include "game/backend/sync/baselines.h"
#include "game/backend/sync/extend_player_profile.h"
#include "game/backend/sync/lost_eras.h"
#include "game/backend/sync/profile_service.h"
#include "game/data/profile/user_profile.h"

namespace Qov {

struct RpcLoadResourceEvent;

/// The session: who plays, and everything that is known of them. One for the whole run. sync/README.md says how
/// to change the profile so that nothing of it is lost.
class QovApp {
public:
  static QovApp& Instance();

  std::string id;  // of the player; before a sign-in, of the device
  std::string nickName;
  /// None until there is a player; replaced as a whole by a sign-in, so what keeps a part of it keeps it alive.
  std::shared_ptr<VnUserProfile> profile;
  VnExtendPlayerProfile extendPlayerProfile;
  Baselines baselines;  // of `profile`; only the sync changes them
  bool isLoggedIn = false;
  std::optional<int> star;         // after the last raid
  Guid sessionId;                  // at the backend; empty while nobody is signed in
  bool isUserInitialized = false;  // the backend has a base of this player
  PlayerFeatureStatus playerFeatureStatus = PlayerFeatureStatus::None;
  int AvatarId() const { return profile ? profile->avatarId : 1; }
  int PlatformId() const { return 1; }
  const std::string& Version() const;

  QovHttpClient httpClient{*this};
  AuthService authService{httpClient, *this};
  ProfileService profileService{httpClient, *this};
  HeroService heroService{httpClient, *this};
  BattleService battleService{httpClient, *this};
  BattlePassService battlePassService{httpClient, *this};
  LeagueService leagueService{httpClient, *this};
  ShopService shopService{httpClient, *this};
  InventoryService inventoryService{httpClient, *this};
  ReviewService reviewService{httpClient, *this};
  GiftCodeService giftCodeService{httpClient, *this};
  NoticeBoardService noticeBoardService{httpClient, *this};
  LeaderboardService leaderboardService{httpClient, *this};
  GameConfigService gameConfigService{httpClient, *this};
  GameConfigServiceProxy gameConfigServiceProxy{gameConfigService};

  /// Signed in, with the tokens of this answer. The profile is still the one from before.
  void SetCredentials(const UserLoginResponse& response);
  /// Back to the profile of whoever plays on this device without an account. Await `FinishUploads` first: what is
  /// unsent stays in the player's file until they sign in here again.
  void LogOut();
  /// That player is signed in, and `profile` is theirs.
  bool IsPlaying(const std::string& player) const { return isLoggedIn && profile && id == player && Owner() == player; }
  void HandleDomainServiceError(const ServiceError& error);
  /// The backend takes the player's tokens no longer, and gives no others.
  void HandleServerAuthenticationSessionEnd();

  /// To be uploaded with the next sync. `saved` also writes the local file soon, whenever it was last written.
  void MarkProfileChange(ProfileSyncTag tag, bool saved);
  /// Every part of which the backend may lack something is pending.
  void MarkUnsentParts();
  /// Uploads what is pending once nobody has asked for two seconds.
  void SyncChangedData();
  void SyncChangedData(ProfileSyncTag tag);
  /// At once. What doesn't arrive is pending again.
  void SyncChangedTag();
  /// The whole profile at once, whatever is pending.
  void SyncAllData();
  const Set<ProfileSyncTag>& SyncTags() const { return syncTags; }
  /// Nothing is pending that can't wait for a while.
  bool IsSyncDailyOnly() const;
  /// The profile is here, and whoever works on it has it: from now on it is uploaded.
  void OnCompleteLogin();
  /// Before somebody else signs in: all that is pending goes to the backend, and into the local files.
  /// False when something has not arrived.
  Task<bool> FinishUploads(float longest = 30);
  /// The same when no other frame may come: everything else stands still meanwhile.
  void FinishUploadsNow(float longest);
  /// Cancelled when uploads are to give up rather than wait for another try.
  Cancellation UploadRetries() const { return uploadRetries; }
  /// Parts on their way to the backend.
  int UploadsUnderWay() const { return uploadsUnderWay; }
  /// Of what this device has of the player.
  UploadId LastUpload() const;

  // The local files, two for each player. Damaged ones count as missing. Nobody's profile gets into another one's file.
  std::shared_ptr<VnUserProfile> LoadLocalProfile(const std::string& id) const;
  VnExtendPlayerProfile LoadExtendProfile(const std::string& id) const;
  /// After a quiet second.
  void SaveLocalProfile() { SaveLocalProfile(Owner()); }
  void SaveLocalProfile(const std::string& id);
  /// For tools: a fresh profile of nobody who is signed in, which is saved over no player's.
  void UseScratchProfile();
  void SaveExtendLocalProfile();
  /// At once.
  void SaveExtendLocalProfile(const std::string& id);
  /// Ends when the profile file has everything that was changed before, or could not be written.
  Task<> SaveBeforeUpload();
  /// Both, at once: the device may end the app.
  void FinishSaves();
  /// Whatever waits will never be written: the files are about to go.
  void DropSaves();

  // The profile.
  /// Of somebody who plays on this device without an account.
  void CreateDefaultProfile();
  /// Makes the backend's copy the player's profile, with all that only this device knows. The session keeps the one it
  /// had until that is done. After the backend went back to a copy, it tells what it had `inCopy`, and what phones have
  /// `brought`. False, and nothing changes, when the backend lacks something that doesn't arrive there.
  Task<bool> SetProfile(std::shared_ptr<VnUserProfile> remote, bool isOverride = false,
                        const std::optional<TakenUploads>& taken = {}, std::shared_ptr<VnUserProfile> inCopy = {},
                        const std::vector<BroughtProfile>& brought = {});
  /// While the backend can't be asked: the copy on this device, if it was changed no longer ago than that.
  bool SetLocalProfile(TimeSpan longestAgo);
  /// The backend has exactly this; only what differs from it will be uploaded.
  void OnProfileSet(const VnUserProfile& profile);
  /// Whatever either copy has reached is in `remote` afterwards.
  Task<> MergeProfile(std::shared_ptr<VnUserProfile> remote, std::shared_ptr<const VnUserProfile> local);
  /// The base, as the backend keeps it since it was set up.
  void SetMapProfile(const VnUserProfile& answer, bool isOverride = false);
  /// What changed at the backend while the player plays.
  void MergeReloadData(const RpcLoadResourceEvent& event);

  // Small values in the profile; kept only while a player is signed in. `save` uploads them soon.
  std::string GetString(const std::string& key, std::string defaultValue = "") const;
  void SetString(const std::string& key, std::string value);
  int GetInt(const std::string& key, int defaultValue) const;
  void SetInt(const std::string& key, int value) { SetString(key, std::to_string(value)); }
  bool GetBool(const std::string& key, bool defaultValue) const;
  void SetBool(const std::string& key, bool value, bool save);  // also without a signed-in player
  /// What is missing is kept with its default from then on. Throws when it can't be read.
  template <class T>
  T GetSerialize(const std::string& key, const T& defaultValue = {}) {
    const std::string kept = GetString(key);
    if (!kept.empty() && kept != "null") return FromJson<T>(kept);
    SetSerialize(key, defaultValue, false);
    return defaultValue;
  }
  template <class T>
  void SetSerialize(const std::string& key, const T& value, bool save) {
    SetJson(key, ToJson(value), save);
  }

private:
  /// What this device has of a player.
  struct LocalCopy {
    std::shared_ptr<VnUserProfile> profile;
    VnExtendPlayerProfile extend;
    KeptBaselines sent;
  };

  const std::string& Owner() const { return profileOf ? *profileOf : id; }
  void BecomePlayer(std::string newId);
  LocalCopy LoadLocalCopy(const std::string& id) const;
  LocalCopy LeaveProfile();
  void TakeProfile(std::shared_ptr<VnUserProfile> next, VnExtendPlayerProfile extend, Baselines known);
  void WriteProfile(const std::string& id, const VnUserProfile& kept) const;
  void SaveNext();
  void WriteNextSave();
  void WriteFiles();
  void EndUploadRetries();
  bool AreUploadsFinished() const;
  bool NoteChange(ProfileSyncTag tag);
  Task<> Upload(ProfileSyncTag tag);
  void SetJson(const std::string& key, std::string json, bool save);
  void Changed(const std::string& key, std::string value, bool save);

  std::optional<std::string> profileOf;  // whose profile this still is, from a login until the next profile is here
  bool _isSignInedComplete = false;      // nothing is uploaded before
  bool isForgotten = false;              // the backend has lost this player's profile
  Set<ProfileSyncTag> syncTags;
  int uploadsUnderWay = 0;
  Cancellation uploadRetries;
  std::shared_ptr<Completion<>> nextSave;  // that uploads wait for
  std::vector<std::shared_ptr<Completion<>>> savesUnderWay;
  DateTime lastSaveCount;  // when a change last asked for a local save
  Debouncer localProfileDebounce{1000}, extendLocalProfileDebounce{500}, syncDebounce{2000};
};

}  // namespace Qov
