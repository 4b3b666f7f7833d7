#include "server/players/recall.h"

#include "game/backend/http/upload_id.h"
#include "server/players/profile.h"
#include "server/store/copies.h"

namespace Server {

// Facts: no player or piece of gear that was lost has a higher number than that. Where the store went back to a copy,
// the last session before, and the last player of the first copy: whoever isn't there any more of those before has
// left.
constexpr const char *lostNumbers = "lost numbers", *lastSession = "last session before",
                     *lastKept = "last kept player";

static std::optional<int64_t> Fact(Call& call, const char* name) {
  return call.data.Number("SELECT value FROM facts WHERE name = ?", name);
}

/// Nobody gets them as fast as one a second, year after year.
static int64_t NumberByClock(const Call& call) {
  return (std::max(call.now, DateTime(2021, 1, 1)) - DateTime(2020, 1, 1)).ticks / TimeSpan::perSecond;
}

static void GoBackToCopy(Call& call) {
  constexpr int mostSince = 1'000'000, room = 50'000'000;  // who goes back to the same copy again begins elsewhere
  const auto highest = call.data.Number("SELECT max(seq) FROM sqlite_sequence WHERE name IN ('players', 'gears')");
  call.data.Do("INSERT OR REPLACE INTO facts(name, value) VALUES(?, ?)", lostNumbers,
               std::max(highest.value_or(0), NumberByClock(call)) + call.random.Int(mostSince, room));
  call.data.Do("INSERT OR IGNORE INTO facts(name, value) SELECT ?, seq FROM sqlite_sequence WHERE name = 'players'",
               lastKept);
  call.data.Do("INSERT OR REPLACE INTO facts(name, value) SELECT ?, coalesce(max(number), 0) FROM sessions",
               lastSession);
  SkipLostNumbers(call);
  // Uploads that go on as if nothing had happened would lack what came before them.
  call.data.Run("UPDATE tokens SET kind = 'over'; DELETE FROM profiles_in_copy");
  call.data.Do("DELETE FROM facts WHERE name = ?", isCopy);
}

void BeginRecall(Call& call, bool mayBeNew) {
  if (Fact(call, isCopy)) GoBackToCopy(call);
  if (mayBeNew) call.data.Do("INSERT OR IGNORE INTO facts(name, value) VALUES(?, ?)", lostNumbers, NumberByClock(call));
}

bool HasLostPlayers(Call& call) { return Fact(call, lostNumbers).has_value(); }

bool HasGoneBackToCopy(Call& call) { return Fact(call, lastSession).has_value(); }

bool MayHaveLost(Call& call, std::optional<int64_t> player) {
  return HasLostPlayers(call) && (!player || *player > Fact(call, lastKept).value_or(0));
}

void SkipLostNumbers(Call& call) {
  const int64_t lost = Fact(call, lostNumbers).value();
  for (const char* table : {"players", "gears", "notices"}) {
    call.data.Do(
        "INSERT INTO sqlite_sequence(name, seq) SELECT ?1, 0 WHERE NOT EXISTS "
        "(SELECT 1 FROM sqlite_sequence WHERE name = ?1)",
        table);
    call.data.Do("UPDATE sqlite_sequence SET seq = max(seq, ?) WHERE name = ?", lost, table);
  }
}

/// Of this phone, which tells the number of its last one.
static bool HasEveryUpload(Call& call, int64_t origin) {
  const std::optional<UploadId> last = UploadId::FromText(call.id);
  const auto taken = call.data.Number("SELECT max(number) FROM uploads WHERE session = ?", origin);
  return last && last->number <= taken.value_or(0);
}

static std::optional<std::string> FindInCopy(Call& call) {
  return call.data.Text("SELECT profile FROM profiles_in_copy WHERE player = ?", call.player);
}

bool IsAsInCopy(Call& call) {
  const auto inCopy = FindInCopy(call);
  return inCopy && FromJson<VnUserProfile>(*inCopy).etag == Profile(call.data, call.player).Get(&VnUserProfile::etag);
}

void PutInCopy(Call& call) {
  call.data.Do("INSERT OR REPLACE INTO profiles_in_copy(player, profile) VALUES(?, ?)", call.player,
               Profile(call.data, call.player).ToJson());
}

std::string ProfileInCopy(Call& call, std::optional<int64_t> origin) {
  const auto last = Fact(call, lastSession);
  if (!last || call.player > Fact(call, lostNumbers)) return "null";
  if (!FindInCopy(call)) PutInCopy(call);  // the first to come since
  return origin && (*origin > *last || HasEveryUpload(call, *origin)) ? "null" : *FindInCopy(call);
}

}  // namespace Server
