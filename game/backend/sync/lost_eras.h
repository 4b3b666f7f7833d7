/// What the backend had before it went back to a copy, and phones bring. http/session_era.h tells what an era is.
#pragma once
#include "engine/data/guid.h"
#include "game/data/profile/user_profile.h"

namespace Qov {

/// How far phones have brought what the backend had in that era.
struct BroughtProfile : UpperCaseRecord {
  int64_t era = 0;
  std::shared_ptr<VnUserProfile> profile;
  FIELDS(BroughtProfile, era, profile)
};

/// From where `remote` and what this phone has since that session went apart: the copy, unless both know more.
std::shared_ptr<VnUserProfile> CommonPast(std::shared_ptr<VnUserProfile> inCopy,
                                          const std::vector<BroughtProfile>& brought, const VnUserProfile& remote,
                                          const VnUserProfile& local, const Guid& session);
/// Of the small values in a profile: until when it has what the backend had in each era that is over. So whoever goes
/// on from it knows.
constexpr const char* erasKey = "BroughtEras";
/// In `profile` is all that the backend `had` in that session.
void NoteBrought(VnUserProfile& profile, const VnUserProfile& had, const Guid& session);

}  // namespace Qov
