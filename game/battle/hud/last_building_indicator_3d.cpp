/*
 * Moves a pointer in the world along with the squad and turns it to a building chosen once, on
 * enabling. With no building in the scene it switches itself off.
 */
#include "game/battle/hud/last_building_indicator_3d.h"

#include "game/battle/hud/screen_pointer.h"
#include "game/buildings/base_building.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

void LastBuildingIndicator3d::OnEnable() {
  const BaseBuilding* first = Find<BaseBuilding>();
  targetBuilding = first ? first->node : nullptr;
  if (!first) node->SetActive(false);
}

void LastBuildingIndicator3d::OnFrame() {
  const auto& squad = CharacterGroupController::instance;
  if (!targetBuilding || !squad) return;
  // Comes first, since the way below is measured from this node.
  node->SetPosition(squad->node->Position());
  const Vec3 way = targetBuilding->Position() - node->Position();
  // Only these parts are hidden nearby; the node stays active and goes on measuring, so they
  // return beyond a distance of 6.
  for (const Ref<Node>& part : {arrow, buildingIcon, buildingIconNotRotate})
    if (part) part->SetActive(glm::length(way) > distanceToHideArrow);
  rotateGroup->SetRotation(ScreenPointer::Toward(Vec2(way)));
  buildingIconNotRotate->SetPosition(buildingIcon->Position());
}

}  // namespace Varnholt
