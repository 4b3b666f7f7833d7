/*
 * Works out the profile that two sides last had in common before each went its own way. A profile
 * carries a map from era to the time up to which it holds that era's changes, and a brought part
 * is shared when both sides' maps reach its etag. CommonPast prepares the parts, Common replays
 * the shared ones on top of the copy, and NoteBrought merges the same map into a profile for later
 * comparisons.
 */
#include "game/backend/sync/lost_eras.h"

#include "engine/data/json.h"
#include "game/backend/http/session_era.h"
#include "game/backend/sync/baselines.h"

namespace Qov {

namespace {

using Eras = Map<std::string, DateTime>;

Eras ErasIn(const VnUserProfile& profile) try {
  return FromJson<Eras>(profile.datas.Get(erasKey, "{}"));
} catch (const DataError&) {
  return {};
}

/// Of a profile that the backend had in that era.
Eras ErasIn(const VnUserProfile& had, int64_t era) {
  Eras eras = ErasIn(had);
  if (had.etag) eras[std::to_string(era)] = *had.etag;
  return eras;
}

void Note(VnUserProfile& profile, const Eras& known) {
  Eras eras = ErasIn(profile);
  // The later time wins, so noting an older state after a newer one takes nothing back.
  for (const auto& [era, until] : known) eras[era] = std::max(eras.Get(era), until);
  profile.datas[erasKey] = ToJson(eras);
}

/// All that was brought and both have, the latest first.
VnUserProfile Common(const VnUserProfile& inCopy, const std::vector<BroughtProfile>& brought, const Eras& one,
                     const Eras& other) {
  VnUserProfile common = inCopy;
  for (const BroughtProfile& part : brought) {
    auto isIn = [&](const Eras& eras) { return eras.Get(std::to_string(part.era)) >= *part.profile->etag; };
    const Eras known = ErasIn(common), its = ErasIn(*part.profile, part.era);
    if (!isIn(one) || !isIn(other) || isIn(known)) continue;
    // What the two share already is found by the same search. It ends, because `known` lacks this
    // part and the inner call therefore skips it.
    ReplaySince(Common(inCopy, brought, known, its), common, *part.profile);
    Note(common, its);
    common.etag = std::max(common.etag, part.profile->etag);
  }
  return common;
}

}  // namespace

std::shared_ptr<VnUserProfile> CommonPast(const VnUserProfile& inCopy, std::vector<BroughtProfile> brought,
                                          const VnUserProfile& remote, const VnUserProfile& had, const Guid& session) {
  // The sort and the comparisons in Common read the etag without a check.
  std::erase_if(brought, [](const BroughtProfile& one) { return !one.profile || !one.profile->etag; });
  std::ranges::sort(brought, std::greater(), [](const BroughtProfile& one) { return *one.profile->etag; });
  const Eras there = ErasIn(remote);
  auto common = std::make_shared<VnUserProfile>(Common(inCopy, brought, ErasIn(had, EraOf(session)), there));
  if (const DateTime* until = there.Find(std::to_string(EraOf(session))))
    common->etag = std::max(common->etag, {*until});
  return common;
}

void NoteBrought(VnUserProfile& profile, const VnUserProfile& had, const Guid& session) {
  Note(profile, ErasIn(had, EraOf(session)));
}

}  // namespace Qov
