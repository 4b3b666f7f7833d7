#pragma once
#include "game/bosses/shield_holder_controller.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

/// Raises the shield of a monster that has a ShieldHolderController.
class BaseShieldBlockSkill : public BaseSimpleMonsterSkill {
public:
  void OnWake() override;
  void OnFrame() override;

protected:
  void PutAway() override { _shieldHolder->PutAway(); }

  Ref<ShieldHolderController> _shieldHolder;

private:
  FIELDS(BaseShieldBlockSkill)
};

}  // namespace Varnholt
