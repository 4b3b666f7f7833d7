#include "game/map/ship.h"

#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "engine/time/clock.h"
#include "engine/tweens/tween.h"
#include "game/battle/battle_controller.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/analytics/event_name.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

void Ship::OnStart() { PutToSea(); }

void Ship::PutToSea() {
  if (std::exchange(knowsBerth, true)) return;
  targetPos = node->Position();
  node->SetPosition(targetPos - offset);
}

void Ship::OnFrame() {
  if (IsDeveloperRun() && WasKeyPressed(Key::M)) MoveTo();
  elapsedTime += Time::Frame();
  node->SetPosition(node->Position() + up * Wave());
}

/// The camera waits for the squad aboard; then it glides ashore with it.
void Ship::OnLate() {
  const Ref<CharacterGroupController>& squad = CharacterGroupController::instance;
  if (isMoveDone || !squad || squad->GetBattleHeroFactory().AreHeroesShown()) return;
  const Vec3 place = node->Position(), landing = squad->node->Position();
  squad->ForceSetCamFollowTarget({place.x, landing.y, place.z});
}

/// None while time stands: the same wave again and again would lift the ship out of the water.
float Ship::Wave() const { return Time::Frame() > 0 ? waveHeight * std::sin(elapsedTime * waveFrequency) : 0; }

void Ship::MoveTo() {
  PutToSea();  // it may be sent off in the frame in which it was placed
  CoreAnalytic::SafeLogEvent(false, EventName::battle_ship_moving);
  Tween::Move(node, targetPos, moveTime).With(Ease::InOutSine).OnStep([this] { OnUpdatePosition(); }).OnEnd([this] {
    OnMovementComplete();
  });
  if (isMoveDone) return;  // the squad is ashore, and needs its ways
  if (CharacterGroupController::instance) CharacterGroupController::instance->SetAgentState(false);
}

void Ship::OnUpdatePosition() {
  Vec3 place = node->Position();
  const float share = moveTime > 0 ? std::min(Time::Frame() / moveTime, 1.0f) : 1;
  place.y += (targetPos.y - place.y) * share + Wave();
  node->SetPosition(place);
}

void Ship::OnMovementComplete() {
  if (std::exchange(isMoveDone, true)) return;
  CoreAnalytic::SafeLogEvent(false, EventName::battle_ship_moving_done);
  Log("Ship has reached the destination!");
  if (BattleController::instance) BattleController::instance->CheckShowStartGame();
  const Ref<CharacterGroupController> squad = CharacterGroupController::instance;
  if (squad) squad->CheckAndShowAllHero();
  if (SoundManager::instance) SoundManager::instance->PlayShipDocking2();
  if (squad) squad->GetBattleHeroFactory().ShowAllHeroVisual();
}

}  // namespace Varnholt
