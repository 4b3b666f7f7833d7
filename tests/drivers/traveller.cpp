// Somebody new to the game, who taps whatever leads on: through the story, battles, and what the home screen presents.
#include "tests/drivers/traveller.h"

#include "engine/input/sight.h"
#include "engine/input/touch.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/core/scenes/transition_fx.h"
#include "game/data/tables/level_configs.h"
#include "game/economy/currency_manager.h"
#include "game/home/home_ui.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "tests/drivers/scripted_player.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

// `WhatIsLost` compares these amounts with those after a new start.
constexpr CurrencyType shownAtHome[] = {CurrencyType::Coin, CurrencyType::Gem, CurrencyType::Wood, CurrencyType::Soul};
constexpr double longestWay = 90,
                 lastSteps = 10;          // seconds: from a start to where it leads, and those in which it dies
constexpr double longestWaitForHand = 5;  // seconds
constexpr float longestStage = 8;         // seconds until it is won at once, unless it has a boss
constexpr int betweenTaps = 8;            // frames
constexpr int tapsInVain = 8;             // on the same thing, until another way is tried

/// The best first.
constexpr const char* waysOn[] = {"Welcome",  "Collect", "Claim",     "CloseFeature",  "GuidedButton",
                                  "Continue", "Close",   "Exit",      "Adventure",     "Battle",
                                  "Back",     "Leave",   "LeaveTeam", "LeaveTraining", "Cancel"};

// Makes at most one move a call and expects a call each frame. A tap takes two: one presses, the
// next lifts. It lives in `Testbed::Kept`, so what it has seen outlasts a restart of the game.
class Traveller {
public:
  Map<CurrencyType, int> shown;
  std::optional<bool> goesOn;  // with a run that was broken off; else by chance

  void Act(Testbed& game) {
    // Overwritten at every call at home, so what was properly spent isn't taken for a loss later.
    if (IsAtHome())
      for (CurrencyType type : shownAtHome) shown[type] = CurrencyManager::Instance()->GetCurrencyAmount(type);
    // Comes before everything that may return, or the finger would stay down.
    if (std::exchange(isTapping, false)) return Fingers::Lift(0);
    if (BattleController::IsGamePlaying() && !BattleController::IsNewEndGame() &&
        !BattleController::IsStage(CampaignMapType::Boss) && BattleController::instance->timePlay > longestStage)
      BattleController::instance->CallEndGame();
    // Of frames 16 to 23, only 16 may tap.
    const bool isThinking = Time::FrameCount() % betweenTaps != 0;
    // During the fight the scripted player acts in every frame. At the result it leaves each
    // eighth one to the taps below.
    if (BattleController::instance && (isThinking || !ScriptedPlayer::IsAtResult()))
      return game.Kept<ScriptedPlayer>().Act();
    if (isThinking) return;
    game.Kept<ScriptedPlayer>().Rest();
    // The first thing found ends the search, so no more than one press is made. The dice are
    // thrown even when `goesOn` is set, because the argument of `value_or` is worked out first;
    // setting it therefore doesn't shift the chances that follow.
    Tap("Home") || Tap(goesOn.value_or(game.Any(2)) ? "Yes" : "No") ||
        std::ranges::any_of(waysOn, [&](auto way) { return GoOn(way); });
  }

  // Behind a transition the home screen may exist already without counting as reached.
  static bool IsAtHome() { return HomeUI::Exists() && !TransitionFX::Instance()->isShowing; }

private:
  bool GoOn(const char* way) {
    // Comparing pointers is enough, as the names come from `waysOn`, whose pointers stay the same.
    const bool isSame = way == lastWay;
    // After eight taps on "Claim" that is still there, the ninth turn passes it over and the later
    // names are tried. If none of them is found, "Claim" gets eight more.
    if (isSame && taps == tapsInVain && FindToTouch(way)) {  // else nothing beside it can be reached, either
      taps = 0;                                              // left out this once
      return false;
    }
    if (!Tap(way)) return false;
    taps = isSame ? taps + 1 : 1;
    lastWay = way;
    return true;
  }
  // Tells whether the thing was there. `isTapping` makes the next `Act` lift the finger.
  bool Tap(const char* thing) {
    const std::optional<Sight> sight = FindToTouch(thing);
    if (sight) Fingers::Press(0, sight->place);
    return isTapping = sight.has_value();
  }

  bool isTapping = false;
  const char* lastWay = nullptr;
  int taps = 0;  // on it
};

// An empty text means that nothing is lost. Only a smaller amount counts: 100 shown and 75 held is
// a loss, 120 held is not.
std::string WhatIsLost(const Traveller& traveller) {
  for (const auto& [type, amount] : traveller.shown)
    if (const int held = CurrencyManager::Instance()->GetCurrencyAmount(type); held < amount)
      return EnumToText(TypeOf<CurrencyType>(), int(type)) + ": " + std::to_string(held) + " are left of " +
             std::to_string(amount);
  Set<int> heroes;
  for (const PlayerHeroViewModel& hero : Qov::QovApp::Instance().profile->heroes)
    if (!heroes.Add(hero.heroId)) return "hero " + std::to_string(hero.heroId) + " is there twice";
  return "";
}

}  // namespace

