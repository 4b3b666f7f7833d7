/*
 * Keeps an arrow at the squad's place on the screen and turns it to a target. FindLastBuilding
 * picks the target when the object is enabled and again whenever the old one is gone; a custom
 * target comes first, then an open gate, then a building. OnLate measures the distance each frame
 * and hides only the visual when the squad is near, so it can return when the squad moves off.
 */
#include "game/battle/hud/last_building_indicator.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/time/clock.h"
#include "engine/ui/image_view.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/screen_pointer.h"
#include "game/buildings/base_building.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/pve/stages/pieces/campaign_gate.h"

namespace Varnholt {

// Only stored here; it counts from the next FindLastBuilding.
void LastBuildingIndicator::ShowChestIndicator(const Ref<Node>& target) { customTarget = target; }

void LastBuildingIndicator::PointAt(Node* target, const Ref<Sprite>& icon, const Ref<Sprite>& direction,
                                    float distanceToHide) {
  targetBuilding = target;
  imgIcon->SetSprite(icon);
  imgDirection->SetSprite(direction);
  // Set with the target, because a gate hides the arrow from 10 and the others from 6.
  hidesWithin = distanceToHide;
}

// Takes the first in the list that still stands and counts toward the total damage, even if
// several are left.
static Node* LastBuilding() {
  for (const Ref<BaseBuilding>& building : BattleController::instance->buildings)
    if (building && building->isCalculateToTotalDamage && !building->IsDead()) return building->node;
  return nullptr;
}

void LastBuildingIndicator::FindLastBuilding() {
  // Hidden first, so that the next frame takes the arrow as new and sets it in place at once
  // instead of gliding over from the old target.
  visual->SetActive(false);
  targetBuilding = nullptr;
  if (customTarget) return PointAt(customTarget.Get(), chestSprite, chestDirectionSprite, distanceToHideArrow);
  if (!BattleController::instance) return;
  // Houses may still stand when the gate opens.
  if (BattleController::instance->hasGate && CampaignGate::instance)
    return PointAt(CampaignGate::instance->node, gateSprite, gateDirectionSprite, distanceToHideArrowGate);
  PointAt(LastBuilding(), buildingSprite, buildingDirectionSprite, distanceToHideArrow);
}

bool LastBuildingIndicator::IsVisibleFromCamera() const {
  // Judged by a single renderer; without a target, a renderer or a camera the answer is no.
  const Renderer* seen = targetBuilding ? targetBuilding->GetInChildren<Renderer>() : nullptr;
  return seen && MainCamera() && MainCamera()->Sees(seen->WorldBounds());
}

void LastBuildingIndicator::OnLate() {
  if (!targetBuilding) FindLastBuilding();
  // Switching off also forgets the custom target through OnDisable. Enabling the object starts a
  // new search.
  if (!targetBuilding) return node->SetActive(false);
  const Camera* camera = MainCamera();
  if (!camera || !CharacterGroupController::instance) return;

  const Vec3 squad = CharacterGroupController::instance->node->Position(), target = targetBuilding->Position();
  const bool wasShown = visual->IsActive();
  visual->SetActive(glm::distance(squad, target) > hidesWithin);
  if (!visual->IsActive()) return;
  PointFrom(camera->ToScreen(squad), camera->ToScreen(target),
            wasShown ? std::min(moveSpeed * Time::Frame(), 1.0f) : 1);
}

/// In pixels.
void LastBuildingIndicator::PointFrom(Vec2 squad, Vec2 target, float share) {
  ScreenPointer::Glide(*node, squad, share);
  ScreenPointer::Turn(*rotateGroup, target - squad, share);
  // Must follow the turn, which moves the icon's place. Only the position is copied, so the icon
  // stays upright.
  buildingIconNotRotate->SetPosition(buildingIcon->Position());
}

}  // namespace Varnholt
