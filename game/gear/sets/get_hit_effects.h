/// What comes back to whoever hits the hero.
#pragma once
#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

/// For a while, hits go back to their attackers.
class ReflectDamage : public GetHitEffect {
public:
  void SetData(const Value& parameters) override;
  void SetHeroOwner(BaseHeroController& hero) override;
  void Deactive(IDamageable* hero) override;

protected:
  bool ActionOnGetHit(IDamageable* attacker) override;

private:
  float timeActive = 0;                                                          // seconds
  float reflectDamageNormal = 0, reflectDamageElite = 0, reflectDamageBoss = 0;  // the first holds for all
  FIELDS(ReflectDamage, timeActive, reflectDamageNormal, reflectDamageElite, reflectDamageBoss)
};

/// A spirit that seeks the attacker, and slows him.
class SpiritEcho : public GetHitEffect {
public:
  void SetData(const Value& parameters) override;

protected:
  bool ActionOnGetHit(IDamageable* attacker) override;

private:
  float rateSlowDown = 0;  // factor on speed
  float timeSlowDown = 0;  // seconds
  float speedMove = 0, maxDistanceReflect = 0;
  FIELDS(SpiritEcho, rateSlowDown, timeSlowDown, speedMove, maxDistanceReflect)
};

/// One stone falls on the attacker, the others around the hero.
class StoneShards : public GetHitEffect {
public:
  void SetData(const Value& parameters) override;

protected:
  bool ActionOnGetHit(IDamageable* attacker) override;

private:
  void Throw(Vec3 target);

  int minStone = 0, maxStone = 0;
  float speedMove = 0;
  float spreadAngle = 0;         // degrees from one to the next
  float maxDistanceReflect = 0;  // metres
  FIELDS(StoneShards, minStone, maxStone, speedMove, spreadAngle, maxDistanceReflect)
};

}  // namespace Varnholt
