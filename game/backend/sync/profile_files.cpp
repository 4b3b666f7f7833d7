#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/backend/sync/named_gains.h"
#include "game/data/const_string.h"
#include "game/data/profile/new_player_profile.h"
#include "game/data/profile/profile_nonsense.h"
#include "game/data/profile/stamina_time.h"

namespace Qov {

namespace {

std::string ProfilePath(const std::string& id) { return Files::Persistent() + "/profile_" + id + ".json"; }
std::string ExtendPath(const std::string& id) { return Files::Persistent() + "/extend_profile_" + id + ".json"; }

/// What the profile file holds besides the profile, so that all of it is of one moment. Older files have neither.
struct BesideProfile : KeptBaselines {
  std::optional<VnExtendPlayerProfile> extend;
  bool havePrices = false;  // the baselines, of what is in each part; in earlier files only the wallet tells them
  FIELDS(BesideProfile, extend, havePrices)
};

/// Reads one document into all of these records; false when it is missing or damaged.
template <class... T>
bool ReadRecords(const std::string& path, const std::string& id, T&... records) {
  Log("Load local profile");
  Files::FinishBackground();
  if (!Files::Exists(path)) return false;
  try {
    const Value document = ParseJson(Gunzip(Files::Read(path).value()));
    (FromValue(TypeOf<T>(), &records, document), ...);
    return true;
  } catch (const std::exception&) {
    LogError("Could not load local profile " + id + ", use remote profile");
    ((records = {}), ...);
    return false;
  }
}

/// As if whatever the wallet knows had arrived with what it was for.
void TakePricesFromWallet(KeptBaselines& kept, const VnUserProfile& profile) {
  auto wallet = std::ranges::find(kept.unsent, ProfileSyncTag::Assets, &Baseline::tag);
  const std::vector<PlayerGain> gains = wallet == kept.unsent.end() ? profile.gains : wallet->lastState->gains;
  for (Baseline& part : kept.unsent)
    if (part.tag != ProfileSyncTag::Assets) part.Change([&](VnUserProfile& state) { state.gains = gains; });
}

/// With `isSpare` there is rather no file than an older one.
void WriteDocument(const std::string& path, const Value& document, const std::string& failure, bool isSpare = false) {
  Files::InBackground([=, text = WriteJson(document)] {
    if (Files::Write(path, Gzip(text))) return;
    LogWarning(failure + " to " + path);
    if (isSpare) Files::Delete(path);
  });
}

}  // namespace

QovApp::LocalCopy QovApp::LoadLocalCopy(const std::string& id) const {
  LocalCopy copy{std::make_shared<VnUserProfile>()};
  BesideProfile beside;
  if (ReadRecords(ProfilePath(id), id, *copy.profile, beside))
    ForgetNonsense(*copy.profile);
  else
    copy.profile = nullptr;
  std::erase_if(beside.unsent, [](Baseline& part) {
    const size_t lost = std::erase(part.unanswered, nullptr);
    if (lost > 0 || part.numbers.size() != part.unanswered.size() + 1) part.numbers.clear();
    return !part.lastState;
  });
  if (copy.profile) NamedGains::TakeOverOldCounts(*copy.profile);
  for (Baseline& part : beside.unsent) part.Change([](VnUserProfile& state) { NamedGains::TakeOverOldCounts(state); });
  if (copy.profile && !beside.havePrices) TakePricesFromWallet(beside, *copy.profile);
  copy.sent = beside;
  if (beside.extend)
    copy.extend = std::move(*beside.extend);
  else
    ReadRecords(ExtendPath(id), id, copy.extend);
  return copy;
}

std::shared_ptr<VnUserProfile> QovApp::LoadLocalProfile(const std::string& id) const {
  return LoadLocalCopy(id).profile;
}

VnExtendPlayerProfile QovApp::LoadExtendProfile(const std::string& id) const { return LoadLocalCopy(id).extend; }

UploadId QovApp::LastUpload() const {
  if (Owner() == id) return baselines.LastUpload();
  const KeptBaselines sent = LoadLocalCopy(id).sent;
  return {sent.session, sent.lastNumber};
}

void QovApp::WriteProfile(const std::string& id, const VnUserProfile& kept) const {
  BesideProfile beside;
  const bool isCurrent = &kept == profile.get();
  if (isCurrent) beside = {baselines.Keep(kept), extendPlayerProfile, true};
  Value document = kept.Document();
  const Value rest = ToValue(TypeOf<BesideProfile>(), &beside);
  for (const auto& [name, value] : rest.Entries()) document.Set(name, value);
  // An older file would have the next sign-in repeat what the backend has by now.
  const bool isAllSent = isCurrent && baselines.AreKnown() && beside.unsent.empty();
  WriteDocument(ProfilePath(id), document, "Could not write local profile " + id, isAllSent);
}

void QovApp::UseScratchProfile() {
  localProfileDebounce.RunNow();
  isLoggedIn = false;
  baselines = {};
  profileOf = "scratch";
  profile = std::make_shared<VnUserProfile>();
}

void QovApp::SaveLocalProfile(const std::string& id) {
  if (id != Owner() || !profile) return;
  // Whoever plays when the second is over, the file gets the profile of its own player.
  localProfileDebounce.Call([this, id, kept = profile] { WriteProfile(id, *kept); });
}

void QovApp::SaveExtendLocalProfile() {
  extendLocalProfileDebounce.Call([this, id = Owner()] {
    if (id != Owner()) return;
    SaveExtendLocalProfile(id);
    localProfileDebounce.RunNow();
  });
}

void QovApp::SaveExtendLocalProfile(const std::string& id) {
  WriteDocument(ExtendPath(id), ToValue(TypeOf<VnExtendPlayerProfile>(), &extendPlayerProfile),
                "Could not write extend local profile " + id);
  SaveLocalProfile(id);  // its copy there is the one that is read
}

Task<> QovApp::SaveBeforeUpload() {
  SaveNext();
  co_await *nextSave;
}

/// Without a quiet second, but not inside the call: the rest of a change may follow, and more parts of an upload.
void QovApp::SaveNext() {
  if (nextSave) return;
  nextSave = std::make_shared<Completion<>>();
  OnMainThread([this, asked = std::weak_ptr(nextSave)] {
    if (!asked.expired()) WriteNextSave();
  });
}

void QovApp::WriteNextSave() {
  const std::weak_ptr written = savesUnderWay.emplace_back(std::move(nextSave));
  SaveLocalProfile();
  localProfileDebounce.RunNow();
  Files::InBackground([this, written] {
    OnMainThread([this, written] {
      const auto save = written.lock();
      if (!save) return;  // the session is gone
      save->SetResult();
      std::erase(savesUnderWay, save);
    });
  });
}

void QovApp::WriteFiles() {
  if (!profile) return;
  SaveExtendLocalProfile();
  extendLocalProfileDebounce.RunNow();  // writes both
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
  localProfileDebounce.RunNow();
  id = Preferences::GetText(PlayerPrefsKey::REMOTE_USER_ID);
  profileOf.reset();
  nickName = newPlayerName;
  LocalCopy local = LoadLocalCopy(id);
  extendPlayerProfile = std::move(local.extend);
  profile = local.profile;
  const KeptBaselines& sent = local.sent;
  baselines = sent.unsent.empty() ? Baselines(UploadId{sent.session, sent.lastNumber}) : Baselines(*profile, sent);
  if (profile) return StaminaTime::Settle(*profile);
  profile = std::make_shared<VnUserProfile>(NewPlayerProfile(RemoteConfigSDK::Values().maxStamina));
  extendPlayerProfile = {};
  SaveLocalProfile();
}

}  // namespace Qov
