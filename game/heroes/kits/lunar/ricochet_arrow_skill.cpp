/*
 * Casts the arrow and, with the signature, turns its hits into explosions. UseSkill starts a
 * routine that waits for the moment of release, spawns a pooled arrow and ends the hero's
 * attacking state before the animation is over. The arrow then flies by itself and calls back on a
 * hit, and the blast hurts and pushes the others around. An arrow gets that callback only as it is
 * spawned, so one already in flight doesn't gain the signature.
 */
#include "game/heroes/kits/lunar/ricochet_arrow_skill.h"

#include "engine/physics/physics.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/kits/lunar/lunar_hero_controller.h"
#include "game/heroes/kits/lunar/ricochet_arrow_attack_box.h"

namespace Varnholt {

constexpr int ricochetArrowsAtOnce = 2;

LunarHeroController& RicochetArrowSkill::Lunar() const { return dynamic_cast<LunarHeroController&>(*baseHeroOwner); }

void RicochetArrowSkill::UnlockSignature(float rateDmg, float radius, float knockBackDistance,
                                         float knockBackDuration) {
  hasUnlockSignature = true;
  explosionRateDmg = rateDmg;
  // Tiles become metres here, so Explode and Blast can use the values as they are.
  explosionRadius = radius * ConstValue::TILE_TO_MET;
  explosionKnockBackDistance = knockBackDistance * ConstValue::TILE_TO_MET;
  explosionKnockBackDuration = knockBackDuration;
}

void RicochetArrowSkill::OnStart() {
  if (PrefabPoolSpawner::instance) PrefabPoolSpawner::instance->RegisterPrefab(arrowPrefab, ricochetArrowsAtOnce);
}

void RicochetArrowSkill::UseSkill() {
  BaseHeroSkill::UseSkill();
  StartRoutine(Show());
  if (SoundManager::instance) SoundManager::instance->PlayRicochetArrowCast();
}

Routine RicochetArrowSkill::Show() {
  const float length = baseHeroOwner->PlaySkillAnim(skillData->skillName);
  co_await Seconds(timeEnableAttackCollider);

  ShakeCamera();
  SpawnRicochetArrow();
  baseHeroOwner->SetIsAttacking(false);
  // An animation of 1.2 s with the release at 0.4 leaves 0.8 for Finish.
  co_await Finish(length - timeEnableAttackCollider);
}

void RicochetArrowSkill::SpawnRicochetArrow() {
  RicochetArrowAttackBox* arrow =
      PrefabPoolSpawner::instance->Spawn(arrowPrefab, Lunar().BowPosition(), node->Rotation());
  if (!arrow) return;
  arrow->SetData(*skillData, Lunar(), isUnlockedMythicLevel);
  arrow->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  arrow->SetMove(skillData->damageProjectileSpeed);
  // The arrow may outlive the skill, so the callback holds a Ref and checks it before use.
  if (hasUnlockSignature)
    arrow->onHit = [skill = Ref(this)](Node* target, Vec3 arrowPos) {
      if (skill) skill->Explode(target, arrowPos);
    };
}

void RicochetArrowSkill::Explode(Node* target, Vec3 arrowPos) {
  const Vec3 center = target ? target->Position() : arrowPos;
  VFXPoolManager::SpawnVFXSafe(signatureImpactVfxPrefab, center);
  for (Collider* volume : OverlapSphere(center, explosionRadius, LayerAttack())) {
    // The arrow has already hurt the one it struck, so the blast passes over that node.
    if (volume->node == target || !Lunar().CheckCanAttackCharacter(*volume->node)) continue;
    if (auto* victim = volume->Get<IDamageable>()) Blast(*victim, arrowPos);
  }
}

void RicochetArrowSkill::Blast(IDamageable& victim, Vec3 arrowPos) {
  bool isCrit = false;
  const float damage = Lunar().GetFinalDamage(explosionRateDmg, true, isCrit, &victim);
  victim.CheckTakeDamage(damage, true, isCrit, &Lunar());
  if (victim.IsDead()) Lunar().CallLastHitEffect(victim.Position());
  // Without a node there is nobody to push. The push leads away from the arrow, not from the
  // blast's centre, and stays level.
  Node* body = victim.Transform();
  if (auto* pushed = body ? body->Get<IKnockbackable>() : nullptr)
    pushed->ApplyKnockBack(Normalized(Flat(body->Position() - arrowPos)), explosionKnockBackDistance,
                           explosionKnockBackDuration);
}

}  // namespace Varnholt
