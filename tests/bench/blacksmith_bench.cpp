/*
 * Times one press of the merge button in the blacksmith's popup, with the frames that follow it.
 * Merging uses up the gears, so each call needs a new set: reopen fills the profile, hands it to
 * the manager and opens the page again, outside the measured time.
 */
#include "engine/loop/loop.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "game/backend/qov_app.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/gear/blacksmith/popup_blacksmith.h"
#include "game/gear/blacksmith/show_merge_gear.h"
#include "game/gear/gear_manager.h"
#include "tests/bench/bench.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

static void Give500NewGears() {
  VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  const std::vector<GearModel>& models = CacheGameConfigs::Get().gearConfigs.gears;
  profile.gears.clear();
  for (int id = 1; id <= 500; ++id) {
    PlayerGearViewModel& gear = profile.gears.emplace_back();
    // The index wraps round after the last model, so gears that lie models.size() apart share a
    // model, and all of them share level 1.
    gear.id = id, gear.gearId = models[id % models.size()].id, gear.level = 1;
  }
  GearManager::Instance()->Setup(profile);
}

/// A tap on "Auto Merge" with 500 gears that can all be merged, until everything that it changes is drawn again.
BENCH(auto_merge_500_ms) {
  Testbed game("--player veteran --size 54x96");
  game.Do("wait Heroes 60\npass 8");
  PopupBlacksmith& blacksmith = *PopupBlacksmith::InstanceSafe();
  auto reopen = [&] {
    Give500NewGears();
    blacksmith.node->SetActive(false);
    blacksmith.ShowMergeGear();
    game.Do("pass 1");
  };
  reopen();
  const Ref<Button> button = Find<ShowMergeGear>()->node->FindChild("Buttons/AutoMerge")->Get<Button>();
  auto merge = [&] {
    button->Click();
    RunFrame();  // the list
    RunFrame();  // what it offers to merge
    Canvases::All();
    // A merge that did little would look fast, so at least half of the 500 gears must be gone.
    if (GearManager::Instance()->GetAllItemGear().size() > 250) throw std::runtime_error("too little was merged");
  };
  return Bench::MedianMs(9, merge, reopen);
}
