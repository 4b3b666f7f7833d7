/*
 * Keeps a ledger in each profile of what every name has brought and cost, and uses it to merge two
 * profiles without counting a name twice. GainFor sets the current name, Note and NoteGear write
 * to the ledger, and CountOnce compares both ledgers with an earlier state, takes the overlap out
 * of one wallet and completes the other ledger. Add changes only the wallet, so whoever calls it
 * has to keep the ledger in step.
 */
#include "game/backend/sync/named_gains.h"

#include "engine/base/log.h"
#include "engine/time/clock.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/gear_uses.h"
#include "game/core/time/world_time_api.h"
#include "game/data/balance.h"
#include "game/data/profile/new_player_profile.h"

namespace Qov {

static std::string current;

// The name before is kept here and put back by the destructor, so these must end in the reverse
// order of their start, as locals of nested scopes do.
GainFor::GainFor(std::string name) : outer(std::exchange(current, std::move(name))), frame(Time::FrameCount()) {}
GainFor::~GainFor() {
  // `current` is shared by the whole program. Once a frame has passed, other code has run under
  // this name, and its gains were noted for it.
  if (Time::FrameCount() != frame)
    LogError("a wait came while gains were for \"" + current + "\": all others were, too");
  current = std::move(outer);
}
const std::string& GainFor::Name() { return current; }

namespace NamedGains {

namespace {

using Profile = VnUserProfile;

constexpr size_t mostKept = 1000;  // far more than a month brings; of two phones, the backend takes all

const PlayerGain* Find(const Profile& profile, const std::string& name) {
  auto found = std::ranges::find(profile.gains, name, &PlayerGain::name);
  return found == profile.gains.end() ? nullptr : &*found;
}

// The reference points into `profile.gains` and is lost as soon as another name is added or
// erased.
PlayerGain& Noted(Profile& profile, const std::string& name) {
  auto found = std::ranges::find(profile.gains, name, &PlayerGain::name);
  if (found != profile.gains.end()) return *found;
  PlayerGain& gain = profile.gains.emplace_back();
  gain.name = name, gain.since = Today();
  return gain;
}

/// One that has changed today. Those of long ago go.
PlayerGain& Changed(Profile& profile, const std::string& name) {
  const int today = Today();
  // Clearing out comes before Noted, since erasing afterwards would move the entry that is
  // returned. A name dropped here starts again from nothing, with a new `since`.
  std::erase_if(profile.gains, [&](const PlayerGain& gain) { return gain.day < today - daysKept; });
  if (profile.gains.size() > mostKept)
    profile.gains.erase(std::ranges::min_element(profile.gains, {}, &PlayerGain::day));
  PlayerGain& gain = Noted(profile, name);
  gain.day = today;
  return gain;
}

/// Of two changes the part that they have in common.
int64_t Common(int64_t one, int64_t other) {
  // Gains of 50 and 30 share 30, costs of -50 and -30 share -30, and a gain and a cost share
  // nothing.
  if ((one > 0) != (other > 0)) return 0;
  return one > 0 ? std::min(one, other) : std::max(one, other);
}

/// Who has forgotten the name since `before` counts from nothing.
int64_t Since(const PlayerGain* before, const PlayerGain& now, int currency) {
  // With 30 before and 50 now the change is 20. If `since` differs, the entry was begun anew and
  // the whole 50 is new.
  return int64_t(now.amounts.Get(currency)) -
         (before && now.since == before->since ? before->amounts.Get(currency) : 0);
}

/// With what its levels have cost.
void TakeGear(Profile& mine, int gear, const Profile& before) {
  const bool isHeld = std::erase_if(mine.gears, [&](const PlayerGearViewModel& one) { return one.id == gear; }) > 0;
  // The levels are refunded only with a piece that was still held; for one already gone nothing is
  // paid back here.
  if (isHeld) TakeBack(mine, GearUses::LevelsOf(gear), before);
}

void CountOnce(Profile& mine, Profile& theirs, const Profile& allBefore, const Profile& reached,
               const PlayerGain& here) {
  const PlayerGain *known = Find(allBefore, here.name), *done = Find(reached, here.name);
  if (known && known->Equals(here) && done && done->Equals(here)) return;
  const PlayerGain before = known ? *known : PlayerGain();
  const bool isForgotten = !Find(theirs, here.name);
  PlayerGain& there = Noted(theirs, here.name);
  // Starting from the amounts of `before` makes the change of `theirs` zero, so nothing is taken
  // for a repetition.
  if (isForgotten) there.amounts = before.amounts, there.since = before.name.empty() ? here.since : before.since;
  for (const auto& [currency, amount] : here.amounts) {
    // Say 10 was known before and reached, `here` has 40 and `there` 30. The changes are 30 and
    // 20, so 20 came twice: the wallet of `mine` loses 20, and the total becomes 30 + 30 - 20 =
    // 40.
    const int64_t twice = Common(Since(done, here, currency), Since(&before, there, currency));
    int& total = there.amounts[currency];
    if (twice != 0) Add(mine, currency, -twice);
    total = int(total + Since(&before, here, currency) - twice);
  }
  auto isNew = [&](int gear) { return !std::ranges::count(before.gears, gear); };
  // Settled before the loop adds anything: if only `mine` got new pieces, all of them are noted,
  // and the first doesn't make the second a repetition. If `theirs` got one too, those of `mine`
  // go, except a piece with the same id.
  const bool cameTwice = std::ranges::any_of(there.gears, isNew);
  for (int gear : here.gears) {
    if (!isNew(gear) || std::ranges::count(there.gears, gear)) continue;
    if (cameTwice)
      TakeGear(mine, gear, reached);
    else
      there.gears.push_back(gear);
  }
  there.day = std::max(there.day, here.day);
}

}  // namespace

int Today() { return PlayerDailyReward::DayNumber(WorldTimeAPI::GetCurrentUtcDateTime()); }

void Note(Profile& profile, const std::string& name, int currency, int64_t amount) {
  if (name.empty() || amount == 0) return;
  int& total = Changed(profile, name).amounts[currency];
  // The sum is made in 64 bits and stops at the limits of int instead of wrapping round.
  total = int(std::clamp<int64_t>(total + amount, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

void Add(Profile& profile, int currency, int64_t amount) {
  auto held = std::ranges::find(profile.currencies, currency, &PlayerCurrencyViewModel::currencyId);
  if (held == profile.currencies.end()) held = profile.currencies.insert(held, {{}, currency, 0});
  held->amount = Balance(held->amount + amount);
}

void NoteGear(Profile& profile, const std::string& name, int gear) {
  if (!name.empty()) Changed(profile, name).gears.push_back(gear);
}

// The ledger returns to its earlier amounts together with the wallet. Levels that had cost -200
// before and -500 now give 300 back, and -200 stays noted. The list of gears isn't touched.
void TakeBack(Profile& profile, const std::string& name, const Profile& before) {
  if (!Find(profile, name)) return;
  PlayerGain& gain = Noted(profile, name);
  for (auto& [currency, amount] : gain.amounts) {
    const int64_t since = Since(Find(before, name), gain, currency);
    Add(profile, currency, -since);
    amount = int(amount - since);
  }
}

uint64_t ChanceOf(const std::string& what) {
  const QovApp& app = QovApp::Instance();
  uint64_t hash = 0xCBF29CE484222325u;  // "FNV-1a": the same in every program
  // Unsigned letters keep the hash the same where char is signed. The upper half is then mixed
  // into the lower one, which decides small remainders.
  for (unsigned char letter : app.GetString(keyOfLuck, app.id) + "/" + what) hash = (hash ^ letter) * 0x100000001B3u;
  return hash ^ hash >> 32;
}

bool IsKnown(const std::string& name) {
  const std::shared_ptr<Profile>& profile = QovApp::Instance().profile;
  return profile && Find(*profile, name);
}

int64_t Count(const Profile& profile, const std::string& name, const std::vector<int>& currencies) {
  const PlayerGain* gain = Find(profile, name);
  int64_t count = 0;
  for (int currency : currencies) count += gain ? gain->amounts.Get(currency) : 0;
  return count;
}

void CountOnce(Profile& mine, Profile& theirs, const Profile& before, const Profile& reached) {
  // The loop runs over a copy, but each entry is looked up anew: taking a piece of gear away may
  // have changed the amounts of its levels, which come later in the list.
  for (const PlayerGain& one : std::vector(mine.gains))
    if (const PlayerGain* here = Find(mine, one.name)) CountOnce(mine, theirs, before, reached, PlayerGain(*here));
}

void TakeOverOldCounts(Profile& profile) {
  constexpr int first = 100'000, last = CountFromBackend(0);  // in between, the currency's own id was added
  std::erase_if(profile.currencies, [&](const PlayerCurrencyViewModel& count) {
    if (count.currencyId <= first || count.currencyId >= last) return false;
    const bool isKnown = Find(profile, byItself);
    PlayerGain& time = Noted(profile, byItself);
    if (!isKnown) time.since = 0, time.day = Today();  // the same on whichever day a copy is read
    // An id of 100,003 becomes currency 3. The larger count stays rather than the sum, so a count
    // that is already in the ledger isn't added again.
    int& total = time.amounts[count.currencyId - first];
    total = std::max(total, count.amount);
    return true;
  });
}

}  // namespace NamedGains

}  // namespace Qov
