// A player who has no plan and no patience.
#include <deque>

#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/input/keys.h"
#include "engine/input/sight.h"
#include "engine/loop/loop.h"
#include "engine/physics/collider.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/joystick.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/buildings/base_building.h"
#include "game/buildings/editor/placement_system.h"
#include "game/devtools/overlays/marketing_help.h"
#include "game/economy/shop/ui_shop_manager.h"
#include "game/gear/blacksmith/popup_blacksmith.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/hero_management/training/ui_training_hero_manager.h"
#include "game/home/expedition/afk_collect_ui_manager.h"
#include "game/home/home_ui.h"
#include "game/home/island_ways.h"
#include "game/map/tiles/tile.h"
#include "game/roguelike/relics/relic_card_canvas.h"
#include "tests/drivers/hand.h"
#include "tests/drivers/home/day_books.h"
#include "tests/drivers/ledger.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

namespace {

// Also the longest wait for a haunt to open, and for outstanding battle rewards.
constexpr int longestHelpless = 60;    // seconds in which nothing answers to a finger
constexpr size_t touchesTold = 12;     // when it fails
// A chance of one in 30 per touch to go there anew, so 30 is an average. In flight mode it is the
// exact length of a stay.
constexpr int touchesInOnePlace = 30;  // about so many, where there are several
constexpr int touchesInOneMood = 10;
constexpr int touchesInOneZone = 60;
constexpr int cellsToOne = 16;    // of the island: more would draw all touches
constexpr int touchesToAKey = 8;  // of developers
constexpr int longestLine = 300;  // that is wiped away

// The place is where it answered when the screen was looked at; by the time of a touch it may have
// moved.
struct Reachable {
  Ref<Node> node;  // none for what developers see over the game
  Vec2 place;
  std::string text;
};

// With the parent's name, as in "quest_row(Clone)/Go", buttons of different rows and windows stay
// apart, while the cells of one list share a name. AnyKind relies on that.
std::string NameOf(const Node& node) { return (node.Parent() ? node.Parent()->name + "/" : "") + node.name; }

/// Buildings of the player's island, and the ground for one that hangs in the air.
bool IsArranged(const Node& node) {
  // Tiles count only while the editor is busy with a building; otherwise the ground is no target.
  const auto& editor = PlacementSystem::instance;
  return editor && (node.Get<BaseBuilding>() || (editor->State() != BuildingState::NONE && node.Get<Tile>()));
}

/// The object that answers to a finger at this pixel, if any does.
Node* AnswersAt(Vec2 pixel) {
  // Climbs from what lies under the finger to the first ancestor that answers. Where there is a
  // control, it alone decides for its node: a disabled one is passed over even if the node is
  // pressable, and the search goes on above it.
  for (Node* node = MetAt(pixel); node; node = node->Parent()) {
    auto* control = node->Get<Control>();
    if (control ? control->IsEnabled() && control->IsInteractable()
                : node->Get<Pressable>() || node->Get<Draggable>() || IsArranged(*node))
      return node;
  }
  return nullptr;
}

/// Each once, however much it shows.
std::vector<Reachable> AllReachable() {
  std::vector<Reachable> all;
  const Rect screen{Vec2(0), Vec2(Window::Size())};
  // Asks again what answers at the place, so something covered gives way to what covers it. A node
  // already in the list is not added twice, and places off the screen are dropped.
  auto tryAt = [&](Vec2 place) {
    Node* node = screen.Contains(place) ? AnswersAt(place) : nullptr;
    if (node && std::ranges::none_of(all, [&](const Reachable& one) { return one.node == node; }))
      all.push_back({node, place});
  };
  int cells = 0;
  // What has no node is taken as it is, without that test. Of the reachable tiles the 16th, the
  // 32nd and so on are tried; other things don't advance the count.
  for (const Sight& sight : LookAtScreen())
    if (!sight.node)
      all.push_back({nullptr, sight.place, sight.text});
    else if (sight.isReachable && (!sight.node->Get<Tile>() || ++cells % cellsToOne == 0))
      tryAt(sight.place);
  // Pressable things in the world are tried at the middle of their colliders, as the camera shows
  // it.
  if (Camera* camera = MainCamera())
    for (Collider* collider : FindAll<Collider>())
      if (collider->node->GetInParents<Pressable>()) tryAt(camera->ToScreen(collider->WorldBounds().Center()));
  // Four points down the middle of the screen: at a height of 1000 pixels 100, 300, 700 and 900.
  for (float height : {0.1f, 0.3f, 0.7f, 0.9f}) tryAt(screen.size * Vec2(0.5f, height));  // for what can't be seen
  return all;
}

/// Where somebody stays, and comes back to whenever a touch has led away.
struct Haunt {
  // Plain function pointers without state, so that a Haunt can be copied and its `isPart`
  // compared, as the flight step does.
  bool (*isThere)();
  // Looks into the node, so entries without one must be gone before. WaitForReachable removes
  // them, and asks it only where isThere holds.
  bool (*isPart)(const Reachable& one);  // unlike what leads away
  // An entry that stands twice is drawn twice as often, and the same goes for the moods.
  std::vector<const char*> ways;         // from the home screen; any of them
  std::vector<std::string> deeds;        // buttons that count most; they get every third touch
  std::vector<const char*> moods = {};   // that change meanwhile
};

bool IsOnIsland() { return bool(PlacementSystem::instance); }
bool IsOfEditor(const Reachable& one) {
  // Needs the editor's instance, which isThere has made sure of. The ways off the island lie in
  // the same scene and have to be told apart.
  return one.node->GetScene() == PlacementSystem::instance->node->GetScene() && !one.node->GetInParents<IslandWays>();
}
// Two of seven moods are "backend works", so that enough building succeeds between the troubles.
const Haunt island{IsOnIsland,
                   IsOfEditor,
                   {"Island"},
                   {"Build", "Buy", "Place", "Confirm"},
                   {"backend works", "backend works", "backend refuses", "backend dawdles", "network loses-answers",
                    "network flaky", "network works"}};

// The hero screen has to be active, since it can exist without being shown; for the other two it
// is enough to be found.
bool IsAmongHeroes() {
  return (HeroManagementUI::instance && HeroManagementUI::instance->IsActive()) || Find<PopupBlacksmith>() ||
         Find<UITrainingHeroManager>();
}
/// All popups around heroes and gear have screens of their own.
bool IsOfHeroes(const Reachable& one) {
  return !one.node->GetInParents<HomeUI>() || one.node->GetInParents<HeroManagementUI>();
}
const Haunt heroes{IsAmongHeroes,
                   IsOfHeroes,
                   {"Heroes", "Heroes", "Blacksmith", "Training"},
                   {"LevelUp", "Quick", "LimitBreak", "Confirm", "Equip", "Unequip", "Change", "EquipBest", "Reset",
                    "Merge", "AutoMerge", "SelectAll", "Scrap", "Buy", "StartTraining", "FinishTraining", "Claim"}};

bool IsBuying() { return Find<UIShopManager>() || Find<RelicCardCanvas>(); }
/// Neither another tab, nor a screen of the home that has nothing to do with it.
bool IsOfShop(const Reachable& one) {
  // Looks at every ancestor too, so whatever lies anywhere below one of these names counts as
  // leading away.
  constexpr std::string_view away[] = {"Battle", "Heroes", "Challenges", "TopBar"};
  for (const Node* node = one.node.Get(); node; node = node->Parent())
    if (std::ranges::count(away, node->name)) return false;
  return true;
}
// Its moods reach from payments to ads, backend and network. They are set one at a time, so
// troubles of several services can add up until "works" is drawn for each.
const Haunt shop{IsBuying,
                 IsOfShop,
                 {"Shop", "Shop", "Relics"},
                 {"Pay", "Cancel", "Draw", "Roll", "pack_offer(Clone)", "pack_chapter(Clone)", "pack_ads(Clone)",
                  "pack_bundle(Clone)", "pack_currency(Clone)", "pack_special(Clone)", "pack_hero(Clone)"},
                 {"payment works",  "payment works",   "payment works",   "payment cancelled",     "payment refuses",
                  "payment later",  "payment dawdles", "payment away",    "payment loses-answers", "ads works",
                  "ads left-early", "ads refuses",     "ads none-there",  "ads dawdles",           "backend works",
                  "backend works",  "backend refuses", "backend dawdles", "backend away",          "network flaky",
                  "network works"}};

/// Whatever lies over the home screen belongs to them, but for the ways elsewhere.
bool IsOfPresents(const Reachable& one) { return !one.node->GetInParents<HomeUI>(); }
/// Unlike the ways from quests into battles.
bool IsClaimed(const Reachable& one) { return IsOfPresents(one) && NameOf(*one.node) != "quest_row(Clone)/Go"; }
const Haunt presents{IsAmongPresents,
                     IsOfPresents,
                     {"Quests", "Carnival", "AdventureLog", "Expedition", "BattlePass"},
                     {"Claim", "ClaimWeekly", "Day", "Level", "Free", "Premium", "Buy", "Pay", "Video", "Stamina"},
                     {"backend works", "backend works", "backend refuses", "backend dawdles", "backend away",
                      "network flaky", "network works", "ads works", "ads left-early"}};

// Looks at the screen before each touch, picks something that answers and does one of several
// things to it. Every choice is drawn from the testbed, so one more draw anywhere shifts all that
// follow for the same seed. It keeps a pointer to the haunt, which has to outlive it.
class RandomPlayer {
public:
  /// Without a haunt it goes anywhere.
  explicit RandomPlayer(Testbed& game, const Haunt* haunt = nullptr) : game(game), haunt(haunt) {}

