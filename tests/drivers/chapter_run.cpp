#include "tests/drivers/chapter_run.h"

#include "engine/format/number.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "game/pve/pve_data_manager.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/drivers/scripted_player.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

constexpr double longestChapter = 2400;  // seconds of the player's time

static std::string HealthOfSquad() {
  std::string health;
  for (const auto& hero : BattleController::ListHeroesAll())
    health += Format(" {0}/{1}", {int(hero->GetCurrentHp()), int(hero->MaxHP())});
  return health;
}

static std::string DescribeStage() {
  const BattleController& battle = *BattleController::instance;
  return Format("{0}: {1} s, level {2}, {3} kills, health{4}{5}\n",
                {PVEDataManager::Instance()->GetCurrentRPGRound().mapName, int(battle.timePlay),
                 RoguelikeSystem::instance->Level(), battle.KillCount(), HealthOfSquad(),
                 battle.hasRevived ? ", got up once" : ""});
}

ChapterRun ChapterRun::Play(Testbed& game) {
  ChapterRun run;
  bool hasTold = true;
  auto isOver = [&] {
    const bool isFighting = BattleController::IsGamePlaying() && !BattleController::IsNewEndGame();
    if (isFighting) hasTold = false;
    const bool hasEnded = BattleController::IsNewEndGame() || BattleController::IsDecided();
    if (hasEnded && !std::exchange(hasTold, true)) run.diary += DescribeStage();
    return Time::FrameCount() % 8 == 0 && ScriptedPlayer::IsAtResult();
  };
  if (!game.Kept<ScriptedPlayer>().PlayUntil(game, isOver, longestChapter))
    throw Problem("the chapter doesn't end:\n" + run.diary + DescribeStage());
  run.isWon = !BattleController::IsGameOver();
  return run;
}

static const StepForm playChapterStep("fight chapter", "until its result; tells how each stage went",
                                      [](Testbed& game, const Step&) {
                                        const ChapterRun run = ChapterRun::Play(game);
                                        std::printf("%s%s\n", run.diary.c_str(), run.isWon ? "won" : "lost");
                                      });

}  // namespace Varnholt
