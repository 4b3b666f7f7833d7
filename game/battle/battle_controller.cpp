#include "game/battle/battle_controller.h"

#include "engine/files/preferences.h"
#include "engine/scenes/scenes.h"
#include "engine/time/clock.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_event_logging.h"
#include "game/battle/global_game_state_manager.h"
#include "game/battle/hud/popup_canvas.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/sound/sound_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/home/tut_in_home_manager.h"

namespace Varnholt {

constexpr float skillBlockTime = 0.5f;  // seconds after a card was chosen
constexpr float reviveDelay = 2;        // seconds after the last hero fell

static void Raise(Ref<GameEvent> GameEventManager::* which) {
  if (!GameEventManager::Exists()) return;
  if (const Ref<GameEvent>& event = GameEventManager::Instance()->*which) event->Raise();
}

void BattleController::OnWake() {
  FastSingleton::OnWake();
  battleEventLogging = Get<BattleEventLogging>();
  if (!battleEventLogging) battleEventLogging = node->Add<BattleEventLogging>();
}

void BattleController::OnStart() {
  chapterId = std::to_string(DateTime::Now().Ticks()) + Qov::QovApp::Instance().id;
  if (SoundManager::instance) SoundManager::instance->LoadBattleSfx();
  if (TransitionFX::Exists()) TransitionFX::Instance()->EndFade();
}

void BattleController::OnFrame() {
  if (battleState == BattleState::PLAYING && battleMode != BattleMode::CHEAT) timePlay += Time::Frame();
}

void BattleController::OnDestroy() {
  FastSingleton::OnDestroy();
  if (SoundManager::instance) SoundManager::instance->UnloadBattleSfx();
  if (GameEventManager::Exists()) GameEventManager::Instance()->ClearAllEvent();
  EventDispatcher::RemoveAllListener(EventID::EndGame);
}

const std::vector<Ref<BaseHeroController>>& BattleController::ListHeroesAll() {
  static const std::vector<Ref<BaseHeroController>> nobody;
  return CharacterGroupController::instance ? CharacterGroupController::instance->ListHeroesAll() : nobody;
}

Vec3 BattleController::GetHeroesCenterPoint() const {
  if (!CharacterGroupController::instance) return node->Position();
  Heroes alive = CharacterGroupController::instance->GetAllHeroAlive();
  if (alive.empty()) return CharacterGroupController::instance->node->Position();
  Vec3 center = CharacterGroupController::GetCenterOfHeroes(alive);
  return {center.x, node->Position().y, center.z};
}

void BattleController::ChangeGameState(BattleState state) {
  battleState = state;
  Raise(&GameEventManager::onBattleStateChangeEvent);
}

void BattleController::ChangeToPlaying() {
  gameNumber = Preferences::GetInt("game_number");
  Preferences::SetInt("game_number", gameNumber + 1);
  timePlay = 0;
  ChangeGameState(BattleState::PLAYING);
}

void BattleController::BlockUsingSkillAfterChooseCard() {
  isBlockUsingSkill = true;
  CancelCalls("AllowUsingSkill");
  After("AllowUsingSkill", skillBlockTime);
}

// ---- its end

void BattleController::CheckRevive() {
  if (battleState == BattleState::END) return;
  if (hasRevived) return GameOver();
  ChangeGameState(BattleState::WAIT_REVIVAL);
  CancelCalls("OpenPopupRevive");
  After("OpenPopupRevive", reviveDelay);
}

void BattleController::OpenPopupRevive() {
  if (battleState == BattleState::WAIT_REVIVAL && PopupCanvas::instance) PopupCanvas::instance->TogglePopupRevive(true);
}

void BattleController::GameOver() {
  if (isGameOver || battleState == BattleState::END) return;
  isGameOver = true;
  ChangeGameState(BattleState::END);
  Raise(&GameEventManager::onLoose);
  RememberLastChapter(true);
}

void BattleController::CallEndGame() {
  if (battleState == BattleState::END) return;
  for (const Ref<BaseHeroController>& hero : ListHeroesAll())
    if (hero && !hero->IsDead()) hero->RemoveDebuffs();
  RaiseVictoryEvent();
  if (EnemySpawner::instance) EnemySpawner::instance->KillAllOnEndGame();
}

void BattleController::RaiseVictoryEvent() {
  if (battleState == BattleState::END) return;
  ChangeGameState(BattleState::END);
  EventDispatcher::PostEvent(EventID::EndGame, this);
  Raise(&GameEventManager::onVictory);
  RememberLastChapter(false);
}

void BattleController::RememberLastChapter(bool hasLost) const {
  const auto& profile = Qov::QovApp::Instance().profile;
  if (battleMode == BattleMode::Campaign && profile && profile->currentRpgLevel == profile->rpgLevel)
    PlayerPrefsData::SetHasLostLastChapter(hasLost);
}

void BattleController::GoHome() {
  // Whoever leaves the first battle has seen it, won or not.
  if (!GlobalGameStateManager::instance && CoreData::Exists() && !CoreData::Instance()->globalData.IsPassFTUE())
    TutInHomeManager::SetFtueStepBattle(GlobalData::finishedTutorial, true);
  SceneLoaderHelper::LoadSceneAddictive("UI_Home", true);
}

void BattleController::Retry() {
  if (GlobalGameStateManager::instance) return SceneLoaderHelper::LoadSceneAddictive(ActiveScene()->Name(), false);
  auto again = [this] {
    SceneLoaderHelper::LoadBattleScene(battleMode, GameEventManager::Instance()->targetMapType, nullptr);
  };
  TransitionFX::Instance()->StartFade({this, again});
}

}  // namespace Varnholt
