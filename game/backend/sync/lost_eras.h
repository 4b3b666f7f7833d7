/// What the backend had before it went back to a copy, and phones bring. http/session_era.h tells what an era is.
#pragma once
#include "engine/data/guid.h"
#include "game/data/profile/user_profile.h"

namespace Qov {

/// What phones have brought, of what the backend had in that era.
struct BroughtProfile : UpperCaseRecord {
  int64_t era = 0;
  std::shared_ptr<VnUserProfile> profile;
  FIELDS(BroughtProfile, era, profile)
};

/// What `remote` and this phone, of which the backend `had` that in that session, have both gone on from: the copy, and
/// whatever has been brought and both know.
std::shared_ptr<VnUserProfile> CommonPast(const VnUserProfile& inCopy, std::vector<BroughtProfile> brought,
                                          const VnUserProfile& remote, const VnUserProfile& had, const Guid& session);
/// Of the small values in a profile: until when it has what the backend had in each era that is over. So whoever goes
/// on from it knows.
constexpr const char* erasKey = "BroughtEras";
/// In `profile` is all that the backend `had` in that session.
void NoteBrought(VnUserProfile& profile, const VnUserProfile& had, const Guid& session);

}  // namespace Qov
