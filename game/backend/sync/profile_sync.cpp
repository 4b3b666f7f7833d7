/*
 * Collects changed parts of the profile as tags and turns them into uploads once the player is
 * signed in and the login is complete. Changes come in through NoteChange, which also moves the
 * profile's etag on; SyncChangedTag empties the set and starts one Upload for each tag, counted in
 * uploadsUnderWay. FinishUploads and FinishUploadsNow push out what is pending within a time limit
 * and then finish the saves.
 */
#include "engine/base/log.h"
#include "engine/data/convert.h"
#include "engine/files/device.h"
#include "engine/files/files.h"
#include "engine/net/web_request.h"
#include "game/backend/http/retry_handler.h"
#include "game/backend/qov_app.h"

namespace Qov {

constexpr float secondsBetweenSaves = 15;  // of changes that don't ask for one
constexpr int lastRounds = 2;              // the second for what was under way and had to give up

struct PartUpload {
  ProfileSyncTag tag;
  Task<> (ProfileService::*upload)();
};
// Where a part has both a whole and a difference form, the difference is used. BattlePass has no
// row, because Upload handles it separately.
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
  // Later than the last one, on whichever phone: that its clock was ahead must not make this change seem older.
  profile->etag = std::max(DateTime::UtcNow(), profile->etag.value_or(DateTime()) + TimeSpan{1});
  // A part that changes several times before the next upload is in the set once.
  syncTags.Add(tag);
  return true;
}

// Without `saved`, a change less than 15 seconds from the last counted save is only tagged: after
// a save at 12:00:00, one at 12:00:10 waits and one at 12:00:16 saves. The absolute difference
// keeps a clock that was set back an hour from holding up saves for that hour.
void QovApp::MarkProfileChange(ProfileSyncTag tag, bool saved) {
  if (!NoteChange(tag)) return;
  if (tag == ProfileSyncTag::BattlePass) SaveExtendLocalProfile();
  DateTime now = DateTime::UtcNow();
  if (!saved && std::abs((now - lastSaveCount).TotalSeconds()) <= secondsBetweenSaves) return;
  lastSaveCount = now;
  SaveLocalProfile();
}

// Goes round NoteChange, so the etag stays as it is: these are earlier changes, not new ones.
// Needs a loaded profile.
void QovApp::MarkUnsentParts() {
  for (const Baseline& part : baselines.Keep(*profile).unsent) syncTags.Add(part.tag);
}

void QovApp::SyncChangedData(ProfileSyncTag tag) {
  if (!NoteChange(tag)) return;
  SaveLocalProfile();
  SyncChangedData();
}

// Also true when nothing is pending.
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
  // What hasn't left the device can't have arrived: nobody has to wonder about it when another device has played on.
  if (Device::GetReachability() == Device::Reachability::None) return;
  // Emptied before the uploads start, so a tag that is added while they run stays for the next
  // round instead of being cleared with these.
  const Set<ProfileSyncTag> tags = std::exchange(syncTags, {});
  std::string names;
  for (ProfileSyncTag tag : tags) names += (names.empty() ? "" : ",") + NameOf(tag);
  Log("Sync Changed Tag: " + names);
  for (ProfileSyncTag tag : tags) Upload(tag);
}

// The whole profile covers the pending parts, so their tags are dropped. The battle pass is kept
// in extendPlayerProfile and has to go by itself.
void QovApp::SyncAllData() {
  const Set<ProfileSyncTag> tags = std::exchange(syncTags, {});
  profileService.SyncLocalProfile(*profile);
  if (tags.Contains(ProfileSyncTag::BattlePass)) Upload(ProfileSyncTag::BattlePass);
}

/// Uploads that wait for another try give up, and so do those under way when they fail: their parts are pending again.
void QovApp::EndUploadRetries() {
  // A fresh token takes the old one's place, so uploads that start later can still retry.
  std::exchange(uploadRetries, {}).Cancel();
  EndCancelledRetryWaits();
}

bool QovApp::AreUploadsFinished() const {
  return !isLoggedIn || !_isSignInedComplete || (uploadsUnderWay == 0 && syncTags.IsEmpty());
}

// If Heroes is under way and fails in the first round, its tag is pending again and the second
// round sends it once more. Running out of time gives false, but the saves are finished either
// way.
Task<bool> QovApp::FinishUploads(float longest) {
  const Cancellation late = Cancellation().Within(longest);
  EndUploadRetries();
  for (int round = 0; round < lastRounds && !AreUploadsFinished() && !late.IsCancelled(); ++round) {
    SyncChangedTag();
    co_await Until([this, late] { return uploadsUnderWay == 0 || late.IsCancelled(); });
  }
  FinishSaves();
  co_return AreUploadsFinished();
}

// Does the same without suspending: it blocks in WaitForRequests, and measures the time with a
// clock that changes to the system time don't affect.
void QovApp::FinishUploadsNow(float longest) {
  using Clock = std::chrono::steady_clock;
  const auto began = Clock::now();
  auto left = [&] { return longest - std::chrono::duration<float>(Clock::now() - began).count(); };
  EndUploadRetries();
  for (int round = 0; round < lastRounds && !AreUploadsFinished() && left() > 0; ++round) {
    uploadRetries.Cancel();  // no frame would end a wait
    SyncChangedTag();
    WaitForRequests(left(), [this] { return uploadsUnderWay > 0; });
  }
  // If the app goes on after all, later uploads need a token that isn't cancelled.
  uploadRetries = {};
  FinishSaves();
}

Task<> QovApp::Upload(ProfileSyncTag tag) {
  Log("Execute tag: " + NameOf(tag));
  // Counted from before the first wait until after the last, which is what the finishing methods
  // wait for.
  ++uploadsUnderWay;
  for (const PartUpload& part : partUploads)
    if (part.tag == tag) co_await (profileService.*part.upload)();
  if (tag == ProfileSyncTag::BattlePass)
    co_await battlePassService.SyncBattlePass(extendPlayerProfile.battlePassParticipant);
  --uploadsUnderWay;
}

}  // namespace Qov
