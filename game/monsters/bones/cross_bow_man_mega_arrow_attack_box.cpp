/*
 * Turns a bolt's end into a burst over an area. A hit on somebody calls `Explore` directly; a bolt
 * in the ground lays a ring first and gets there through a delayed call. `Explore` gathers the
 * colliders around the head, and `Hit` settles damage, impact effect and status effect for each
 * target.
 */
#include "game/monsters/bones/cross_bow_man_mega_arrow_attack_box.h"

#include "engine/base/log.h"
#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/skills/aoe_indicator.h"

namespace Varnholt {

constexpr float ringHeight = 0.3f, burstHeight = 0.5f;

void CrossBowManMegaArrowAttackBox::OnHitTarget(IDamageable& dmgAble, Vec3, bool) {
  targetSkip = &dmgAble;
  Explore();
}

void CrossBowManMegaArrowAttackBox::GroundedExplore() {
  LayRing();
  // Called by its name, which the header lists under `METHODS`; a renaming must change all of
  // them.
  After("ContinueGroundedExplore", groundedExplodeTime);
}

void CrossBowManMegaArrowAttackBox::LayRing() {
  if (!vfxAttackRangePrefab) return;
  attackRange = Copy(*vfxAttackRangePrefab, Flat(head->Position()) + up * ringHeight, Quat(1, 0, 0, 0),
                     CoreBattleSceneStuff::EnvironmentRoot());
  attackRange->SetLocalScale(exploreRadius);
  if (auto* mark = attackRange->Get<AOEIndicator>())
    mark->Init(AOEIndicatorType::CIRCLE, Vec3(2), groundedExplodeTime, {});
}

void CrossBowManMegaArrowAttackBox::ContinueGroundedExplore() {
  Destroy(attackRange);
  Explore();
}

void CrossBowManMegaArrowAttackBox::OnDisable() {
  ArrowAttackBox::OnDisable();
  // The ring hangs under the environment root, not under the bolt, so it would stay behind if the
  // bolt went before its time was up.
  Destroy(attackRange);
}

// ---- the burst

void CrossBowManMegaArrowAttackBox::Explore() {
  // Read before the base ends the bolt, so that damage and effect share one place whatever happens
  // to the head there.
  const Vec3 place = head->Position();
  ArrowAttackBox::Explore();
  SphereCheck(place + up * burstHeight, exploreRadius, false);
  explo = VFXPoolManager::SpawnVFXSafe(vfxExplorePrefab, place);
}

std::vector<Ref<IDamageable>> CrossBowManMegaArrowAttackBox::SphereCheck(Vec3 center, float radius,
                                                                         bool hasKnockedBack) {
  if (!owner) return {};
  return HitTargets(OverlapSphere(center, radius, owner->characterAttackLogic->targetLayerMask), hasKnockedBack);
}

std::vector<Ref<IDamageable>> CrossBowManMegaArrowAttackBox::HitTargets(std::span<Collider* const> colliders,
                                                                        bool hasKnockedBack) {
  std::vector<Ref<IDamageable>> found;
  for (Collider* collider : colliders) {
    auto* target = collider->Get<IDamageable>();
    if (!target) continue;
    found.emplace_back(target);
    // With `rateDmg` at 0 or no owner the targets are still reported, only unharmed.
    if (rateDmg > 0 && owner) Hit(*target, *owner, hasKnockedBack);
  }
  return found;
}

void CrossBowManMegaArrowAttackBox::Hit(IDamageable& target, BaseCharacterController& attacker, bool hasKnockedBack) {
  bool isCrit = false;
  const float damage = attacker.GetFinalDamage(rateDmg, true, isCrit, &target);
  const bool hasLanded = target.CheckTakeDamage(damage, true, isCrit, &attacker, true, hasKnockedBack);
  ShowImpactVFX(target.Position());
  // The chance is drawn even if the hit didn't land; moving that check forward would change how
  // many numbers are taken from `engineRandom`.
  if (exploreAttackData && engineRandom.Chance(exploreAttackData->rateEffect) && hasLanded && target.Transform())
    exploreAttackData->ApplyEffect(*target.Transform(), attacker, impactVfxPrefab.Get(), impactVfxPrefab.Get());
}

void CrossBowManMegaArrowAttackBox::ShowImpactVFX(Vec3 position) {
  if (!impactVfxPrefab) return LogError("Missing impact vfx");
  VFXPoolManager::SpawnVFXSafe(impactVfxPrefab, position);
}

}  // namespace Varnholt
