// One life: somebody who begins with nothing and plays as the game suggests, day after day. Whatever the game offers
// has to be tried in it, and each chapter has to fall in its time.
#include <iostream>
#include <set>

#include "engine/format/number.h"
#include "engine/input/sight.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_controller.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/economy/currency_manager.h"
#include "game/economy/stamina_manager.h"
#include "game/gear/gear_manager.h"
#include "game/home/home_ui.h"
#include "tests/drivers/chapter_run.h"
#include "tests/drivers/clocks.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/home/earned_player.h"
#include "tests/drivers/life/curious_hand.h"
#include "tests/drivers/life/features.h"
#include "tests/drivers/life/squad_care.h"
#include "tests/drivers/testbed.h"
#include "tests/drivers/traveller.h"

namespace Varnholt {

namespace {

constexpr double longestWayHome = 90, timeToSail = 5,
                 settling = 1.6;   // seconds; it may open something by itself in the latter
constexpr int betweenGlances = 8;  // frames
constexpr int mostWaysHome = 20;   // one after the other, each led away again
constexpr int mostDefeats = 8;     // that a chapter may cost
constexpr int daysToTryAll = 30;   // that the game offers
constexpr int restsInOnePlace = 4, visitsInGoodWeather = 3;
// Beaten with a power of 2000, a patient player returns to the newest chapter at 2100.
constexpr double growthToTryAgain = 1.05;              // of the squad's power since it was beaten
constexpr double untilEvening = 9, untilMorning = 14;  // hours

/// What a player does who was beaten in the newest chapter.
enum class Mood {
  Patient,   // goes back by the map to chapters that were won, until the squad has grown
  Willing,   // takes what is offered first: "Start", and what stands first below a defeat
  Stubborn,  // tries again, however often
};
// Indexed by Mood, so the order has to match the enum. Its size also decides how seeds are dealt
// out to moods in Live.
constexpr int mostInARow[] = {10, 10, 100};  // defeats

void AddTo(std::string& list, const std::string& entry) { list += (list.empty() ? "" : ", ") + entry; }

/// What of a currency each thing that the player does has brought.
class Income {
public:
  explicit Income(CurrencyType type) : type(type) {}
  // Only rises are income; a fall just moves the mark. Readings of 100, 130, 90 and 95 give 30 and
  // 5, so 35 in total. The first reading sets the mark and counts for nothing. What is earned and
  // spent between two looks shows only as the difference.
  void Look(const std::string& activity) {
    // A reading before the purse is filled could be too low, and the next one would then count the
    // whole purse as income.
    if (!CurrencyManager::Instance()->isInitialized) return;
    const int now = CurrencyManager::Instance()->GetCurrencyAmount(type);
    if (held && now > *held) from[activity] += now - *held, total += now - *held;
    held = now;
  }
  double Total() const { return total; }
  // Empties the list by activity but leaves the total, so the daily report starts afresh while Own
  // still sees the whole life.
  std::string Take() {
    std::string text;
    for (const auto& [activity, amount] : std::exchange(from, {})) AddTo(text, Format("{0} {1}", {amount, activity}));
    return text;
  }

private:
  CurrencyType type;
  std::optional<int> held;
  std::map<std::string, int> from;
  double total = 0;
};

/// Notes what is used for the first time.
class Diary {
public:
  void Look() {
    for (const Feature& feature : Features()) {
      // A feature with a use is watched only while it is the current one. Otherwise coins from the
      // campaign would mark the expedition as used.
      if (HasUsed(feature) || (feature.use && &feature != current)) continue;
      const int count = feature.count();
      // try_emplace keeps the first count and hands it back ever after. With 3 noted first,
      // another 3 means nothing and a 4 marks the feature as used.
      if (count <= before.try_emplace(&feature, count).first->second) continue;
      used.insert(&feature);
      AddTo(news, feature.name);
    }
  }
  void Begin(const Feature& feature) {
    current = &feature;
    // Drops a mark from an earlier try, so that growth since then isn't credited to this one. The
    // Look below sets the new mark, and needs current to be set already.
    before.erase(&feature);
    Look();
  }
  void End() {
    // Glances come only every eighth frame, so a last look catches what happened since. It has to
    // come before current is cleared.
    Look();
    current = nullptr;
  }

