#include "game/battle/hud/popup_canvas.h"

#include "game/battle/battle_controller.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

constexpr float victoryDelay = 1.6f, defeatDelay = 0.6f;  // seconds in which the heroes cheer, or lie

void PopupCanvas::OnStart() {
  if (!GameEventManager::Exists()) return;
  const GameEventManager& events = *GameEventManager::Instance();
  if (events.onVictory) events.onVictory->AddListener(this, &PopupCanvas::Victory);
  if (events.onLoose) events.onLoose->AddListener(this, &PopupCanvas::Loose);
}

void PopupCanvas::GoHome() { BattleController::instance->GoHome(); }
void PopupCanvas::Retry() { BattleController::instance->Retry(); }

void PopupCanvas::Victory() {
  if (SoundManager::instance) SoundManager::instance->PlayVictory();
  StartRoutine(Show(winPanel, victoryDelay));
}

void PopupCanvas::Loose() {
  if (SoundManager::instance) SoundManager::instance->PlayDefeat();
  StartRoutine(Show(losePanel, defeatDelay));
}

Routine PopupCanvas::Show(Ref<Node> panel, float delay) {
  TogglePopupRevive(false);
  co_await RealSeconds(delay);
  panel->SetActive(true);
}

}  // namespace Varnholt
