/*
 * Turns the first report of a coming death into an event and, at level 0, shows the hero's unlock
 * after the last round.
 */
#include "game/home/ftue_unlock_hero.h"

#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/pve/pve_data_manager.h"

namespace Varnholt {

void FtueUnlockHero::CheckToShowBattleTut() {
  // The mark is set before the event is raised, so a listener that reports again changes nothing.
  if (instance && !std::exchange(instance->hasShowed, true)) instance->onShowBattleTut();
}

void FtueUnlockHero::OnStart() {
  const auto& profile = Qov::QovApp::Instance().profile;
  if (profile && profile->currentRpgLevel == 0) StartRoutine(RescuseLunar());
}

Routine FtueUnlockHero::RescuseLunar() {
  co_await Until([] {
    return BattleController::IsGamePlaying() && BattleController::IsNewEndGame() &&
           PVEDataManager::GetCurrentRPGRound().isLastRound;
  });
  co_await Seconds(delayShowUnlockLunar);
  // The battle may have been decided during the delay.
  if (!BattleController::IsDecided()) BattleController::instance->ShowUnlockLunar();
}

}  // namespace Varnholt
