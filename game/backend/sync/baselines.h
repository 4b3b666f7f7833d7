/// What the backend holds of each part of the profile, as far as this device knows. README.md beside this file has the
/// rules.
#pragma once
#include "game/data/profile/user_profile.h"

namespace Qov {

/// Parts of the profile that are uploaded by themselves.
ENUM(ProfileSyncTag, None, Profile = 1, Assets = 2, Map = 4, Heroes = 8, AdventureLog = 32, Rpg = 64, Data = 128,
     Daily = 256, BattlePass = 512, Carnival = 1024, Relic = 2048, Traning = 4096)

/// A profile of which only one part is filled in. Never changed once it is made.
using PartState = std::shared_ptr<VnUserProfile>;
PartState PartOf(const VnUserProfile& profile, ProfileSyncTag tag);
/// All but the battle pass, which is not in the profile.
const std::vector<ProfileSyncTag>& ProfileParts();

/// The states of one part of which the backend has one, unless somebody else changed it there.
struct Baseline : UpperCaseRecord {
  ProfileSyncTag tag = ProfileSyncTag::None;
  PartState lastState;                // what it confirmed last; none before a sign-in
  std::vector<PartState> unanswered;  // sent since: each may have arrived or not
  bool isAssumed = false;             // it could not be asked at the sign-in, and has confirmed nothing since

  /// The backend may lack something of this part.
  bool IsUnsent(const VnUserProfile& profile) const;
  /// Before a state leaves the device.
  void Tell(const PartState& state);
  /// It was sent before, and may have arrived.
  bool IsUnanswered(const VnUserProfile& state) const;
  void Confirm(PartState state);
  /// The backend has changed the part by itself.
  void Change(const std::function<void(VnUserProfile&)>& change);
  FIELDS(Baseline, tag, lastState, unanswered)
};

/// Those of one player.
class Baselines {
public:
  Baselines() = default;
  /// The backend has exactly this profile.
  explicit Baselines(const VnUserProfile& profile);
  /// Nobody could ask it: it has what this device kept, but for what was kept as unsent.
  Baselines(const VnUserProfile& kept, const std::vector<Baseline>& unsent);

  Baseline& operator[](ProfileSyncTag tag);
  bool AreKnown() const;
  std::vector<Baseline> Unsent(const VnUserProfile& profile) const;

private:
  Map<ProfileSyncTag, Baseline> parts;
};

/// What `local` has changed since these baselines is done to `remote` too, whether it had arrived there or not.
void ReplayUnsent(VnUserProfile& remote, const VnUserProfile& local, const std::vector<Baseline>& unsent);

}  // namespace Qov
