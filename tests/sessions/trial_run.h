#pragma once
#include <doctest/doctest.h>

#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"
#include "game/roguelike/relics/relic_database.h"
#include "tests/drivers/scripted_player.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

/// Two heroes whom nothing hurts, without relics, at home before a chapter of any maps.
struct TrialRun {
  using Battle = BattleController;

  TrialRun() { ComeHome(); }
  void ComeHome() {
    game.Do("frame-rate 20\nwait Heroes 60\npass 1\nplays unhurt");
    RelicDatabase::Instance()->rootData = {};
  }
  void Enter(const std::string& stages) { game.Do("stages " + stages + "\nawait fight 60"); }
  static void MoveSquad(Vec3 place) { CharacterGroupController::instance->SetStartPos(place); }
  static void KillMonsters() {
    for (const Ref<BaseMonster>& monster : std::vector(Battle::instance->listMonsters)) monster->CallEndGame();
  }
  /// Seconds of the game. Nobody steers meanwhile, but cards are picked.
  double TimeUntil(const std::function<bool()>& holds) {
    const double begin = Time::Game();
    auto step = [&] {
      if (Time::Scale() == 0)
        game.Kept<ScriptedPlayer>().Act();
      else
        game.Kept<ScriptedPlayer>().Rest();
      return holds();
    };
    REQUIRE(game.RunUntil(step, 30));
    return Time::Game() - begin;
  }

  Testbed game{"--player regular --size 54x96"};
};

}  // namespace Varnholt
