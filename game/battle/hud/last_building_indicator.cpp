#include "game/battle/hud/last_building_indicator.h"

#include "engine/graphics/camera.h"
#include "engine/time/clock.h"
#include "engine/ui/image_view.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/base_building.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/pve/stages/pieces/campaign_gate.h"

namespace Varnholt {

void LastBuildingIndicator::ShowChestIndicator(const Ref<Node>& target) {
  targetBuilding = customTarget = target;
  imgIcon->SetSprite(chestSprite);
}

void LastBuildingIndicator::FindLastBuilding() {
  visual->SetActive(false);
  targetBuilding = customTarget;
  if (targetBuilding || !BattleController::instance) return;
  if (BattleController::instance->hasGate) {
    if (CampaignGate::instance) targetBuilding = CampaignGate::instance->node;
    return imgIcon->SetSprite(gateSprite);
  }
  for (const Ref<BaseBuilding>& building : BattleController::instance->buildings)
    if (building && building->isCalculateToTotalDamage && !building->IsDead()) targetBuilding = building->node;
  imgIcon->SetSprite(buildingSprite);
}

void LastBuildingIndicator::OnLate() {
  if (!targetBuilding) FindLastBuilding();
  if (!targetBuilding) return node->SetActive(false);
  const Camera* camera = MainCamera();
  if (!camera || !CharacterGroupController::instance) return;

  const Vec3 squad = CharacterGroupController::instance->node->Position(), target = targetBuilding->Position();
  const bool wasShown = visual->IsActive();
  visual->SetActive(glm::distance(squad, target) > (customTarget ? distanceToHideArrow : distanceToHideArrowGate));
  if (!visual->IsActive()) return;
  PointFrom(camera->ToScreen(squad), camera->ToScreen(target),
            wasShown ? std::min(moveSpeed * Time::Frame(), 1.0f) : 1);
}

/// Goes that share of the way to its place and its angle; in pixels.
void LastBuildingIndicator::PointFrom(Vec2 squad, Vec2 target, float share) {
  node->SetPosition(glm::mix(node->Position(), Vec3(squad, 0), share));
  const Vec2 way = target - squad;
  const Quat turn = glm::angleAxis(std::atan2(-way.x, way.y), Vec3(0, 0, 1));
  rotateGroup->SetLocalRotation(glm::slerp(rotateGroup->LocalRotation(), turn, share));
  buildingIconNotRotate->SetPosition(buildingIcon->Position());
}

}  // namespace Varnholt
