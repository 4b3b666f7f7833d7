/*
 * Finds buttons on the running screen by text or node name and taps them. Each search looks at the
 * screen afresh and yields a Target, and TapAndWait then runs the game until something takes a
 * finger again. The public functions wrap loops and waits around this pair, and the repeating ones
 * have a limit of taps or rounds. A search tries names in the order given, so the order of a list
 * is its priority.
 */
#include "tests/drivers/life/curious_hand.h"

#include "engine/input/sight.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "game/backend/qov_app.h"
#include "game/core/popups/notification_controller.h"
#include "game/home/home_ui.h"
#include "tests/drivers/hand.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

constexpr double afterTap = 0.7, longestWait = 15, longestShow = 60, longestLook = 2.5;  // seconds
constexpr int mostTaps = 60, mostAnswers = 20, betweenLooks = 4;                         // the last one in frames

constexpr std::string_view answers[] = {"CloseFeature", "GuidedButton", "Welcome",         "Skip",
                                        "Collect",      "Continue",     "Tap to continue", "Hurry"};
/// Of the message box; the harmless ones first.
constexpr std::string_view refusals[] = {"Exit", "No", "Yes"};

/// The nearest way out first.
constexpr std::string_view exits[] = {"Exit", "Close", "Leave", "LeaveTraining", "Back", "Battle"};
constexpr int mostScreens = 6;  // that lie over each other

using Controls = std::vector<Ref<const Node>>;

struct Target {
  Vec2 place{0};
  Ref<const Node> node;
};

/// What takes a finger there; none for a button that rests.
const Node* AnswersTo(const Sight& sight) {
  // Both casts accept null, so a sight that is out of reach or has no Pressable falls through to
  // the last return.
  const auto* pressable = sight.isReachable && sight.node ? sight.node->GetInParents<Pressable>() : nullptr;
  const auto* control = dynamic_cast<const Control*>(pressable);
  if (control && !(control->IsEnabled() && control->IsInteractable())) return nullptr;
  const auto* component = dynamic_cast<const Component*>(pressable);
  return component ? component->node : nullptr;
}

// Needs a sight that has a node; FindOpen asks AnswersTo first, which turns the others away.
bool IsCalled(const Sight& sight, const Node&, std::string_view name) {
  return sight.text == name || sight.node->name == name;
}
/// A button without a surface of its own is met by what lies on it.
bool LiesOn(const Sight&, const Node& pressed, std::string_view name) { return pressed.name == name; }

/// Of the first thing that has one.
std::optional<Target> FindOpen(std::span<const std::string_view> things, const Controls& except = {}) {
  const std::vector<Sight> sights = LookAtScreen();
  // The name is the outer loop, so an "Exit" anywhere wins over a "Close" that was seen earlier.
  // For one name, a text or node that matches itself wins over a button that merely lies beneath.
  for (std::string_view thing : things)
    for (auto isIt : {IsCalled, LiesOn})
      for (const Sight& sight : sights) {
        const Node* node = AnswersTo(sight);
        if (node && isIt(sight, *node, thing) && std::ranges::count(except, node) == 0)
          return Target{sight.place, node};
      }
  return {};
}

bool IsTimeToLook() { return Time::FrameCount() % betweenLooks == 0; }

/// A video that it begins is watched to its end, and so is a show that lets nobody do anything else.
void TapAndWait(Testbed& game, const Target& target) {
  Hand::Tap(game, target.place);
  // Without this pause the screen from before the tap could satisfy canGoOn at once.
  game.RunFor(afterTap);
  auto canGoOn = [] {
    return IsTimeToLook() && !IsTextOnScreen("A video is playing") && std::ranges::any_of(LookAtScreen(), AnswersTo);
  };
  // The result is dropped: after 60 seconds the caller simply goes on.
  game.RunUntil(canGoOn, longestShow);
}

bool IsBoxOpen() {
  const auto& box = NotificationController::instance;
  return box && box->IsShowing();
}

/// Without what changes by itself.
std::string WhatThereIs() {
  const Qov::QovApp& app = Qov::QovApp::Instance();
  // A copy, so the resets below leave the player's own profile as it is.
  VnUserProfile profile = *app.profile;
  profile.etag.reset(), profile.timeGetStamina.reset();
  return ToJson(profile) + ToJson(app.extendPlayerProfile.battlePassParticipant);
}

}  // namespace

static bool TapFirst(Testbed& game, std::span<const std::string_view> things) {
  const std::optional<Target> target = FindOpen(things);
  if (target) TapAndWait(game, *target);
  return target.has_value();
}

bool TapIfOpen(Testbed& game, std::string_view thing) { return TapFirst(game, {&thing, 1}); }

void TapSoon(Testbed& game, std::string_view thing) {
  if (!game.RunUntil([&] { return IsTimeToLook() && FindOpen({&thing, 1}); }, longestWait))
    throw Problem(std::string(thing) + " doesn't take a finger");
  TapIfOpen(game, thing);
}

void AnswerAll(Testbed& game) {
  // Refusals are tried only while a message box shows, or "Exit" would close ordinary screens.
  // Twenty taps are allowed; the twenty-first finds left at 0 and throws.
  for (int left = mostAnswers; TapFirst(game, answers) || (IsBoxOpen() && TapFirst(game, refusals)); --left)
    if (left == 0) throw Problem("there is always something more to answer");
}

void LeaveScreen(Testbed& game) {
  for (int left = mostScreens; left > 0; --left) {
    AnswerAll(game);
    // The exits come last in the condition, so nothing is tapped once the first tab is in front.
    if (!HomeUI::Exists() || HomeUI::Instance()->IsFirstTabInFront() || !TapFirst(game, exits)) return;
  }
}

void TapAll(Testbed& game, std::initializer_list<std::string_view> things) {
  Controls inVain;
  game.RunUntil([&] { return IsTimeToLook() && FindOpen({things.begin(), things.size()}); }, longestLook);
  for (int taps = 0; taps < mostTaps; ++taps) {
    AnswerAll(game);
    const std::optional<Target> next = FindOpen({things.begin(), things.size()}, inVain);
    if (!next) return;
    const std::string before = WhatThereIs();
    TapAndWait(game, *next);
    // Compared before AnswerAll runs again, so only this tap and its wait count. A button that
    // changed the profile stays in play and is tapped again.
    if (WhatThereIs() == before) inVain.push_back(next->node);
  }
}

}  // namespace Varnholt
