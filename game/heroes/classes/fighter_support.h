#pragma once
#include "engine/scenes/component.h"
#include "game/heroes/classes/hero_classes.h"

namespace Varnholt {

class BaseHeroController;

/// Once its card is taken, every so much damage that a fighter receives makes it strike faster.
class FighterSupport : public Component, public IFighterClass {
public:
  void SetFighterData(float hpLoss, float percentSpeedGain) override;
  void Unlock() { isUnlock = true; }
  /// What its owner has just received.
  void TakeDamage(float damage);

  bool isUnlock = false;
  float percenAtkSpeedGain = 0;
  float percentHPLoss = 0;  // share of its full health: the damage that earns one gain
  float damageReceived = 0;

private:
  Ref<BaseHeroController> owner;
  FIELDS(FighterSupport, owner)
};

}  // namespace Varnholt
