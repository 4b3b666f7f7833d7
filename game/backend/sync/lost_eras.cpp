#include "game/backend/sync/lost_eras.h"

#include "engine/data/json.h"
#include "game/backend/http/session_era.h"

namespace Qov {

using Eras = Map<std::string, DateTime>;

static Eras ErasIn(const VnUserProfile& profile) try {
  return FromJson<Eras>(profile.datas.Get(erasKey, "{}"));
} catch (const DataError&) {
  return {};
}

std::shared_ptr<VnUserProfile> CommonPast(std::shared_ptr<VnUserProfile> inCopy,
                                          const std::vector<BroughtProfile>& brought, const VnUserProfile& remote,
                                          const VnUserProfile& local, const Guid& session) {
  const int64_t ours = EraOf(session);
  const Eras here = ErasIn(local), there = ErasIn(remote);
  auto common = inCopy;
  if (std::ranges::count(brought, ours, &BroughtProfile::era) == 0)
    for (const BroughtProfile& one : brought) {
      const DateTime* until = here.Find(std::to_string(one.era));
      if (until && one.profile && one.profile->etag <= *until && one.profile->etag > common->etag) common = one.profile;
    }
  if (const DateTime* until = there.Find(std::to_string(ours))) common->etag = std::max(common->etag, {*until});
  return common;
}

void NoteBrought(VnUserProfile& profile, const VnUserProfile& had, const Guid& session) {
  Eras eras = ErasIn(profile);
  for (const auto& [era, until] : ErasIn(had)) eras[era] = std::max(eras.Get(era), until);
  if (had.etag) eras[std::to_string(EraOf(session))] = *had.etag;
  profile.datas[erasKey] = ToJson(eras);
}

}  // namespace Qov
