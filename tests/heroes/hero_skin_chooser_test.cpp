/*
 * Checks which of a hero's skin nodes are active once the model wakes, by ownership and limit
 * break, and which one a preview shows.
 */
#include "game/heroes/hero_skin_chooser.h"

#include "game/battle/global_game_state_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("a hero shows its last look from the first limit break on") {
  TestLoop loop;
  CacheGameConfigs::Get().characters.emplace_back().id = 3;
  HeroList& owned = *NewNode("Heroes")->Add<HeroCollectionManager>()->unlockedHeroCollectionData->listHero;
  auto hero = std::make_shared<HeroData>();
  hero->id = 3;

  Node& model = *NewNode("Model");
  // The model sleeps until the owned heroes and the chooser's fields are filled in, because the
  // look is chosen when it wakes.
  model.SetActive(false);
  auto& chooser = *model.Add<HeroSkinChooser>();
  chooser.heroId = 3;
  // The trailing spaces keep the names apart in the string that shown() joins.
  for (const char* name : {"common ", "between ", "broken "}) chooser.listHeroSkins.push_back(NewNode(name, &model));
  chooser.limitBreakObj = chooser.listHeroSkins[1];

  std::string expected = "common ";
  SUBCASE("not owned") {}
  SUBCASE("before it") { owned.push_back(hero); }
  SUBCASE("after it") {
    hero->limitBreak = GameLimitBreak::LB1;
    owned.push_back(hero);
    expected = "broken ";
  }
  SUBCASE("a scene for tests") {
    // With this manager in the scene the chooser hides nothing, so all three stay active.
    NewNode("Test")->Add<GlobalGameStateManager>();
    expected = "common between broken ";
  }
  auto shown = [&] {
    std::string names;
    for (Node* skin : model.Children()) names += skin->IsActive() ? skin->name : "";
    return names;
  };
  model.SetActive(true);
  CHECK(shown() == expected);
  chooser.PreviewNextLevel();
  CHECK(shown() == "between ");
}