  void Play(int touches) {
    // The try is the loop's body, so a game that quits costs one touch, and after the restart the
    // next one follows. Any other Problem ends the run, with the touch's number and the last ones
    // before it.
    for (int i = 1; i <= touches; ++i) try {
        Touch();
        // About 15 of 100 pauses may last up to two seconds, the others up to 0.3, so many touches
        // fall into something still moving.
        game.RunFor(game.Chance() < 0.15 ? 2 * game.Chance() : 0.3 * game.Chance());
        game.Do("red-dots");
      } catch (const Problem& problem) {
        if (!game.IsOpen() || !IsQuitting())
          throw Problem("touch " + std::to_string(i) + ": " + problem.what() + LastTouches());
        Note("the game quits");
        game.Do("restart");
      }
  }

private:
  void Touch() {
    // The order counts: coming to the haunt resets the backend and network moods, so a new mood is
    // drawn afterwards, or it would be lost. The draw for restlessness is made only where there
    // are several ways.
    const bool isRestless = haunt && haunt->ways.size() > 1 && game.Any(touchesInOnePlace) == 0;
    if (haunt && (isRestless || !haunt->isThere())) ComeToHaunt();
    if (haunt && !haunt->moods.empty() && game.Any(touchesInOneMood) == 0)
      game.Do("mood " + std::string(haunt->moods[game.Any(haunt->moods.size())]));
    if (game.Any(touchesInOneZone) == 0) game.Do("zone anywhere");
    // While a text is being typed every second touch goes to the keyboard, otherwise one in eight.
    if (IsDeveloperRun() && game.Any(Typing::IsOn() ? 2 : touchesToAKey) == 0) return UseKeyboard();
    const std::vector<Reachable> all = WaitForReachable();
    // AnyKind works on a copy, so `all` stays whole for the second tap further down. Only without
    // a haunt can the node be missing.
    const auto [node, place, text] = haunt ? AnyKind(all) : all[game.Any(all.size())];
    if (!node) return Note("tap \"" + text + "\""), Hand::TapAtOnce(game, place);
    const std::string name = NameOf(*node);
    // Of 100 touches on a plain button 4 go back, 6 land anywhere, 10 drag, 4 hold, 18 tap twice,
    // 8 tap something else as well and 50 tap once. What can be dragged is dragged in 50 and
    // tapped once in 40.
    const int kind = game.Any(100);
    if (kind < 4) {
      Note("back"), Hand::LeaveAndReturn(game);
    } else if (kind < 10) {
      Note("tap anywhere"), Hand::TapAtOnce(game, Anywhere());
    } else if (kind < 20 || (kind < 60 && (node->Get<Draggable>() || IsArranged(*node)))) {
      // The joystick is asked after this, so unless it can be dragged itself, it is steered in 80
      // of 100 touches.
      Note("drag " + name), Hand::Swipe(game, place, Anywhere());
    } else if (node->Get<Joystick>() && Hand::ReachesJoystick()) {
      const double angle = game.Chance() * 2 * M_PI;
      Note("steer"), Hand::Steer(game, Vec2(std::cos(angle), std::sin(angle)), 2 * game.Chance());
    } else if (kind < 24) {
      Note("hold " + name), Hand::Hold(game, place, game.Chance());
    } else if (kind < 42) {
      Note("tap " + name + " twice"), Hand::TapAtOnce(game, place), Hand::TapAtOnce(game, place);
    } else if (kind < 50) {
      // Both places come from the same look at the screen, so the second tap goes where its target
      // was before the first had any effect.
      const Reachable& next = all[game.Any(all.size())];
      Note("tap " + name + ", and at once " + (next.node ? next.node->name : next.text));
      Hand::TapAtOnce(game, place), Hand::TapAtOnce(game, next.place);
    } else {
      Note("tap " + name), Hand::TapAtOnce(game, place);
    }
  }

