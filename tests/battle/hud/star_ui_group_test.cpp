/*
 * Writes damage figures into a StarSystem, raises the progress event and counts the active stars
 * of the row. Of a base worth 100, 39 damage gives no star, 45 one, 99 still two and 100 three, so
 * the last star takes the whole base.
 */
#include "game/battle/hud/star_ui_group.h"

#include "game/roguelike/star_system.h"
#include "tests/combat/arena.h"

using namespace Varnholt;

TEST_CASE("a raid shows one star more as soon as so much of the base has fallen") {
  Arena arena;
  auto* rating = arena.battle->node->Add<StarSystem>();
  Node* row = Copy(GetAsset<Node>("pvp/star_row"));
  arena.Frame();
  for (auto [damage, stars] : {std::pair{39, 0}, {45, 1}, {99, 2}, {100, 3}}) {
    FromValue(TypeOf<StarSystem>(), rating,
              ParseJson(R"({"totalBuildingHPReference": {"value": 100}, "buildingDamagedAmountReference": {"value": )" +
                        std::to_string(damage) + "}}"));
    GetAsset<GameEvent>("events/battle_progress").Raise();
    int shown = 0;
    for (const char* star : {"First", "Second", "Third"}) shown += row->FindChild(star)->ActiveSelf();
    CHECK(shown == stars);
  }
}
