#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Varnholt {

class BaseMonster;

/// A row that leads away from the squad, a ring around it, ranks on all sides, and single ones.
ENUM(DummySet, Row, Ring, Ranks, Walker, Striker, Shield)

/// Monsters to try heroes on: they bear everything, and most of them only stand there. Works in every fight.
class Dummies : public FastSingleton<Dummies> {
public:
  float health = 1e6f;  // of those who come next

  /// They take the place of all monsters that are there.
  Task<> Place(DummySet set);
  const std::vector<Ref<BaseMonster>>& Standing() const { return standing; }
  /// Real ones, with the strength that the tables give them at that level: they come from ahead, and fight.
  Task<> SendFoes(std::string key, int count, int level);

  void OnFrame() override;

private:
  Task<> Add(Vec3 place, DummySet set);
  void Clear();
  FIELDS(Dummies)

  std::vector<Ref<BaseMonster>> standing;
  Ref<BaseMonster> walker;
  Vec3 walkerFrom{0};
  bool isWalkingOff = true;
  int orders = 0;  // a new one ends the one before
};

}  // namespace Varnholt