  template <size_t count>
  const char* AnyOf(const char* const (&texts)[count]) {
    return texts[game.Any(count)];
  }

  /// Any key; and into whatever takes a text, some line.
  void UseKeyboard() {
    // One key in three is Tab, the others are drawn from all names but the last. The key may have
    // opened a text field, so it is asked again whether something is being typed.
    if (!Typing::IsOn()) {
      const auto& keys = TypeOf<Key>().names;  // the last one only counts them
      const auto& [name, key] = game.Any(3) == 0 ? keys[size_t(Key::Tab)] : keys[size_t(game.Any(keys.size() - 1))];
      Note("key " + name), Hand::PressKey(game, Key(key));
    }
    if (!Typing::IsOn()) return;
    // Any(2) gives 0 or 1: half the time the old text stays and the new line is added to it,
    // otherwise 300 backspaces wipe it.
    for (int letter = game.Any(2) * longestLine; letter > 0; --letter) Keyboard::Press(Key::Backspace);
    Keyboard::Release(Key::Backspace);
    game.RunFrames();
    const std::string line = AnyLine();
    Note("type " + line), Keyboard::Type(line);
    game.RunFrames();
    Hand::PressKey(game, Key::Return);
  }

  std::string AnyLine() {
    // Beginnings that look like commands meet endings that are hard to parse: both limits of a
    // 32-bit int, a number beyond them, a fraction, blanks, placeholders, markup, quotes and
    // letters outside ASCII. Up to four are joined, as in "add gem 3 1.5"; with the empty
    // beginning there may be endings alone, or nothing.
    static constexpr const char* beginnings[] = {"add gem", "add coin", "add stamina", "boss",  "home",
                                                 "cards",   "speed",    "add",         "speed", ""};
    static constexpr const char* endings[] = {" 0",           " 1",   " 3", " 12", " -1", " 2147483647", " -2147483648",
                                              " 99999999999", " 1.5", " ",  "",    "\t",  "%s",          " legendary",
                                              " common",      "ß",    "💀", "{0}", "<b>", "\"'\\"};
    std::string line = AnyOf(beginnings);
    for (int rest = game.Any(5); rest > 0; --rest) line += AnyOf(endings);
    return line;
  }

