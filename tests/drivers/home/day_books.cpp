/*
 * Compares the player's goods frame by frame with what newly marked claims should have brought,
 * and throws a `Problem` about whatever is left over. Check takes a Standing once the player is
 * logged in and at home, and Balance sets it against the one before: ClaimList names the claims of
 * each, Entry weighs their pay against what moved, and a few other explanations are tried on the
 * rest. Books and FirstLook are kept by the Testbed, not by DayBooks. NoteOverdue has to run
 * before Balance, and the new Standing replaces the old one after both.
 */
#include "tests/drivers/home/day_books.h"

#include <map>
#include <set>

#include "engine/assets/text_asset.h"
#include "engine/scenes/scenes.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/core/time/player_day.h"
#include "game/data/gear/gear_configs.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/chapter_pay.h"
#include "game/economy/currency_manager.h"
#include "game/economy/kept_rolls.h"
#include "game/home/expedition/afk_collect_controller.h"
#include "game/home/home_ui.h"
#include "game/progression/adventure/adventure_log_data.h"
#include "game/progression/daily_tables.h"
#include "game/progression/event/carnival_tables.h"
#include "game/startup/data_loader.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

using Rewards = std::vector<GameResource>;
/// Random kinds count as one: any scroll is a scroll.
using Goods = std::map<std::pair<ItemCategory, int>, int64_t>;

constexpr int quickExpedition = 8;  // periods
constexpr auto trophies = std::pair(ItemCategory::Title, 0);
constexpr int randomKinds[] = {int(CurrencyType::ScrollSmith), int(CurrencyType::ShardGear),
                               int(CurrencyType::RandomShard)};

/// What the tables say.
struct Promises {
  GameDailyData daily = ReadTable<GameDailyData>("daily_reward");
  GameCarnivalConfig event = ReadTable<GameCarnivalConfig>("game_carnival_quest");
  std::vector<AdventureLogLevelData> log = ReadTable<std::vector<AdventureLogLevelData>>("adventure_progression");
  std::vector<GameAfkCollectConfig> away = ReadTable<std::vector<GameAfkCollectConfig>>("game_afk_collect");
  bool hasGear = false;
};

/// All of the player that has to do with them.
struct Standing {
  int day = 0, week = 0;  // of the year, and since the books were opened
  Goods goods;
  PlayerDailyReward daily;
  PlayerCarnivalQuest event;
  std::optional<BattlePassSeasonDto> season;
  BattlePassParticipantDto pass;
  std::vector<int> log;
  int chapter = 0;
  Goods late;  // rolled for a day or week that ended before it could be paid: comes with any later claim
};

struct Books {
  Promises promises;
  std::optional<Standing> before;
  std::vector<Rewards> overdue, trips;  // open when their day ended: whoever had tapped by then still gets them
};

