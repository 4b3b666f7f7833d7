#pragma once
#include "game/monsters/ranged_bone_monster.h"

namespace Varnholt {

/// Shoots one heavy bolt at a time, each made anew.
class CrossBowMan : public RangedBoneMonster {
protected:
  ArrowAttackBox* SpawnArrow(Vec3 direction) override;

private:
  Ref<ArrowAttackBox> arrowFootman;
  FIELDS(CrossBowMan, arrowFootman)
};

}  // namespace Varnholt
