/*
 * Brings the player into a chosen level of one of four modes, and prints how a battle stands. The
 * mode's name picks a row of a table; its function sets the profile to just before the wanted
 * level. A ticket follows, and only then do touches open the menu and start the fight, so the game
 * finds both in place.
 */
#include "tests/drivers/fights/mode_runs.h"

#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/economy/currency_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/home/home_ui.h"
#include "game/pve/pve_data_manager.h"
#include "tests/drivers/chapter_run.h"
#include "tests/drivers/steps.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

// `name` is the word written in a script, `card` the thing that gets tapped among the modes.
struct Mode {
  const char *name, *card;
  CurrencyType ticket;
  void (*stand)(VnUserProfile& profile, int level);  // before that level
};
const Mode modes[] = {
    {"gold_rush", "GoldRush", CurrencyType::GoldRushTicket,
     [](VnUserProfile& profile, int level) { profile.coinTowerLevel = level - 1; }},
    {"soul_rush", "SoulRush", CurrencyType::SoulRushTicket,
     [](VnUserProfile& profile, int level) { profile.soulTowerLevel = level - 1; }},
    {"tower", "Tower", CurrencyType::TowerTicket,
     [](VnUserProfile& profile, int level) { profile.UpdateCurrentTower(level, 1); }},
    {"defence", "Defence", CurrencyType::DefenderTicket,
     [](VnUserProfile& profile, int level) {
       // Level 1 gives round 1. Level 3 gives 1 plus twice GetDefenderLevelToSave, and 5 as the
       // tower level.
       profile.defenderRound = 1 + (level - 1) * PVEDataManager::GetDefenderLevelToSave();
       profile.defenderTowerLevel = 2 * level - 1;  // so dear are its levels
     }},
};

// The reference points into the static table, so callers may keep it.
const Mode& Named(const std::string& name) {
  for (const Mode& mode : modes)
    if (mode.name == name) return mode;
  throw Problem("there is no mode " + name);
}

}  // namespace

void EnterLevel(Testbed& game, const std::string& name, int level) {
  const Mode& mode = Named(name);
  mode.stand(*Qov::QovApp::Instance().profile, level);
  CurrencyManager::Instance()->AddCurrency(mode.ticket, 1, "", "");
  // Where the modes show already, a menu may lie over them and is closed first. Otherwise their
  // tab is opened, and "Gold Rush" on the screen tells that it has come.
  if (HomeUI::Instance()->isShowingGameMode)
    game.Do("tap Close\npass 1");
  else
    game.Do("tap Challenges\nwait Gold Rush 10\npass 0.5");
  game.Do(std::string("tap ") + mode.card + "\nwait Challenge 10\npass 0.5\ntap Challenge");
}

static const StepForm enterLevelStep("enter MODE level N",
                                     "of gold_rush, soul_rush, tower or defence, from the home screen or their menus",
                                     [](Testbed& game, const Step& step) {
                                       EnterLevel(game, step.texts[0], int(step.numbers[0]));
                                     });

static const StepForm tellResultStep(
    "tell result", "who won, how long it took, and who is left", [](Testbed&, const Step&) {
      const BattleController& battle = *BattleController::instance;
      // A loss is asked for first, so a battle that is both over and decided is told as lost;
      // "open" is left for one that is neither.
      const char* result = BattleController::IsGameOver() ? "lost" : BattleController::IsDecided() ? "won" : "open";
      const auto living =
          std::ranges::count_if(BattleController::ListHeroesAll(), [](auto& hero) { return !hero->IsDead(); });
      std::printf("%s after %d s, %d kills, %d heroes live\n%s", result, int(battle.totalTimePlay), battle.KillCount(),
                  int(living), WhoIsLeft().c_str());
    });

}  // namespace Varnholt
