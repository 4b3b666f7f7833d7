/// The player's profile: fetched as a whole, kept in step part by part.
#include "engine/data/numbers.h"
#include "game/backend/http/refusals.h"
#include "game/backend/http/upload_id.h"
#include "game/data/profile/sync_tag.h"
#include "server/content/content.h"
#include "server/net/handlers.h"
#include "server/players/gears.h"
#include "server/players/profile.h"
#include "server/players/recall.h"
#include "server/raids/islands.h"
#include "server/raids/league.h"
#include "server/rewards/battle_pass.h"
#include "server/rewards/claims.h"

namespace Server {

using Tag = ProfileSyncTag;

namespace {

/// The session in which the phone got its copy of the profile. None when it doesn't say, or nobody remembers.
std::optional<int64_t> OriginOf(Call& call) {
  const std::optional<UploadId> id = UploadId::FromText(call.id);
  if (!id) return std::nullopt;
  // The session has to be this player's: an id that names somebody else's counts as unknown.
  return call.data.Number("SELECT number FROM sessions WHERE id = ? AND player = ?",
                          TextForm<Guid>::ToText(id->session), call.player);
}

/// The player goes on with this phone.
void TakeOver(Call& call, int64_t origin) {
  // Works once per session. After that has_profile is set, and later calls leave the first origin
  // in place.
  call.data.Do("UPDATE sessions SET has_profile = 1, origin = ? WHERE number = ? AND NOT has_profile", origin,
               call.session);
}

/// Refuses when another phone has taken over since this one got its copy. What this one took over since then without
/// hearing of a newer copy doesn't count.
void ExpectLatestPhone(Call& call, int64_t origin) {
  // Looks for a session newer than the copy that has the profile. One between the copy and this
  // session is excused if it started from the same copy and nothing was uploaded from its own. Say
  // the copy is from 5, session 6 fetched but the answer got lost, and the phone is back as 7: 6
  // is excused. Had 6 started from another origin, or if an 8 had taken over, this would refuse.
  if (call.data.Number("SELECT 1 FROM sessions WHERE player = ?1 AND number > ?2 AND number != ?3 AND has_profile AND "
                       "(number > ?3 OR origin != ?2 OR number IN (SELECT session FROM uploads)) LIMIT 1",
                       call.player, origin, call.session))
    throw Refusal(ServiceError("Another device goes on with this account", overtaken), overtaken);
  TakeOver(call, origin);
}

/// False when a newer upload of that part has come before it.
bool IsNews(Call& call, Tag part, int64_t origin) {
  const std::optional<UploadId> id = UploadId::FromText(call.id);
  // The condition in the upsert makes the database compare: with 4 kept, a 5 changes a row and is
  // news, while 4 or 3 change none. So an upload that is repeated does nothing twice. Numbers are
  // kept by origin, not by the current session, so they go on counting when the phone signs in
  // again. An upload without a readable id is always taken.
  return !id || call.data.Do(
                    "INSERT INTO uploads(session, part, number) VALUES(?, ?, ?) "
                    "ON CONFLICT DO UPDATE SET number = excluded.number WHERE number < excluded.number",
                    origin, int64_t(part), id->number) > 0;
}

/// What an upload goes into; none when it is no news. Every accepted change brings the time at which it was made.
std::optional<Profile> Changed(Call& call, Tag part, const Value& upload) {
  // The order matters: an upload that is refused must not leave its number in `uploads`, or it
  // would pass for old when it comes again. Callers treat an empty result as done, not as an
  // error.
  const std::optional<int64_t> known = OriginOf(call);
  if (!call.id.empty() && MayKnowMore(call, known)) throw Refusal("It lacks what came before: sign in again");
  // Without a known copy the session counts as its own origin.
  const int64_t origin = known.value_or(call.session);
  ExpectLatestPhone(call, origin);
  if (!IsNews(call, part, origin)) return std::nullopt;
  Profile profile(call.data, call.player);
  profile.Take(upload, {"etag"});
  return profile;
}

/// The last upload of each part that came from the copy which the phone has. Where the phone has gone on from a newer
/// one since, and its file missed that, everything in the file has come.
Map<Tag, int64_t> TakenSince(Call& call, int64_t origin) {
  // If copy 5 sent its map part up to number 12, that part gives 12. If a session that started
  // from 5 has map uploads of its own as well, max picks INT64_MAX, so no number in the old file
  // is above it.
  Map<Tag, int64_t> taken;
  for (Rows rows = call.data.Find("SELECT part, max(iif(session = ?2, uploads.number, ?3)) FROM sessions JOIN uploads "
                                  "ON session = sessions.number WHERE player = ?1 AND ?2 IN (session, origin) "
                                  "GROUP BY part",
                                  call.player, origin, INT64_MAX);
       rows.Next();)
    taken[Tag(rows.Number(0))] = rows.Number(1);
  // Nobody goes on any more from the copy before it.
  call.data.Do("DELETE FROM uploads WHERE session = (SELECT origin FROM sessions WHERE number = ?)", origin);
  return taken;
}

// Entries replace those with the same key, and keys that aren't sent stay; an upload has no way to
// remove one.
void MergeDatas(Profile& profile, const SentEntries& sent) {
  profile.Edit(&VnUserProfile::datas, "{}", [&](Pieces& datas) {
    for (const std::string& entry : sent) datas.Set(entry);
  });
}

}  // namespace

// For calls that aren't uploads. With the session as its own origin, any later session that has
// the profile leads to a refusal; otherwise this one takes over.
void ExpectLatestPhone(Call& call) { ExpectLatestPhone(call, call.session); }

/// Nothing else grants any, so accounts from when there was one get the others here.
static void GrantThemes(Call& call) {
  Profile profile(call.data, call.player);
  std::vector<int> owned = profile.Get(&VnUserProfile::themeIds);
  const size_t before = owned.size();
  for (int theme : NewProfile(call.content).themeIds)
    if (!std::ranges::count(owned, theme)) owned.push_back(theme);
  // Most calls find nothing to add, and then the row needn't be written again.
  if (owned.size() != before) profile.Set(&VnUserProfile::themeIds, owned);
}

Json GetAll(Call& call) {
  const std::optional<int64_t> origin = OriginOf(call);
  const std::string inCopy = ProfileInCopy(call, origin);
  // From here on this session counts as having the profile, and uploads from older copies get
  // refused. An unknown origin is written as 0, so that the session isn't excused as a repeat of
  // another copy.
  TakeOver(call, origin.value_or(0));
  EnterSeason(call);                         // both may leave a notice
  if (inCopy == "null") SettlePasses(call);  // else the phone has yet to bring what it was paid for
  GrantThemes(call);
  // Begins with a comma and ends with the closing bracket, because it is put behind the profile's
  // own text. `Taken` is null when the phone's copy isn't known.
  const std::string rest =
      ",\"Taken\":" + (origin ? ToJson(TakenSince(call, *origin)) : "null") + ",\"InCopy\":" + inCopy +
      ",\"Brought\":" + (inCopy == "null" ? "[]" : BroughtProfiles(call)) + ",\"League\":" + ToJson(GetStanding(call)) +
      ",\"Shop\":" + ToJson(GetShop(call)) + ",\"LeagueSeason\":" + ToJson(GetLeague(call)) +
      ",\"BattlePass\":" + ToJson(GetBattlePass(call)) + ",\"BattlePassParticipant\":" + ToJson(GetProgress(call)) +
      ",\"NoticeBoard\":" + ToJson(GetNotices(call)) + "}";
  // Read last, so that it shows what the steps above have changed in the profile.
  return {Profile(call.data, call.player).ToJson("{\"Profile\":", rest)};
}

Json GetProfile(Call& call) {
  // Unlike GetAll this leaves the sessions alone: the phone takes over with its first accepted
  // upload.
  GrantThemes(call);
  return {Profile(call.data, call.player).ToJson()};
}

VnPublicUserProfile GetPublicProfile(Call& call) {
  // The id comes from the path as text; what isn't a number is looked up as 0. Everything below is
  // read for `who`, not for the caller.
  const PlayerProfileOverview who = OverviewOf(call, TextToNumber<int64_t>(call.part).value_or(0));
  const Profile profile(call.data, who.id);
  VnPublicUserProfile shown;
  shown.avatarId = who.avatarId, shown.themeId = who.themeId, shown.nickName = who.nickName;
  shown.titleId = shown.frameId = shown.countryId = 1;  // there are no others
  shown.mmr = float(*who.star);
  // Both rates show the same figure, taken from the raids.
  shown.mmrWinRate = shown.leagueWinRate = CountRaids(call, who.id).WinRate();
  shown.leagueRank = RankOf(call.content, *who.star);
  shown.attackerPower = AttackPower(call, who.id);
  shown.defenderPower = DefencePower(call, FormationOf(call, who.id));
  for (const PlayerHeroViewModel& hero : profile.Get(&VnUserProfile::heroes))
    shown.activeHeroIds.push_back(hero.heroId);
  const PlayerTeam team = profile.Get(&VnUserProfile::team).value_or(PlayerTeam());
  // Empty slots are dropped and the others move up: 3, none, 8 gives [3, 8], so the list doesn't
  // tell the slot.
  for (auto hero : {team.slot1HeroId, team.slot2HeroId, team.slot3HeroId, team.slot4HeroId, team.slot5HeroId})
    if (hero) shown.teamHeroIds.push_back(*hero);
  return shown;
}

/// What was claimed stays claimed: another device may have done it without this one knowing.
static std::vector<int> Joined(std::vector<int> claimed, const std::vector<int>& others) {
  // Each level is searched for in the whole list, so the sizes are bounded before the loop. [1, 2]
  // with [2, 3] gives [1, 2, 3].
  ExpectAtMost(claimed.size() + others.size(), mostCompared);
  for (int level : others)
    if (!std::ranges::count(claimed, level)) claimed.push_back(level);
  return claimed;
}

Json SetupProfile(Call& call, const Value& base) {
  // Counts under the same tag as SyncMap, so an older map upload that arrives late can't undo the
  // new base. The profile is answered even when this was no news.
  if (std::optional<Profile> profile = Changed(call, Tag::Map, base)) {
    profile->Take(base, {"nickName", "mapType", "moduleDatas", "bridgePositions", "buildings"});
    profile->Set(&VnUserProfile::initialized, true);
    // Gets nothing but the call, so the base has to be written before.
    KeepBase(call);
  }
  return {Profile(call.data, call.player).ToJson()};
}

void SyncBaseProfile(Call& call, const Value& part) {
  std::optional<Profile> profile = Changed(call, Tag::Profile, part);
  if (!profile) return;
  // Has to be read before Take, which replaces the whole purchase profile with the phone's.
  const PurchaseProfile before = profile->Get(&VnUserProfile::purchaseProfile);
  profile->Take(part, {"avatarId", "themeId", "nickName", "dayOpenApp", "purchaseProfile", "timeGetStamina"});
  PurchaseProfile purchases = profile->Get(&VnUserProfile::purchaseProfile);
  ExpectAtMost(purchases.purchasedPackIds.size() + before.purchasedPackIds.size(), mostCompared);
  purchases.Merge(before);  // this device may not know of all of them yet
  profile->Set(&VnUserProfile::purchaseProfile, purchases);
}

/// Gacha boxes are counted here: an upload may not have heard of the last ones.
static void JoinBoxes(Profile& profile, const Value& told) {
  std::vector<PlayerGachaBoxViewModel> boxes;
  Merge(boxes, told);
  // The higher count wins: 4 from the phone against 6 kept gives 6, and 8 against 6 gives 8.
  JoinEntries(boxes, profile.Get(&VnUserProfile::gachaBoxes),
              [](auto& one, const auto& counted) { one.openCount = std::max(one.openCount, counted.openCount); });
  profile.Set(&VnUserProfile::gachaBoxes, boxes);
}

/// Of a list that is long: what hasn't changed is not read.
template <class T>
static void MergeLong(Profile& profile, std::vector<T> VnUserProfile::* list, const Value& change) {
  // A full list has to replace everything anyway, so it goes the usual way; the shortcut is for
  // changes.
  if (change.IsNull() || change.IsList()) return profile.Merge(list, change);
  SyncListDto<T> changes;
  FromValue(TypeOf<SyncListDto<T>>(), &changes, change);
  std::vector<std::string> pieces;
  for (const auto* changed : {&changes.insertValues, &changes.updateValues})
    for (const T& one : *changed) pieces.push_back(ToJson(one));
  // Edit would write the long row again even when nothing in it changes.
  if (pieces.empty() && changes.deleteValues.empty()) return;
  profile.Edit(list, "[]", [&](Pieces& held) {
    // Removing comes first, so a record that is both deleted and inserted in one change is there
    // in the end. The key is taken from the JSON, the same way as for the pieces that are held.
    for (const T& gone : changes.deleteValues) held.Remove(Pieces::KeyOf(ToJson(gone)));
    for (const std::string& piece : pieces) held.Set(piece);
    ExpectAtMost(held.Size(), mostCompared);
  });
}

void SyncAssets(Call& call, const Value& part) {
  std::optional<Profile> profile = Changed(call, Tag::Assets, part);
  if (!profile) return;
  profile->Take(part, {"themeIds"});
  if (const Value& boxes = MemberOf(part, "GachaBoxes"); !boxes.IsNull()) JoinBoxes(*profile, boxes);
  // Stays as it was before the merge: AddUnheardGifts takes the backend's counts from it, and the
  // merge may overwrite them in `currencies`.
  const Currencies kept = profile->Get(&VnUserProfile::currencies);
  Currencies currencies = kept;
  Merge(currencies, MemberOf(part, "Currencies"));
  // An upload without an id is merged as it is, and its amounts aren't corrected.
  if (UploadId::FromText(call.id)) AddUnheardGifts(currencies, kept, MemberOf(part, "Currencies"));
  profile->Set(&VnUserProfile::currencies, currencies);
  profile->Merge(&VnUserProfile::chests, MemberOf(part, "Chests"));
  MergeLong(*profile, &VnUserProfile::gains, MemberOf(part, "Gains"));
  // Merged into an empty list, the change yields the gains that it brings itself and not those
  // kept from before.
  std::vector<PlayerGain> gains;
  Merge(gains, MemberOf(part, "Gains"));
  for (const PlayerGain& gain : gains) TakeForClaimed(call, gain.name);
}

void SyncMap(Call& call, const Value& part) {
  std::optional<Profile> profile = Changed(call, Tag::Map, part);
  if (!profile) return;
  profile->Take(part, {"moduleDatas", "bridgePositions", "treePositions", "mapType", "castleLevel", "buildings"});
  KeepBase(call);
}

// Has no call and so can't touch the store: what is wrong with the gear shows before TakeHeroes
// has changed anything.
SentHeroes SentHeroes::Read(const Value& part) { return {part, SentGears(MemberOf(part, "Gears"))}; }

static void TakeHeroes(Call& call, const Value& part, const SentGears& gears) {
  std::optional<Profile> profile = Changed(call, Tag::Heroes, part);
  if (!profile) return;
  profile->Take(part, {"team"});
  profile->Merge(&VnUserProfile::heroes, MemberOf(part, "Heroes"));
  // Uses come before the gear. If 7 is marked as gone and one upload both takes its use back and
  // brings 7 again, the mark is lifted first and KeepGears accepts the piece; the other way round
  // it would be dropped.
  if (const Value& uses = MemberOf(part, "GearUses"); !uses.IsNull()) {
    MergeLong(*profile, &VnUserProfile::gearUses, uses);
    LetReturn(call, uses);
  }
  if (!MemberOf(part, "Gears").IsNull()) KeepGears(call, gears);
  // Clamped before it becomes an int, which can't hold much more than 2e9: 3e9 is kept as
  // 2000000000 and -5 as 0. What isn't a number leaves the old power.
  if (const Value& power = MemberOf(part, "AttackPower"); power.IsNumber())
    call.data.Do("UPDATE players SET attack_power = ? WHERE id = ?", int(std::clamp(power.Number(), 0.0, 2e9)),
                 call.player);
}

void SyncHeroes(Call& call, const SentHeroes& sent) { TakeHeroes(call, sent.part, sent.gears); }

void SyncAdventureLog(Call& call, const Value& part) {
  std::optional<Profile> profile = Changed(call, Tag::AdventureLog, part);
  if (!profile) return;
  const std::vector<int> before = profile->Get(&VnUserProfile::claimedAdventureProgressionLevels);
  profile->Take(part, {"adventureMedal", "claimedAdventureProgressionLevels"});
  const std::vector<int> now = profile->Get(&VnUserProfile::claimedAdventureProgressionLevels);
  // Take has put the phone's list in place of the kept one, so the two are joined afterwards: [1,
  // 2, 3] kept and [1, 4] sent give [1, 2, 3, 4]. The medal is simply replaced.
  profile->Set(&VnUserProfile::claimedAdventureProgressionLevels, Joined(before, now));
}

// Makes a member of a JSON object, ready for MergeDatas. The key is written as JSON too, so quotes
// inside it are escaped.
static std::string EntryOf(const Value& key, const Value& value) {
  return WriteJson(key) + ":" + WriteJson(value.Text());
}

SentDatas SentDatas::Read(const Value& part) {
  SentDatas sent{part, {}};
  // Both lists end up in one, RpgDatas behind Datas; with a key in both, the later entry is set
  // last.
  for (const char* name : {"Datas", "RpgDatas"})
    for (const auto& [key, value] : MemberOf(part, name).Entries()) sent.entries.push_back(EntryOf(key, value));
  return sent;
}

// The entries go into the same `datas` as those of TakeDatas, but count under the tag of the run.
// So the levels and the entries of one upload are taken together or not at all.
static void TakeRun(Call& call, const Value& part, const SentEntries& entries) {
  std::optional<Profile> profile = Changed(call, Tag::Rpg, part);
  if (!profile) return;
  profile->Take(part, {"rpgLevel", "rpgRound", "currentRpgLevel", "currentRpgRound", "maxClaimRewardRpgLevel",
                       "maxClaimRewardRpgRound", "defenderRound", "defenderTowerLevel", "coinTowerLevel",
                       "soulTowerLevel", "currentTowerBossRound", "currentTowerBossLevel"});
  MergeDatas(*profile, entries);
}
void SyncRpg(Call& call, const SentDatas& sent) { TakeRun(call, sent.part, sent.entries); }

static void TakeDatas(Call& call, const Value& part, const SentEntries& entries) {
  if (std::optional<Profile> profile = Changed(call, Tag::Data, part)) MergeDatas(*profile, entries);
}
void SyncDatas(Call& call, const SentDatas& sent) { TakeDatas(call, sent.part, sent.entries); }

void SyncDaily(Call& call, const Value& part) {
  std::optional<Profile> profile = Changed(call, Tag::Daily, part);
  if (!profile) return;
  const PlayerDailyReward before = profile->Get(&VnUserProfile::dailyRewardProfile);
  // Starts from what is kept, so quests that a partial change leaves out stay. `before` remains
  // untouched for JoinClaims, which needs the state from before the merge.
  PlayerDailyReward daily = before;
  MergeRecord(daily, MemberOf(part, "DailyRewardProfile"), &PlayerDailyReward::listPlayerQuestItem);
  daily.JoinClaims(before, call.now, false);
  profile->Set(&VnUserProfile::dailyRewardProfile, daily);
}

void SyncCarnival(Call& call, const Value& part) {
  std::optional<Profile> profile = Changed(call, Tag::Carnival, part);
  if (!profile) return;
  const PlayerCarnivalQuest before = profile->Get(&VnUserProfile::carnivalQuest);
  PlayerCarnivalQuest carnival = before;
  // These three lists are merged entry by entry; other members that the change mentions are taken
  // as they come.
  MergeRecord(carnival, MemberOf(part, "CarnivalQuest"), &PlayerCarnivalQuest::listPlayerQuestItem,
              &PlayerCarnivalQuest::listPlayerQuestProgress, &PlayerCarnivalQuest::listPackBuyed);
  carnival.JoinClaims(before);
  profile->Set(&VnUserProfile::carnivalQuest, carnival);
}

void SyncRelics(Call& call, const Value& part) {
  std::optional<Profile> profile = Changed(call, Tag::Relic, part);
  if (!profile) return;
  profile->Take(part, {"relicRoll"});
  profile->Merge(&VnUserProfile::relics, MemberOf(part, "Relics"));
}

void SyncTraining(Call& call, const Value& part) {
  // The request says TrainingHeroes while the member is called traningHeroes. Both spellings are
  // in use, so neither can be changed alone.
  if (std::optional<Profile> profile = Changed(call, Tag::Traning, part))
    profile->Merge(&VnUserProfile::traningHeroes, MemberOf(part, "TrainingHeroes"));
}

SentProfile SentProfile::Read(const Value& document) {
  SentProfile sent{document, SentGears(MemberOf(document, "Gears")), {}, {}, {}, {}};
  // The whole document has one list of datas, while its parts are uploaded under two tags: the
  // entry of the run goes with TakeRun, the others with TakeDatas.
  for (const auto& [key, value] : MemberOf(document, "Datas").Entries())
    (key == keyOfRun ? sent.run : sent.others).push_back(EntryOf(key, value));
  // A whole profile carries the member under its own name; SyncTraining looks for the other one.
  sent.parts.Set("TrainingHeroes", MemberOf(document, "TraningHeroes"));
  if (const Value& had = MemberOf(document, "Had"); !had.IsNull()) {
    VnUserProfile profile;
    FromValue(TypeOf<VnUserProfile>(), &profile, had);
    // Called for its checks alone, which throw; the members it returns aren't needed. Writing the
    // profile out again afterwards means that what is kept has the form of our own type, not the
    // phone's text.
    MembersOf(profile);  // within their bounds
    sent.had = ToJson(profile);
    TextForm<Guid>::FromText(sent.hadIn, MemberOf(document, "HadIn").Text());
  }
  return sent;
}

/// The whole profile is all its parts, and that there is a base.
void SyncProfile(Call& call, const SentProfile& sent) {
  // Can turn this on but not off: a document without it, or with false, changes nothing.
  if (MemberOf(sent.parts, "Initialized").Bool())
    Profile(call.data, call.player).Set(&VnUserProfile::initialized, true);
  // Each part checks and records the upload's number under its own tag, so some can be skipped as
  // old while others are still taken.
  for (auto* sync : {&SyncBaseProfile, &SyncAssets, &SyncMap, &SyncAdventureLog, &SyncDaily, &SyncCarnival, &SyncRelics,
                     &SyncTraining})
    sync(call, sent.parts);
  // These three take what SentProfile::Read has prepared, so they don't fit the list above.
  TakeHeroes(call, sent.parts, sent.gears);
  TakeRun(call, sent.parts, sent.run);
  TakeDatas(call, sent.parts, sent.others);
  if (sent.had.empty()) return;
  KeepBrought(call, sent.hadIn, sent.had);
  // The phone's file has more: unless it hears of this, it comes with that once more.
  call.data.Do("UPDATE sessions SET origin = 0 WHERE number = ?", call.session);
}

void UpdateTeam(Call& call, const PlayerTeam& team) {
  // Goes past the upload numbers, so the next heroes upload that mentions a team replaces this
  // one.
  Profile(call.data, call.player).Set(&VnUserProfile::team, std::optional(team));
}

}  // namespace Server
