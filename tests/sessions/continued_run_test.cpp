/*
 * Writes a saved run by hand and checks what a battle makes of it, once after a restart of the
 * game and once by loading the battle scene directly. The run has to be saved before the battle
 * loads. A hero saved as fallen must arrive dead, a wounded one with the health he had left.
 */
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/pve/pve_manager.h"
#include "tests/sessions/ended_battle.h"

using namespace Varnholt;

TEST_CASE("a continued run opens on its map, and who had fallen gets up with his health and the team's cards") {
  Testbed game("--player regular --size 54x96");
  game.Do("wait Heroes 60\npass 1");
  // The last two numbers are the health left and the full health: the second hero has to arrive
  // with 300 of 900.
  const HeroDataBattle fallen{true, 1, 0, 2000}, wounded{false, 2, 300, 900};
  PVEDataManager::Instance()->SaveData(17, 0, 0, 2, fallen, wounded, {}, {"stout_heart_1", "sharp_steel_1"});
  game.Do("restart\nenter battle 90");
  // The battle exists before the screen has opened, so both are awaited.
  REQUIRE(game.RunUntil([] { return BattleController::instance && !TransitionFX::Instance()->isClosing; }, 30));
  REQUIRE((PVEManager::Exists() && PVEManager::Instance()->IsDoneInit));

  BaseHeroController &first = *BattleController::ListHeroesAll()[0], &second = *BattleController::ListHeroesAll()[1];
  // Stays bound to the live value, so the last check sees what the cards added, while the next
  // line keeps the number from before.
  const float& damage = first.characterStasController->generalConfig.dmg;
  const float withoutCards = damage;
  BattleController::instance->ChangeToPlaying();  // as a stage without an announcement does
  CHECK(BattleController::instance->KillCount() == 17);
  CHECK(std::pair(second.GetCurrentHp(), second.MaxHP()) == std::pair(300.0f, 900.0f));
  REQUIRE(first.IsDead());
  first.Revival(1);
  CHECK(first.GetCurrentHp() == 2000);
  CHECK(damage > withoutCards);
}

TEST_CASE("whoever still stands beats the King once more, and no old friend is presented as new") {
  Testbed game("--player regular --size 54x96");
  game.Do("frame-rate 20\nwait Heroes 60\npass 1");
  const HeroDataBattle fallen{true, 1, 0, 2000}, archer{false, 2, 900, 900};
  Qov::QovApp::Instance().profile->UpdateCurrentRpg(0, 2);
  PVEDataManager::Instance()->SaveData(0, 0, 0, 2, fallen, archer, {}, {});
  TransitionFX::Instance()->StartFade([] { SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, nullptr); });
  game.Do("plays unhurt\nawait fight 90");
  // Held by a Ref, as it is looked at again after the fight.
  const Ref<BaseHeroController> second = BattleController::ListHeroesNoNPC().at(1);
  REQUIRE(BattleController::ListHeroesNoNPC().at(0)->IsDead());
  game.Do("fight 1\nwound-boss 0\nfight until Skip 60\nnot A new hero");
  CHECK(second->characterHeath->isInTut);
  game.Do("fight battle 60\nsee Victory!");
}
