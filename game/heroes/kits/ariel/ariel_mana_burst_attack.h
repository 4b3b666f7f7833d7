#pragma once
#include "game/heroes/kits/ariel/blast_attack_box.h"

namespace Varnholt {

/// An orb of mana burst: waits beside Ariel, flies at her target, and bursts.
class ArielManaBurstAttack : public BlastAttackBox {
public:
  Event<ArielManaBurstAttack*> onExplore;

  /// Metres a second, and metres that it flies and that it bursts.
  void SetDataManaBurst(float speed, float range, float rangeEx);
  void SetMove();
  void Explore() override;

  void OnFrame() override;

private:
  /// Waits on while Ariel has no target.
  void Launch();
  void WaitAttack() { moveStep = Step::Ready; }
  void ToggleTrigger(bool on);

  FIELDS(ArielManaBurstAttack)
  METHODS(ArielManaBurstAttack, WaitAttack)

  enum class Step { Waiting, Ready = 2, Flying };
  Step moveStep = Step::Waiting;
  float rangeMove = 0, rangeExplore = 0;
};

}  // namespace Varnholt
