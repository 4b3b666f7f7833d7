#pragma once
#include "game/core/singleton.h"
#include "game/data/saves/global_data.h"

namespace Varnholt {

/// Holds this device's settings, and the ids that its player is known by.
class CoreData : public Singleton<CoreData> {
public:
  static constexpr const char* lastSignedInKey = "EDITOR_CloudPlayerId";  // fills the login panel of developers

  GlobalData globalData;

  void OnWake() override;
  void LoadGlobalData() { GlobalData::Load(globalData); }
  void SaveAllData() const { globalData.Save(); }
  void DeleteAllData() const { GlobalData::DeleteSaveDataFile(); }
  /// Begins anew after the data folder was emptied.
  void ResetData();

  void CreateUserId();
  /// It alone opens the account: no log line and no file name may hold it. Lies in the preferences and, in case those
  /// are lost, in a file of its own.
  std::string GetLocalUserId() const;
  void SetLocalUserId(const std::string& id);
  /// Names whoever plays here without being signed in. No secret.
  std::string GetRemoteUserId() const;
  void SetRemoteUserId(const std::string& id);

  /// The player's id when somebody last signed in here by this account of a provider, or of the device; 0 for nobody.
  int64_t PlayerBehind(LoginMethod loginMethod, const std::string& account) const;
  void KeepPlayerBehind(LoginMethod loginMethod, const std::string& account, const std::string& remoteUserId) const;
  /// The backend has lost a player, and knows them by a new id: what this phone has of them is theirs.
  void MoveProfile(int64_t from, int64_t to) const;
  /// After every sign-in.
  void MigrateRemoteData(LoginMethod loginMethod, const std::string& remoteUserId, const std::string& localUserId,
                         int ftueStep);
  /// After an account link that replaced what was kept here.
  void OnMigrateUserSuccess();

private:
  FIELDS(CoreData)
};

}  // namespace Varnholt
