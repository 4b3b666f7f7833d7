#pragma once
#include "engine/physics/physics.h"
#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

/// Where a lightning begins.
struct ChainLightningData {
  Vec3 pos{0};
  bool inWorldSpace = false;  // just there; otherwise it is where somebody stands
};

/// How a lightning strikes, and how it goes on from one to the next.
struct LightningChain {
  float radius = 0;  // metres that it jumps
  Ref<BaseCharacterController> owner;
  float rateDmg = 0;              // of the next hit
  float dmgReductionPerUnit = 0;  // the share of that which each jump costs
  int numTarget = 1;              // different ones, the first among them
  bool isNormalAttack = false;    // then kills count as such
};

/// Lightning that jumps on, for a set of gear and for heroes. It needs a battle, whose time it takes.
class ChainLightning : public HitRateEffect {
public:
  using Targets = std::vector<Ref<IDamageable>>;

  /// `attacked` are those that it has struck already.
  static void DamageTarget(IDamageable& target, const LightningChain& chain,
                           const std::optional<ChainLightningData>& start = {}, Targets attacked = {});
  /// Strikes the one nearest to that place, a moment later.
  static void NextTarget(Vec3 position, const LightningChain& chain, Targets attacked = {});
  /// Whom the hero may attack and who isn't among them; none when nobody is near.
  static IDamageable* GetClosestTarget(Vec3 position, float radius, const BaseCharacterController& hero,
                                       const Targets& attacked = {});
  static void SpawnLightning(const ChainLightningData& start, Vec3 end);

  /// There the radius is in tiles.
  void SetData(const Value& parameters) override;

protected:
  bool CastEffect(IDamageable& target, Quat rotation) override;

private:
  /// From one that was just struck at that place.
  static void GoOn(IDamageable& target, Vec3 place, const LightningChain& chain,
                   const std::optional<ChainLightningData>& start = {}, Targets attacked = {});
  static Routine IENextTarget(Vec3 position, LightningChain chain, Targets attacked);

  float rateDmg = 0, dmgReductionPerUnit = 0, radius = 0;
  int numTarget = 0;
  FIELDS(ChainLightning, rateDmg, numTarget, dmgReductionPerUnit, radius)
};

}  // namespace Varnholt
