#include "server/players/recall.h"

#include "game/backend/http/session_era.h"
#include "game/backend/http/upload_id.h"
#include "server/players/profile.h"
#include "server/store/copies.h"

namespace Server {

// Facts: no player or piece of gear that was lost has a higher number than that. Where the store went back to a copy,
// the last session before, and the last player of the first copy: whoever isn't there any more of those before has
// left. A new store went back to one without anybody.
constexpr const char *lostNumbers = "lost numbers", *lastSession = "last session before",
                     *lastKept = "last kept player", *era = "era";  // the last: when it began
constexpr int mostBrought = 8;                                      // times, by phones of one player
constexpr double daysInCopy = 60;  // for which it is kept what a player had there: phones are signed out by then

static std::optional<int64_t> Fact(Call& call, const char* name) {
  return call.data.Number("SELECT value FROM facts WHERE name = ?", name);
}

/// Nobody gets them as fast as one a second, year after year.
static int64_t NumberByClock(const Call& call) {
  return (std::max(call.now, DateTime(2021, 1, 1)) - DateTime(2020, 1, 1)).ticks / TimeSpan::perSecond;
}

/// Of one that begins then.
static int64_t EraAt(DateTime time) { return (time - DateTime(2020, 1, 1)).ticks / (TimeSpan::perSecond / 1000); }
static int64_t OldestEra(const Call& call) { return EraAt(call.sure - TimeSpan::FromDays(daysInCopy)); }

static void GoBackToCopy(Call& call) {
  constexpr int mostSince = 1'000'000, room = 50'000'000;  // who goes back to the same copy again begins elsewhere
  const auto highest = call.data.Number("SELECT max(seq) FROM sqlite_sequence WHERE name IN ('players', 'gears')");
  call.data.Do("INSERT OR REPLACE INTO facts(name, value) VALUES(?, ?)", lostNumbers,
               std::max(highest.value_or(0), NumberByClock(call)) + call.random.Int(mostSince, room));
  call.data.Do(
      "INSERT OR IGNORE INTO facts(name, value) SELECT ?, coalesce(max(seq), 0) FROM sqlite_sequence "
      "WHERE name = 'players'",
      lastKept);
  call.data.Do("INSERT OR REPLACE INTO facts(name, value) SELECT ?, coalesce(max(number), 0) FROM sessions",
               lastSession);
  SkipLostNumbers(call);
  // Uploads that go on as if nothing had happened would lack what came before them.
  call.data.Run("UPDATE tokens SET kind = 'over'");
  call.data.Do("INSERT OR REPLACE INTO facts(name, value) VALUES(?, ?)", era,
               std::max(Fact(call, era).value_or(0) + 1, EraAt(call.now)));
  call.data.Do("DELETE FROM facts WHERE name = ?", isCopy);
}

bool BeginRecall(Call& call) {
  const bool isNew = !call.data.Number("SELECT 1 FROM players LIMIT 1");
  if (isNew || Fact(call, isCopy)) GoBackToCopy(call);
  call.data.Do("DELETE FROM profiles_in_copy WHERE era < ?", OldestEra(call));
  return isNew;
}

bool HasLostPlayers(Call& call) { return Fact(call, lostNumbers).has_value(); }

bool HasGoneBackToCopy(Call& call) { return Fact(call, lastSession).value_or(0) > 0; }

bool MayHaveLost(Call& call, std::optional<int64_t> player) {
  if (!HasLostPlayers(call) || !player) return HasLostPlayers(call);
  return *player > Fact(call, lastKept).value_or(0) &&
         !call.data.Number(
             "SELECT 1 FROM players WHERE id = ?1 UNION ALL SELECT 1 FROM facts WHERE name = 'left ' || ?1", *player);
}

/// By this store's own number: that they had another one before is only what a phone said.
void LetGo(Call& call) {
  call.data.Do("INSERT OR IGNORE INTO facts(name, value) VALUES('left ' || ?, 1)", call.player);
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

// ---- eras

static int64_t CurrentEra(Call& call) { return Fact(call, era).value_or(0); }

Guid NewSessionId(Call& call) { return InEra(Guid::New(), CurrentEra(call)); }

/// Before anybody changes it.
static void KeepAsInCopy(Call& call) {
  const Profile profile(call.data, call.player);
  const bool isNew = call.player > Fact(call, lostNumbers) && profile.Get(&VnUserProfile::etag);
  if (isNew ||
      call.data.Number("SELECT 1 FROM profiles_in_copy WHERE player = ? AND era = ?", call.player, CurrentEra(call)))
    return;
  call.data.Do("INSERT INTO profiles_in_copy(player, era, profile) VALUES(?, ?, ?)", call.player, CurrentEra(call),
               profile.ToJson());
}

void KeepBrought(Call& call, const Guid& session, const std::string& had) {
  const int64_t over = EraOf(session);
  if (over == CurrentEra(call)) return;
  call.data.Do(
      "INSERT OR REPLACE INTO profiles_brought(player, era, until, profile) "
      "VALUES(?1, ?2, coalesce(?3 ->> 'Etag', ''), ?3)",
      call.player, over, had);
  call.data.Do(
      "DELETE FROM profiles_brought WHERE player = ?1 AND until <= (SELECT until FROM profiles_brought "
      "WHERE player = ?1 ORDER BY until DESC LIMIT 1 OFFSET ?2)",
      call.player, mostBrought);
}

static int64_t KnownEra(const Call& call) { return EraOf(UploadId::FromText(call.id).value_or(UploadId()).session); }

bool MayKnowMore(Call& call, std::optional<int64_t> origin) {
  const auto last = Fact(call, lastSession);
  return last && KnownEra(call) != CurrentEra(call) && !(origin && (*origin > *last || HasEveryUpload(call, *origin)));
}

std::string ProfileInCopy(Call& call, std::optional<int64_t> origin) {
  const bool mayKnowMore = MayKnowMore(call, origin);
  if (Fact(call, lastSession) && (mayKnowMore || CurrentEra(call) >= OldestEra(call))) KeepAsInCopy(call);
  if (!mayKnowMore) return "null";
  // Those of an era that this store never had went on from the copy before it, too.
  if (auto kept =
          call.data.Text("SELECT profile FROM profiles_in_copy WHERE player = ? AND era > ? ORDER BY era LIMIT 1",
                         call.player, KnownEra(call)))
    return *kept;
  // Or the player was lost, and has begun anew on another phone before this one came.
  if (!UploadId::FromText(call.id) || KnownEra(call) > CurrentEra(call)) return "null";
  VnUserProfile nothing = NewProfile(call.content);
  nothing.etag.reset();
  return ToJson(nothing);
}

std::string BroughtProfiles(Call& call) {
  std::string all;
  for (Rows rows = call.data.Find("SELECT era, profile FROM profiles_brought WHERE player = ?", call.player);
       rows.Next();)
    all += (all.empty() ? "" : ",") + ("{\"Era\":" + std::to_string(rows.Number(0))) + ",\"Profile\":" + rows.Text(1) +
           "}";
  return "[" + all + "]";
}

}  // namespace Server
