/*
 * Strikes one target with lightning and lets it jump to the nearest one not yet struck, until
 * enough have been hit or none is in range. Each hit ends in GoOn, which notes the target, shows
 * the effects and starts a routine; that waits, chooses the next target and comes back through
 * DamageTarget. The list of those struck travels along with each jump, so chains that run at once
 * don't mix.
 */
#include "game/gear/sets/chain_lightning.h"

#include "engine/physics/physics.h"
#include "game/battle/battle_controller.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/data/shared_types.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/gear/sets/lightning_line.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr float heightOfHits = 2;  // metres above the feet: in a crowd it shows over the heads

static GearSubEffectManager* Manager() {
  return GearSubEffectManager::Exists() ? GearSubEffectManager::Instance() : nullptr;
}

void ChainLightning::SetData(const Value& parameters) {
  HitRateEffect::SetData(parameters);
  Read(parameters, {"rateDmg", "numTarget", "dmgReductionPerUnit", "radius"});
  // Read has just set the radius afresh, so a second call doesn't convert it twice.
  radius *= ConstValue::TILE_TO_MET;
}

bool ChainLightning::CastEffect(IDamageable& target, Quat) {
  // Taken before the damage, so the chain goes on from where the target was struck, whatever the
  // blow does to it.
  const Vec3 place = target.Position();
  Hurt(*owner, target, rateDmg);  // a kill is told by the blow that is landing
  GoOn(target, place,
       {.radius = radius,
        .owner = owner,
        .rateDmg = rateDmg,
        .dmgReductionPerUnit = dmgReductionPerUnit,
        .numTarget = numTarget});
  return true;
}

void ChainLightning::DamageTarget(IDamageable& target, const LightningChain& chain,
                                  const std::optional<ChainLightningData>& start, Targets attacked) {
  const Vec3 place = target.Position();
  // Here no other blow reports a kill, so Strike does it, unlike the plain Hurt in CastEffect.
  Strike(*chain.owner, target, chain.rateDmg, !chain.isNormalAttack);
  GoOn(target, place, chain, start, std::move(attacked));
}

void ChainLightning::GoOn(IDamageable& target, Vec3 place, const LightningChain& chain,
                          const std::optional<ChainLightningData>& start, Targets attacked) {
  // Must come before the count below. With numTarget 3 the sizes are 1, 2 and 3, so two jumps
  // follow; with 1 or less the first hit is also the last.
  attacked.push_back(&target);
  if (const auto* manager = Manager()) VFXPoolManager::SpawnVFXSafe(manager->chainLightningImpactVfxPrefab, place);
  if (start) SpawnLightning(*start, place);
  if (int(attacked.size()) < chain.numTarget) NextTarget(place, chain, std::move(attacked));
}

void ChainLightning::NextTarget(Vec3 position, const LightningChain& chain, Targets attacked) {
  if (const auto& battle = BattleController::instance)
    battle->StartRoutine(IENextTarget(position, chain, std::move(attacked)));
}

// Takes its arguments by value, because the caller's references may be gone once the wait is over.
Routine ChainLightning::IENextTarget(Vec3 position, LightningChain chain, Targets attacked) {
  const auto* manager = Manager();
  co_await Seconds(manager ? manager->chainLightningTimeNextTarget : 0);
  if (!chain.owner) co_return;
  IDamageable* next = GetClosestTarget(position, chain.radius, *chain.owner, attacked);
  if (!next) co_return;
  // The loss compounds: a rate of 1 with a reduction of 0.2 gives 1, 0.8, then 0.64.
  chain.rateDmg *= 1 - chain.dmgReductionPerUnit;
  DamageTarget(*next, chain, ChainLightningData{position}, std::move(attacked));
}

IDamageable* ChainLightning::GetClosestTarget(Vec3 position, float radius, const BaseCharacterController& hero,
                                              const Targets& attacked) {
  IDamageable* closest = nullptr;
  float shortest = std::numeric_limits<float>::infinity();
  for (Collider* body : OverlapSphere(position, radius, hero.characterAttackLogic->targetLayerMask)) {
    auto* target = TargetIn(*body, hero);
    if (!target || std::ranges::find(attacked, target) != attacked.end()) continue;
    // Measured to where the target stands, while the sphere finds colliders, so one whose edge
    // reaches in counts even if it stands outside.
    const float distance = glm::distance(target->Position(), position);
    if (distance >= shortest) continue;
    shortest = distance;
    closest = target;
  }
  return closest;
}

void ChainLightning::SpawnLightning(const ChainLightningData& start, Vec3 end) {
  const auto* manager = Manager();
  if (!manager || !manager->chainLightningPrefab) return;
  const Vec3 raised = up * heightOfHits;
  LightningLine* line = Copy(manager->chainLightningPrefab, CoreBattleSceneStuff::EnvironmentRoot());
  // A start in world space is used as it is; the end is a standing place and is raised in both
  // cases.
  line->Show(start.inWorldSpace ? start.pos : start.pos + raised, end + raised);
  Destroy(line->node, manager->chainLightningTimeExpose);
}

}  // namespace Varnholt
