/// What the backend holds of each part of the profile, as far as this device knows. README.md beside this file has the
/// rules.
#pragma once
#include "game/backend/http/upload_id.h"
#include "game/data/profile/sync_tag.h"
#include "game/data/profile/user_profile.h"

namespace Qov {

/// A profile of which only one part is filled in. Never changed once it is made.
using PartState = std::shared_ptr<VnUserProfile>;
PartState PartOf(const VnUserProfile& profile, ProfileSyncTag tag);
/// All but the battle pass, which is not in the profile.
const std::vector<ProfileSyncTag>& ProfileParts();

/// The number of the last upload of each part that the backend has taken from this device.
using TakenUploads = Map<ProfileSyncTag, int64_t>;

/// The states of one part of which the backend has one, unless somebody else changed it there.
struct Baseline : UpperCaseRecord {
  ProfileSyncTag tag = ProfileSyncTag::None;
  PartState lastState;                // what it confirmed last; none before a sign-in
  std::vector<PartState> unanswered;  // sent since: each may have arrived or not
  std::vector<int64_t> numbers;       // of their uploads, after that of `lastState`; none in files from before

  /// The backend may lack something of this part.
  bool IsUnsent(const VnUserProfile& profile) const;
  void Tell(const PartState& state, int64_t number);
  void Confirm(int64_t number);
  /// The backend keeps no such state.
  void Refuse(int64_t number);
  /// The backend has changed the part by itself, whichever state it had.
  void Change(const std::function<void(VnUserProfile&)>& change);
  /// Those of which the backend had one: a single one, if it says what it has `taken`. None when that came after all of
  /// these, so that they are in it.
  std::vector<PartState> Held(const std::optional<TakenUploads>& taken) const;
  FIELDS(Baseline, tag, lastState, unanswered, numbers)
};

/// What a file keeps of them. Files from before uploads were numbered have no session.
struct KeptBaselines : UpperCaseRecord {
  std::vector<Baseline> unsent;
  Guid session;
  int64_t lastNumber = 0;
  std::optional<DateTime> confirmed;  // when the last change was made that the backend had; none in files from before
  FIELDS(KeptBaselines, unsent, session, lastNumber, confirmed)
};

/// The profile as the backend had it.
VnUserProfile WithoutUnsent(VnUserProfile profile, const KeptBaselines& kept);

/// Those of one player.
class Baselines {
public:
  Baselines() = default;
  /// Nothing is known but that this was the last upload.
  explicit Baselines(const UploadId& last) : lastUpload(last) {}
  /// The backend has exactly this profile, since that upload.
  explicit Baselines(const VnUserProfile& profile, const UploadId& last = {});
  /// The backend couldn't be asked: it has what this device kept, but for what was kept as unsent.
  Baselines(const VnUserProfile& profile, const KeptBaselines& kept);

  Baseline& operator[](ProfileSyncTag tag);
  bool AreKnown() const;
  KeptBaselines Keep(const VnUserProfile& profile) const;

  const UploadId& LastUpload() const { return lastUpload; }
  /// Before a state leaves the device. What is sent again keeps its number.
  UploadId Tell(ProfileSyncTag tag, const VnUserProfile& state);
  UploadId TellAll(const VnUserProfile& state);
  /// The backend's last change is now one that was made then.
  void Confirm(const std::optional<DateTime>& change) { confirmed = change; }

private:
  Map<ProfileSyncTag, Baseline> parts;
  UploadId lastUpload;
  std::optional<DateTime> confirmed;
};

/// What `local` has changed since these baselines is done to `remote` too, unless it had arrived there. Gives what
/// counts of `local`; of its gear, which may have fallen since, only what it has changed.
VnUserProfile ReplayUnsent(VnUserProfile& remote, const VnUserProfile& local, const std::vector<Baseline>& unsent,
                           const std::optional<TakenUploads>& taken = {});
/// The same where the backend went back to this copy, and lacks all that `local` has changed since.
VnUserProfile ReplaySince(const VnUserProfile& copy, VnUserProfile& remote, const VnUserProfile& local);

}  // namespace Qov
