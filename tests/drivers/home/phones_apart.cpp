// Several phones of one player go without a network, each for itself. Whatever is seen to happen on them is done once
// more here, one after the other, as if it had all been one phone.
#include <set>

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/scenes/scenes.h"
#include "game/backend/qov_app.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/time/player_day.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/home/home_ui.h"
#include "tests/drivers/kill.h"
#include "tests/drivers/ledger.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

using Wallet = std::map<int, int64_t>;
/// How far each thing has come that can be had only once, or only in turn.
using Reached = std::map<std::string, int64_t>;

// These marks have names here because they are written in one place and looked up in another.
constexpr const char *campaign = "campaign", *relicRolls = "relic rolls", *relicLevels = "relics' levels";
constexpr int mostStages = 100;  // of a chapter

// One moment of a phone. Two looks are compared as a whole, so a look that brings nothing new
// isn't recorded.
struct Look {
  Holdings own;
  Reached marks;
  bool operator==(const Look&) const = default;
};

/// Each day has its own. They come last, as midnight moves them without bringing anything.
std::string OfToday(const std::string& what) { return "~" + what + " " + std::to_string(PlayerDay::Number()); }

// The day is part of the name, so a new day starts a new mark instead of lowering the old one.
void MarkDays(Reached& marks, const PlayerDailyReward& daily) {
  auto of = [&](const std::string& what, int day) -> int64_t& { return marks[what + " " + std::to_string(day)]; };
  of("calendar", daily.dateClaimDailyReward) = 1;
  of("presents of the day", daily.dayInit) = std::ranges::count(daily.listGiftClaim, true);
  of("presents of the week", daily.weekInit) = std::ranges::count(daily.listGiftClaimWeekly, true);
  // The trips that are left go down, while marks have to rise, hence the minus: 3 left is -3, and
  // after one trip it is -2.
  of("trips for videos", daily.chancesDay) = -daily.currentAfkCollectByAdsSlot;
  of("trips for energy", daily.chancesDay) = -daily.currentAfkCollectByStaminaAdsSlot;
  of("tickets", daily.dateReceiveResourceRushTicket) = 1;
  if (daily.latestReceiveAfkCollect) marks[OfToday("expedition")] = daily.latestReceiveAfkCollect->Ticks();
}

void MarkEvent(Reached& marks, const PlayerCarnivalQuest& event) {
  for (const auto& quest : event.listPlayerQuestItem)
    marks["event's quest " + std::to_string(quest.questCarnivalId)] = quest.hasClaim;
  for (const auto& pack : event.listPackBuyed) marks["event's pack " + std::to_string(pack.id)] = pack.purchaseCount;
  marks["event's presents"] = std::ranges::count(event.listGiftClaim, true);
}

void MarkShop(Reached& marks, const VnUserProfile& profile) {
  for (const auto& [key, value] : profile.datas) {
    DateTime time;
    // The value is part of the name, so another value under the same key makes another mark.
    if (key.ends_with("_Purchased")) marks[key + " " + value] = 1;
    // A time that can't be read leaves no mark.
    if (key.starts_with("LastCollectTime") && TextForm<DateTime>::FromText(time, value))
      marks[OfToday(key)] = time.Ticks();
  }
  const ShopDataManager& shop = *ShopDataManager::Instance();
  // With the time of the next refresh in the name, the counts of a new set of packs don't mix with
  // those of the old one.
  for (const ShopPackData& pack : shop.shopData->listDailySpecialPack)
    marks[pack.productId + " " + std::to_string(shop.shopData->nextRefreshDailySpecialTime.Ticks())] =
        shop.GetSpecialPackPurchaseCount(pack.productId);
}

