/*
 * Presses the buttons of the sandbox pages and counts or measures what then stands in the scene.
 * The fixture opens the page of monsters and selects an item by the name on its button, so a test
 * has to give only a button and an amount. Spawning can go on after the click, which is why some
 * tests let time pass before they count.
 */
#include <map>

#include "engine/ui/controls/control.h"
#include "engine/ui/controls/input_field.h"
#include "game/buildings/base_building.h"
#include "game/buildings/building_data_manager.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/devtools/sandbox/select_item_button.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/states/monster_states.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;

namespace {

/// The page of monsters, with bone soldiers selected and at hand.
struct Sandbox : TestSquad {
  Ref<Node> page;

  Sandbox() {
    Enter({1});
    auto* spawner = Copy(GetAsset<Node>("monsters/enemy_spawner"))->Get<EnemySpawner>();
    Frame();
    // One soldier is spawned and given back, so the spawner has had it once before a button asks
    // for more.
    spawner->DespawnEnemy("monsters/bone_soldier", *Await(spawner->SpawnEnemy("monsters/bone_soldier", true)));
    page = Copy(GetAsset<Node>("devtools/sandbox/monsters"));
    Frame();
    for (SelectItemButton* item : page->GetAllInChildren<SelectItemButton>())
      if (item->node->FindChild("Name")->Get<Label>()->Text() == "bone soldier") item->OnButtonClick();
  }
  void Press(const char* button, const std::string& amount) {
    page->FindChild("Numbers/Amount")->Get<InputField>()->SetText(amount);
    page->FindChild(std::string("Buttons/") + button)->Get<Button>()->Click();
  }
};

}  // namespace

TEST_CASE_FIXTURE(Sandbox, "three rings of monsters stand at 8, 9 and 10 metres from the squad") {
  Press("Rings", "20");
  std::map<int, int> amounts;  // by tenths of a metre
  for (BaseMonster* monster : FindAll<BaseMonster>())
    ++amounts[int(std::round(10 * glm::length(monster->Position() - squad->node->Position())))];
  CHECK(amounts == std::map<int, int>{{80, 20}, {90, 20}, {100, 20}});
}

TEST_CASE_FIXTURE(Sandbox, "a crowd comes in bursts of fifty") {
  // The amount is for one ring, so 180 are due: bursts of 50, 50, 50 and 30, of which only the
  // first is there at once.
  Press("Rings", "60");
  CHECK(FindAll<BaseMonster>().size() == 50);
  Pass(1.5f);
  CHECK(FindAll<BaseMonster>().size() == 3 * 60);
}

TEST_CASE_FIXTURE(Sandbox, "a field has its hundred monsters whatever amount is typed, and they wander") {
  // Away from the origin, so a field laid out around the squad would be noticed. Ten by ten
  // places, 3 metres apart and centred on the origin, end at 9 * 3 / 2 = 13.5.
  squad->node->SetPosition({-30, 0, -30});
  Press("Field", "5");
  const std::vector<BaseMonster*> field = FindAll<BaseMonster>();
  REQUIRE(field.size() == 100);
  for (BaseMonster* monster : field) CHECK(monster->CurrentState() == monster->moveRandomState.Get());
  CHECK(IsNear(field.back()->Position(), {13.5f, 0, 13.5f}));
}

TEST_CASE_FIXTURE(Sandbox, "a building without levels is left out") {
  ServiceContainer::instance->buildingDataManager->entries.clear();
  page = Copy(GetAsset<Node>("devtools/sandbox/buildings"));
  Frame();
  // The error has to be announced before the click that causes it.
  ExpectError("has no levels of building");
  page->FindChild("Buttons/Spawn")->Get<Button>()->Click();
  Pass(1);
  CHECK(FindAll<BaseBuilding>().empty());
}
