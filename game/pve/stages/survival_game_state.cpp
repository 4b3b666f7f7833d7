/*
 * Starts the waves and the countdown together, and decides at the end of the countdown how the
 * stage goes on. Without boss spawners it calls for the end of the game; otherwise OnEndCountdown,
 * KillAll and OnSpawnBoss follow each other by timers, and BringBosses leads through the entrance
 * and the intro to StartBossFight. The waits in between are long enough for the battle to end or
 * the state to go, so both are checked again after them.
 */
#include "game/pve/stages/survival_game_state.h"

#include "game/battle/battle_controller.h"
#include "game/battle/battle_start_vfx_manager.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/time/game_helper.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/pve_manager.h"
#include "game/pve/pve_map_loader.h"
#include "game/pve/stages/pieces/cage.h"
#include "game/pve/stages/spawning/boss_spawner.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"

namespace Varnholt {

constexpr int bossEntranceTime = 1000;  // milliseconds until the camera turns to it

Task<> SurvivalGameState::InitState() {
  co_await PVEGameState::InitState();
  const SurvivalLevelConfig config = co_await PVEDataManager::GetLevelConfigSurvival();
  CancelWhenGone();
  if (auto* bar = BattleProgressUI::Current()) {
    bar->ToggleTopUIs(true, true, false);
    bar->SetSurvivalTime(config.matchTime, {this, &SurvivalGameState::OnEndCountdown});
  }
  spawnGroupManager->StartSpawn();
}

void SurvivalGameState::StopAllGroupSpawnOnEndGame() { spawnGroupManager->StopAllGroupSpawnOnEndGame(); }

void SurvivalGameState::OnEndCountdown() {
  if (!HasBossSpawner()) return GameEventManager::Raise(&GameEventManager::onCallEndGame);
  if (!SpawnGroupManager::MaySpawn()) return;
  // The waves stop before the sweep is timed, so that no further group comes in between.
  StopAllGroupSpawnOnEndGame();
  if (auto* bar = BattleProgressUI::Current()) {
    bar->HideObjectiveGroup();
    bar->ToggleBossWarning(true);
  }
  // The sweep comes after 4 seconds and the bosses are called 1 second later, 5 after the
  // countdown. Both methods are named by strings, which have to match those listed under METHODS.
  After("KillAll", DELAY_KILL_ALL);
  for (const HeroNPCData& npc : heroesData)
    if (npc.lockedInCage && !npc.triggerOnFromStart && npc.cage) npc.cage->EnableTrigger();
}

void SurvivalGameState::KillAll() {
  BattleController::instance->SweepMonsters();
  After("OnSpawnBoss", DELAY_SPAWN_BOSS);
}

// ---- the bosses

/// The fallen too: they may get up later.
static void LetSquadFight(bool mayFight) {
  CharacterGroupController::instance->ToggleJoystick(mayFight);
  for (const Ref<BaseHeroController>& hero : CharacterGroupController::instance->ListHeroesAll())
    hero->ToggleAttackChecker(mayFight);
}

Task<> SurvivalGameState::BringBosses() {
  try {
    // Also ends when the state has gone, or the wait could last forever; the next line then
    // cancels.
    co_await Until([this] { return !IsAlive() || BattleController::IsGamePlaying(); });  // a fallen squad gets up first
    CancelWhenGone();
    if (SpawnGroupManager::MaySpawn()) co_await IntroduceBosses();
  } catch (...) {
    // Once the state has gone, the exception is just dropped. A failure while it lives gives up
    // the stage, rather than leave the squad waiting for bosses.
    if (IsAlive()) PVEMapLoader::GiveUpStage(std::current_exception());
  }
  // Reached on every path, so the warning doesn't stay up after a failure or an ended game.
  if (auto* bar = BattleProgressUI::Current()) bar->ToggleBossWarning(false);
}

Task<> SurvivalGameState::IntroduceBosses() {
  // Squad and bosses are held from here until StartBossFight lets both go.
  LetSquadFight(false);
  HoldBosses();
  for (BossSpawner* spawner : ActiveSpawners()) spawner->StartSync(false);
  co_await Delay(bossEntranceTime);
  CancelWhenGone();
  co_await CreateIntro();
  co_await WaitForBosses();
  // The fight may have been halted or slowed while the intro loaded; it is shown only once play
  // runs at its usual speed.
  co_await Until([this] { return !IsAlive() || (BattleController::IsGamePlaying() && GameHelper::IsAtUsualSpeed()); });
  CancelWhenGone();
  if (auto* bar = BattleProgressUI::Current()) bar->ToggleBossWarning(false);
  ShowIntro();
  co_await WaitForEndOfIntro();
  if (!BattleController::IsDecided()) StartBossFight();
}

void SurvivalGameState::StartBossFight() {
  if (auto* bar = BattleProgressUI::Current()) bar->ToggleTopUIs(true, false, true);
  if (BattleStartVFXManager::instance) BattleStartVFXManager::instance->PlayVfx(CampaignMapType::Boss);
  PVEManager::Instance()->PlayMusic(PVEDataManager::GetCurrentRPGRound());
  ReleaseBosses();
  LetSquadFight(true);
}

}  // namespace Varnholt