  bool HasUsed(const Feature& feature) const { return used.contains(&feature); }
  std::string Unused() const {
    std::string names;
    for (const Feature& feature : Features())
      if (!HasUsed(feature)) AddTo(names, feature.name);
    return names;
  }
  std::string TakeNews() { return std::exchange(news, ""); }

private:
  std::map<const Feature*, int> before;
  std::set<const Feature*> used;
  const Feature* current = nullptr;
  std::string news;
};

// Plays the days and keeps the account of them. A day consists of visits, and each visit of uses
// and fights that end back at home. Shortcomings are gathered in faults and thrown only by Judge,
// so the life is played and told to its end; a way that is blocked throws at once.
class Life {
public:
  int mostBattles = 0;  // of the campaign, in one visit
  Mood mood = Mood::Patient;

  void LiveDay(Testbed& game, bool isLast) {
    const auto began = std::chrono::steady_clock::now();
    // The first day has no night before it. With two visits a day the clocks jump 9 hours between
    // them and 14 before the next day, 23 together; the rest is time spent playing.
    if (day > 0) Rest(game, untilMorning);
    ++day, battles = victories = 0;
    {
      // Lives only in this block, so the last uses below are still noticed and the watching stops
      // before the day is told.
      const Watch watch(*this, game);
      for (int left = FewOrMany(1, 2); left > 0; --left) {  // visits
        Play(game);
        if (left > 1) Rest(game, untilEvening);
      }
      if (isLast) UseAll(game, When::AtLast);
      game.Do("audit");
    }
    const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - began;
    std::cout << Format("day {0}, {1} s: ", {day, int(seconds.count())}) << Tell() << std::endl;
  }

  /// Throws when the game was not what its plan says. All of the life is told before.
  void Judge() {
    // Chapters that fell were judged in TellFall. The one still standing has to be judged here, or
    // a player stuck in it would go unnoticed.
    JudgeNewest(Profile().rpgLevel);
    if (longestRow > mostInARow[int(mood)]) AddTo(faults, Format("{0} battles were lost in a row", {longestRow}));
    // A stubborn player neither goes back by the map nor takes "Earlier", so an old chapter is
    // expected to stay unused.
    const std::string shunned = mood == Mood::Stubborn ? "an old chapter" : "";
    if (day >= daysToTryAll && diary.Unused() != shunned) AddTo(faults, "never used were: " + diary.Unused());
    if (!faults.empty()) throw Problem("in this life " + faults);
  }

private:
  /// Frame by frame, whatever the player is about.
  struct Watch {
    Watch(Life& life, Testbed& game) : game(game) {
      // The game keeps this function, which refers to the life, so the destructor has to take it
      // away again.
      game.afterFrame = [&life] {
        // The login is checked because the counts read the profile, which must exist by then.
        if (++life.frames % betweenGlances != 0 || !Qov::QovApp::Instance().isLoggedIn) return;
        life.diary.Look();
        for (Income* income : {&life.coins, &life.souls}) income->Look(life.activity);
      };
    }
    ~Watch() { game.afterFrame = nullptr; }
    Testbed& game;
  };

  // ---- a visit

  void Play(Testbed& game) {
    ComeHome(game);
    Care(game);
    UseAll(game, When::Daily);
    // Bad network covers only the campaign: it begins after the daily uses and is ended before the
    // Once features, whether or not it was set.
    if (game.Any(visitsInGoodWeather) == 0) game.Do("mood network flaky");
    // Counts calls of Fight, not battles, as a willing player may fight several in one call. Too
    // little stamina ends the campaign for this visit.
    for (int left = mostBattles; left > 0 && StaminaManager::Instance()->EnoughStaminaToPlay(); --left) {
      Fight(game);
      Care(game);
    }
    game.Do("mood network works");
    UseAll(game, When::Once);
  }

  void UseAll(Testbed& game, When when) {
    for (const Feature& feature : Features())
      if (feature.when == when && (when == When::Daily || !diary.HasUsed(feature))) Use(game, feature);
  }

  // The feature names a member of the remote values, and the chapter stored there is compared with
  // the player's. Without such a member it is open from the beginning.
  static bool IsOpen(const Feature& feature) {
    return !feature.chapter || Profile().TouchedRpgIndex().chapter >= Qov::RemoteConfigSDK::Values().*feature.chapter;
  }

  void Use(Testbed& game, const Feature& feature) {
    if (!feature.use || !IsOpen(feature)) return;
    activity = feature.name;
    diary.Begin(feature);
    try {
      feature.use(game);
    } catch (const Problem& problem) {
      // Puts the feature in front, as in "quests: Quests doesn't take a finger".
      throw Problem(std::string(feature.name) + ": " + problem.what());
    }
    // Ends before the way home, so what opens on that way isn't taken for a use. Its income still
    // goes to this activity, which changes only after ComeHome.
    diary.End();
    ComeHome(game);
    activity = "home";
  }

  void Care(Testbed& game) {
    CareForSquad(game);
    ComeHome(game);
  }

