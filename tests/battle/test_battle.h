/// A battle under way with the game's own services and panels, and nobody in it.
#pragma once
#include "engine/assets/asset.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/core/events/game_event_manager.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

namespace Varnholt {

// The bases come first, so the data folder and the loop are in place when the members create their
// nodes.
struct TestBattle : DataFolder, TestLoop {
  Ref<GameEventManager> events = NewNode("Events")->Add<GameEventManager>();
  Ref<BattleController> battle = NewNode("Battle")->Add<BattleController>();
  Ref<Node> services, panels;

  TestBattle() {
    // A fixed seed makes random choices repeat from run to run.
    SeedRandom(1);
    // The events must exist before the services and panels are copied in and the battle starts to
    // play.
    for (Ref<GameEvent>* event :
         {&events->onVictory, &events->onLoose, &events->onCallEndGame, &events->onBattleStateChangeEvent})
      *event = NewAsset<GameEvent>();
    services = Copy(GetAsset<Node>("battle/battle_services"));
    Copy(GetAsset<Node>("battle/battle_texts"));
    panels = Copy(GetAsset<Node>("battle/battle_ui"));
    Frame();
    battle->ChangeToPlaying();
  }

  // A node that does not exist counts as not shown.
  bool Shows(std::string_view name) const { return FindNode(name) && FindNode(name)->IsActive(); }
};

}  // namespace Varnholt
