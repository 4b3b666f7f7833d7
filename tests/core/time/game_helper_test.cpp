/*
 * Checks who may stop game time and how it starts again. Holders are components: the scale stays
 * at 0 until the last one lets go, or until the battle is destroyed. The subcases run the test
 * body anew for each branch and meet in the same final checks, so every way out has to end at
 * scale 1.
 */
#include "game/core/time/game_helper.h"

#include "engine/graphics/light.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("the time stands while anybody holds it, and comes back gently after a card") {
  DataFolder data;
  TestLoop loop;
  auto& offer = *NewNode("battle")->Add<BattleController>();
  auto& pause = *NewNode("other")->Add<DirectionalLight>();
  // Holding twice counts once, since a single resume has to be enough later on.
  GameHelper::PauseGlobal(offer);
  GameHelper::PauseGlobal(offer);

  SUBCASE("one holder") {
    // A resume from somebody who holds nothing changes nothing, and neither does a new speed while
    // time is held.
    GameHelper::ResumeGlobal(pause);
    GameHelper::SetSpeed(0.5f);
    CHECK(Time::Scale() == 0);
    GameHelper::ResumeAfterChooseSkill(offer);
    // The scale climbs from near 0, is about halfway after 0.25 seconds and has arrived after
    // 0.55.
    CHECK(Time::Scale() < 0.1f);
    loop.Pass(0.25f);
    CHECK(Time::Scale() == doctest::Approx(0.5f).epsilon(0.1));
    loop.Pass(0.3f);
  }
  SUBCASE("two, or one who comes during the ramp") {
    SUBCASE("two") { GameHelper::PauseGlobal(pause); }
    // Empty on purpose: this run has no second holder until the ramp has begun.
    SUBCASE("later") {}
    GameHelper::ResumeAfterChooseSkill(offer);
    loop.Pass(0.1f);
    // In the "later" run this breaks off the ramp, which must not lift the scale while the new
    // holder is there.
    GameHelper::PauseGlobal(pause);
    loop.Pass(1);
    CHECK(Time::Scale() == 0);
    GameHelper::ResumeGlobal(pause);
  }
  SUBCASE("the battle goes") {
    GameHelper::PauseGlobal(pause);
    // The other holder never resumes, yet nothing may be held once the battle is gone.
    DestroyNow(offer.node);
  }
  CHECK(Time::Scale() == 1);
  CHECK(!GameHelper::IsHeld());
}

TEST_CASE("a heavy blow stops the picture for a moment, not twice in a row, and never ends a pause") {
  DataFolder data;
  TestLoop loop;
  auto& battle = *NewNode("battle")->Add<BattleController>();
  battle.battleState = BattleState::PLAYING;
  GameHelper::StopForBlow();
  CHECK(Time::Scale() < 0.1f);
  SUBCASE("it passes") {
    loop.Pass(0.12f);
    CHECK(Time::Scale() == 1);
    // The second blow comes too soon after the first and is ignored.
    GameHelper::StopForBlow();
    CHECK(Time::Scale() == 1);
  }
  SUBCASE("a pause begins meanwhile") {
    GameHelper::PauseGlobal(battle);
    // The blow's stop would be over by now, but its end must not release the pause.
    loop.Pass(0.2f);
    CHECK(Time::Scale() == 0);
    GameHelper::ResumeGlobal(battle);
  }
  SUBCASE("the battle goes") { DestroyNow(battle.node); }
  CHECK(Time::Scale() == 1);
}