  // A decided battle may still have its controller, but there is nothing left to fight in it.
  static bool IsInBattle() { return BattleController::instance && !BattleController::IsDecided(); }

  /// Whatever opens by itself is answered; where that leads into a battle, it is fought.
  void ComeHome(Testbed& game) {
    auto isHome = [] {
      // The touch on "Adventure" is part of the test, because something may lie over the home
      // screen while its first tab is in front.
      return HomeUI::Exists() && HomeUI::Instance()->IsFirstTabInFront() && FindToTouch("Adventure").has_value();
    };
    if (HomeUI::Exists() && !BattleController::instance) LeaveScreen(game);
    int ways = 0;
    do {
      // Travelling stops at home or in a battle, whichever comes first. Twenty rounds are allowed
      // and the next one throws.
      if (++ways > mostWaysHome || !TravelUntil(game, [&] { return IsInBattle() || isHome(); }, longestWayHome))
        throw Problem("there is no way home");
      if (IsInBattle()) FightOut(game);
      game.RunFor(settling);
    } while (!isHome());
  }

  // ---- the campaign

  static int TeamPower() { return ServiceContainer::instance->heroCollectionDataManagementService->GetTeamPower(); }

  void Fight(Testbed& game) {
    // With chapter 12 as the newest and one step back, this gives 11; after a defeat there it
    // gives 10. It never goes below 1, so at the very beginning it isn't less than newest and the
    // newest is played.
    const int newest = Profile().rpgLevel, easier = std::max(newest - stepsBack, 1);
    // Before the first defeat in the newest chapter powerWhenBeaten is 0, which no power is below,
    // so the newest is tried first.
    const bool isGrowing = mood == Mood::Patient && TeamPower() < growthToTryAgain * powerWhenBeaten && easier < newest;
    isGrowing ? EnterOldChapter(game, easier) : game.Do("enter battle 90");
    activity = "the campaign";
    FightOut(game);
    ComeHome(game);
    activity = "home";
  }

  void FightOut(Testbed& game) {
    // Read before the battle, since a victory may move rpgLevel on and the comparison below would
    // then fail.
    const int chapter = Profile().currentRpgLevel, reached = Profile().rpgLevel;
    const ChapterRun run = ChapterRun::Play(game);
    ++battles, victories += run.isWon;
    inARow = run.isWon ? 0 : inARow + 1, longestRow = std::max(longestRow, inARow);
    if (!run.isWon) std::cout << "  lost chapter " << chapter + 1 << "\n" << run.diary << std::flush;
    // Only the newest chapter counts its defeats and remembers the power it was lost with. A
    // defeat in an older one sends the player a step further back instead.
    if (chapter == reached)
      run.isWon ? TellFall(chapter) : void((++defeats, powerWhenBeaten = TeamPower()));
    else if (!run.isWon)
      ++stepsBack;
    if (mood == Mood::Willing && StaminaManager::Instance()->EnoughStaminaToPlay() && FindToTouch("Earlier")) {
      game.Do("tap Earlier\nawait fight 90");
      // The next battle starts from the result screen, so it is fought here without going home.
      // This ends when "Earlier" isn't offered or the stamina is too low.
      return FightOut(game);
    }
    game.Do("tap Home");
    if (!game.RunUntil([] { return !BattleController::instance; }, longestWayHome))
      throw Problem("the battle doesn't end");
  }

  /// It lies below the newest one on the map.
  static void EnterOldChapter(Testbed& game, int chapter) {
    TapSoon(game, "Map");
    game.RunFor(timeToSail);
    // The map counts from 1, so chapter 4 is looked for as "5. ...".
    const std::string island = std::to_string(chapter + 1) + ". ...";
    // Pans at most once per chapter, and stops as soon as the island can be touched.
    for (int pans = 0; pans < chapter && !FindToTouch(island); ++pans) game.Do("pan 0 300\npass 0.3");
    game.Do("tap " + island);
    TapSoon(game, "SetSail");
    if (!game.RunUntil([] { return bool(BattleController::instance); }, longestWayHome))
      throw Problem("the old chapter doesn't begin");
  }

  // ---- days

  static void Rest(Testbed& game, double hours) {
    // The clocks move only while the game is closed, so it meets the new time when it opens.
    game.Close();
    MoveClocks(TimeSpan::FromHours(hours));
    if (game.Any(restsInOnePlace) == 0) game.Do("zone anywhere");
    game.Open();
  }

