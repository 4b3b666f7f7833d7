#include "game/gear/sets/hit_rate_effects.h"

#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/ice_meteor_controller.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

static BaseMonster* AsMonster(IDamageable& target) { return dynamic_cast<BaseMonster*>(&target); }

/// Seconds for which it is held.
static float TimeFor(const BaseMonster& monster, float duration) {
  switch (monster.monsterType) {
    case MonsterType::Boss:
      return duration * 0.75f;
    case MonsterType::Elite:
      return duration * 0.5f;
    default:
      return duration;
  }
}

// ---- meteor

constexpr float HEIGHT = 20, SPEED = 50;
constexpr float reachOfImpact = 1;

void Meteor::SetData(const Value& parameters) {
  HitRateEffect::SetData(parameters);
  Read(parameters, {"rateDmg"});
}

bool Meteor::CastEffect(IDamageable& target, Quat) {
  const Vec3 place = target.Position();
  auto* rock =
      Copy(manager->meteorPrefab, place + up * HEIGHT, Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot());
  rock->SetData(place, SPEED, [self = Ref<Meteor>(this), victim = Ref<IDamageable>(&target), place] {
    self->Land(victim.Get(), place);
  });
  return true;
}

void Meteor::Land(IDamageable* target, Vec3 place) {
  if (!owner || !target || target->IsDead() || glm::distance(target->Position(), place) > reachOfImpact) return;
  Strike(*owner, *target, rateDmg);
}

// ---- thunder bolt

constexpr float STUN_DELAY = 0.2f;

void ThunderBolt::SetData(const Value& parameters) {
  HitRateEffect::SetData(parameters);
  Read(parameters, {"duration"});
}

bool ThunderBolt::CastEffect(IDamageable& target, Quat) {
  BaseMonster* monster = AsMonster(target);
  if (!monster) return false;
  VFXPoolManager::SpawnVFXSafe(manager->thunderBoltPrefab, monster->Position());
  manager->StartRoutine(StunSoon(monster, TimeFor(*monster, duration)));
  return true;
}

Routine ThunderBolt::StunSoon(Ref<BaseMonster> monster, float seconds) {
  const int life = monster->LifeNumber();
  co_await Seconds(STUN_DELAY);
  if (monster && monster->LifeNumber() == life && !monster->IsDead()) monster->Stun(seconds);
}

// ---- sprout

constexpr float SPREAD_DELAY = 0.3f;

void Sprout::SetData(const Value& parameters) {
  HitRateEffect::SetData(parameters);
  Read(parameters, {"duration", "minNumTarget", "maxNumTarget", "radius"});
}

void Sprout::Root(BaseMonster& monster) const {
  monster.SlowDown(manager->sproutPrefab.Get(), 0, TimeFor(monster, duration));
}

bool Sprout::CastEffect(IDamageable& target, Quat) {
  BaseMonster* monster = AsMonster(target);
  if (!monster) return false;
  Root(*monster);
  manager->StartRoutine(Spread(monster));
  return true;
}

Routine Sprout::Spread(Ref<BaseMonster> first) {
  const Vec3 place = first->Position();
  co_await Seconds(SPREAD_DELAY);
  if (!owner) co_return;
  int left = engineRandom.Int(minNumTarget, maxNumTarget + 1);
  for (Collider* near : OverlapSphere(place, radius, owner->characterAttackLogic->targetLayerMask)) {
    if (left-- <= 0) break;
    if (auto* monster = near->Get<BaseMonster>(); monster && first != monster) Root(*monster);
  }
}

// ---- gold and souls

constexpr int mostOrbs = 5;

void ResourceDrop::SetData(const Value& parameters) {
  HitRateEffect::SetData(parameters);
  Read(parameters, {"amountPerPack", "numPack"});
}

bool ResourceDrop::CastEffect(IDamageable& target, Quat) {
  const int packs = numPack * owner->level, total = packs * amountPerPack;
  const int orbs = std::min(packs, mostOrbs), share = orbs > 0 ? total / orbs : 0;
  VFXPoolManager::SpawnVFXSafe(burst, target.Position());
  for (int i = 1; i <= orbs; ++i)
    RoguelikeSystem::SpawnResourceOrb(Resource(), target.Position(),
                                      float(i < orbs ? share : total - share * (orbs - 1)), true);
  return true;
}

}  // namespace Varnholt
