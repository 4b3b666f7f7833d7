#pragma once
#include "engine/assets/asset.h"
#include "engine/base/map.h"
#include "game/core/singleton.h"

namespace Varnholt {

class BaseMonster;

/// Brings minions out of the pools, and sets them on the squad. None comes for an id that it doesn't know, nor once the
/// stage has ended. `onDie` is told of each one's death.
class SummonHelper : public FastSingleton<SummonHelper> {
public:
  using Minions = std::vector<Ref<BaseMonster>>;
  using OnDie = std::function<void(BaseMonster&)>;
  static constexpr int mostInRing = 64;

  /// A ring around the caster.
  Task<Minions> SummonMinion(Vec3 position, int id, int level, int amount, float radius, OnDie onDie = {});
  Task<Minions> SummonMinion(Vec3 castPosition, Vec3 position, int id, int level, int amount, float radius,
                             OnDie onDie = {});
  Task<Ref<BaseMonster>> SummonSingleMinion(Vec3 position, int id, int level, OnDie onDie = {});
  /// The ring without an effect at the caster.
  Task<Minions> InitMinion(Vec3 position, int id, int level, int amount, float radius, OnDie onDie = {});
  void FakeSpawnVfx(Vec3 position) const;

  /// Evenly around it, at height 0.
  static std::vector<Vec3> ListPointsAroundTarget(Vec3 target, float radius, int numPoint);
  /// The nearest ground to each of those.
  static std::vector<Vec3> GetSpawnablePoints(Vec3 position, int amount, float radius);

private:
  bool Knows(int id) const;
  Task<Ref<BaseMonster>> Raise(Vec3 position, int id, int level, OnDie onDie);

  Ref<Node> buffVFX, sumonVFX;  // at the caster, and where a minion comes
  Map<int, AssetId<Node>> dictEnemySpawn;
  FIELDS(SummonHelper, buffVFX, sumonVFX, dictEnemySpawn)
};

}  // namespace Varnholt
