#pragma once
#include "game/heroes/classes/hero_classes.h"
#include "game/heroes/hero_attack_logic.h"

namespace Varnholt {

class BaseHeroController;

/// Once its card is taken, whoever a mage kills with a normal attack bursts.
class MageSupport : public Component {
public:
  void SetMageData(float atk, float radius);
  void SetLayerAttack(LayerMask mask) { layerAttack = mask; }
  void LastHitExplosion(Vec3 position);

  bool isUnlock = false;
  float percentExtraDmg = 0;       // of its owner's damage
  float extraExplosionRadius = 0;  // metres
  LayerMask layerAttack;

private:
  void ShowImpactVFX(Vec3 pos) const;

  Ref<BaseHeroController> owner;
  Ref<Node> lastHitVFX, lastHitImpactVFX;
  FIELDS(MageSupport, owner, lastHitVFX, lastHitImpactVFX)
};

/// The normal attack of heroes who have a `MageSupport` beside it.
class MageAttackLogic : public HeroAttackLogic {
public:
  void CallLastHitEffect(Vec3 position, bool isSkillDmg = false) override;
  void OnWake() override;

protected:
  Ref<MageSupport> mageSupport;
  FIELDS(MageAttackLogic)
};

}  // namespace Varnholt
