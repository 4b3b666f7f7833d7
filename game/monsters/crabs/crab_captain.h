#pragma once
#include "game/monsters/retreating_monster.h"

namespace Varnholt {

class CrabCaptainBubbleAttack;

/// Blows a fan of bubbles, and backs away.
class CrabCaptain : public RetreatingMonster {
public:
  void LogicOnAttackFrame() override;

protected:
  ArrowAttackBox* SpawnArrow(Vec3 direction) override;

private:
  Ref<CrabCaptainBubbleAttack> bubbleAttack;
  float bubbleRange = 5, bubbleExplosionRange = 1;  // metres
  float stunTime = 1;
  int numberOfBubbles = 3;
  float angleOfBubble = 45;  // between two of them
  FIELDS(CrabCaptain, bubbleAttack, bubbleRange, bubbleExplosionRange, stunTime, numberOfBubbles, angleOfBubble)
};

}  // namespace Varnholt