  // To be called once a day: it takes the news and the income lists with it, and a second call
  // would find them empty. Battles won are those of the day, while the longest row of defeats is
  // that of the whole life.
  std::string Tell() {
    std::string text = Format("chapter {0}, power {1}, {2} of {3} battles won, at most {4} lost in a row so far; owns",
                              {Profile().rpgLevel + 1, TeamPower(), victories, battles, longestRow});
    for (CurrencyType type : {CurrencyType::Coin, CurrencyType::Gem, CurrencyType::Soul, CurrencyType::Wood})
      text += Format(" {0} {1}", {EnumToText(TypeOf<CurrencyType>(), int(type)),
                                  CurrencyManager::Instance()->GetCurrencyAmount(type)});
    return text + "\n  first used: " + diary.TakeNews() + "\n  coins from: " + coins.Take() +
           "\n  souls from: " + souls.Take();
  }

  // ---- the plan

  /// As the plan counts it: without what sets of gear add.
  static int PlainPower(const HeroData& hero) {
    const CharacterStasConfig stats = HeroCollectionDB::instance->GetFinalStatsConfig(&hero).value();
    const BonusStasData worn = GearManager::Instance()->LoadBonusStats(hero.id);
    // A point of attack weighs as much as five of health. With 900 health and 150 attack, and gear
    // that adds 100 and 50, the power is 1000 + 5 * 200 = 2000.
    return int(stats.hpPower + worn.hp + 5 * (stats.attackPower + worn.dmg));
  }

  Fortune Own() {
    Fortune own{.coins = coins.Total(), .souls = souls.Total()};
    for (const PlayerRelicDto& relic : Profile().relics) own.relics[std::to_string(relic.relicId)] = relic.level;
    for (const auto& hero : ServiceContainer::instance->heroCollectionDataManagementService->GetTeamDataNotNull()) {
      ++own.heroes, own.heroLevel += float(hero->level), own.power += PlainPower(*hero);
      for (const auto& gear : GearManager::Instance()->GetGearByOwner(hero->id))
        own.gearTiers.push_back(gear->mergeRarity), own.gearLevel += float(gear->level);
    }
    // Levels were summed above and become averages here: heroes at 10 and 20 give 15. The lower
    // bound of 1 avoids a division by zero for a team without heroes or gear. Power stays a sum.
    own.heroLevel /= float(std::max(own.heroes, 1)), own.gearLevel /= float(std::max<size_t>(own.gearTiers.size(), 1));
    return own;
  }

  void TellFall(int chapter) {
    const Fortune& plan = PlannedFortunes().at(size_t(chapter));
    std::cout << Format("  chapter {0} falls on day {1}, planned for {2}, after {3} defeats\n    life: ",
                        {chapter + 1, day, plan.day, defeats})
              << Own().Describe() << "\n    plan: " << plan.Describe() << std::endl;
    // Must come before the reset below, since it judges the defeats this chapter has cost.
    JudgeNewest(chapter);
    defeats = powerWhenBeaten = 0;
  }

  void JudgeNewest(int chapter) {
    if (mood == Mood::Patient && defeats > mostDefeats)
      AddTo(faults, Format("chapter {0} cost {1} defeats", {chapter + 1, defeats}));
    // A planned day is rounded up: with 2.4, day 3 is still in time and day 4 is a fault.
    if (float(day) > std::ceil(PlannedFortunes().at(size_t(chapter)).day))
      AddTo(faults, Format("chapter {0} didn't fall before day {1}", {chapter + 1, day}));
  }

  Diary diary;
  Income coins{CurrencyType::Coin}, souls{CurrencyType::Soul};
  std::string activity = "home";
  int day = 0, frames = 0, battles = 0, victories = 0;
  // Nothing sets it back, so it keeps its distance as the newest chapter moves on.
  int stepsBack = 1;                     // to a chapter that was won, to grow there
  int defeats = 0, powerWhenBeaten = 0;  // in the newest chapter
  int inARow = 0, longestRow = 0;        // of defeats, wherever
  std::string faults;
};

void Live(Testbed& game, const Step& step) {
  Life& life = game.Kept<Life>();
  life.mostBattles = int(step.numbers[1]);
  // Seed 1 is patient, 2 willing, 3 stubborn, and 4 patient again; without a seed it is as with 1.
  life.mood = Mood((game.options.seed.value_or(1) - 1) % std::size(mostInARow));
  for (int left = int(step.numbers[0]); left > 0; --left) life.LiveDay(game, left == 1);
  life.Judge();
}

}  // namespace

// The two N arrive in this order as numbers[0], the days, and numbers[1], the battles.
static const StepForm lifeStep("live N days with N battles a visit",
                               "as the game suggests; each chapter has to fall in its time", Live);

}  // namespace Varnholt