  /// A list of a hundred cells draws no more touches than the button beside it.
  Reachable AnyKind(std::vector<Reachable> all) {
    // If any deed is in reach, a third of the touches choose among deeds alone. Then a name is
    // drawn, and one of those that bear it: beside a hundred cells of one name a single button
    // gets half the touches, not one in 101.
    auto isDeed = [&](const Reachable& one) { return std::ranges::count(haunt->deeds, one.node->name) > 0; };
    if (std::ranges::any_of(all, isDeed) && game.Any(3) == 0) std::erase_if(all, std::not_fn(isDeed));
    std::vector<std::string> names;
    for (const Reachable& one : all)
      if (std::ranges::find(names, NameOf(*one.node)) == names.end()) names.push_back(NameOf(*one.node));
    // A reference into `names`, not into `all`, so it stays valid while entries are erased below.
    const std::string& name = names[game.Any(names.size())];
    std::erase_if(all, [&](const Reachable& one) { return NameOf(*one.node) != name; });
    return all[game.Any(all.size())];
  }

  std::vector<Reachable> WaitForReachable() {
    // Looks again every six frames. Unscaled time keeps the limit the same when the game is paused
    // or speeded up.
    for (const double end = Time::Unscaled() + longestHelpless; Time::Unscaled() < end; game.RunFrames(6)) {
      auto all = AllReachable();
      // Neither developers' elements, nor becoming somebody new, who has nothing there, are part of it; and whoever
      // has no code for a gift would ask for it again and again, on the way out.
      if (haunt)
        std::erase_if(all, [](const Reachable& one) {
          return !one.node || one.node->name == "ConfirmLogout" || one.node->name == "GiftCode";
        });
      if (!all.empty()) {
        // Keeps to the haunt only if it is open and something of it can be reached. Otherwise
        // everything stays eligible, so a window from elsewhere that lies on top can still be
        // closed.
        if (haunt && haunt->isThere() && std::ranges::any_of(all, haunt->isPart))
          std::erase_if(all, std::not_fn(haunt->isPart));
        return all;
      }
      // Whoever takes pictures knows where the unseen button is that ends that.
      if (MarketingHelp::instance && MarketingHelp::instance->hideUI) MarketingHelp::instance->ToogleUI();
    }
    throw Problem("a finger has reached nothing for " + std::to_string(longestHelpless) + " seconds");
  }

  static bool IsAllPaid() {
    using Qov::UnpaidClaims::OfKind;
    return OfKind("raid ").IsEmpty() && OfKind("battle ").IsEmpty() && OfKind("league ").IsEmpty();
  }

