/// The player's profile: fetched as a whole, kept in step part by part.
#include "engine/data/numbers.h"
#include "game/backend/http/refusals.h"
#include "server/content.h"
#include "server/gears.h"
#include "server/handlers.h"
#include "server/islands.h"
#include "server/league.h"
#include "server/profile.h"

namespace Server {

/// The player goes on with this phone.
static void TakeOver(Call& call) {
  // The last condition leaves the row alone once it is marked, so a phone that sends one change
  // after another writes this only the first time.
  call.data.Do("UPDATE sessions SET has_profile = 1 WHERE number = ? AND NOT has_profile", call.session);
}

// Session numbers tell which phone came later. With sessions 4 and 7 of one player, 4 may go on
// changing things until 7 has the profile; from then on each change from 4 is refused here. That 7
// has merely signed in isn't enough.
void ExpectLatestPhone(Call& call) {
  if (call.data.Number("SELECT 1 FROM sessions WHERE player = ? AND number > ? AND has_profile LIMIT 1", call.player,
                       call.session))
    throw Refusal(ServiceError("Another device goes on with this account", overtaken), overtaken);
  TakeOver(call);
}

namespace {

/// Every accepted change brings the time at which it was made.
Profile Changed(Call& call, const Value& part) {
  // Comes before anything of the part is taken, so a phone that was overtaken leaves no trace in
  // the profile, not even its etag.
  ExpectLatestPhone(call);
  Profile profile(call.data, call.player);
  profile.Take(part, {"etag"});
  return profile;
}

// The entries are finished pieces of JSON, key and value, so they go in one by one without the
// rest of the datas being sent again.
void MergeDatas(Profile& profile, const SentDatas& sent) {
  profile.Edit(&VnUserProfile::datas, "{}", [&](Pieces& datas) {
    for (const std::string& entry : sent.entries) datas.Set(entry);
  });
}

}  // namespace

/// Nothing else grants any, so accounts from when there was one get the others here.
static void GrantThemes(Call& call) {
  Profile profile(call.data, call.player);
  std::vector<int> owned = profile.Get(&VnUserProfile::themeIds);
  // Themes are only ever appended below, so an equal size means that nothing was missing and no
  // write is needed. Owning 1 and 5 where a new profile has 1 and 2 gives 1, 5, 2.
  const size_t before = owned.size();
  for (int theme : NewProfile(call.content).themeIds)
    if (!std::ranges::count(owned, theme)) owned.push_back(theme);
  if (owned.size() != before) profile.Set(&VnUserProfile::themeIds, owned);
}

// Fetching everything is how a phone takes over, so it isn't refused here. An older session may
// fetch too, but its changes stay refused while a later one has the profile.
Json GetAll(Call& call) {
  TakeOver(call);
  EnterSeason(call);  // it may leave a notice
  GrantThemes(call);
  // This is the tail of the answer: it begins with a comma and closes the outer brace, because the
  // profile is written in front of it.
  const std::string rest =
      ",\"League\":" + ToJson(GetStanding(call)) + ",\"Shop\":" + ToJson(GetShop(call)) +
      ",\"LeagueSeason\":" + ToJson(GetLeague(call)) + ",\"BattlePass\":" + ToJson(GetBattlePass(call)) +
      ",\"BattlePassParticipant\":" + ToJson(GetProgress(call)) + ",\"NoticeBoard\":" + ToJson(GetNotices(call)) + "}";
  return {Profile(call.data, call.player).ToJson("{\"Profile\":", rest)};
}

// Unlike GetAll this doesn't mark the session as having the profile, so it overtakes no other
// phone.
Json GetProfile(Call& call) {
  GrantThemes(call);
  return {Profile(call.data, call.player).ToJson()};
}

// Shows the player whose number is in the path, not the one who asks. A path that isn't a number
// counts as 0.
VnPublicUserProfile GetPublicProfile(Call& call) {
  const PlayerProfileOverview who = OverviewOf(call, TextToNumber<int64_t>(call.part).value_or(0));
  const Profile profile(call.data, who.id);
  VnPublicUserProfile shown;
  shown.avatarId = who.avatarId, shown.themeId = who.themeId, shown.nickName = who.nickName;
  shown.titleId = shown.frameId = shown.countryId = 1;  // there are no others
  shown.mmr = float(*who.star);
  shown.mmrWinRate = shown.leagueWinRate = CountRaids(call, who.id).WinRate();
  shown.leagueRank = RankOf(call.content, *who.star);
  shown.attackerPower = AttackPower(call, who.id);
  shown.defenderPower = DefencePower(call, FormationOf(call, who.id));
  for (const PlayerHeroViewModel& hero : profile.Get(&VnUserProfile::heroes))
    shown.activeHeroIds.push_back(hero.heroId);
  // Without a team there are no slots to show. Empty slots are skipped, so a place in the list
  // isn't a slot number: heroes in slots 1 and 3 come out as two entries.
  const PlayerTeam team = profile.Get(&VnUserProfile::team).value_or(PlayerTeam());
  for (auto hero : {team.slot1HeroId, team.slot2HeroId, team.slot3HeroId, team.slot4HeroId, team.slot5HeroId})
    if (hero) shown.teamHeroIds.push_back(*hero);
  return shown;
}

/// What was claimed stays claimed: another device may have done it without this one knowing.
static std::vector<int> Joined(std::vector<int> claimed, const std::vector<int>& others) {
  for (int level : others)
    if (!std::ranges::count(claimed, level)) claimed.push_back(level);
  // Checked after joining, since two lists that are each short enough can be too long together.
  ExpectAtMost(claimed.size(), mostEntries);
  return claimed;
}

SentProfile SentProfile::Read(const Value& document) {
  SentProfile sent;
  FromValue(TypeOf<VnUserProfile>(), &sent.profile, document);
  // Gear has to be moved out before the members are written on the next line, or they would carry
  // all of it a second time.
  sent.gears = SentGears(std::exchange(sent.profile.gears, {}));
  sent.members = MembersOf(sent.profile);
  return sent;
}

// Purchases and claimed levels are joined with the kept ones before SetAll puts the phone's
// members over them, and written again afterwards. In another order, what only the store knew
// would be gone.
void SyncProfile(Call& call, const SentProfile& sent) {
  ExpectLatestPhone(call);
  Profile kept(call.data, call.player);
  PurchaseProfile purchases = sent.profile.purchaseProfile;
  purchases.Merge(kept.Get(&VnUserProfile::purchaseProfile));
  const std::vector<int> claimed = Joined(kept.Get(&VnUserProfile::claimedAdventureProgressionLevels),
                                          sent.profile.claimedAdventureProgressionLevels);
  // Gear is named here because it goes its own way, through KeepGears.
  kept.SetAll(sent.members, FieldOf(&VnUserProfile::gears).jsonName);
  KeepGears(call, sent.gears);
  kept.Set(&VnUserProfile::purchaseProfile, purchases);
  kept.Set(&VnUserProfile::claimedAdventureProgressionLevels, claimed);
  // KeepBase gets nothing but the call, so the new map has to be stored before it runs.
  KeepBase(call);
}

Json SetupProfile(Call& call, const Value& base) {
  Profile profile = Changed(call, base);
  profile.Take(base, {"nickName", "mapType", "moduleDatas", "bridgePositions", "buildings"});
  profile.Set(&VnUserProfile::initialized, true);
  KeepBase(call);
  return {profile.ToJson()};
}

void SyncBaseProfile(Call& call, const Value& part) {
  Profile profile = Changed(call, part);
  // Has to be read before Take, which puts the phone's purchases in place of these.
  const PurchaseProfile before = profile.Get(&VnUserProfile::purchaseProfile);
  profile.Take(part, {"avatarId", "themeId", "nickName", "dayOpenApp", "purchaseProfile", "timeGetStamina"});
  PurchaseProfile purchases = profile.Get(&VnUserProfile::purchaseProfile);
  purchases.Merge(before);  // this device may not know of all of them yet
  profile.Set(&VnUserProfile::purchaseProfile, purchases);
}

void SyncAssets(Call& call, const Value& part) {
  Profile profile = Changed(call, part);
  // The phone's list of themes replaces the kept one. Themes of a new profile that it lacks come
  // back through GrantThemes at the next fetch.
  profile.Take(part, {"themeIds", "gachaBoxes"});
  profile.Merge(&VnUserProfile::currencies, MemberOf(part, "Currencies"));
  profile.Merge(&VnUserProfile::chests, MemberOf(part, "Chests"));
}

void SyncMap(Call& call, const Value& part) {
  Changed(call, part)
      .Take(part, {"moduleDatas", "bridgePositions", "treePositions", "mapType", "castleLevel", "buildings"});
  KeepBase(call);
}

SentHeroes SentHeroes::Read(const Value& part) { return {part, SentGears(MemberOf(part, "Gears"))}; }

void SyncHeroes(Call& call, const SentHeroes& sent) {
  const Value& part = sent.part;
  Profile profile = Changed(call, part);
  profile.Take(part, {"team"});
  profile.Merge(&VnUserProfile::heroes, MemberOf(part, "Heroes"));
  // No gear in the part means that the phone says nothing about it, and what is stored stays. An
  // empty list does reach KeepGears.
  if (!MemberOf(part, "Gears").IsNull()) KeepGears(call, sent.gears);
  // The limit of 2e9 lies just below the largest int, so the conversion can't overflow: 3e9 is
  // kept as 2e9, -5 as 0. Anything but a number leaves the old power.
  if (const Value& power = MemberOf(part, "AttackPower"); power.IsNumber())
    call.data.Do("UPDATE players SET attack_power = ? WHERE id = ?", int(std::clamp(power.Number(), 0.0, 2e9)),
                 call.player);
}

void SyncAdventureLog(Call& call, const Value& part) {
  Profile profile = Changed(call, part);
  // If 5 and 10 were claimed and the phone sends 10 and 15, the result is 5, 10, 15.
  const std::vector<int> before = profile.Get(&VnUserProfile::claimedAdventureProgressionLevels);
  profile.Take(part, {"adventureMedal", "claimedAdventureProgressionLevels"});
  const std::vector<int> now = profile.Get(&VnUserProfile::claimedAdventureProgressionLevels);
  profile.Set(&VnUserProfile::claimedAdventureProgressionLevels, Joined(before, now));
}

SentDatas SentDatas::Read(const Value& part) {
  SentDatas sent{part, {}};
  for (const char* name : {"Datas", "RpgDatas"})
    for (const auto& [key, value] : MemberOf(part, name).Entries())
      sent.entries.push_back(WriteJson(key) + ":" + WriteJson(value.Text()));
  return sent;
}

void SyncRpg(Call& call, const SentDatas& sent) {
  Profile profile = Changed(call, sent.part);
  // Levels and rounds are taken as sent, lower ones too. What keeps those of an overtaken phone
  // out is the check in Changed.
  profile.Take(sent.part, {"rpgLevel", "rpgRound", "currentRpgLevel", "currentRpgRound", "maxClaimRewardRpgLevel",
                           "maxClaimRewardRpgRound", "defenderRound", "defenderTowerLevel", "coinTowerLevel",
                           "soulTowerLevel", "currentTowerBossRound", "currentTowerBossLevel"});
  MergeDatas(profile, sent);
}

void SyncDatas(Call& call, const SentDatas& sent) {
  Profile profile = Changed(call, sent.part);
  MergeDatas(profile, sent);
}

void SyncDaily(Call& call, const Value& part) {
  Profile profile = Changed(call, part);
  const PlayerDailyReward before = profile.Get(&VnUserProfile::dailyRewardProfile);
  // Merging starts from a copy of what is kept, while the original stays untouched for JoinClaims,
  // which needs the claims as they were before the phone's came in.
  PlayerDailyReward daily = before;
  MergeRecord(daily, MemberOf(part, "DailyRewardProfile"), &PlayerDailyReward::listPlayerQuestItem);
  daily.JoinClaims(before, call.now, false);
  profile.Set(&VnUserProfile::dailyRewardProfile, daily);
}

void SyncCarnival(Call& call, const Value& part) {
  Profile profile = Changed(call, part);
  const PlayerCarnivalQuest before = profile.Get(&VnUserProfile::carnivalQuest);
  // Works as in SyncDaily, with three lists handed to the merge instead of one, and claims that
  // are joined without regard to the time.
  PlayerCarnivalQuest carnival = before;
  MergeRecord(carnival, MemberOf(part, "CarnivalQuest"), &PlayerCarnivalQuest::listPlayerQuestItem,
              &PlayerCarnivalQuest::listPlayerQuestProgress, &PlayerCarnivalQuest::listPackBuyed);
  carnival.JoinClaims(before);
  profile.Set(&VnUserProfile::carnivalQuest, carnival);
}

void SyncRelics(Call& call, const Value& part) {
  Profile profile = Changed(call, part);
  profile.Take(part, {"relicRoll"});
  profile.Merge(&VnUserProfile::relics, MemberOf(part, "Relics"));
}

void SyncTraining(Call& call, const Value& part) {
  Changed(call, part).Merge(&VnUserProfile::traningHeroes, MemberOf(part, "TrainingHeroes"));
}

// Neither checks for a later phone nor brings an etag, unlike the changes that go through Changed;
// both are left to the caller.
void UpdateTeam(Call& call, const PlayerTeam& team) {
  Profile(call.data, call.player).Set(&VnUserProfile::team, std::optional(team));
}

}  // namespace Server
