/*
 * Steers one hero relative to the squad's node. During a drag the group controller asks
 * IsTooFarFromFormationWhenDragging and, if so, calls FollowFormation; ReturnToFormation leads to
 * the slot itself. Distances for the drag follow the navigation path, and slots are kept on ground
 * that can be walked to from the middle.
 */
#include "game/heroes/squad/hero_movement_in_group_controller.h"

#include "engine/navigation/navigation.h"
#include "game/battle/battle_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

// Metres.
constexpr float nearTheMiddle = 1.5f;
// Around the middle a hero stops at 1.5 - 0.1 = 1.4 metres, not right on the edge, where small
// shifts would start it again and again.
constexpr float slack = 0.1f;                          // so much nearer than that, it has arrived
constexpr float hurriesFrom = 0.2f, hurrySpan = 2.8f;  // over which its speed rises to the return speed
constexpr float groundForSquadWithin = 100;
constexpr float arrivesWithin = 0.5f;

static CharacterGroupController& Squad() { return *CharacterGroupController::instance; }

/// Around whatever lies between. A place that cannot be reached is as far as it looks.
static float WalkBetween(Vec3 from, Vec3 to) {
  const Found<Vec3> way = FindPath(from, to);
  // Two points or fewer mean a straight way or none, and a path that ends more than half a metre
  // off does not get there; both are measured straight.
  if (way.size() <= 2 || glm::length(Flat(way.back() - to)) > arrivesWithin) return glm::length(to - from);
  float length = 0;
  for (size_t i = 1; i < way.size(); ++i) length += glm::distance(way[i - 1], way[i]);
  return length;
}

void HeroMovementInGroupController::FollowFormation(float returnSpeed, float formationSpeed,
                                                    bool isFollowFormationPos) {
  Vec3 target = isFollowFormationPos ? GetPosFromGroupPos() : Squad().node->Position();
  // At the hero's own height, so that a slope between the two does not count as distance.
  target.y = node->Position().y;
  float distance = WalkBetween(node->Position(), target), threshold = isFollowFormationPos ? 0 : nearTheMiddle;
  if (distance <= threshold - slack) return;
  float speed = formationSpeed;
  // A hero in formation keeps the squad's speed and loses the flag once beyond the threshold; from
  // the next call it hurries. At 1.6 metres that is (1.6 - 0.2) / 2.8 = 0.5, halfway to the return
  // speed.
  if (isInFormation)
    isInFormation = distance <= threshold;
  else if (distance < threshold)
    isInFormation = true;
  else
    speed = Lerp(formationSpeed, returnSpeed, (distance - hurriesFrom) / hurrySpan);
  owner->MoveToTarget(target, speed);
  // After the move, so that the hero looks where the squad looks and not where it walks.
  node->SetRotation(Squad().node->Rotation());
}

void HeroMovementInGroupController::ReturnToFormation(float returnSpeed) {
  if (!BattleController::IsGamePlaying()) return;
  Vec3 slot = GetPosFromGroupPos();
  Vec3 way = Flat(slot - node->Position());
  if (glm::length(way) < BaseHeroController::MIN_DISTANCE_REACH_TARGET) {
    // A lone hero keeps looking the way it does.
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
  // The straight distance is cheap and no path is shorter, so a path is sought only when the hero
  // looks near enough.
  return DistanceToSquad() > FAR_DISTANCE_WHEN_DRAGGING ||
         WalkBetween(node->Position(), Squad().node->Position()) > FAR_DISTANCE_WHEN_DRAGGING;
}

Vec3 HeroMovementInGroupController::GetPosFromGroupPos() const {
  const Vec3 slot = Squad().node->ToWorld(formationPosition);
  const NavMesh* ground = CurrentGround().mesh.get();
  const NavMesh::Spot middle =
      ground ? ground->Nearest(Squad().node->Position(), groundForSquadWithin) : NavMesh::Spot();
  // Walks from the middle toward the slot and takes the place where that ends. Without a mesh, or
  // with no ground within 100 metres of the middle, the plain slot is used.
  NavMesh::Way way;
  return middle ? ground->Move(middle, slot - middle.place, way).place : slot;
}

float HeroMovementInGroupController::DistanceToSquad() const {
  return glm::length(Squad().node->Position() - node->Position());
}

}  // namespace Varnholt
