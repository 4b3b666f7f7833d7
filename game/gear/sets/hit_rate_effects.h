/// What ordinary blows bring down, up or out.
#pragma once
#include "game/battle/loot/resource_type.h"
#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

class BaseMonster;

/// Falls on the place where the target stood, and hurts it unless it has gone.
class Meteor : public HitRateEffect {
public:
  void SetData(const Value& parameters) override;

protected:
  bool CastEffect(IDamageable& target, Quat rotation) override;

private:
  void Land(IDamageable* target, Vec3 place);

  float rateDmg = 0;
  FIELDS(Meteor, rateDmg)
};

/// Stuns a monster.
class ThunderBolt : public HitRateEffect {
public:
  void SetData(const Value& parameters) override;

protected:
  bool CastEffect(IDamageable& target, Quat rotation) override;

private:
  static Routine StunSoon(Ref<BaseMonster> monster, float seconds);

  float duration = 0;  // seconds
  FIELDS(ThunderBolt, duration)
};

/// Roots a monster to the ground, and then some of those around it.
class Sprout : public HitRateEffect {
public:
  void SetData(const Value& parameters) override;

protected:
  bool CastEffect(IDamageable& target, Quat rotation) override;

private:
  void Root(BaseMonster& monster) const;
  Routine Spread(Ref<BaseMonster> first);

  int minNumTarget = 0, maxNumTarget = 0;  // to whom it spreads
  float duration = 0;                      // seconds
  float radius = 0;                        // metres
  FIELDS(Sprout, minNumTarget, maxNumTarget, duration, radius)
};

/// Throws out packs of something, one for each level of the hero, up to a share of what the chapter pays.
class ResourceDrop : public HitRateEffect {
public:
  void SetData(const Value& parameters) override;

protected:
  bool CastEffect(IDamageable& target, Quat rotation) override;
  virtual ResourceType Resource() const { return ResourceType::NOTHING; }

private:
  double& Store();
  int TakeFromStore(int most);

  int amountPerPack = 0, numPack = 0;
  float share = 0;  // of what a battle pays, where all heroes wear the set; without one there is no bound
  Ref<Node> burst;  // shown where they come from
  FIELDS(ResourceDrop, amountPerPack, numPack, share, burst)

  int lastStage = -1;  // that has filled the store
  double inStore = 0;
};

class GoldDrop : public ResourceDrop {
  ResourceType Resource() const override { return ResourceType::COIN; }
  FIELDS(GoldDrop)
};

class SoulDrop : public ResourceDrop {
  ResourceType Resource() const override { return ResourceType::SOUL; }
  FIELDS(SoulDrop)
};

}  // namespace Varnholt