// `holds` is asked before `Act`, and the order matters twice. `ComeHome` sees the "Adventure"
// button before the traveller can tap it, and `DieOnTheWay` stops at home before `shown` is
// overwritten with what the new start holds.
bool TravelUntil(Testbed& game, const std::function<bool()>& holds, double seconds) {
  const bool hasCome = game.RunUntil([&] { return holds() || (game.Kept<Traveller>().Act(game), false); }, seconds);
  // Done whether the goal was reached or the time ran out.
  game.Kept<ScriptedPlayer>().Rest();
  return hasCome;
}
static void Travel(Testbed& game, double seconds) {
  TravelUntil(game, [] { return false; }, seconds);
}

static const StepForm travelStep("travel SECONDS",
                                 "goes on as somebody new would, through story, short battles and home",
                                 [](Testbed& game, const Step& step) { Travel(game, step.numbers[0]); });

static void FollowHand(Testbed& game, const Step& step) {
  // The count in the message includes the tap that failed: of 3, when the second finds no hand, it
  // says 2 to go.
  for (int taps = int(step.numbers[0]); taps > 0; --taps) {
    if (!game.RunUntil([] { return FindToTouch("GuidedButton").has_value(); }, longestWaitForHand))
      throw Problem("the hand points at nothing, with " + std::to_string(taps) + " taps to go");
    game.Do("pass 0.5\ntap GuidedButton");
  }
}
static const StepForm handStep("follow the hand N times", "taps what a guidance points at, one thing after the other",
                               FollowHand);

static void ComeHome(Testbed& game, const Step& step) {
  if (!TravelUntil(game, [] { return FindToTouch("Adventure").has_value(); }, step.numbers[0]))
    throw Problem("there is no way home");
}
static const StepForm comeHomeStep("come home SECONDS", "travels on until the next battle can be begun", ComeHome);

static void EnterBattle(Testbed& game, const Step& step) {
  Traveller& traveller = game.Kept<Traveller>();
  // Answers "Yes" to the question about a broken-off run, instead of leaving it to chance.
  traveller.goesOn = true;
  const bool hasCome = TravelUntil(game, [] { return bool(BattleController::instance); }, step.numbers[0]);
  // The traveller is kept from step to step, so a later `travel` would otherwise still answer
  // "Yes".
  traveller.goesOn = {};
  if (!hasCome) throw Problem("it doesn't come to that");
}
static const StepForm enterStep("enter battle SECONDS",
                                "from the home screen: a run that was broken off goes on, else the next one begins",
                                EnterBattle);

// `numbers[0]` is the chapter and `numbers[1]` the tries. A level of 2 counts as chapter 3. The
// level is looked at before the tries, so a chapter already reached costs no fight, and "within 2"
// fails only after two fights that didn't lead there.
static void ReachChapter(Testbed& game, const Step& step) {
  int triesLeft = int(step.numbers[1]);
  while (Qov::QovApp::Instance().profile->rpgLevel + 1 < int(step.numbers[0])) {
    if (triesLeft-- == 0) throw Problem("every try is lost");
    game.Do("enter battle 60\nfight battle 1800\ncome home 60");
  }
}
static const StepForm reachStep("reach chapter N within N",
                                "fights whole battles from home to home, again after a defeat; within so many tries",
                                ReachChapter);

static void DieOnTheWay(Testbed& game, const Step& step) {
  game.Do("frame-rate 20");
  // With "die within 100" and a chance of 0.25 it travels 25 seconds; the moment of death then
  // falls into the `lastSteps` after that.
  Travel(game, game.Chance() * step.numbers[0]);
  game.Do("kill anywhere in travel " + std::to_string(lastSteps));
  // Whoever dies before the tutorial battle is over may come out there instead of at home.
  auto hasArrived = [] {
    return Traveller::IsAtHome() || (BattleController::IsGamePlaying() && TutInHomeManager::IsInBattleTut());
  };
  if (!TravelUntil(game, hasArrived, longestWay)) throw Problem("it comes out neither at home nor in the first battle");
  // `shown` still holds the amounts from before the death, as the traveller hasn't acted at home
  // since.
  if (const std::string lost = WhatIsLost(game.Kept<Traveller>()); !lost.empty()) throw Problem(lost);
}
static const StepForm dieStep("die within SECONDS",
                              "travels on and dies at any moment; the next start has to lead home or into the first "
                              "battle, with all that was shown before",
                              DieOnTheWay);

}  // namespace Varnholt