Reached ReachedByPlayer() {
  const Qov::QovApp& app = Qov::QovApp::Instance();
  Reached marks;
  MarkDays(marks, app.profile->dailyRewardProfile);
  MarkEvent(marks, app.profile->carnivalQuest);
  MarkShop(marks, *app.profile);
  for (int level : app.profile->claimedAdventureProgressionLevels) marks["log " + std::to_string(level)] = 1;
  marks[relicRolls] = app.profile->relicRoll;
  // Set even without relics, as PartAndMeet looks this mark up with at(), which throws if it is
  // missing.
  marks[relicLevels] = 0;
  for (const PlayerRelicDto& relic : app.profile->relics) marks[relicLevels] += relic.level;
  // Chapter 3, round 7 gives 307, and chapter 4, round 0 gives 400. The number rises with progress
  // as long as the rounds stay below mostStages.
  marks[campaign] = app.profile->maxClaimRewardRpgLevel * mostStages + app.profile->maxClaimRewardRpgRound;
  marks["crystal"] = app.profile->defenderTowerLevel;
  if (const auto& pass = app.extendPlayerProfile.battlePassParticipant) {
    const std::string season = "pass " + std::to_string(pass->seasonId) + " ";
    for (const auto& level : pass->milestones) {
      marks[season + std::to_string(level.milestone) + " free"] = level.freemium;
      marks[season + std::to_string(level.milestone) + " premium"] = level.premium;
    }
    // The tilde sorts it behind the levels of the pass, so a reward claimed in the same look is
    // put down to its level and not to the trophies.
    marks["~" + season + "trophies"] = pass->trophy;
  }
  return marks;
}

// Two looks differ by what was done, not by energy that has come back meanwhile.
Look LookAtPlayer() {
  Look now{Holdings::OfPlayer(), ReachedByPlayer()};
  now.own.wallet[int(CurrencyType::Stamina)] = 0;  // time gives it
  // Amounts below zero are taken from the profile as they are, whatever OfPlayer has made of them.
  for (const PlayerCurrencyViewModel& held : Qov::QovApp::Instance().profile->currencies)
    if (held.amount < 0) now.own.wallet[held.currencyId] = held.amount;
  return now;
}

/// What came of one phone, look by look.
struct Story {
  std::string phone;
  // Never empty: PartAndMeet puts in the look that was shared before the parting, and the changes
  // are reckoned from there.
  std::vector<Look> looks;
};

/// Does everything again that is still possible.
class OnePhone {
public:
  // One object takes the stories in turn, each upon what those before it have left in now.
  explicit OnePhone(const Look& before) : now(before.own) {}
  Holdings now;

  /// What `later` phones have raised, and still have, is not used up.
  void Do(const Story& story, std::span<const Story> later) {
    // What this phone has got in all for a mark, by currency. It starts anew with each story,
    // while paid lasts through all of them.
    std::map<std::string, Wallet> here;
    std::set<int> unmerged;
    for (size_t i = 1; i < story.looks.size(); ++i) {
      const Look &before = story.looks[i - 1], &after = story.looks[i];
      Holdings next = now;
      Raise(next, before.own, after.own);
      UseGear(next, before.own, after.own, later, unmerged);
      // The wallet is reckoned again from what changes here, not copied from the phone. If two
      // phones raise the same hero from level 5 to 6, the second finds him at 6 already and pays
      // nothing.
      next.wallet = now.WalletAfter(next);
      const std::string mark = Moved(before.marks, after.marks);
      for (const auto& [currency, explained] : before.own.WalletAfter(after.own)) {
        // What the change of holdings doesn't explain, such as a reward. It belongs to the mark
        // that rose in the same look.
        const int64_t other = after.own.wallet.at(currency) - explained;
        if (other == 0) continue;
        Log(story.phone + ": " + std::to_string(other) + " of currency " + std::to_string(currency) + " for " + mark);
        // Without a mark the amount counts in full on every phone. With one, it counts as far as
        // this phone's total goes beyond what others got for the same thing.
        next.wallet[currency] += mark.empty() ? other : More(mark, currency, here[mark][currency] += other);
      }
      now = std::move(next);
    }
  }

private:
  // Gives the first risen mark in the order of names, and the look's whole surplus goes to it. A
  // mark that wasn't there before counts as 0.
  static std::string Moved(const Reached& before, const Reached& after) {
    for (const auto& [name, mark] : after) {
      const auto known = before.find(name);
      if (mark > (known == before.end() ? 0 : known->second)) return name;
    }
    return "";
  }

  /// Beyond what has come for it on another phone.
  int64_t More(const std::string& mark, int currency, int64_t total) {
    // If one phone got 50 for a mark and another gets 30 and then 30 more, the second adds 0 and
    // then 10. Sizes are compared without their sign, so spending works alike: -80 after -50 adds
    // -30.
    int64_t& had = paid[mark][currency];
    return std::abs(total) > std::abs(had) ? total - std::exchange(had, total) : 0;
  }

