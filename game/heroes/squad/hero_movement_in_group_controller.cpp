#include "game/heroes/squad/hero_movement_in_group_controller.h"

#include "game/battle/battle_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

// Metres.
constexpr float nearTheMiddle = 1.5f;
constexpr float slack = 0.1f;                          // so much nearer than that, it has arrived
constexpr float hurriesFrom = 0.2f, hurrySpan = 2.8f;  // over which its speed rises to the return speed

static CharacterGroupController& Squad() { return *CharacterGroupController::instance; }

void HeroMovementInGroupController::FollowFormation(float returnSpeed, float formationSpeed,
                                                    bool isFollowFormationPos) {
  Vec3 target = isFollowFormationPos ? GetPosFromGroupPos() : Squad().node->Position();
  target.y = node->Position().y;
  float distance = glm::length(target - node->Position()), threshold = isFollowFormationPos ? 0 : nearTheMiddle;
  if (distance <= threshold - slack) return;
  float speed = formationSpeed;
  if (isInFormation)
    isInFormation = distance <= threshold;
  else if (distance < threshold)
    isInFormation = true;
  else
    speed = Lerp(formationSpeed, returnSpeed, (distance - hurriesFrom) / hurrySpan);
  owner->MoveToTarget(target, speed);
  node->SetRotation(Squad().node->Rotation());
}

void HeroMovementInGroupController::ReturnToFormation(float returnSpeed) {
  if (!BattleController::IsGamePlaying()) return;
  Vec3 slot = BaseHeroController::OnGround(GetPosFromGroupPos());
  Vec3 way = Flat(slot - node->Position());
  if (glm::length(way) < BaseHeroController::MIN_DISTANCE_REACH_TARGET) {
    if (Squad().GetNumHeroAlive() > 1) node->SetRotation(Squad().node->Rotation());
    return owner->Idle();
  }
  node->SetForward(way);
  owner->MoveToTarget(slot, returnSpeed);
}

bool HeroMovementInGroupController::IsTooFarOrCloseFromFormationNew() const {
  return DistanceToSquad() > (Squad().GetNumHeroAlive() == 2 ? distanceToFormationTeam2 : distanceToFormation);
}

bool HeroMovementInGroupController::IsTooFarFromFormationWhenDragging() const {
  return DistanceToSquad() > FAR_DISTANCE_WHEN_DRAGGING;
}

Vec3 HeroMovementInGroupController::GetPosFromGroupPos() const { return Squad().node->ToWorld(formationPosition); }

float HeroMovementInGroupController::DistanceToSquad() const {
  return glm::length(Squad().node->Position() - node->Position());
}

}  // namespace Varnholt
