/*
 * Types one line into a game that already has a saved run, and checks that it opens the last round
 * of the level with fresh run data and heroes of the asked level and rarity. What the heroes were
 * given is read from the log, so the listener is set up before the line is typed.
 */
#include <doctest/doctest.h>

#include "engine/base/log.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "game/pve/pve_data_manager.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

namespace {

struct Rarities : LogListener {
  void Hear(LogLevel, std::string_view message) override {
    // The prefix has 22 characters, so what is left of the message is the bare rarity, such as
    // "Legendary".
    if (message.starts_with("Set level 30, rarity: ")) ++given[std::string(message.substr(22))];
  }
  std::map<std::string, int> given;
};

}  // namespace

TEST_CASE("a typed line leads from a run under way to a boss, with heroes made for it") {
  Testbed game("--dev --player veteran --size 54x96");
  game.Do("frame-rate 20\nwait Heroes 60\npass 2");
  PVEDataManager::Instance()->SaveData(5, 0, 0, 4, {}, {}, {}, {});
  const Rarities rarities;
  game.Do("key Tab\ntype boss 2 30 legendary 1\nkey Return\nawait fight 90\npass 1.5");

  const VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  CHECK(profile.currentRpgLevel == 1);
  // Levels and rounds count from 0: the typed 2 is level 1, and the last of 10 rounds would be 9.
  CHECK(profile.currentRpgRound == std::ssize(PVEDataManager::GetRPGLevelData(1).listRound) - 1);
  CHECK(PVEDataManager::CurrentData().isNewData);
  CHECK(rarities.given == std::map<std::string, int>{{"Legendary", 1}, {"Common", 2}});
  int ultimates = 0;
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesNoNPC()) {
    CHECK(hero->level == 30);
    ultimates += hero->IsUnlockUltimate();
  }
  CHECK(ultimates >= 2);
}
