/*
 * Shows the robot whenever the component is enabled and hides it again after timeHideRobot.
 */
#include "game/heroes/kits/tesla/telsa_hero_management_visual.h"

#include "engine/figures/figure.h"
#include "engine/graphics/outline_renderer.h"

using namespace Varnholt;

void TelsaHeroManagementVisual::OnEnable() {
  // A call left from the last time would hide the robot too soon.
  CancelCalls("HideRobot");
  robot->node->SetActive(true);
  After("HideRobot", timeHideRobot);
}

void TelsaHeroManagementVisual::HideRobot() {
  robot->node->SetActive(false);
  for (OutlineRenderer* outline : FindAll<OutlineRenderer>()) outline->RemoveTarget(*robot);
}