  // Takes over what rose between two looks, by maximum and not by sum, so the same step on two
  // phones counts once.
  static void Raise(Holdings& next, const Holdings& before, const Holdings& after) {
    for (const auto& [id, hero] : after.heroes) {
      // A hero who is missing here comes as this phone has him; one whom another phone has brought
      // already stays as he is.
      Holdings::Hero& here = next.heroes.try_emplace(id, hero).first->second;
      if (!before.heroes.contains(id)) continue;
      const Holdings::Hero& old = before.heroes.at(id);
      // Asks whether the level rose in this very look, as the mere difference to the other phones
      // is no step of this one.
      if (hero.level > old.level) here.level = std::max(here.level, hero.level);
      if (hero.limitBreaks > old.limitBreaks) here.limitBreaks = std::max(here.limitBreaks, hero.limitBreaks);
      // Training can begin and end, so there is no maximum; the latest change counts.
      if (hero.isTraining != old.isTraining) here.isTraining = hero.isTraining;  // what he learns there is free
      here.isStoryRead |= hero.isStoryRead;
    }
    for (const auto& [slot, isOpen] : after.trainingSlots) next.trainingSlots[slot] |= isOpen;
    for (const auto& [channel, isFollowed] : after.followed) next.followed[channel] |= isFollowed;
    next.castleLevel = std::max(next.castleLevel, after.castleLevel);
    // Refills count by day: after 2 on day 12, a phone with 1 on day 13 leaves 1. One that is
    // still on an earlier day changes nothing.
    if (after.dayOfRefills > next.dayOfRefills) next.refills = 0, next.dayOfRefills = after.dayOfRefills;
    if (after.dayOfRefills == next.dayOfRefills) next.refills = std::max(next.refills, after.refills);
  }

  // Compares the ends of the story. A piece that was merged meanwhile doesn't count as raised.
  static bool IsRaised(int id, const Story& story) {
    const auto &before = story.looks.front().own.gear, &after = story.looks.back().own.gear;
    return before.contains(id) && after.contains(id) && before.at(id).merged == after.at(id).merged &&
           before.at(id).level < after.at(id).level;
  }

  /// What was raised after a merge that can't be done again is as it was.
  static void UseGear(Holdings& next, const Holdings& before, const Holdings& after, std::span<const Story> later,
                      std::set<int>& unmerged) {
    // Pieces that are gone were used up, and those with another tier have risen by a merge. For
    // the rest just a higher level matters.
    std::vector<int> used, risen;
    for (const auto& [id, gear] : before.gear) {
      const auto now = after.gear.find(id);
      if (now == after.gear.end())
        used.push_back(id);
      else if (now->second.merged != gear.merged)
        risen.push_back(id);
      else if (now->second.level > gear.level && next.gear.contains(id) && !unmerged.contains(id))
        next.gear[id].level = std::max(next.gear[id].level, now->second.level);
    }
    // A piece can be used up if it is exactly as this phone had it and no later phone raises it.
    auto isLeft = [&](int id) {
      return next.gear.contains(id) && next.gear[id] == before.gear.at(id) &&
             std::ranges::none_of(later, [&](const Story& story) { return IsRaised(id, story); });
    };
    auto isAsLow = [&](int id) { return next.gear.contains(id) && next.gear[id].merged == before.gear.at(id).merged; };
    // Without a risen piece this was scrapping, and the pieces that are still free go one by one.
    // A merge is done whole or not at all, so one missing piece stops it. Two merges in one look
    // would stop each other, hence MergeWitness.
    if (risen.empty())
      std::erase_if(used, std::not_fn(isLeft));  // scrapped, each for itself
    else if (!std::ranges::all_of(used, isLeft) || !std::ranges::all_of(risen, isAsLow))
      return unmerged.insert(risen.begin(), risen.end());
    for (int id : used) next.gear.erase(id);
    for (int id : risen) {
      // Read before the piece is overwritten: it takes the tier of the merge but keeps a higher
      // level from another phone.
      const int level = std::max(next.gear[id].level, after.gear.at(id).level);
      next.gear[id] = after.gear.at(id), next.gear[id].level = level;
    }
  }

