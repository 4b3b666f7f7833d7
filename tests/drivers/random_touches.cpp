// A player who has no plan and no patience.
#include <deque>

#include "engine/base/log.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/input/sight.h"
#include "engine/loop/loop.h"
#include "engine/physics/collider.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/joystick.h"
#include "game/buildings/base_building.h"
#include "game/buildings/editor/placement_system.h"
#include "game/home/island_ways.h"
#include "game/map/tiles/tile.h"
#include "tests/drivers/hand.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

namespace {

constexpr int longestHelpless = 60;  // seconds in which nothing answers to a finger
constexpr size_t touchesTold = 12;   // when it fails
constexpr int cellsToOne = 16;       // of the island: more would draw all touches

struct Reachable {
  Ref<Node> node;
  Vec2 place;
};

/// Buildings of the player's island, and the ground for one that hangs in the air.
bool IsArranged(const Node& node) {
  const auto& editor = PlacementSystem::instance;
  return editor && (node.Get<BaseBuilding>() || (editor->State() != BuildingState::NONE && node.Get<Tile>()));
}

/// The object that answers to a finger at this pixel, if any does.
Node* AnswersAt(Vec2 pixel) {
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
  auto tryAt = [&](Vec2 place) {
    Node* node = screen.Contains(place) ? AnswersAt(place) : nullptr;
    if (node && std::ranges::none_of(all, [&](const Reachable& one) { return one.node == node; }))
      all.push_back({node, place});
  };
  int cells = 0;
  for (const Sight& sight : LookAtScreen())
    if (sight.isReachable && (!sight.node->Get<Tile>() || ++cells % cellsToOne == 0)) tryAt(sight.place);
  if (Camera* camera = MainCamera())
    for (Collider* collider : FindAll<Collider>())
      if (collider->node->GetInParents<Pressable>()) tryAt(camera->ToScreen(collider->WorldBounds().Center()));
  for (float height : {0.1f, 0.3f, 0.7f, 0.9f}) tryAt(screen.size * Vec2(0.5f, height));  // for what can't be seen
  return all;
}

/// Of the island's editor, without what leads away from it.
bool IsOfEditor(const Reachable& one) {
  return one.node->GetScene() == PlacementSystem::instance->node->GetScene() && !one.node->GetInParents<IslandWays>();
}

class RandomPlayer {
public:
  /// With `isArranging` it stays on the player's island, and finds its way there.
  explicit RandomPlayer(Testbed& game, bool isArranging = false) : game(game), isArranging(isArranging) {}

  void Play(int touches) {
    for (int i = 1; i <= touches; ++i) try {
        Touch();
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
    if (isArranging && !PlacementSystem::instance) ComeToIsland();
    const std::vector<Reachable> all = WaitForReachable();
    const auto [node, place] = all[game.Any(all.size())];
    const std::string name = (node->Parent() ? node->Parent()->name + "/" : "") + node->name;
    const int kind = game.Any(100);
    if (kind < 4) {
      Note("back"), Hand::LeaveAndReturn(game);
    } else if (kind < 10) {
      Note("tap anywhere"), Hand::Tap(game, Anywhere());
    } else if (kind < 20 || (kind < 60 && (node->Get<Draggable>() || IsArranged(*node)))) {
      Note("drag " + name), Hand::Swipe(game, place, Anywhere());
    } else if (node->Get<Joystick>() && Hand::ReachesJoystick()) {
      const double angle = game.Chance() * 2 * M_PI;
      Note("steer"), Hand::Steer(game, Vec2(std::cos(angle), std::sin(angle)), 2 * game.Chance());
    } else if (kind < 24) {
      Note("hold " + name), Hand::Hold(game, place, game.Chance());
    } else if (kind < 42) {
      Note("tap " + name + " twice"), Hand::Tap(game, place), Hand::Tap(game, place);
    } else if (kind < 50) {
      const Reachable& next = all[game.Any(all.size())];
      Note("tap " + name + ", and at once " + next.node->name), Hand::Tap(game, place), Hand::Tap(game, next.place);
    } else {
      Note("tap " + name), Hand::Tap(game, place);
    }
  }

  std::vector<Reachable> WaitForReachable() {
    for (const double end = Time::Unscaled() + longestHelpless; Time::Unscaled() < end; game.RunFrames(6))
      if (auto all = AllReachable(); !all.empty()) {
        if (isArranging && PlacementSystem::instance && std::ranges::any_of(all, IsOfEditor))
          std::erase_if(all, std::not_fn(IsOfEditor));
        return all;
      }
    throw Problem("a finger has reached nothing for " + std::to_string(longestHelpless) + " seconds");
  }

  void ComeToIsland() {
    game.Do("come home 600\ntap Island");
    auto stands = [] { return PlacementSystem::instance && PlacementSystem::instance->canUpdate; };
    if (!game.RunUntil(stands, longestHelpless)) throw Problem("the island doesn't come");
  }

  Vec2 Anywhere() { return Vec2{game.Chance(), game.Chance()} * Vec2(Window::Size()); }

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
  const bool isArranging;
  std::deque<std::string> last;
};

}  // namespace

static const StepForm randomStep("random N", "so many touches, by the seed; a game that quits begins again",
                                 [](Testbed& game, const Step& step) {
                                   RandomPlayer(game).Play(int(step.numbers[0]));
                                 });
static const StepForm arrangeStep("arrange N",
                                  "so many touches on the player's island, by the seed; it goes there by itself",
                                  [](Testbed& game, const Step& step) {
                                    RandomPlayer(game, true).Play(int(step.numbers[0]));
                                  });
