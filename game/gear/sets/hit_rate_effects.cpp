/*
 * Effects that a blow sets off on its target: a falling rock, a stun, roots that spread, and orbs
 * of gold or souls. CastEffect starts each of them and returns false when there is nothing to do,
 * as for a target that is no monster or a store that is empty. Rock, stun and spreading finish
 * later, so they look again at owner or target before they act. Orbs may be bounded by a store
 * that all wearers of the set draw on, filled as the stages go by.
 */
#include "game/gear/sets/hit_rate_effects.h"

#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/battle/results/battle_settlement.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/ice_meteor_controller.h"
#include "game/data/profile/user_profile.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/pve/pve_data_manager.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

static BaseMonster* AsMonster(IDamageable& target) { return dynamic_cast<BaseMonster*>(&target); }

/// Seconds for which it is held.
static float TimeFor(const BaseMonster& monster, float duration) {
  // A duration of 4 seconds becomes 3 for a boss and 2 for an elite, and stays 4 for the rest.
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
  // The place is fixed at the cast, so that Land can tell how far the target has moved while the
  // rock was falling.
  rock->SetData(place, SPEED, [self = Ref<Meteor>(this), victim = Ref<IDamageable>(&target), place] {
    self->Land(victim.Get(), place);
  });
  return true;
}

void Meteor::Land(IDamageable* target, Vec3 place) {
  // Owner and target may both be gone by now. A target exactly at reachOfImpact is still hurt, one
  // beyond it has got away.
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

// The monster comes by value, so the coroutine keeps its own Ref across the wait. It must be there
// at the start, since its life number is read at once; if that number has changed afterwards,
// another life has begun in the same object, and it is spared.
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
  // Taken before the wait: the roots spread from where the first monster stood, even if it is gone
  // when they do.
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
constexpr double partOfBlow = 0.75;  // of what is in store

void ResourceDrop::SetData(const Value& parameters) {
  HitRateEffect::SetData(parameters);
  Read(parameters, {"amountPerPack", "numPack"});
}

/// On average of its stages.
static double PayOfStage(ResourceType resource) {
  // Whatever is not COIN is counted as Soul here.
  const auto currency = int(resource == ResourceType::COIN ? CurrencyType::Coin : CurrencyType::Soul);
  const int stages = int(PVEDataManager::GetCurrentRPGLevel().levelData.listRound.size());
  double sum = 0;
  for (int stage = 0; stage < stages; ++stage)
    for (const GameResource& paid : BattleSettlement::PayOfStage(stage))
      if (paid.itemCategory == ItemCategory::Currency && paid.id == currency) sum += paid.amount;
  // Three stages that pay 100, 200 and 300 give 200. A level without stages gives 0 instead of a
  // division by zero.
  return sum / std::max(stages, 1);
}

/// All who wear the set share one, which the first of them keeps.
double& ResourceDrop::Store() {
  // The list must not be empty, and its first entry must be a ResourceDrop, or the cast throws.
  const std::vector<GearSubEffect*> wearers = manager->CopiesOf(slug);
  auto& keeper = dynamic_cast<ResourceDrop&>(*wearers.front());
  const double squad = double(BattleController::ListHeroesNoNPC().size());
  // With a share of 0.4 and two wearers among four heroes, the part is 0.2. The bound of 1 keeps
  // it at the full share if there are more wearers than heroes counted.
  const double part = share * std::min(double(wearers.size()) / squad, 1.0);
  const int stage = BattleController::Standing()->currentRpgRound;
  if (keeper.lastStage < 0) keeper.lastStage = stage - 1;  // a run may go on from there
  // The exchange returns the stage filled last and notes the present one, so further blows in the
  // same stage add nothing. Going from stage 3 to 5 with a part of 0.2 and a mean pay of 200 adds
  // 80.
  keeper.inStore += part * PayOfStage(Resource()) * (stage - std::exchange(keeper.lastStage, stage));
  return keeper.inStore;
}

/// Every stage fills the store, and a blow brings most of what is there: so a battle brings its share, however long it
/// takes and whatever it pays. Elsewhere nobody is paid for what lies around.
int ResourceDrop::TakeFromStore(int most) {
  if (!BattleController::IsMode(BattleMode::Campaign)) return 0;
  double& store = Store();
  // From a store of 40 the blows take 30, then 8, then 2, if `most` allows it. Below 1 nothing is
  // taken, and from 1 upwards the rounding never takes more than there is.
  const int taken = store < 1 ? 0 : std::min(most, int(std::lround(store * partOfBlow)));
  store -= taken;
  return taken;
}

bool ResourceDrop::CastEffect(IDamageable& target, Quat) {
  const int packs = numPack * owner->level;
  const int total = share > 0 ? TakeFromStore(packs * amountPerPack) : packs * amountPerPack;
  if (total <= 0) return false;
  // The total is positive here, so there is at least one orb to divide by, and never more orbs
  // than units to put in them. 7 packs of 3 make 21 in 5 orbs: four of 4, and the last takes the
  // remaining 5.
  const int orbs = std::min({packs, mostOrbs, total}), part = total / orbs;
  VFXPoolManager::SpawnVFXSafe(burst, target.Position());
  for (int i = 1; i <= orbs; ++i)
    RoguelikeSystem::SpawnResourceOrb(Resource(), target.Position(), float(i < orbs ? part : total - part * (orbs - 1)),
                                      true);
  return true;
}

}  // namespace Varnholt
