#include "engine/loop/loop.h"
#include "engine/ui/canvas.h"
#include "game/gear/gear_manager.h"
#include "game/gear/views/gear_list_scroll_view.h"
#include "game/gear/views/grid_gear_item_ui.h"
#include "tests/bench/bench.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

/// Somebody with 500 gears, before a list with everything that a list can show.
class GearScreen {
public:
  GearScreen() {
    game.Do("wait Heroes 60\npass 8");
    Node* screen = Copy(GetAsset<Node>("ui/screen"));
    screen->Get<Canvas>()->SetOrder(40);
    Node* shown = Copy(GetAsset<Node>("gear/gear_list"), screen);
    list = shown->Get<GearListScrollView>();
    list->Setup({.hideUpgradeTag = true, .hideNoti = false, .hideBlackSmith = true});
    game.Do("pass 1");
    if (list->GetAllGearItemUI().size() != 500) throw std::runtime_error("there should be 500 gears");
  }
  static void Frame() {
    RunFrame();
    Canvases::All();
  }

  Testbed game{"--player hoarder --size 54x96"};
  Ref<GearListScrollView> list;
};

/// After a tap on a filter: the list with its red dots, and the frame that shows it.
BENCH(gear_list_500_ms) {
  GearScreen screen;
  return Bench::MedianMs(100, [&] {
    screen.list->OnFilterRarity(GameRarity::Common);
    screen.Frame();
  });
}

/// The slowest frames while the list is flung from end to end.
BENCH(gear_scroll_500_ms) {
  GearScreen screen;
  auto& grid = *screen.list->node->GetInChildren<GridGearItemContext>();
  float speed = 9000;
  return Bench::WorstMs(2000, [&] {
    const float place = grid.NormalizedPosition().y;
    if (place <= 0 || place >= 1) speed = place <= 0 ? -9000 : 9000;
    grid.SetSpeed({0, speed});
    screen.Frame();
  });
}

/// A hero before the player puts on one helmet, then another: his slots, his power and the list follow.
BENCH(gear_change_500_ms) {
  Testbed game("--player hoarder --size 54x96");
  game.Do("wait Heroes 60\npass 8\ntap Heroes\npass 1\ntap Arthur\npass 1\ntap ToGear\npass 1");
  GearManager& gears = *GearManager::Instance();
  const GearList helmets = gears.GetAllGearByType(GearType::Helmet);
  size_t next = 0;
  return Bench::MedianMs(100, [&] {
    if (auto worn = gears.GetGearInSlot(GearType::Helmet, 1)) gears.UnEquipGear(worn->uniqueID);
    gears.EquipGear(helmets[++next % helmets.size()]->uniqueID, GearType::Helmet, 1);
    GearScreen::Frame();
  });
}