  // Tries up to three times, each with a newly drawn way: home first, then a tap on the way, then
  // a wait until the haunt is open.
  void ComeToHaunt() {
    // A haunt without moods leaves the services as the script has set them, which flight mode
    // depends on.
    if (!haunt->moods.empty()) game.Do("mood backend works\nmood network works");  // or there is no way in
    for (int attempt = 1; attempt <= 3; ++attempt) {  // an offer may open in front of the finger
      game.Do("come home 600");
      if (!IsAllPaid()) {  // a battle or the league was opened by chance, and what it pays is still being made
        game.RunUntil(IsAllPaid, longestHelpless);
        game.Do("come home 600");
      }
      game.Do(std::string("tap ") + haunt->ways[game.Any(haunt->ways.size())]);
      if (game.RunUntil(haunt->isThere, longestHelpless)) return;
    }
    throw Problem("the way there leads nowhere");
  }

  // Braces make C++ evaluate the two draws from left to right, so a seed gives the same point with
  // every compiler; parentheses would leave the order open.
  Vec2 Anywhere() { return Vec2{game.Chance(), game.Chance()} * Vec2(Window::Size()); }

  // Logs every touch, but keeps the latest twelve for the message of a failure.
  void Note(const std::string& touch) {
    Log("random: " + touch);
    last.push_back(touch);
    if (last.size() > touchesTold) last.pop_front();
  }
  std::string LastTouches() const {
    std::string text = "\nWith seed " + std::to_string(game.options.seed.value_or(0)) + ", the last touches:";
    for (const std::string& touch : last) text += "\n  " + touch;
    return text;
  }

  Testbed& game;
  const Haunt* haunt;
  std::deque<std::string> last;
};

}  // namespace

static const StepForm randomStep("random N", "so many touches, by the seed; a game that quits begins again",
                                 [](Testbed& game, const Step& step) {
                                   RandomPlayer(game).Play(int(step.numbers[0]));
                                 });
static const StepForm buyStep("buy N", "so many touches in shop and relics, by the seed, whatever mood services are in",
                              [](Testbed& game, const Step& step) {
                                RandomPlayer(game, &shop).Play(int(step.numbers[0]));
                              });
static const StepForm arrangeStep("arrange N",
                                  "so many touches on the player's island, by the seed, while the books are kept; "
                                  "it goes there by itself",
                                  [](Testbed& game, const Step& step) {
                                    // The books have to be opened before the first touch and last
                                    // until after the final one, so they are a local that outlives
                                    // the player.
                                    const Ledger books(game, &IsOnIsland);
                                    RandomPlayer(game, &island).Play(int(step.numbers[0]));
                                  });
static const StepForm flightStep("random N in flight mode",
                                 "so many touches wherever anything is claimed, raised, merged or bought; nothing "
                                 "changes the mood of a service",
                                 [](Testbed& game, const Step& step) {
                                   const Haunt* haunts[] = {&heroes, &presents, &shop, &island};
                                   // Goes in stays of 30 touches, so N = 70 makes 30, 30 and 10,
                                   // and the same haunt may be drawn again. Each stay has a new
                                   // player, so a failure counts its touches from the start of
                                   // that stay.
                                   for (int left = int(step.numbers[0]); left > 0; left -= touchesInOnePlace) {
                                     // A copy, since the shared haunts are constant and the other
                                     // steps need their moods.
                                     Haunt haunt = *haunts[game.Any(std::size(haunts))];
                                     haunt.moods.clear();
                                     // Among the presents, the "Go" buttons of quests are left out
                                     // as well, since they lead into battles.
                                     if (haunt.isPart == IsOfPresents) haunt.isPart = IsClaimed;
                                     RandomPlayer(game, &haunt).Play(std::min(left, touchesInOnePlace));
                                   }
                                 });
static const StepForm tendStep(
    "random N among heroes", "so many touches on the screens of heroes and gear, by the seed, while the books are kept",
    [](Testbed& game, const Step& step) {
      // Books are kept for heroes and gear alone, so what an open expedition window pays must not
      // be held against them.
      const Ledger books(game, [] { return IsAmongHeroes() && !Find<AfkCollectUIManager>(); });  // expeditions pay
      RandomPlayer(game, &heroes).Play(int(step.numbers[0]));
    });
static const StepForm presentsStep(
    "random N among presents",
    "so many touches on the screens of what comes with the days, by the seed, while the books are kept",
    [](Testbed& game, const Step& step) {
      const DayBooks books(game);
      RandomPlayer(game, &presents).Play(int(step.numbers[0]));
    });
