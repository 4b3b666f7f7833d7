#include "game/battle/battle_controller.h"

#include "game/core/event_dispatcher.h"
#include "game/core/game_event_manager.h"
#include "game/core/scene_loader_helper.h"
#include "game/core/sound_manager.h"
#include "game/core/transition_fx.h"

namespace Varnholt {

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

void BattleController::GoHome() { SceneLoaderHelper::LoadSceneAddictive("UI_Home", true); }

}  // namespace Varnholt
