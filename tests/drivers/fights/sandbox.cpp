/// Steps for the battle in which developers try things out.
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/layout.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/base_building.h"
#include "game/devtools/sandbox/select_item_button.h"
#include "game/monsters/base_monster.h"
#include "tests/drivers/hand.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

// Runs after each clearing, before the next thing is chosen.
constexpr double clearingTime = 1.5;  // seconds in which the fallen go

namespace {

// Kept by its place and not by its button, because Select opens the tab again and looks up the
// buttons afresh.
struct Thing {
  const char* tab;
  size_t place;  // in its list
};

}  // namespace

static std::vector<SelectItemButton*> ShownItems() {
  auto items = FindAll<SelectItemButton>();
  if (items.empty()) throw Problem("no list of things to spawn is open");
  return items;
}

/// The list is as far down as the line of the thing is in it.
static void Select(Testbed& game, const Thing& thing) {
  // The tab comes first, since ShownItems finds whichever list is open.
  Hand::Tap(game, Hand::PlaceOf(thing.tab));
  const auto items = ShownItems();
  Node& item = *items.at(thing.place)->node;
  const size_t columns = size_t(item.Parent()->Get<Grid>()->ColumnCount());
  const float down = float(thing.place / columns) / float((items.size() - 1) / columns);
  item.GetInParents<ScrollView>()->SetNormalizedPosition({0, 1 - down});
  // The list has to move before the place of the item is read for the tap.
  game.RunFrames(2);
  Hand::Tap(game, Vec2(item.ToWorld({AreaOf(item).Box().Center(), 0})));
}

static void ClearSandbox(Testbed& game) {
  // Walks over a copy, so the loop stays valid if a death changes the battle's own list.
  for (const Ref<BaseMonster>& monster : std::vector(BattleController::instance->listMonsters))
    if (monster && !monster->IsDead()) monster->Dead();
  for (BaseBuilding* building : FindAll<BaseBuilding>()) building->Remove(true);
  game.RunFor(clearingTime);
}

// Draws without putting back, so nothing is spawned twice, and an N above the number of things
// ends when all have had their turn.
static void SpawnThings(Testbed& game, const Step& step) {
  std::vector<Thing> things;
  for (const char* tab : {"Monsters", "Buildings"}) {
    Hand::Tap(game, Hand::PlaceOf(tab));
    for (size_t i = 0; i < ShownItems().size(); ++i) things.push_back({tab, i});
  }
  for (int left = int(step.numbers[0]); left > 0 && !things.empty(); --left) {
    const auto next = things.begin() + game.Any(things.size());
    // Comes before the erase, after which `next` no longer points at this thing.
    Select(game, *next);
    things.erase(next);
    Hand::Tap(game, Hand::PlaceOf("Spawn"));
    game.RunFor(step.numbers[1]);
    ClearSandbox(game);
  }
}

static const StepForm spawnStep("spawn N things SECONDS",
                                "in the sandbox, one after the other, by the seed; each stays for so long",
                                SpawnThings);

}  // namespace Varnholt
