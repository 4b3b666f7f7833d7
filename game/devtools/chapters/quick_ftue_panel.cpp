/*
 * Gives the player resources, puts them at the start of chapter 11, or ends the current battle by
 * raising the end-of-game event. WinChapter raises the same event as WinStage, but first has the
 * stage count as the chapter's last.
 */
#include "game/devtools/chapters/quick_ftue_panel.h"

#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/devtools/chapters/jump_to_stage.h"
#include "game/devtools/overlays/marketing_help.h"
#include "game/devtools/panel/cheat_manager.h"

namespace Varnholt {

constexpr int quickChapter = 10;  // from 0

void QuickFtuePanel::OnStart() { helpContainer->SetActive(false); }

Task<> QuickFtuePanel::OnQuickChapter1() { return CheatManager::OnAddResources(); }

static Task<> BeginChapter11() {
  // The home scene is loaded last, after both the new stage and the resources are in place.
  StandBeforeStage(quickChapter, 0);
  co_await CheatManager::OnAddResources();
  co_await AddressableSceneManager::LoadNewScene(SceneName::MainMenuScene);
}

void QuickFtuePanel::OnQuickChapter11() { BattleUIManager::LeaveBattle(&BeginChapter11); }

void QuickFtuePanel::WinStage() {
  if (CheatManager::Exists()) CheatManager::Instance()->GetUp();
  GameEventManager::Raise(&GameEventManager::onCallEndGame);
}

void QuickFtuePanel::WinChapter() {
  // Has to come before WinStage, because it does nothing once the battle is decided.
  CountAsLastStage();
  WinStage();
}

void QuickFtuePanel::ToggleMarketingHelp() {
  if (MarketingHelp::instance) MarketingHelp::instance->ToogleUI();
}

}  // namespace Varnholt
