#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

/// What a sand blader forgets between two lives.
struct SandBladerLife {
protected:
  int attackCount = 0;  // blows since the last heavy one
};

/// Every third of its blows is a heavy one, for which it winds up in another way.
class SandBlader : public MeleeMonster, SandBladerLife {
public:
  void NormalAttack() override;
  void LogicOnAttackFrame() override;
  void ResetForReuse() override { MeleeMonster::ResetForReuse(), SandBladerLife::operator=({}); }

private:
  bool IsNextHeavy() const;

  float multiplier = 2;  // of the damage of a heavy blow
  std::string heavyClip = "HeavyAttack";
  FIELDS(SandBlader, multiplier, heavyClip)
};

}  // namespace Varnholt
