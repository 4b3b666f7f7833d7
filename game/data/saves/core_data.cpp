/*
 * Keeps track of who plays on this device. On waking it loads the settings and finds or creates a
 * secret local id, from which a public name for files is hashed. After a sign-in,
 * MigrateRemoteData compares the new player with the ids still stored, then overwrites them and
 * notes the account in a map within the preferences. PlayerBehind reads that map back, so the
 * comparison has to come before the ids change.
 */
#include "game/data/saves/core_data.h"

#include <filesystem>

#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/services/payment.h"
#include "game/backend/qov_app.h"
#include "game/data/const_string.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/startup/authentication_manager.h"

namespace Varnholt {

namespace {

// 24 random bytes give a secret id of 48 hex digits; a public name is the start plus 16 digits of
// a hash, 23 characters in all.
constexpr size_t secretBytes = 24, publicDigits = 16;
constexpr std::string_view publicStart = "device-";
const std::string guestId = std::to_string(AuthenticationManager::DEFAULT_USER_ID);

std::string LocalIdPath() { return Files::Persistent() + "/local_id"; }

/// Stands for an id where others may read it, and opens nothing.
std::string PublicNameOf(const std::string& id) {
  return std::string(publicStart) + ToHex(Sha256(id)).substr(0, publicDigits);
}

/// By the accounts with which they sign in.
using KnownPlayers = Map<std::string, std::string>;
constexpr const char* knownPlayersKey = "KnownPlayers";

// With an empty account this gives just the method and a space, which PlayerBehind uses as a
// prefix to find all entries of one method.
std::string NameOf(LoginMethod loginMethod, const std::string& account) {
  return EnumToText(TypeOf<LoginMethod>(), int64_t(loginMethod)) + " " + (account.empty() ? "" : PublicNameOf(account));
}

KnownPlayers ReadKnownPlayers() try {
  return FromJson<KnownPlayers>(Preferences::GetText(knownPlayersKey, "{}"));
} catch (const DataError&) {
  // A text that can't be read counts as an empty map, and the next KeepPlayerBehind writes over
  // it.
  return {};
}

void CloseDataFolderToOthers() {
  std::error_code error;
  // The folder has to exist before its rights can be set. A failure is only logged, and the start
  // goes on.
  Files::MakeFolder(Files::Persistent());
  std::filesystem::permissions(Files::Persistent(), std::filesystem::perms::owner_all, error);
  if (error) LogWarning("others may read " + Files::Persistent() + ": " + error.message());
}

// Errors are ignored, since either file may not exist; a file already under the new name is
// replaced.
void RenameProfileFiles(const std::string& from, const std::string& to) {
  std::error_code missing;
  for (const std::string& start : {Files::Persistent() + "/profile_", Files::Persistent() + "/extend_profile_"})
    std::filesystem::rename(start + from + ".json", start + to + ".json", missing);
}

}  // namespace

void CoreData::OnWake() {
  Singleton::OnWake();
  // A second instance stops here, so it neither reloads the settings nor touches the ids.
  if (!IsSingleton()) return;
  ResetData();
  Qov::QovApp& app = Qov::QovApp::Instance();
  if (!app.profile) app.CreateDefaultProfile();  // until somebody signs in
}

void CoreData::ResetData() {
  CloseDataFolderToOthers();
  LoadGlobalData();
  std::string id = GetLocalUserId();
  // The preferences come first, then the file; only when both are empty is a new id made, as that
  // would begin another account.
  if (id.empty()) id = Files::Read(LocalIdPath()).value_or("");
  if (id.empty()) return CreateUserId();
  // Writes the id back to both places, so whichever had lost it is filled again.
  SetLocalUserId(id);
  // A name that already has the public start is left alone, so the renaming happens once.
  if (const std::string remote = GetRemoteUserId(); !remote.starts_with(publicStart)) {
    SetRemoteUserId(PublicNameOf(remote.empty() ? id : remote));
    RenameProfileFiles(remote, GetRemoteUserId());  // earlier versions named them by the local id itself
  }
  Preferences::Flush();
}

void CoreData::CreateUserId() {
  const std::string id = ToHex(RandomBytes(secretBytes));
  Log("CreateUserId");
  SetLocalUserId(id);
  SetRemoteUserId(PublicNameOf(id));
  Preferences::Flush();
}

std::string CoreData::GetLocalUserId() const { return Preferences::GetText(PlayerPrefsKey::LOCAL_USER_ID); }

void CoreData::SetLocalUserId(const std::string& id) {
  Preferences::SetText(PlayerPrefsKey::LOCAL_USER_ID, id);
  // A missing file compares unequal to the id as well, so it is written then too.
  if (Files::Read(LocalIdPath()) != id) Files::WritePrivate(LocalIdPath(), id);
}

std::string CoreData::GetRemoteUserId() const { return Preferences::GetText(PlayerPrefsKey::REMOTE_USER_ID); }
void CoreData::SetRemoteUserId(const std::string& id) { Preferences::SetText(PlayerPrefsKey::REMOTE_USER_ID, id); }

int64_t CoreData::PlayerBehind(LoginMethod loginMethod, const std::string& account) const {
  const KnownPlayers known = ReadKnownPlayers();
  const std::string name = NameOf(loginMethod, account);
  std::string player = known.Get(name);
  // Earlier versions only kept who was here last.
  const bool isAnothers = std::ranges::any_of(known, [&](const auto& one) {
    return one.second == globalData.userId && one.first.starts_with(NameOf(loginMethod, ""));
  });
  // The last player stands in only if the method matches and no account of that method is noted
  // for them. If local account A is noted for 42, asking for an unknown local account B gives 0,
  // not 42.
  if (player.empty() && loginMethod == globalData.loginMethod && !isAnothers) player = globalData.userId;
  return player == guestId ? 0 : ParseInteger(player).value_or(0);
}

void CoreData::KeepPlayerBehind(LoginMethod loginMethod, const std::string& account,
                                const std::string& remoteUserId) const {
  KnownPlayers known = ReadKnownPlayers();
  known[NameOf(loginMethod, account)] = remoteUserId;
  Preferences::SetText(knownPlayersKey, ToJson(known));
}

void CoreData::MoveProfile(int64_t from, int64_t to) const {
  // Background file work has to end before the renaming, or a late write could still use the old
  // name.
  Files::FinishBackground();
  if (!from) return;
  RenameProfileFiles(std::to_string(from), std::to_string(to));
  Payment::Get().Rename(std::to_string(from), std::to_string(to));
}

void CoreData::MigrateRemoteData(LoginMethod loginMethod, const std::string& remoteUserId,
                                 const std::string& localUserId, int ftueStep) {
  // This and wasGuest must be worked out before userId is replaced below.
  const bool isKnown = remoteUserId == GetRemoteUserId() || remoteUserId == globalData.userId;
  // For a known player the step only rises: with 5 here and 3 from the backend, 5 stays. For a new
  // player the backend's step is taken even if lower.
  if (!isKnown || globalData.ftueStep < ftueStep)
    TutInHomeManager::SetFtueStepBattle(ftueStep, ftueStep == GlobalData::finishedTutorial);
  if (!isKnown) PlayerPrefsData::SetShopCacheDate("");  // the packs of a day are worth what the player has reached
  const bool wasGuest = globalData.userId.empty() || globalData.userId == guestId;
  PlayerPrefsData::TakeFtueSteps(isKnown || wasGuest);
  if (loginMethod != LoginMethod::Guest) globalData.CompleteSetName();
  globalData.userId = remoteUserId;
  globalData.loginMethod = loginMethod;
  Log("MigrateRemoteData");
  SetLocalUserId(localUserId);
  // Notes the player under the device's id too, so a later local sign-in finds the same player.
  if (loginMethod != LoginMethod::Guest) KeepPlayerBehind(LoginMethod::Local, localUserId, remoteUserId);
  Preferences::SetText(lastSignedInKey, localUserId);
  Preferences::Flush();  // with the id of before, a crash would lead to another account
  globalData.Save();
}

void CoreData::OnMigrateUserSuccess() {
  globalData.isAccountLinked = true;
  globalData.Save();
}

}  // namespace Varnholt
