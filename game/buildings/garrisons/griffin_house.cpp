/*
 * Gives out the griffin that sleeps on the house and lets it go when the house is removed.
 */
#include "game/buildings/garrisons/griffin_house.h"

#include "game/bosses/griffin/griffin_controller.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

std::vector<BaseCharacterController*> GriffinHouse::AttachMonsters() {
  return _griffin ? std::vector<BaseCharacterController*>{_griffin.Get()} : std::vector<BaseCharacterController*>();
}

void GriffinHouse::Remove(bool isForce) {
  // The griffin is a child of the house, so it has to leave before the base removes it.
  if (_griffin) {
    _griffin->LeaveHouse();
    if (_griffin->isSleeping) _griffin->GetSkillComponent("Appear")->UseSkill();  // its bed is gone
  }
  BaseBuilding::Remove(isForce);
}

}  // namespace Varnholt
