#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

class RhinoChargeAttack;

/// Its ordinary attack is a charge, which nothing stops, and it wheels too slowly to face everybody who hits it.
class Rhino : public MeleeMonster {
public:
  /// None where its ordinary attack is another one.
  RhinoChargeAttack* ChargeAttack() const;

  /// The charge keeps its own reach and rest, whatever the tables say of its kind.
  void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
            const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) override;
  /// Does nothing where that takes more than a small turn, unless it is forced.
  void LookAt(Vec3 targetPosition, bool canForceRotate = false) override;
  /// 0 while something stands between it and its target that it can walk round.
  float GetAttackRange() override;

protected:
  bool PlacesItself() const override;

private:
  bool HasToWalkRound(Vec3 place) const;

  FIELDS(Rhino)
};

}  // namespace Varnholt
