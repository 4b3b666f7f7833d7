/*
 * Writes the moment stamina was spent in one time zone and reads it in another, expecting the same
 * instant. The second half strips a copy down to its etag, lets `Settle` work out the time from
 * that, and reads again.
 */
#include "game/data/profile/stamina_time.h"

#include "game/data/profile/user_profile.h"
#include "tests/drivers/clocks.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE(
    "energy grows since the same moment wherever the phone goes, and what older phones wrote counts for no more") {
  const DateTime spent(2027, 3, 5, 20, 10, 30, DateTime::Kind::Utc);
  for (const char* writer : {"Europe/Berlin", "Asia/Kolkata", "-11", "+14"})
    for (const char* reader : {"Europe/Berlin", "-8", "+13"})
      for (int minutesLater : {0, 11, 600}) {  // when something else was changed
        CAPTURE(writer);
        CAPTURE(reader);
        CAPTURE(minutesLater);
        VnUserProfile profile;
        SetTimeZone(writer);
        StaminaTime::Write(profile, spent);
        VnUserProfile older = profile;
        older.datas.Clear();
        older.etag = spent + TimeSpan::FromMinutes(minutesLater);

        SetTimeZone(reader);
        CHECK(StaminaTime::Read(profile) == spent);
        StaminaTime::Settle(older);
        // The etag moves on by a day after `Settle`, so a result that still leaned on it would
        // miss the equality below.
        older.etag = spent + TimeSpan::FromDays(1);
        CHECK(StaminaTime::Read(older) >= spent);
        if (minutesLater < 15) CHECK(StaminaTime::Read(older) == spent);
      }
  SetTimeZone("");
}
