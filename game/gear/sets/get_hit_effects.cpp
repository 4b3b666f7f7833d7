/*
 * Answers to a blow that the hero takes: a time of reflection, a spirit sent after the attacker,
 * or a fan of stones. SetData reads the numbers, and ActionOnGetHit acts on them at the hit. The
 * reflection is kept by the hero himself and merely switched on and off from here, whereas spirit
 * and stones are copies of the manager's prefabs, which get the owner and rateDmg and then fly on
 * their own.
 */
#include "game/gear/sets/get_hit_effects.h"

#include "engine/random/random.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/projectiles/evil_spirits_attack.h"
#include "game/combat/projectiles/stone_shards_attack.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

// ---- reflection

void ReflectDamage::SetData(const Value& parameters) {
  GetHitEffect::SetData(parameters);
  Read(parameters, {"timeActive", "reflectDamageNormal", "reflectDamageElite", "reflectDamageBoss"});
}

// The hero gets the node to show and all the numbers here, and a hit later passes him timeActive
// alone, so the fields must be filled by now. Without a prefab in the manager he gets nullptr for
// the node.
void ReflectDamage::SetHeroOwner(BaseHeroController& hero) {
  GetHitEffect::SetHeroOwner(hero);
  Node* shown = manager->reflectDamageEffect ? Copy(manager->reflectDamageEffect, hero.node) : nullptr;
  hero.SetDataReflectDamage(shown, reflectDamageNormal, reflectDamageElite, reflectDamageBoss, timeActive);
}

void ReflectDamage::Deactive(IDamageable* hero) {
  GetHitEffect::Deactive(hero);
  owner->DisableReflectDamage();
}

bool ReflectDamage::ActionOnGetHit(IDamageable*) { return owner->EnableReflectDamage(timeActive), true; }

// ---- spirit

void SpiritEcho::SetData(const Value& parameters) {
  GetHitEffect::SetData(parameters);
  Read(parameters, {"rateSlowDown", "timeSlowDown", "speedMove", "maxDistanceReflect"});
}

bool SpiritEcho::ActionOnGetHit(IDamageable* attacker) {
  if (!attacker || !attacker->Transform()) return false;
  const Vec3 start = owner->Position();
  auto* spirit = Copy(manager->attackEvilSpirits, start, Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot());
  spirit->SetData(rateDmg, owner.Get(), nullptr);
  spirit->SetDataEvilSpirits(rateSlowDown, timeSlowDown, speedMove);
  spirit->MoveBezier(start, attacker->Position());
  return true;
}

// ---- stones

constexpr Vec3 handOfThrower{0, 0.5f, 0};
constexpr float radiusOfImpact = 1;

void StoneShards::SetData(const Value& parameters) {
  GetHitEffect::SetData(parameters);
  Read(parameters, {"minStone", "maxStone", "speedMove", "spreadAngle", "maxDistanceReflect"});
}

bool StoneShards::ActionOnGetHit(IDamageable* attacker) {
  if (!attacker || !attacker->Transform()) return false;
  const int count = engineRandom.Int(minStone, maxStone + 1);
  const Vec3 away = Normalized(Flat(owner->Position() - attacker->Position()));
  for (int i = 0; i < count; ++i) {
    // The stone in the middle goes to the attacker, the others fan out on the far side of the
    // hero. With 4 stones and a spreadAngle of 30, the indices 0, 1 and 3 turn by -45, -15 and 45
    // degrees, and index 2 is the one aimed.
    if (i == count / 2) {
      Throw(attacker->Position());
      continue;
    }
    const float angle = spreadAngle * (float(i) - float(count - 1) / 2);
    Throw(owner->Position() + TurnAbout(up, angle) * away * engineRandom.Float(1, maxDistanceReflect));
  }
  return true;
}

void StoneShards::Throw(Vec3 target) {
  const Vec3 start = owner->Position() + handOfThrower;
  auto* stone = Copy(manager->attackStoneShards, start, Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot());
  stone->SetData(rateDmg, owner.Get(), nullptr);
  stone->SetImpactVFX(manager->evilSpiritsImpact, manager->evilSpiritsImpact);
  stone->Init(start, target, speedMove, radiusOfImpact);
}

}  // namespace Varnholt
