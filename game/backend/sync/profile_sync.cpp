#include "engine/base/log.h"
#include "engine/data/convert.h"
#include "game/backend/qov_app.h"

namespace Qov {

constexpr float secondsBetweenSaves = 15;  // of changes that don't ask for one

struct PartUpload {
  ProfileSyncTag tag;
  Task<> (ProfileService::*upload)();
};
constexpr PartUpload partUploads[] = {{ProfileSyncTag::Profile, &ProfileService::SyncBaseProfile},
                                      {ProfileSyncTag::Assets, &ProfileService::SyncDiffAssets},
                                      {ProfileSyncTag::Map, &ProfileService::SyncMap},
                                      {ProfileSyncTag::Heroes, &ProfileService::SyncDiffHeroes},
                                      {ProfileSyncTag::AdventureLog, &ProfileService::SyncAdventureLog},
                                      {ProfileSyncTag::Rpg, &ProfileService::SyncRpgRoute},
                                      {ProfileSyncTag::Data, &ProfileService::SyncDiffDatas},
                                      {ProfileSyncTag::Daily, &ProfileService::SyncDiffDaily},
                                      {ProfileSyncTag::Carnival, &ProfileService::SyncDiffCarnival},
                                      {ProfileSyncTag::Relic, &ProfileService::SyncDiffRelic},
                                      {ProfileSyncTag::Traning, &ProfileService::SyncDiffTrainingHeroes}};

static std::string NameOf(ProfileSyncTag tag) { return EnumToText(TypeOf<ProfileSyncTag>(), int64_t(tag)); }

// ---- what changed

bool QovApp::NoteChange(ProfileSyncTag tag) {
  if (!isLoggedIn || !profile) return false;
  Log("SyncChangedTag: " + NameOf(tag));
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

void QovApp::MarkWholeProfile() {
  for (const PartUpload& part : partUploads) MarkProfileChange(part.tag, true);
}

void QovApp::SyncChangedData(ProfileSyncTag tag) {
  if (!NoteChange(tag)) return;
  SaveLocalProfile();
  SyncChangedData();
}

bool QovApp::IsSyncDailyOnly() const {
  return std::ranges::all_of(
      syncTags, [](ProfileSyncTag tag) { return tag == ProfileSyncTag::Daily || tag == ProfileSyncTag::Carnival; });
}

// ---- uploads

void QovApp::OnCompleteLogin() {
  _isSignInedComplete = true;
  SyncChangedData();
}

void QovApp::SyncChangedData() {
  syncDebounce.Call([this] { SyncChangedTag(); });
}

void QovApp::SyncChangedTag() {
  if (!isLoggedIn || !_isSignInedComplete || syncTags.IsEmpty()) return;
  const Set<ProfileSyncTag> tags = std::exchange(syncTags, {});
  std::string names;
  for (ProfileSyncTag tag : tags) names += (names.empty() ? "" : ",") + NameOf(tag);
  Log("Sync Changed Tag: " + names);
  for (ProfileSyncTag tag : tags) Upload(tag);
}

void QovApp::SyncAllData() {
  const Set<ProfileSyncTag> tags = std::exchange(syncTags, {});
  profileService.SyncLocalProfile(*profile);
  if (tags.Contains(ProfileSyncTag::BattlePass)) Upload(ProfileSyncTag::BattlePass);
}

Task<> QovApp::FinishUploads(float longest) {
  SyncChangedTag();
  Cancellation late;
  late.CancelAfter(longest);
  co_await Until([this, late] { return uploadsUnderWay == 0 || late.IsCancelled(); });
  FinishSaves();
}

Task<> QovApp::Upload(ProfileSyncTag tag) {
  Log("Execute tag: " + NameOf(tag));
  ++uploadsUnderWay;
  for (const PartUpload& part : partUploads)
    if (part.tag == tag) co_await (profileService.*part.upload)();
  if (tag == ProfileSyncTag::BattlePass)
    co_await battlePassService.SyncBattlePass(extendPlayerProfile.battlePassParticipant);
  --uploadsUnderWay;
}

}  // namespace Qov