  // The largest total that any phone so far has got for a mark, by currency.
  std::map<std::string, Wallet> paid;
};

/// Looks after each of the merges that one tap makes.
class MergeWitness : public Component {
public:
  // Stays when scenes change, so merges are heard wherever they happen.
  void OnWake() override {
    node->KeepAcrossScenes();
    EventDispatcher::RegisterListener(EventID::ChangeGear, this, &MergeWitness::Hear);
  }
  // Must be set before gear changes, as Hear calls it without a check, and an empty one throws.
  std::function<void()> see;

private:
  void Hear() { see(); }
  FIELDS(MergeWitness)
};

/// Tells the story of a phone while it lives, after each frame.
class Storyteller {
public:
  // Puts itself in place of the present callback and keeps that one to call it afterwards. The
  // lambda holds this object's address, so the object mustn't be moved.
  Storyteller(Testbed& game, Story& story)
      : game(game), story(story), othersAfterFrame(std::exchange(game.afterFrame, [this] { AfterFrame(); })) {}
  // Gives the callback back, as the one set here would point to an object that is gone.
  ~Storyteller() { game.afterFrame = othersAfterFrame; }

private:
  void AfterFrame() {
    // Before the sign-in there is no player to look at, and MarkShop needs the shop manager.
    if (Qov::QovApp::Instance().isLoggedIn && ShopDataManager::Exists()) See();
    // Made whenever none is found, so there is one again after the game has started anew.
    if (!Find<MergeWitness>()) NewNode("witness")->Add<MergeWitness>()->see = [this] { SeeMerge(); };
    if (othersAfterFrame) othersAfterFrame();
  }
  void See() {
    if (Look now = LookAtPlayer(); now != story.looks.back()) story.looks.push_back(std::move(now));
  }
  /// What was scrapped is paid a moment after it has gone.
  void SeeMerge() {
    // Looks at once only if a known piece has changed its tier. For scrapping it waits for
    // AfterFrame, so that loss and pay fall into one look.
    const auto& before = story.looks.back().own.gear;
    for (const PlayerGearViewModel& gear : Qov::QovApp::Instance().profile->gears)
      if (auto known = before.find(gear.id); known != before.end() && known->second.merged != gear.mergeRarity)
        return See();
  }

  Testbed& game;
  Story& story;
  std::function<void()> othersAfterFrame;
};

// One line for each thing that differs from what one phone would have, and an empty text if
// nothing does.
std::string Differences(const Holdings& before, const Holdings& due, const Holdings& now) {
  std::string told;
  auto tell = [&](const std::string& what, int64_t is, int64_t expected) {
    if (is != expected) told += "\n  " + what + ": " + std::to_string(is) + " instead of " + std::to_string(expected);
  };
  for (const auto& [currency, amount] : due.wallet)
    tell(EnumToText(TypeOf<CurrencyType>(), currency), now.wallet.at(currency), amount);
  for (const auto& [id, hero] : due.heroes) {
    tell("level of hero " + std::to_string(id), now.heroes.at(id).level, hero.level);
    tell("limit breaks of hero " + std::to_string(id), now.heroes.at(id).limitBreaks, hero.limitBreaks);
  }
  tell("castle", now.castleLevel, due.castleLevel);
  for (const auto& [id, one] : before.gear) {  // that of a battle comes later, when the backend has made it
    const std::string name = "gear " + std::to_string(id);
    tell(name, now.gear.contains(id), due.gear.contains(id));
    // A piece that is missing on one side has no level or tier to compare.
    if (!now.gear.contains(id) || !due.gear.contains(id)) continue;
    tell("level of " + name, now.gear.at(id).level, due.gear.at(id).level);
    tell("tier of " + name, int(now.gear.at(id).merged), int(due.gear.at(id).merged));
  }
  return told;
}

/// Those of an earlier day have gone.
std::string LostMarks(const Reached& there, const Reached& now) {
  // A mark may be higher than this phone left it, since another phone can have gone further. A
  // lower one means that progress was lost.
  std::string told;
  for (const auto& [name, mark] : there)
    if (const auto left = now.find(name); left != now.end() && left->second < mark)
      told += "\n  " + name + ": " + std::to_string(left->second) + " instead of " + std::to_string(mark);
  return told;
}

