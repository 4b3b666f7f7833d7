/*
 * Turns the joystick into the walk of a whole squad. OnFrame reads the stick, then either drives
 * the heroes by it or lets each act for itself, and last lets the camera's point glide after
 * currTargetDestination. That destination and the squad's node are moved together, by CenterOn or
 * FollowVirtualLeader, and the heroes' slots are reckoned from the node. A map begins with
 * SetStartPos, whose routine HoldStill gives back the agents first and the joystick last.
 */
#include "game/heroes/squad/character_group_controller.h"

#include "engine/graphics/renderer.h"
#include "engine/input/keys.h"
#include "engine/navigation/nav_agent.h"
#include "engine/navigation/navigation.h"
#include "engine/particles/particles.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/joystick.h"
#include "game/battle/battle_controller.h"
#include "game/battle/boss_intro.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/attacks/character_attack_checker.h"
#include "game/core/events/game_event_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_config.h"
#include "game/heroes/squad/hero_movement_in_group_controller.h"
#include "game/map/pvp_map_manager.h"

namespace Varnholt {

constexpr float settleTime = 0.5f;  // seconds at the start of a map in which nobody walks
// Used as a rate in MoveToCurrentTargetPos: at 60 frames a second it gives a share of 999 / 60 =
// 16.65, far beyond the whole way, and relies on Lerp stopping at its end.
constexpr float followAtOnce = 999;

static GameEvent* BattleStateEvent() {
  return GameEventManager::Exists() ? GameEventManager::Instance()->onBattleStateChangeEvent.Get() : nullptr;
}

// The check after the base call ends the setup if that call has left this object no longer alive,
// so nothing is cloned, moved or registered for it.
void CharacterGroupController::OnWake() {
  FastSingleton::OnWake();
  if (!IsAlive()) return;
  // BuffMoveSpdToTeam and CheatMaxSpeed raise the speed in this object; on a clone the raise stays
  // out of the original config.
  config = config->Clone();
  joystick = Find<Joystick>(true);
  attackCheckerRenderer = attackChecker->node->GetInChildren<Renderer>(true);
  attackChecker->node->SetActive(false);
  attackChecker->Init(config->scanRadius, [this] { DetectEnemies(); }, [this] { MakeSafe(); });
  currTargetDestination = node->Position();
  // Beside the squad, not below it: a child would be carried along with the node, and the glide
  // would have nothing left to smooth. The particle moves out for a like reason, as it has to stay
  // where the stick was released.
  camFollowTransform->SetParent(node->Parent());
  if (groupPositionParticle) groupPositionParticle->node->SetParent(node->Parent());
  if (auto* scene = Find<CoreBattleSceneStuff>()) scene->SetCamFollowTarget(camFollowTransform.Get());
  if (GameEvent* event = BattleStateEvent()) event->AddListener(this, &CharacterGroupController::OnBattleStateChange);
}

void CharacterGroupController::OnBattleStateChange() {
  // Zeroed by hand because OnFrame returns before ReadInput once the game has ended, and
  // InputDirection would keep its last value. Nothing here shows the joystick again when play
  // resumes; that takes a call of ToggleJoystick.
  if (BattleController::IsGamePlaying()) return;
  inputDirection = Vec3(0);
  ToggleJoystick(false);
}

Heroes CharacterGroupController::ListHeroesNoNpc() const {
  Heroes team = ListHeroesAll();
  std::erase_if(team, [](const auto& hero) { return hero->isNPC; });
  return team;
}

// Divides by the number of heroes, so callers make sure that there is one, as UpdateWhenNotControl
// does. Heroes at x = 2 and x = 6 give 4.
Vec3 CharacterGroupController::GetCenterOfHeroes(const Heroes& listHeroes) {
  Vec3 sum(0);
  for (const auto& hero : listHeroes) sum += hero->Position();
  return sum / float(listHeroes.size());
}

// ---- commands

void CharacterGroupController::SetStartPos(Vec3 pos) {
  Assemble(pos);
  for (const auto& hero : ListHeroesAll()) hero->ClearOldTarget();
  // A second start may come while the first still waits; left running, the older routine would
  // switch the agents and the joystick on too early.
  holdingStill.Stop();
  holdingStill = StartRoutine(HoldStill(pos));
}

void CharacterGroupController::Assemble(Vec3 pos) {
  CenterOn(pos);
  for (const auto& hero : ListHeroesAll()) hero->SetDefaultFormationPos(pos);
}

Routine CharacterGroupController::HoldStill(Vec3 pos) {
  // Remembered before the wait, so that a ground exchanged meanwhile shows by its number.
  uint32_t ground = CurrentGround().number;
  for (const auto& hero : ListHeroesAll()) hero->Agent()->SetEnabled(false);
  co_await Seconds(settleTime);
  if (CurrentGround().number != ground) Assemble(pos);  // they were put on the ground of the map before
  // The list is read again after the wait, so a hero who joined meanwhile gets a working agent,
  // too.
  for (const auto& hero : ListHeroesAll()) hero->Agent()->SetEnabled(true);
  battleHeroFactory->ReCalculateFormationPosition();
  co_await Until([this] { return battleHeroFactory->AreHeroesShown() && !BossIntro::instance; });
  ToggleJoystick(true);
}

// Leaves currTargetDestination as it is, so the next MoveToCurrentTargetPos starts drawing the
// point back to the squad.
void CharacterGroupController::ForceSetCamFollowTarget(Vec3 pos) { camFollowTransform->SetPosition(pos); }

void CharacterGroupController::ToggleJoystick(bool isOn) {
  if (joystick) joystick->node->SetActive(isOn);
}

void CharacterGroupController::ToggleAttackChecker(bool isShow) {
  attackChecker->node->SetActive(true);
  // A hero whose attack logic uses the squad's own scan is passed over, or hiding the heroes'
  // markers would reach the scan that was just switched on.
  for (const auto& hero : ListHeroesAll())
    if (hero->characterAttackLogic->attackChecker != attackChecker) hero->ToggleAttackChecker(isShow);
}

void CharacterGroupController::HideScan() { attackChecker->node->SetActive(false); }

void CharacterGroupController::BuffMoveSpdToTeam(float percentBuff) { config->IncreaseSpeed(percentBuff); }

void CharacterGroupController::CheatMaxSpeed() {
  for (const auto& hero : ListHeroesAll()) hero->IncreaseMoveSpd(1, false);
  config->IncreaseSpeed(1);
}

// ---- the scan's marker

void CharacterGroupController::DetectEnemies() { PaintMarker(config->dangerColor); }

void CharacterGroupController::MakeSafe() { PaintMarker(config->safeColor); }

void CharacterGroupController::PaintMarker(Color color) {
  static const Parameter paint = "_Color";
  if (attackCheckerRenderer) attackCheckerRenderer->OwnMaterial().SetColor(paint, color);
}

// ---- each frame

void CharacterGroupController::OnFrame() {
  if (WasKeyPressed(Key::Z)) attackChecker->node->SetActive(false);
  // While one of these holds, input, walking and the camera's glide all rest.
  if (!battleHeroFactory->Initialized() || BattleController::IsGameEnd() || AreAllStunned()) return;
  ReadInput();
  if (isControlling)
    UpdateGroupMoving();
  else
    UpdateWhenNotControl();
  // Last, so that the camera heads for the destination set in this same frame.
  MoveToCurrentTargetPos();
}

bool CharacterGroupController::AreAllStunned() const {
  const Heroes alive = GetAllHeroAlive();
  // all_of is true for an empty list; without the first test a squad with nobody alive would count
  // as stunned.
  return !alive.empty() && std::ranges::all_of(alive, [](const auto& hero) { return hero->IsStunned; });
}

void CharacterGroupController::ReadInput() {
  inputDirection = joystick ? Vec3(joystick->Horizontal(), 0, joystick->Vertical()) : Vec3(0);
  // Compares the squared length, so the stick counts as held from a length of 0.00001. The
  // exchange stores the new state and hands back the old one, and what follows runs just in the
  // frame in which the two differ.
  bool wasControlling = std::exchange(isControlling, LengthSquared(inputDirection) >= 1e-10f);
  if (isControlling == wasControlling) return;
  if (!isControlling) OnRelease();
  TeleportToOnlyHeroPoint();
}

void CharacterGroupController::OnRelease() {
  for (const auto& hero : ListHeroesAll()) hero->characterAttackLogic->ClearTargetAttack();
  if (!groupPositionParticle) return;
  // Placed before it plays, so that it starts at the new spot and not at the last one.
  groupPositionParticle->node->SetPosition(node->Position());
  groupPositionParticle->Play();
}

BaseHeroController* CharacterGroupController::OnlyHeroAlive() const {
  if (GetNumHeroAlive() != 1) return nullptr;
  // The result is used without a test for the end, which holds as long as GetNumHeroAlive and
  // IsDead agree on who lives.
  return std::ranges::find_if(ListHeroesAll(), [](const auto& hero) { return !hero->IsDead(); })->Get();
}

void CharacterGroupController::TeleportToOnlyHeroPoint() {
  BaseHeroController* hero = OnlyHeroAlive();
  if (!hero) return;
  // The middle moves first, since the slots are then worked out anew around it.
  CenterOn(hero->Position());
  battleHeroFactory->ReCalculateFormationPosition();
}

void CharacterGroupController::UpdateGroupMoving() {
  // ReadInput does not ask whether the stick is shown, so this does. The pointer is set here:
  // without a joystick the input is zero and isControlling stays false.
  if (!joystick->node->IsActive()) return;
  // A lone hero leads and the middle follows; with more, the virtual leader walks and the middle
  // takes its place.
  if (BaseHeroController* hero = OnlyHeroAlive()) {
    hero->isControlByJoyStick = true;
    hero->MoveForwardInputDirection();
    CenterOn(hero->Position());
    node->SetForward(inputDirection);
  } else if (GetNumHeroAlive() > 1) {
    FollowVirtualLeader();
  }
  if (BattleController::IsMode(BattleMode::Pvp) && PvPMapManager::Exists())
    PvPMapManager::Instance()->SetGroupPosition(node->Position());
}

void CharacterGroupController::FollowVirtualLeader() {
  SetAgentStateOfLeader(true);
  LeaderVirtual()->MoveForwardInputDirection();
  currTargetDestination = LeaderVirtual()->Position();
  // LookRotation needs a direction, and there is one: this runs only while isControlling is true.
  node->SetPlace(currTargetDestination, LookRotation(inputDirection));
  for (const auto& hero : ListHeroesAll()) {
    if (hero->IsDead()) continue;
    // Set for stragglers as well; ElbowRoom reads it and makes room around them even when they
    // fight nobody.
    hero->isControlByJoyStick = true;
    if (!hero->heroMovementInGroupController->IsTooFarFromFormationWhenDragging())
      hero->MoveForwardInputDirection();
    else if (hero->node->IsActive())
      hero->FollowFormation(config->returnSpeed, config->speed, false);
  }
}

void CharacterGroupController::UpdateWhenNotControl() {
  SetAgentStateOfLeader(false);
  // By number: a blow may bring another hero into the squad.
  for (size_t i = 0; i < ListHeroesAll().size(); ++i) {
    BaseHeroController& hero = *ListHeroesAll()[i];
    if (hero.IsDead()) continue;
    // The next drag thus starts as catching up, in which FollowFormation may raise the speed
    // toward returnSpeed.
    hero.heroMovementInGroupController->isInFormation = false;
    hero.isControlByJoyStick = false;
    // Before the hero's own update, or it would come after whatever that update has started.
    hero.Idle();
    hero.UpdateWhenNotControl(true, config->returnSpeed);
  }
  // With several heroes and the flag off, the middle stays where the stick was released, and so do
  // the slots that they come back to.
  if (BaseHeroController* hero = OnlyHeroAlive())
    CenterOn(hero->Position());
  else if (isUpdateWhenNotControl && GetNumHeroAlive() > 0)
    CenterOn(GetCenterOfHeroes(GetAllHeroAlive()));
}

void CharacterGroupController::MoveToCurrentTargetPos() {
  float rate = isControlling ? followSpeed : followSpeedWhenNotControl;
  if (!BattleController::IsGamePlaying()) rate = followAtOnce;
  // Covers a share of what is left: a rate of 5 and a frame of 0.02 seconds close a tenth of the
  // gap, 0.2 of 2 metres.
  camFollowTransform->SetPosition(Lerp(camFollowTransform->Position(), currTargetDestination, rate * Time::Frame()));
}

void CharacterGroupController::SetAgentStateOfLeader(bool state) {
  if (BaseHeroController* leader = LeaderVirtual()) leader->Agent()->SetEnabled(state);
}

// Keeps the camera's goal, the node and the virtual leader in one place. FollowVirtualLeader takes
// the middle from the leader, so a leader left behind would pull the squad back at the next drag.
void CharacterGroupController::CenterOn(Vec3 pos) {
  currTargetDestination = pos;
  node->SetPosition(pos);
  if (BaseHeroController* leader = LeaderVirtual()) leader->PlaceOnGround(pos);
}

}  // namespace Varnholt
