/*
 * Stops global time while the panel's object is active, and offers two ways on: resume, or quit
 * after a question. Closing only deactivates the object, so OnDisable is the one place here that
 * releases the pause, whichever way the player took. A confirmed quit ends the battle, clears the
 * run in the profile and loads the home scene.
 */
#include "game/battle/hud/pause_panel.h"

#include "engine/ui/controls/control.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/results/battle_settlement.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/game_helper.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/pvp/match_making_manager.h"

namespace Varnholt {

void PausePanel::OnStart() {
  btnResume->clicked.Add(this, &PausePanel::Resume);
  btnQuit->clicked.Add(this, &PausePanel::AskToQuit);
}

void PausePanel::OnEnable() {
  // AskToQuit hides the window but keeps the object active, so the next opening has to bring it
  // back.
  window->SetActive(true);
  btnQuit->node->SetActive(!TutInHomeManager::IsInBattleTut());
  GameHelper::PauseGlobal(*this);
}

void PausePanel::OnDisable() { GameHelper::ResumeGlobal(*this); }

void PausePanel::Resume() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_battle_resume);
  Close();
}

void PausePanel::AskToQuit() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_battle_quit);
  if (!NotificationController::instance) return;
  auto cancel = [this] {
    CoreAnalytic::SafeLogEvent(false, EventName::bc_battle_quit_cancel);
    Close();
  };
  auto quit = [this] {
    CoreAnalytic::SafeLogEvent(false, EventName::bc_battle_quit_confirm);
    BattleController::IsDecided() ? Close() : QuitGame();  // a banner's ultimate may have won it meanwhile
  };
  // Only the window goes. Deactivating the whole object would run OnDisable and let time go on
  // behind the question.
  window->SetActive(false);
  // The yes button carries cancel and the no button carries quit, so the callbacks follow the
  // labels, not the names of the slots.
  NotificationController::instance->Initialize()
      .WithTitle(Localized("BATTLE_QUIT_TITLE"), false)
      .SetText(Localized("BATTLE_QUIT_QUESTION"))
      .WithYesButton(Localized("CANCEL"), {this, cancel})
      .WithNoButton(Localized("QUIT"), {this, quit})
      .Show();
}

static void ForgetRun(Qov::QovApp& app) {
  if (!app.profile) return;
  app.profile->UpdateCurrentRpg(0);
  app.profile->UpdateCurrentTower(1);
  app.MarkProfileChange(Qov::ProfileSyncTag::Profile, true);
  if (!PVEDataManager::Exists()) return;
  PVEDataManager::Instance()->ResetData();
  PVEDataManager::Instance()->ResetDataStats();
}

void PausePanel::QuitGame() {
  GameEventManager::Instance()->isNeedFadeOut = true;
  // Releases the pause through OnDisable before the battle is told to quit.
  Close();
  BattleController::instance->Quit();  // the curtain takes a second, in which nothing may be won or lost any more
  BattleUIManager::instance->HideControls();

  ForgetRun(Qov::QovApp::Instance());
  BattleController::instance->settlement->CountKills(BattleController::instance->killCountWave);
  // Comes after ForgetRun, which has marked the profile as changed.
  Qov::QovApp::Instance().SyncChangedData();
  MatchMakingManager::EndBattle();
  SceneLoaderHelper::LoadSceneAddictive("UI_Home", false);
}

}  // namespace Varnholt