constexpr const char* phones[] = {"first", "second", "third"};

/// Its files know all that has happened, however it ends.
void EndGame(Testbed& game) {
  if (!game.IsOpen()) return;
  game.Do("pass 2");
  // One time in three the game is killed instead of closed.
  game.Any(3) == 0 ? Kill(game) : game.Close();
}

/// In whatever language its fingers have chosen.
void AwaitHome(Testbed& game) {
  if (!game.RunUntil(HomeUI::Exists, 60)) throw Problem("there is no way home");
}

// Ends whatever runs, then opens the given phone with a network, so that it can hand in what it
// has done.
void Return(Testbed& game, const std::string& phone) {
  EndGame(game);
  game.Do("mood network works\nphone " + phone);
  AwaitHome(game);
  // One time in four answers get lost and the game is killed while they do. After the next start
  // nothing may be missing or have come twice.
  if (game.Any(4) == 0) {
    game.Do("mood network loses-answers\npass 3");
    Kill(game);
    game.Do("mood network works\nopen");
    AwaitHome(game);
  }
  game.Do("pass 3");
}

bool HasWonAnew(const Story& story) {
  return story.looks.front().marks.at(campaign) != story.looks.back().marks.at(campaign);
}

void Shuffle(Testbed& game, std::vector<Story>& stories) {
  // Swaps each place, from the last down, with one at or before it.
  for (size_t i = stories.size(); i > 1; --i) std::swap(stories[i - 1], stories[size_t(game.Any(i))]);
}

void PartAndMeet(Testbed& game, const Step& step) {
  std::vector<Story> stories;
  // Three phones in one case of three, otherwise two.
  const size_t count = 2 + size_t(game.Any(3) == 0);
  // Every phone signs in before the parting, so all of them start from the same state, and one
  // look can open each story.
  for (size_t i = 0; i < count; ++i) Return(game, phones[i]);
  const Look before = LookAtPlayer();
  for (size_t i = 0; i < count; ++i) stories.push_back({phones[i], {before}});
  Shuffle(game, stories);
  for (Story& story : stories) {
    Return(game, story.phone);
    // Begins after the return, so the sign-in isn't part of the story, and ends with this turn of
    // the loop, before the next phone is opened.
    const Storyteller teller(game, story);
    game.Do("mood network away\nrandom " + std::to_string(int(step.numbers[0])) + " in flight mode\ncome home 600");
    // Up to 19 hours, which may take this phone alone into the next day.
    if (game.Any(3) == 0) game.Do("wait-hours " + std::to_string(game.Any(20)) + "\npass 2");
  }
  OnePhone one(before);
  Shuffle(game, stories);
  // The phones are replayed in the order in which they come back to the network below, so there
  // must be no shuffle in between. The last one has no later phones.
  for (size_t i = 0; i < stories.size(); ++i) one.Do(stories[i], std::span(stories).subspan(i + 1));
  for (const Story& story : stories) Return(game, story.phone);
  // Stands before the early return, so that it is checked after every meeting.
  if (const std::string mistake = WornByMistake(); !mistake.empty()) throw Problem(mistake);
  // Nobody sees which part of its pay a battle has brought for being the first one won there.
  if (std::ranges::count_if(stories, HasWonAnew) > 1) return;
  const Look now = LookAtPlayer();
  std::string told = Differences(before.own, one.now, now.own);
  auto gained = [&](const char* mark) { return now.marks.at(mark) - before.marks.at(mark); };
  for (const Story& story : stories) told += LostMarks(story.looks.back().marks, now.marks);
  // Each roll raises one relic by one level, so both must have grown alike, whichever phone
  // rolled.
  if (gained(relicRolls) != gained(relicLevels)) told += "\n  relics don't match their rolls";
  if (!told.empty()) throw Problem("one phone would have had something else:" + told);
}

}  // namespace

static const StepForm partStep("part for N touches",
                               "two or three phones of the player, without a network; when they have met again, the "
                               "player has what one phone would have had",
                               PartAndMeet);

}  // namespace Varnholt
