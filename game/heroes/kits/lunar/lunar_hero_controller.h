#pragma once
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

class ArrowAttackBox;

/// The archer.
class LunarHeroController : public BaseHeroController {
public:
  Vec3 BowPosition() const { return bow->Position(); }
  /// Ends after that distance.
  ArrowAttackBox* SpawnArrow(const Ref<ArrowAttackBox>& prefab, Quat rotation, float rateDmg, float speed,
                             float distance);
  /// One of her arrows has hit somebody who lives on.
  virtual void CheckTargetOnDeadEyeAttack(IDamageable&) {}

  Skills GetListSkill() override { return {skill3, skill1, skill2, ultimateSkill}; }
  void LogicOnAttackFrame() override;

private:
  Ref<Node> bow;  // where arrows start
  Ref<ArrowAttackBox> prefabNormalArrow;
  FIELDS(LunarHeroController, bow, prefabNormalArrow)
};

}  // namespace Varnholt
