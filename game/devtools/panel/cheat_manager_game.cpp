// The running battle, and the way into others.
#include "engine/ui/controls/drop_down.h"
#include "engine/ui/controls/input_field.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/time/game_helper.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/devtools/cards/test_card_ui_controller.h"
#include "game/devtools/chapters/complete_chapter_shortcut.h"
#include "game/devtools/chapters/jump_to_stage.h"
#include "game/devtools/panel/cheat_manager.h"
#include "game/home/home_ui.h"
#include "game/pve/pve_data_manager.h"
#include "game/pvp/match_making_manager.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

// ---- how a battle ends

void CheatManager::CallWin() {
  // The battle controller is there only during a battle, so without one the button neither ends
  // anything nor closes the panel.
  if (!BattleController::instance) return;
  // Comes before the end is called, so that a team that has died but not yet lost has a living
  // hero when the battle is won.
  GetUp();
  BattleController::instance->CallEndGame();
  Close();
}

/// As if its last stage had been won.
void CheatManager::CallWinChapter() {
  if (!BattleController::instance) return;
  // Has to come before the battle is ended, since the end is to be reckoned as that of the last
  // stage.
  CountAsLastStage();
  GetUp();
  BattleController::instance->ForceCallEndGame();
  Close();
}

// Unlike the two ways to win, this revives nobody first: a dead team is no obstacle to losing.
void CheatManager::CallLose() {
  if (!BattleController::instance) return;
  BattleController::instance->GameOver();
  Close();
}

// ---- levels and cards

void CheatManager::LevelUp() {
  if (!BattleController::instance) return;
  RoguelikeSystem::instance->ForceLevelUp();
  Close();
}

void CheatManager::ShowListCard() {
  if (!BattleController::instance || !popSelectCard) return;
  popSelectCard->Open();
  Close();
}

// Asks for the battle's interface and not for its controller, because the choice of five skills is
// shown by the former.
void CheatManager::Add5Cards() {
  if (!BattleUIManager::instance) return;
  BattleUIManager::instance->ShowChooseMultipleSkill(5, false);
  Close();
}

// ---- time

void CheatManager::ApplySpeed(float val) {
  GameHelper::SetTimeScale(val);
  Close();
}

// ---- other battles

void CheatManager::FillChapters() {
  // Names go in by the order of the data, so the number of an option is also the index of its
  // shortcut. The handler below relies on that, and leaving out or sorting names here would pick
  // wrong chapters.
  std::vector<std::string> names;
  for (const CompleteChapterShortcutData& shortcut : completeChapterData->data) names.push_back(shortcut.name);
  dropListCompleteChapter->SetOptions(std::move(names));
  dropListCompleteChapter->changed.Add(
      this, [this](int option) { completeChapterOption = completeChapterData->data[size_t(option)].id; });
}

// Looks the shortcut up by the id that the list's handler stored. An id that no shortcut has does
// nothing, and the panel is left open by this method.
void CheatManager::SetCompleteChapter() {
  const auto& shortcuts = completeChapterData->data;
  const auto chosen = std::ranges::find(shortcuts, completeChapterOption, &CompleteChapterShortcutData::id);
  if (chosen != shortcuts.end()) chosen->Execute();
}

// Starts a raid on the player whose id was typed. The search runs with two ways out: EnterRaid
// when the match is complete, GiveUpRaid when the search calls back in vain. Both take the
// subscription away again.
void CheatManager::MatchUser() {
  // A home screen that exists but isn't at home counts as a search under way, so a second one
  // isn't started. In a battle without a home screen this is false.
  const bool isSearching = HomeUI::Exists() && !HomeUI::Instance()->IsAtHome();
  if (inputIdUser->Text().empty() || isSearching) return;
  MatchMakingManager& matches = *MatchMakingManager::Instance();
  // Removed before it is added, so that two searches in a row don't leave two subscriptions and
  // enter the battle twice.
  matches.onComplete.RemoveAll(this);
  matches.onComplete.Add(this, &CheatManager::EnterRaid);
  // Takes a copy of the typed text now, because leaving a battle may run this later, when the
  // field could hold something else.
  auto seek = [user = inputIdUser->Text(), giveUp = Callback<>(this, &CheatManager::GiveUpRaid)] {
    MatchMakingManager::Instance()->StartBattleWithUser(user, giveUp);
  };
  // A search forgets the match that is fought, and what it would pay.
  BattleController::IsMode(BattleMode::Pvp) ? BattleUIManager::LeaveBattle(seek) : seek();
}

// Unsubscribes first, or a later match that has nothing to do with this panel would lead here too.
void CheatManager::EnterRaid() {
  MatchMakingManager::Instance()->onComplete.RemoveAll(this);
  BattleUIManager::LeaveBattle([] {
    // The figures of the previous battle are reset after it has been left and before the next one
    // is entered, so neither battle runs on the other's numbers.
    PVEDataManager::Instance()->ResetDataStats();
    MatchMakingManager::Instance()->EnterBattle();
  });
}

void CheatManager::GiveUpRaid() {
  MatchMakingManager::Instance()->onComplete.RemoveAll(this);
  Close();
  // True when a battle was decided but has no result, which is how one looks that was left for
  // this search. There is nothing to go back to then, so the main menu is loaded. Otherwise
  // closing the panel is enough.
  const bool hasQuitAnother = BattleController::IsDecided() && !BattleController::HasResult();
  if (hasQuitAnother) SceneLoaderHelper::LoadSceneAddictive(SceneName::MainMenuScene, true);
}

}  // namespace Varnholt
