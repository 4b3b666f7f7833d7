/*
 * Merges two copies of a player's daily records, from two devices or on the backend, and builds
 * the record that reports changes. JoinClaims runs one join for each group of fields. Each join
 * first decides which side's period is the later, then takes that side's values together or, for
 * the same period, combines them so that nothing claimed on either is claimed again. Days are
 * compared either as days of the year, which wrap around, or as running day numbers, which are
 * checked against the latest possible day.
 */
#include "game/data/profile/daily_reward.h"

#include "game/core/time/clock_lead.h"

namespace Varnholt {

namespace {

// The times are stored in UTC; an empty one stays empty.
std::optional<DateTime> Local(const std::optional<DateTime>& utc) {
  return utc ? std::optional(utc->ToLocal()) : std::nullopt;
}

}  // namespace

std::optional<DateTime> PlayerDailyReward::LocalLatestReceiveAfkCollect() const {
  return Local(latestReceiveAfkCollect);
}
std::optional<DateTime> PlayerDailyReward::LocalLatestUseAdsToAfkCollect() const {
  return Local(latestUseAdsToAfkCollect);
}
// Expects local time: a value already in UTC would be shifted by the zone's offset.
void PlayerDailyReward::SetLocalLatestReceiveAfkCollect(const DateTime& local) {
  latestReceiveAfkCollect = local.ToUtc();
}
void PlayerDailyReward::SetLocalLatestUseAdsToAfkCollect(const DateTime& local) {
  latestUseAdsToAfkCollect = local.ToUtc();
}

// ---- two devices

/// Days of the year, over New Year as well.
static bool IsLaterDay(int day, int than) {
  constexpr int year = 366;
  const int ahead = ((day - than) % year + year) % year;
  return ahead > 0 && ahead < year / 2;
}

/// The next claim after the other one's. Whoever flew west in between made it on the day before.
static bool IsNextClaim(const PlayerDailyReward& one, const PlayerDailyReward& before) {
  const std::vector<int>&claimed = one.listClaimedDailyRewards, &earlier = before.listClaimedDailyRewards;
  return claimed.size() == earlier.size() + 1 && std::equal(earlier.begin(), earlier.end(), claimed.begin()) &&
         !IsLaterDay(before.dateClaimDailyReward, one.dateClaimDailyReward + 1);
}

/// The last that it can be for anybody: east of here it is tomorrow already, and a clock that had to guess may lead.
static int LatestDay(const DateTime& now) {
  return PlayerDailyReward::DayNumber(now + TimeSpan::FromHours(14) + longestClockLead);
}

/// After half a year an old day would lie ahead, even of today.
static bool IsLaterClaim(int day, int than, const DateTime& now) {
  return IsLaterDay(day, than) && !IsLaterDay(day, DateTime(LatestDay(now) * TimeSpan::perDay).DayOfYear());
}

/// None of a wrong clock that ran ahead.
static int Possible(int dayNumber, const DateTime& now) { return dayNumber <= LatestDay(now) ? dayNumber : 0; }

static void JoinCount(PlayerDailyReward& mine, const PlayerDailyReward& theirs, const DateTime& now) {
  if (Possible(theirs.dayNumber, now) <= Possible(mine.dayNumber, now)) return;
  // The zone belongs to the day number, so both are taken from the same side.
  mine.dayNumber = theirs.dayNumber;
  mine.dayZone = theirs.dayZone;
}

static void JoinCalendar(PlayerDailyReward& mine, const PlayerDailyReward& theirs, const DateTime& now) {
  const int here = mine.dateClaimDailyReward, there = theirs.dateClaimDailyReward;
  const bool hasBegunAnew = here == 0;
  // A date of 0 marks a calendar begun anew, which an old one must not overwrite. IsNextClaim has
  // to come before the dates are compared: after a flight west the newer claim has the earlier
  // date and would be lost.
  if (hasBegunAnew || there <= 0 || IsNextClaim(mine, theirs)) return;
  const bool isFurther = here == there && theirs.dayClaimDailyReward > mine.dayClaimDailyReward;
  // A negative date here means no claim yet, so theirs is taken without comparing. On the same
  // date the further calendar day wins.
  if (here > 0 && !isFurther && !IsLaterClaim(there, here, now)) return;
  mine.dateClaimDailyReward = there;
  mine.dayClaimDailyReward = theirs.dayClaimDailyReward;
  mine.listClaimedDailyRewards = theirs.listClaimedDailyRewards;
}

static void JoinWeek(PlayerDailyReward& mine, const PlayerDailyReward& theirs, const DateTime& now) {
  // weekInit is a running day number, so plain comparison is enough and no year wraps around.
  const int here = Possible(mine.weekInit, now), there = Possible(theirs.weekInit, now);
  if (here == there) {
    JoinFlags(mine.listGiftClaimWeekly, theirs.listGiftClaimWeekly);
    mine.weeklyQuestXp = std::max(mine.weeklyQuestXp, theirs.weeklyQuestXp);
  } else if (here < there) {
    // A later week replaces the flags and points as a whole; joining them would carry last week's
    // claims into the new one.
    mine.listGiftClaimWeekly = theirs.listGiftClaimWeekly;
    mine.weeklyQuestXp = theirs.weeklyQuestXp;
    mine.weekInit = theirs.weekInit;
  }
}

static void JoinDay(PlayerDailyReward& mine, const PlayerDailyReward& theirs, const DateTime& now, bool isOnDevice) {
  // Only on the device does a later day replace this one. Elsewhere a different day leaves the
  // record as it is, and only equal days are joined below.
  if (isOnDevice && theirs.dayInit > 0 && (mine.dayInit < 0 || IsLaterClaim(theirs.dayInit, mine.dayInit, now))) {
    mine.dayInit = theirs.dayInit;
    mine.listGiftClaim = theirs.listGiftClaim;
    mine.todayQuestXp = theirs.todayQuestXp;
    mine.listPlayerQuestItem = theirs.listPlayerQuestItem;
  }
  if (mine.dayInit != theirs.dayInit) return;
  JoinFlags(mine.listGiftClaim, theirs.listGiftClaim);
  mine.todayQuestXp = std::max(mine.todayQuestXp, theirs.todayQuestXp);
  JoinEntries(mine.listPlayerQuestItem, theirs.listPlayerQuestItem, [](PlayerQuestItem& one, const auto& other) {
    // Entries of different quests are left alone, so progress never passes from one quest to
    // another.
    if (one.questId != other.questId) return;
    one.hasClaim |= other.hasClaim;
    one.currentValue = std::max(one.currentValue, other.currentValue);
  });
}

/// The backend joins what came from one refill: an older device doesn't tell on which day that was.
static void JoinExpedition(PlayerDailyReward& mine, const PlayerDailyReward& theirs, const DateTime& now,
                           bool isOnDevice) {
  const bool isPossible = theirs.latestReceiveAfkCollect <= now;  // a wrong clock may have written it
  // An empty time compares as earlier than any other, so it passes the check but never replaces a
  // known one.
  if (isPossible) mine.latestReceiveAfkCollect = std::max(mine.latestReceiveAfkCollect, theirs.latestReceiveAfkCollect);
  const int here = Possible(mine.chancesDay, now), there = Possible(theirs.chancesDay, now);
  // Equal times of the last ad mean the same refill. On the device the same day is enough, but
  // only a known one: two zeros would otherwise pass as the same day.
  const bool isSameDay =
      mine.latestUseAdsToAfkCollect == theirs.latestUseAdsToAfkCollect || (isOnDevice && here == there && here > 0);
  if (!isSameDay && !(isOnDevice && here < there)) return;
  // These count what is left, so for the same day the smaller wins: 2 here and 1 there leaves 1. A
  // later day brings its own counts.
  for (int PlayerDailyReward::* left :
       {&PlayerDailyReward::currentAfkCollectByAdsSlot, &PlayerDailyReward::currentAfkCollectByStaminaAdsSlot})
    mine.*left = isSameDay ? std::min(mine.*left, theirs.*left) : theirs.*left;
  mine.latestUseAdsToAfkCollect = theirs.latestUseAdsToAfkCollect;
  mine.chancesDay = theirs.chancesDay;
}

/// A day's tickets that were given on either device are given. The backend takes over what the last device says.
static void JoinTickets(PlayerDailyReward& mine, const PlayerDailyReward& theirs, const DateTime& now) {
  const int here = mine.dateReceiveResourceRushTicket, there = theirs.dateReceiveResourceRushTicket;
  // A negative date means none: theirs then changes nothing, while ours gives way to any date of
  // theirs.
  if (there < 0 || (here >= 0 && here != there && !IsLaterClaim(there, here, now))) return;
  mine.dateReceiveResourceRushTicket = there;
  for (int PlayerDailyReward::* videos :
       {&PlayerDailyReward::numGoldRushAd, &PlayerDailyReward::numSoulRushAd, &PlayerDailyReward::numBossTowerAd})
    mine.*videos = here == there ? std::min(mine.*videos, theirs.*videos) : theirs.*videos;
}

// The joins touch separate fields and don't depend on each other's results. isOnDevice lets a
// later day replace this one; without it the day's quests and expedition chances are joined only
// within the same period, and tickets not at all.
void PlayerDailyReward::JoinClaims(const PlayerDailyReward& other, const DateTime& now, bool isOnDevice) {
  JoinCount(*this, other, now);
  JoinCalendar(*this, other, now);
  JoinWeek(*this, other, now);
  JoinDay(*this, other, now, isOnDevice);
  JoinExpedition(*this, other, now, isOnDevice);
  if (isOnDevice) JoinTickets(*this, other, now);
}

// Only the quest list is compared with lastState and unanswered; everything else is copied from
// currentState and sent whole.
SyncDiffPlayerDailyReward::SyncDiffPlayerDailyReward(const PlayerDailyReward& lastState,
                                                     const PlayerDailyReward& currentState,
                                                     const SyncDiffPlayerDailyReward& unanswered)
    : dayClaimDailyReward(currentState.dayClaimDailyReward),
      listClaimedDailyRewards(currentState.listClaimedDailyRewards),
      dateClaimDailyReward(currentState.dateClaimDailyReward),
      passTutDailyReward(currentState.passTutDailyReward),
      passTutAdvBase(currentState.passTutAdvBase),
      passTutBattlePass(currentState.passTutBattlePass),
      passTutTowerDefend(currentState.passTutTowerDefend),
      passTutAdvLeague(currentState.passTutAdvLeague),
      passTutAdv(currentState.passTutAdv),
      passTutRelic(currentState.passTutRelic),
      listPlayerQuestItem(lastState.listPlayerQuestItem, currentState.listPlayerQuestItem,
                          unanswered.listPlayerQuestItem),
      listGiftClaim(currentState.listGiftClaim),
      listGiftClaimWeekly(currentState.listGiftClaimWeekly),
      todayQuestXp(currentState.todayQuestXp),
      weeklyQuestXp(currentState.weeklyQuestXp),
      dayInit(currentState.dayInit),
      weekInit(currentState.weekInit),
      latestReceiveAfkCollect(currentState.latestReceiveAfkCollect),
      latestUseAdsToAfkCollect(currentState.latestUseAdsToAfkCollect),
      latestUseStaminaToAfkCollect(currentState.latestUseStaminaToAfkCollect),
      currentAfkCollectByAdsSlot(currentState.currentAfkCollectByAdsSlot),
      currentAfkCollectByStaminaAdsSlot(currentState.currentAfkCollectByStaminaAdsSlot),
      dateReceiveResourceRushTicket(currentState.dateReceiveResourceRushTicket),
      numGoldRushAd(currentState.numGoldRushAd),
      numSoulRushAd(currentState.numSoulRushAd),
      numBossTowerAd(currentState.numBossTowerAd),
      passTutGameMode(currentState.passTutGameMode),
      dayNumber(currentState.dayNumber),
      dayZone(currentState.dayZone),
      chancesDay(currentState.chancesDay) {}

}  // namespace Varnholt
