/*
 * Relies on the stored UTC moment only while the text kept beside it equals `timeGetStamina`. Once
 * they differ, something else has written the time, and the moment is worked out from the text and
 * the profile's `etag`. `Write` sets both forms, and `Settle` stores a worked-out moment so that
 * later changes of `etag` no longer shift it.
 */
#include "game/data/profile/stamina_time.h"

#include "engine/data/json.h"
#include "game/core/texts/string_format.h"
#include "game/data/profile/user_profile.h"

namespace Varnholt::StaminaTime {

using StringFormat::DateTimeFormat;

namespace {

constexpr const char* key = "energySince";
constexpr int zoneStep = 15, furthestWest = 12 * 60, furthestEast = 14 * 60;  // minutes

/// The same moment as in `timeGetStamina`, as long as that still has this text.
struct KeptTime {
  std::string text;
  DateTime utc;
  FIELDS(KeptTime, text, utc)
};

std::optional<KeptTime> Kept(const VnUserProfile& profile) try {
  const auto kept = FromJson<KeptTime>(profile.datas.Get(key, "{}"));
  return kept.text == profile.timeGetStamina ? std::optional(kept) : std::nullopt;
} catch (const DataError&) {
  return {};
}

/// It was written just before the profile was changed last: so its zone can be told from that.
DateTime FromOldText(const VnUserProfile& profile) {
  const DateTime local =
      StringFormat::StringToDateTime(profile.timeGetStamina.value_or(""), DateTimeFormat::DateAndTime);
  if (!profile.etag) return local.As(DateTime::Kind::Local).ToUtc();
  const DateTime latest = local.As(DateTime::Kind::Utc) + TimeSpan::FromMinutes(furthestWest);
  // Rounding up gives the latest moment not after `etag` that a zone in steps of 15 minutes
  // allows. Text 20:00 and `etag` 13:01 UTC: `latest` is 08:00 the next day, 1139 minutes ahead,
  // rounded to 1140, which gives 13:00 UTC, a zone of +7 hours.
  const double ahead = std::ceil((latest - *profile.etag).TotalMinutes() / zoneStep) * zoneStep;
  return latest - TimeSpan::FromMinutes(std::clamp(ahead, 0.0, double(furthestWest + furthestEast)));
}

}  // namespace

DateTime Read(const VnUserProfile& profile) {
  const std::optional<KeptTime> kept = Kept(profile);
  return kept ? kept->utc : FromOldText(profile);
}

void Write(VnUserProfile& profile, const DateTime& utc) {
  profile.timeGetStamina = StringFormat::DateTimeToString(utc.ToLocal(), DateTimeFormat::DateAndTime);
  profile.datas[key] = ToJson(KeptTime{*profile.timeGetStamina, utc});
}

void Settle(VnUserProfile& profile) {
  if (!profile.timeGetStamina.value_or("").empty() && !Kept(profile))
    profile.datas[key] = ToJson(KeptTime{*profile.timeGetStamina, FromOldText(profile)});
}

}  // namespace Varnholt::StaminaTime
