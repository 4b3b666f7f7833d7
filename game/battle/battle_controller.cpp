#include "game/battle/battle_controller.h"

#include "game/core/event_dispatcher.h"
#include "game/core/game_event_manager.h"
#include "game/core/scene_loader_helper.h"
#include "game/core/sound_manager.h"
#include "game/core/transition_fx.h"
#include "game/data/core_data.h"
#include "game/home/tut_in_home_manager.h"

namespace Varnholt {

constexpr int finishedTutorial = 99;

void BattleController::OnStart() {
  if (SoundManager::instance) SoundManager::instance->LoadBattleSfx();
  if (TransitionFX::Exists()) TransitionFX::Instance()->EndFade();
}

void BattleController::OnDestroy() {
  FastSingleton::OnDestroy();
  if (SoundManager::instance) SoundManager::instance->UnloadBattleSfx();
  if (GameEventManager::Exists()) GameEventManager::Instance()->ClearAllEvent();
  EventDispatcher::RemoveAllListener(EventID::EndGame);
}

void BattleController::GoHome() {
  // A new player's first battle can't be won yet: whoever leaves it has seen it.
  if (CoreData::Exists() && !CoreData::Instance()->globalData.IsPassFTUE())
    TutInHomeManager::SetFtueStepBattle(finishedTutorial, true);
  SceneLoaderHelper::LoadSceneAddictive("UI_Home", true);
}

}  // namespace Varnholt