// Ids from a random kind up to 9,999 above it turn into that kind; 10,000 above no longer belongs
// to it. Wallet and promises both pass through here, so the particular scroll that was rolled
// matches the promise of a random one.
int JoinedKind(int currency) {
  const auto kind =
      std::ranges::find_if(randomKinds, [&](int one) { return currency >= one && currency < one + 10'000; });
  return kind == std::end(randomKinds) ? currency : *kind;
}

// Gear counts as one whatever its amount, because StandingNow counts pieces. A negative `times`
// takes rewards back, and zero leaves entries of 0, which Entry erases in the end.
void Add(Goods& goods, const Rewards& rewards, int times = 1) {
  for (const GameResource& one : rewards) {
    const int id = one.itemCategory == ItemCategory::Currency ? JoinedKind(one.id) : one.id;
    goods[{one.itemCategory, id}] += times * (one.itemCategory == ItemCategory::Gear ? 1 : one.amount);
  }
}

Standing StandingNow(const std::optional<Standing>& before) {
  const Qov::QovApp& app = Qov::QovApp::Instance();
  Standing all{.day = PlayerDay::Today(),
               .daily = app.profile->dailyRewardProfile,
               .event = app.profile->carnivalQuest,
               .season = app.extendPlayerProfile.battlePassSeason,
               .log = app.profile->claimedAdventureProgressionLevels,
               .chapter = app.profile->rpgLevel};
  if (const auto& pass = app.extendPlayerProfile.battlePassParticipant) all.pass = *pass;
  // Goes up by one when the quests were renewed since the last standing and today is day 1 of the
  // week. The number only has to tell weeks apart in the names of claims, so it may begin at 0.
  if (before)
    all.week = before->week + (before->daily.dayInit != all.daily.dayInit && PlayerDay::Date().DayOfWeek() == 1);
  for (const auto& [name, id] : TypeOf<CurrencyType>().names)
    Add(all.goods,
        {{ItemCategory::Currency, int(id), CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType(id))}});
  for (const PlayerHeroViewModel& hero : app.profile->heroes) all.goods[{ItemCategory::Character, hero.heroId}] = 1;
  for (const PlayerGearViewModel& gear : app.profile->gears) ++all.goods[{ItemCategory::Gear, gear.gearId}];
  // Trophies come from the pass and not from the wallet, so they have a key of their own, the same
  // one under which quest scores are noted.
  all.goods[trophies] = all.pass.trophy;
  for (const char* waiting : {"daily_quest_late", "weekly_quest_late"}) Add(all.late, KeptRolls::Find(waiting));
  return all;
}

// ---- claims

/// What is written for the first chapter has grown.
Rewards Grown(const Rewards& written, const Standing& at) { return ChapterPay::Get().Grown(written, at.chapter); }
// Works on its own copy of the track, so the promises stay as written and can be grown again for
// another chapter.
std::vector<GameDailyQuestPointConfig> Grown(std::vector<GameDailyQuestPointConfig> track, const Standing& at) {
  for (GameDailyQuestPointConfig& milestone : track) milestone.rewards = Grown(milestone.rewards, at);
  return track;
}

/// By names that begin with the period to which a claim belongs.
using Claims = std::map<std::string, Rewards>;

std::string DayOf(int day) { return "day " + std::to_string(day); }
std::string WeekOf(const Standing& at) { return "week " + std::to_string(at.week); }
std::string SeasonOf(const Standing& at) { return "season " + std::to_string(at.pass.seasonId); }

class ClaimList {
public:
  ClaimList(const Promises& promises, const Standing& at) : promises(promises), at(at) {
    Quests(), Calendar(), Event(), BattlePass(), AdventureLog();
  }
  Claims claims;

private:
  // The name is what makes a claim the same one in two standings: quest 3 of day 41 is "day
  // 41/quest 3" in both. The part before the slash tells Entry whether its period is still
  // running.
  void Note(const std::string& period, const std::string& what, int number, Rewards rewards) {
    claims[period + "/" + what + " " + std::to_string(number)] = std::move(rewards);
  }

  template <class Milestone>
  void Track(const std::string& period, const std::vector<bool>& flags, const std::vector<Milestone>& track) {
    for (size_t i = 0; i < std::min(flags.size(), track.size()); ++i)
      if (flags[i]) Note(period, "milestone", int(i), track[i].rewards);
  }

  // A quest pays its score in trophies, which don't grow with the chapter. Everything daily is
  // filed under `dayInit` and not under today, because the lists belong to the day for which they
  // were made.
  void Quests() {
    for (const PlayerQuestItem& one : at.daily.listPlayerQuestItem) {
      const auto quest = std::ranges::find(promises.daily.dailyQuests, one.questId, &GameDailyQuestItemConfig::id);
      if (one.hasClaim && quest != promises.daily.dailyQuests.end())
        Note(DayOf(at.daily.dayInit), "quest", one.questId, {{trophies.first, trophies.second, quest->questScore}});
    }
    Track(DayOf(at.daily.dayInit), at.daily.listGiftClaim, Grown(promises.daily.dailyQuestPoints, at));
    Track(WeekOf(at), at.daily.listGiftClaimWeekly, Grown(promises.daily.weeklyQuestPoints, at));
  }

  /// Today's: the one before it shows again when a kill has undone that.
  void Calendar() {
    const auto& days = promises.daily.dailyRewards;
    const auto day = std::ranges::find(days, at.daily.dayClaimDailyReward, &DailyRewardDay::day);
    if (day != days.end() && at.daily.dateClaimDailyReward == at.day)
      Note(DayOf(at.daily.dateClaimDailyReward), "sign-in", day->day, Grown(day->listResources, at));
  }

  void Event() {
    for (const GameCarnivalQuestDayDto& day : promises.event.questDay)
      for (const GameCarnivalQuestItemDto& quest : day.quests)
        for (const PlayerQuestCarnivalItem& one : at.event.listPlayerQuestItem)
          if (one.questCarnivalId == quest.id && one.hasClaim) Note("event", "quest", quest.id, quest.rewards);
    Track("event", at.event.listGiftClaim, promises.event.questPoints);
    // Each purchase has a number of its own, so buying again is a new claim: a count that goes
    // from 1 to 2 adds "event/purchase 2 of pack 7". The price goes in as a negative amount, so
    // pack and payment have to balance together.
    for (const GameCarnivalPackDto& pack : promises.event.packs)
      for (const PlayerCarnivalPackBuyedDto& bought : at.event.listPackBuyed)
        for (int time = 1; bought.id == pack.id && time <= bought.purchaseCount; ++time) {
          Rewards moved = pack.rewards;
          moved.push_back({ItemCategory::Currency, int(pack.currencyType), -pack.price});
          Note("event", "purchase " + std::to_string(time) + " of pack", pack.id, std::move(moved));
        }
  }

  void BattlePass() {
    // Milestones are matched by number alone, so those of another season would promise the wrong
    // rewards.
    if (!at.season || at.season->id != at.pass.seasonId) return;
    for (const BattlePassSeasonMilestoneDto& level : at.season->milestones)
      for (const BattlePassParticipantMilestoneDto& claimed : at.pass.milestones) {
        if (claimed.milestone != level.milestone) continue;
        if (claimed.freemium)
          Note(SeasonOf(at), "free level", level.milestone, Grown(Rewards{*level.freemiumReward}, at));
        if (claimed.premium)
          Note(SeasonOf(at), "premium level", level.milestone, Grown(Rewards{*level.premiumReward}, at));
      }
  }

  void AdventureLog() {
    for (const AdventureLogLevelData& level : promises.log)
      if (std::ranges::count(at.log, level.level)) Note("log", "level", level.level, level.listReward);
  }

  const Promises& promises;
  const Standing& at;
};

// The chapter is the index of the row, and chapters past the end share the last one: with 40 rows,
// chapter 45 gets row 39. The table must have at least one row.
const Rewards& RewardsAway(const Promises& promises, const Standing& at) {
  return promises.away[std::min(size_t(at.chapter), promises.away.size() - 1)].listReward;
}
int QuickTrips(const Standing& at) {
  return at.daily.currentAfkCollectByAdsSlot + at.daily.currentAfkCollectByStaminaAdsSlot;
}

// ---- the books

class Entry {
public:
  // The order matters: `due` has to be complete before Heroes turns heroes into shards, and that
  // has to happen before `due` is taken from `moved`. If 100 coins came and a new claim promises
  // 100, the entry drops to 0 and is erased.
  Entry(const Books& books, const Standing& before, const Standing& now) : books(books), before(before), now(now) {
    Claimed();
    Expeditions();
    for (const auto& [what, count] : now.goods) moved[what] += count;
    for (const auto& [what, count] : before.goods) moved[what] -= count;
    // Another season starts another count of trophies, so the two can't be compared. They leave
    // `due` as well, or the scores of quests claimed meanwhile would look unpaid.
    if (now.pass.seasonId != before.pass.seasonId) moved.erase(trophies), due.erase(trophies);
    Heroes();
    for (const auto& [what, count] : due) moved[what] -= count;
    moved.erase({ItemCategory::Currency, int(CurrencyType::Stamina)});
    std::erase_if(moved, [](const auto& one) { return one.second == 0; });
  }

  /// What nobody can explain.
  Goods moved;
  std::string claims;
  std::vector<Rewards> bygone;  // claims of a day that is over

private:
  void Claimed() {
    const Claims had = ClaimList(books.promises, before).claims, has = ClaimList(books.promises, now).claims;
    for (const auto& [name, rewards] : has)
      if (!had.contains(name)) Add(due, rewards), claims += " +" + name;
    const std::set<std::string> periods{DayOf(now.day), WeekOf(now), SeasonOf(now), "event", "log"};
    // A claim that vanished from a running period was undone, so its pay must be gone too. One
    // from a period that is over vanished along with its list, which says nothing about its pay:
    // Balance looks at those after a new start.
    for (const auto& [name, rewards] : had) {
      if (has.contains(name)) continue;
      if (periods.contains(name.substr(0, name.find('/'))))
        Add(due, rewards, -1), claims += " -" + name;
      else
        bygone.push_back(rewards);
    }
  }

  void Expeditions() {
    const auto& remote = Qov::RemoteConfigSDK::Values();
    const auto &from = before.daily.latestReceiveAfkCollect, &to = now.daily.latestReceiveAfkCollect;
    // Whole periods between the two collections: 10 hours with a cooldown of 2 make 5, as long as
    // `MaxAfkDuration` allows that many. When the later standing has the earlier time, the number
    // is negative and the pay has to be gone again.
    if (from && to)
      Expedition(std::clamp(int((*to - *from).TotalHours() / remote.CooldownReceiveAfk), -remote.MaxAfkDuration,
                            remote.MaxAfkDuration));
    if (before.daily.latestUseAdsToAfkCollect != now.daily.latestUseAdsToAfkCollect) return;  // there are new chances
    // Chances count down, so going from 3 to 2 means one trip, worth 8 periods, and going back
    // from 2 to 3 takes 8 periods away.
    Expedition(quickExpedition * (QuickTrips(before) - QuickTrips(now)));
  }
  void Expedition(int periods) {
    Add(due, RewardsAway(books.promises, now), periods);
    if (periods != 0) claims += " expedition of " + std::to_string(periods);
  }

  /// Nobody gets one twice, but shards instead, of which enough become one.
  void Heroes() {
    constexpr int insteadOfHero = 30;
    for (auto& [what, count] : moved) {
      if (what.first != ItemCategory::Character) continue;
      // Shards of whichever hero are counted here, as JoinedKind does it. The reference stays
      // valid while `due[what]` adds entries, because a std::map doesn't move its elements.
      auto& shards = due[{ItemCategory::Currency, int(CurrencyType::RandomShard)}];
      // A hero who appears without a claim was unlocked, which costs shards. Otherwise each
      // promised hero who didn't join is worth 30: two promised and one joined leaves 30 shards
      // due, one promised who was there already gives 30 as well.
      if (count > 0 && due[what] == 0)
        shards -= Qov::RemoteConfigSDK::Values().amountShardUnlockHero;
      else
        shards += insteadOfHero * (due[what] - count);
      // The hero now balances by definition, and what is left to check is the shards.
      due[what] = count;
    }
  }

  const Books& books;
  const Standing &before, &now;
  Goods due;
};

struct FirstLook {
  bool isAhead = false;  // since the start
};
// The flag stays up until a Check has really taken stock, which may be many frames after the
// start.
const AtEveryStart beginAnew([](Testbed& game) { game.Kept<FirstLook>().isAhead = true; });

// A negative number of "too many" means that so much is missing.
std::string Tell(const Goods& goods) {
  std::string told;
  for (const auto& [what, count] : goods)
    told += "\n  " + (what == trophies ? "trophies" : GameResource{what.first, what.second, int(count)}.ToString()) +
            ": " + std::to_string(count) + " too many";
  return told;
}

/// A skip of levels is the one thing that leaves no mark but its price.
bool IsLevelSkip(const Standing& before, const Standing& now, const Goods& moved) {
  const auto gems = moved.find({ItemCategory::Currency, int(CurrencyType::Gem)});
  if (!moved.contains(trophies) || !now.season || moved.size() > 2) return false;
  const auto& levels = now.season->milestones;
  // Counts the levels whose trophies the player had before the skip. The price is read from the
  // last of them, so at least one must have been reached.
  const int reached =
      int(std::ranges::count_if(levels, [&](const auto& one) { return one.requiredTrophy <= before.pass.trophy; }));
  if (gems == moved.end()) return now.pass.trophy == levels.back().requiredTrophy;  // for real money
  // Gems and trophies must both fit the same skip. From level 3, a skip of 5 costs five times the
  // price at index 2 and lands exactly on the trophies required at index 7, or on the last level
  // if there are fewer.
  for (int skipped : {1, 5, 10})
    if (gems->second == -skipped * levels[size_t(reached - 1)].price->amount &&
        now.pass.trophy == levels[size_t(std::min(reached + skipped, int(levels.size())) - 1)].requiredTrophy)
      return true;
  return false;
}

/// As if time had run the other way.
Goods Undone(Goods moved) {
  for (auto& [what, count] : moved) count = -count;
  return moved;
}

// A kind that `all` lacks counts as too much. IsOverdue drops such sums at once, since adding more
// rewards can't bring them back within the limit.
bool IsWithin(const Goods& some, const Goods& all) {
  return std::ranges::all_of(some, [&](const auto& one) {
    const auto most = all.find(one.first);
    return most != all.end() && one.second <= most->second;
  });
}

/// Any of them together. Many bring the same, so there are far fewer sums than choices.
bool IsOverdue(std::vector<Rewards>& overdue, const Goods& moved) {
  // Starts from the empty sum and adds one reward at a time, going through a copy so that none is
  // used twice. With 10, 10 and 20 coins overdue and 20 moved, the first two are found and struck
  // out, and the 20 stays open. An empty `moved` matches the empty sum and strikes out nothing.
  std::map<Goods, std::vector<size_t>> sums{{{}, {}}};  // and which bring them
  for (size_t i = 0; i < overdue.size(); ++i)
    for (const auto& [before, others] : std::map(sums)) {
      Goods sum = before;
      Add(sum, overdue[i]);
      if (!IsWithin(sum, moved)) continue;
      auto [place, isNew] = sums.try_emplace(sum, others);
      if (isNew) place->second.push_back(i);
    }
  const auto found = sums.find(moved);
  if (found == sums.end()) return false;
  // The indices were added in rising order, so erasing from the back leaves the remaining ones
  // valid.
  for (std::vector<size_t>& which = found->second; !which.empty(); which.pop_back())
    overdue.erase(overdue.begin() + long(which.back()));
  return true;
}

/// What could be claimed when the day of `before` ended.
std::vector<Rewards> OpenClaims(const Promises& promises, const Standing& before) {
  std::vector<Rewards> open;
  auto add = [&](const auto& track, const std::vector<bool>& claimed, int points) {
    // Begins at 1: the first entry of a track is not taken for a milestone that can be open.
    for (size_t i = 1; i < std::min(track.size(), claimed.size()); ++i)
      if (!claimed[i] && points >= track[i].scoreRequest) open.push_back(track[i].rewards);
  };
  add(Grown(promises.daily.dailyQuestPoints, before), before.daily.listGiftClaim, before.daily.todayQuestXp);
  add(Grown(promises.daily.weeklyQuestPoints, before), before.daily.listGiftClaimWeekly, before.daily.weeklyQuestXp);
  for (const PlayerQuestItem& one : before.daily.listPlayerQuestItem) {
    const auto quest = std::ranges::find(promises.daily.dailyQuests, one.questId, &GameDailyQuestItemConfig::id);
    if (quest != promises.daily.dailyQuests.end() && !one.hasClaim && one.currentValue >= quest->easyValue)
      open.push_back({{trophies.first, trophies.second, quest->questScore}});
  }
  // The calendar goes on from the last claimed day: after day 6, day 7 was open, unless that day's
  // sign-in had been claimed already.
  for (const DailyRewardDay& day : promises.daily.dailyRewards)
    if (before.daily.dateClaimDailyReward != before.day && day.day == before.daily.dayClaimDailyReward + 1)
      open.push_back(Grown(day.listResources, before));
  return open;
}

/// Those that were left when `before` ended.
std::vector<Rewards> OpenTrips(const Promises& promises, const Standing& before) {
  Rewards rewards = RewardsAway(promises, before);
  for (GameResource& reward : rewards) reward = reward * quickExpedition;
  return std::vector(size_t(QuickTrips(before)), rewards);
}

// Chapter, season and late rolls alone don't count as movement, so a frame in which just these
// change isn't balanced.
bool HasMoved(const Standing& before, const Standing& now) {
  return before.goods != now.goods || before.log != now.log || !Equal(before.daily, now.daily) ||
         !Equal(before.event, now.event) || !Equal(before.pass, now.pass);
}

// Kept rolls disappear when they are paid, so what is missing from them now must be exactly what
// moved. Zeros are erased because `moved` holds none, and the maps are compared whole.
bool IsLateClaim(const Standing& before, const Standing& now, const Goods& moved) {
  Goods paid = before.late;
  for (const auto& [what, count] : now.late) paid[what] -= count;
  std::erase_if(paid, [](const auto& one) { return one.second == 0; });
  return paid == moved;
}

// Replaces the lists instead of adding to them, so what was open before the previous change
// lapses. Running before Balance, it covers a claim paid in the very frame in which the day
// changes.
void NoteOverdue(Books& books, const Standing& before, const Standing& now) {
  if (before.daily.dayInit != now.daily.dayInit) books.overdue = OpenClaims(books.promises, before);
  if (before.daily.latestUseAdsToAfkCollect != now.daily.latestUseAdsToAfkCollect)
    books.trips = OpenTrips(books.promises, before);
}

void Balance(Books& books, const Standing& before, const Standing& now, bool hasBegunAnew) {
  if (!HasMoved(before, now)) return;
  Entry entry(books, before, now);
  if (hasBegunAnew) {
    // No file had heard of the last claims before midnight, nor of what a letter brought that is back.
    for (const auto& [claim, json] : Qov::UnpaidClaims::OfKind("notice "))
      entry.bygone.push_back(FromJson<Qov::NoticeBoardViewModel>(json).rewards);
    // After a new start goods may be missing because claims of a day that is over were lost.
    // Turned around, the loss has to be the sum of some of them.
    if (IsOverdue(entry.bygone, Undone(entry.moved))) return;
  }
  // IsOverdue strikes out what it has matched. The chain ends at the first match, so one movement
  // can't use up both an overdue claim and a trip.
  if (entry.moved.empty() || IsLevelSkip(before, now, entry.moved) || IsLevelSkip(now, before, Undone(entry.moved)) ||
      IsOverdue(books.overdue, entry.moved) || IsOverdue(books.trips, entry.moved) ||
      IsLateClaim(before, now, entry.moved))
    return;
  throw Problem("the books of the days don't balance:" + Tell(entry.moved) + "\n  claimed meanwhile:" + entry.claims);
}

/// After each sign-in the tables are as they were.
void PutGearIn(Promises& promises) {
  const GameResource gear{ItemCategory::Gear, ReadTable<GearConfig>("gears").gears.at(0).id, 1};
  // The promises outlast a sign-in and get their gear once, or every start would add another
  // piece. The game's own tables are handed over on each call.
  if (!promises.hasGear) {
    for (DailyRewardDay& day : promises.daily.dailyRewards) day.listResources.push_back(gear);
    // One index runs through both tracks, so the weekly one must have at least as many milestones
    // as the daily one.
    for (size_t i = 1; i < promises.daily.dailyQuestPoints.size(); ++i) {
      promises.daily.dailyQuestPoints[i].rewards.push_back(gear);
      promises.daily.weeklyQuestPoints[i].rewards.push_back(gear);
    }
    for (GameCarnivalQuestDayDto& day : promises.event.questDay)
      for (GameCarnivalQuestItemDto& quest : day.quests) quest.rewards.push_back(gear);
    for (AdventureLogLevelData& level : promises.log) level.listReward.push_back(gear);
    promises.hasGear = true;
  }
  DataLoader::HandleConfig("daily_reward", ToJson(promises.daily));
  DataLoader::HandleConfig("game_carnival_quest", ToJson(promises.event));
  DataLoader::HandleConfig("adventure_progression", ToJson(promises.log));
}

}  // namespace

