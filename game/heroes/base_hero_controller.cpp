/*
 * The part of a battle hero that ties it to its components and to the course of the battle. Waking
 * finds the components and gives the hero its own skill config; starting signs it up for victory,
 * defeat and the end of the game. Those three calls leave the dead lying, and make the living drop
 * their target or turn and play their last animation. The calls for its looks are passed on to the
 * visual, health and particle components, which must be there by then.
 */
#include "game/heroes/base_hero_controller.h"

#include "engine/input/keys.h"
#include "engine/navigation/nav_agent.h"
#include "game/battle/battle_controller.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/heroes/hero_battle_particle_player.h"
#include "game/heroes/hero_collect_item.h"
#include "game/heroes/skills/base_hero_level_up_ability.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "game/heroes/squad/hero_movement_in_group_controller.h"
#include "game/roguelike/cards/hero_ability_unlock_by_level_config.h"

namespace Varnholt {

void BaseHeroController::OnWake() {
  BaseCharacterController::OnWake();
  // Cards change the rows of this config, so the copy has to be made before any are applied;
  // otherwise the changes would reach everybody who uses the original.
  if (heroSkillConfig) heroSkillConfig = Clone(*heroSkillConfig);
  heroBattleParticlePlayer = node->GetInChildren<HeroBattleParticlePlayer>();
  heroMovementInGroupController = Get<HeroMovementInGroupController>();
  if (heroMovementInGroupController) heroMovementInGroupController->owner = this;
}

void BaseHeroController::OnStart() {
  BaseCharacterController::OnStart();
  type = UnitType::HERO;
  // Without this manager the hero misses victory and defeat, but still hears of the end of the
  // game through the dispatcher below.
  if (GameEventManager::Exists()) {
    GameEventManager& events = *GameEventManager::Instance();
    if (events.onVictory) events.onVictory->AddListener(this, &BaseHeroController::Victory);
    if (events.onLoose) events.onLoose->AddListener(this, &BaseHeroController::Lose);
  }
  EventDispatcher::RegisterListener(EventID::EndGame, this, &BaseHeroController::CallEndGame);
  // The battle switches the checkers on when it begins. One who joins later would blind all who share that checker.
  if (!BattleController::IsCheatMode() && !BattleController::IsGamePlaying()) ToggleAttackChecker(false);
  RegisterVFXPool();
  ApplyRelicStas();
}

void BaseHeroController::OnFrame() {
  if (WasKeyPressed(Key::E) && isInitialized) NormalAttack();
}

HeroAttackLogic* BaseHeroController::GetHeroAttackLogic() const { return Get<HeroAttackLogic>(); }

HeroStasController* BaseHeroController::GetHeroStasController() const { return Get<HeroStasController>(); }

NavAgent* BaseHeroController::Agent() const { return Get<NavAgent>(); }

// Only for heroes with a group movement component; OnWake leaves the pointer null for the others.
Vec3 BaseHeroController::FormationPosition() const { return heroMovementInGroupController->formationPosition; }

float BaseHeroController::GetCurrentHp() const { return characterHeath->GetCurrentHp(); }

// ---- what is seen of it

void BaseHeroController::ShowVisual() {
  characterVisual->EnableRenderer();
  characterHeath->ShowHeathBar();
  characterHeath->RefreshHeath(true);
  ShowAppearVFX();
}

void BaseHeroController::HideVisual() {
  characterVisual->DisableRenderer();
  characterHeath->ToggleHealthBar(false);
  // ShowVisual doesn't undo this: whoever brings the hero back has to switch the checker on as
  // well.
  ToggleAttackChecker(false);
}

void BaseHeroController::ShowAppearVFX() { heroBattleParticlePlayer->PlayAppearVFX(); }

void BaseHeroController::SetMovingSpeedVfx(SPEED_TYPE speedType) {
  heroBattleParticlePlayer->SetMovingSpeedVfx(speedType);
}

float BaseHeroController::PlaySkillAnim(const std::string& skillName) {
  return characterVisual->PlaySkillAnim(skillName);
}

void BaseHeroController::SetTrigger(const std::string& trigger) { characterVisual->SetTrigger(trigger); }

// ---- the end of the fight

void BaseHeroController::Victory() {
  // Stands before the check for death, so in Pvp a fallen hero's collector gets its big range too.
  // In CallEndGame it comes after that check, for the living only.
  CollectEverythingInPvp();
  if (IsDead()) return;
  FaceTheCamera();
  characterVisual->PlayVictoryAnimation();
}

void BaseHeroController::Lose() {
  if (IsDead()) return;  // the last one is only just falling
  FaceTheCamera();
  characterVisual->PlayLoseAnim();
}

void BaseHeroController::CallEndGame() {
  if (IsDead()) return;
  // Leaves the hero with nobody to strike once the game is over.
  characterAttackLogic->ClearTargetAttack();
  CollectEverythingInPvp();
}

void BaseHeroController::FaceTheCamera() { node->SetForward(-forward); }

void BaseHeroController::CollectEverythingInPvp() {
  // A hero may have no collector, and outside Pvp the range stays as it is.
  if (heroCollectItem && BattleController::IsMode(BattleMode::Pvp)) heroCollectItem->SetBigRangeWhenVictory();
}

}  // namespace Varnholt
