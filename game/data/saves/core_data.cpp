#include "game/data/saves/core_data.h"

#include "engine/base/log.h"
#include "engine/files/device.h"
#include "engine/files/preferences.h"
#include "engine/format/date_time.h"
#include "game/backend/qov_app.h"
#include "game/data/const_string.h"
#include "game/home/tut_in_home_manager.h"

namespace Varnholt {

void CoreData::OnWake() {
  Singleton::OnWake();
  if (!IsSingleton()) return;
  ResetData();
  Qov::QovApp& app = Qov::QovApp::Instance();
  if (!app.profile) app.CreateDefaultProfile();  // until somebody signs in
}

void CoreData::ResetData() {
  LoadGlobalData();
  if (!Preferences::Has(PlayerPrefsKey::LOCAL_USER_ID)) CreateUserId();
}

// The local id alone signs its account in, so no id is ever logged.
void CoreData::CreateUserId() {
  std::string id = Device::Id() + DateTime::Now().ToText("yyyyMMddhhmmss");
  Log("CreateUserId");
  SetLocalUserId(id);
  SetRemoteUserId(id);
  Preferences::Flush();
}

std::string CoreData::GetLocalUserId() const { return Preferences::GetText(PlayerPrefsKey::LOCAL_USER_ID); }
void CoreData::SetLocalUserId(const std::string& id) { Preferences::SetText(PlayerPrefsKey::LOCAL_USER_ID, id); }
std::string CoreData::GetRemoteUserId() const { return Preferences::GetText(PlayerPrefsKey::REMOTE_USER_ID); }
void CoreData::SetRemoteUserId(const std::string& id) { Preferences::SetText(PlayerPrefsKey::REMOTE_USER_ID, id); }

void CoreData::MigrateRemoteData(LoginMethod loginMethod, const std::string& remoteUserId,
                                 const std::string& localUserId, int ftueStep) {
  const bool isKnown = remoteUserId == GetRemoteUserId() || remoteUserId == globalData.userId;
  if (!isKnown || globalData.ftueStep < ftueStep)
    TutInHomeManager::SetFtueStepBattle(ftueStep, ftueStep == GlobalData::finishedTutorial);
  if (loginMethod != LoginMethod::Guest) globalData.CompleteSetName();
  globalData.userId = remoteUserId;
  globalData.loginMethod = loginMethod;
  Log("MigrateRemoteData");
  SetLocalUserId(localUserId);
  Preferences::SetText(lastSignedInKey, localUserId);
  Preferences::Flush();  // with the id of before, a crash would lead to another account
  globalData.Save();
}

void CoreData::OnMigrateUserSuccess() {
  globalData.isAccountLinked = true;
  globalData.Save();
}

}  // namespace Varnholt