bool IsAmongPresents() {
  constexpr std::string_view screens[] = {SceneName::QuestAndDailyReward, SceneName::QuestCarnival,
                                          SceneName::UIBATTLEPASS, SceneName::AdventureLogScene, SceneName::AFKCollect};
  return std::ranges::any_of(LoadedScenes(),
                             [&](const Scene* scene) { return std::ranges::count(screens, scene->Name()) > 0; });
}

// Takes the place of the callback that was there and calls it at the end of Check. The lambda
// holds `this`, so the object must stay where it is for as long as it is hooked in.
DayBooks::DayBooks(Testbed& game) : game(game), othersAfterFrame(std::exchange(game.afterFrame, [this] { Check(); })) {}

// Puts back what the constructor found, so several such hooks have to go in the reverse order of
// their coming.
DayBooks::~DayBooks() { game.afterFrame = othersAfterFrame; }

void DayBooks::Check() {
  Books& books = game.Kept<Books>();
  bool& isFirst = game.Kept<FirstLook>().isAhead;
  if (Qov::QovApp::Instance().isLoggedIn && HomeUI::Exists()) {
    if (isFirst && books.promises.hasGear) PutGearIn(books.promises);
    Standing now = StandingNow(books.before);
    if (books.before) NoteOverdue(books, *books.before, now);
    // Away from these screens goods move for reasons unknown to the books, so there the standing
    // is just replaced. A `Problem` thrown here leaves `before` and the flag untouched and skips
    // the other callback.
    if (books.before && (isFirst || IsAmongPresents())) Balance(books, *books.before, now, isFirst);
    books.before = std::move(now);
    isFirst = false;
  }
  if (othersAfterFrame) othersAfterFrame();
}

void PromiseGear(Testbed& game) { PutGearIn(game.Kept<Books>().promises); }

}  // namespace Varnholt
