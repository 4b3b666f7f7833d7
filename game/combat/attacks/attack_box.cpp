/*
 * Turns contacts into hits. A contact only enters a body, or the bearer of a shield, into a shared
 * list; the next frame takes that list, drops whoever is blocked or out of reach, and hits the
 * rest. A hit reckons the owner's damage, then shows the impact, plays the sound and applies the
 * attack data. The box must be armed with an owner first, since contacts without one are ignored.
 */
#include "game/combat/attacks/attack_box.h"

#include "engine/base/found.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/kits/lunar/lunar_hero_controller.h"

namespace Varnholt {

void AttackBox::SetData(float rate, BaseCharacterController* character, const Ref<AttackData>& onHit) {
  rateDmg = rate;
  owner = character;
  attackData = onHit;
  InitOnSetData();
}

void AttackBox::SetImpactVFX(const Ref<Node>& impactVFX, const Ref<Node>& critImpactVFX) {
  impactVfxPrefab = impactVFX;
  critImpactVfxPrefab = critImpactVFX;
}

BaseCharacterController* AttackBox::Owner() const {
  return owner ? owner.Get() : node->GetInParents<BaseCharacterController>();
}

void AttackBox::OnContactEnter(Collider& other) {
  if (owner) owner->characterAttackLogic->CheckCollideShield(other, node->Position(), dictBlockedTargets);
}

void AttackBox::OnFrame() {
  if (dictBlockedTargets.empty()) return;
  Found<TouchedTarget> touched;  // a hit may switch it off
  touched.swap(dictBlockedTargets);
  for (const auto& [volume, isBlocked] : touched) {
    IDamageable* target = !isBlocked && volume ? volume->Get<IDamageable>() : nullptr;
    // A skill also hits those whom the owner's ordinary attack can't reach.
    if (!target || (!isSkillAttackBox && owner && !owner->characterAttackLogic->CanReach(*target))) continue;
    // Asked after the filter above, so a blocked body doesn't use up a box that hits once: of a
    // blocked and a free one, the free one is still hit.
    if (IsSpent()) break;
    OnHitTarget(*target, volume->ClosestPoint(node->Position()), isSkillAttackBox);
  }
}

void AttackBox::OnDisable() {
  // Switching the box off is what lets one with a single target hit again later.
  hasCastDamage = false;
  dictBlockedTargets.clear();
}

void AttackBox::OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) {
  hasCastDamage = true;
  BaseCharacterController* attacker = owner.Get();
  if (!attacker) return;
  const bool wasDead = dmgAble.IsDead();  // by another blow of the same frame
  bool isCrit = false;
  float damage = attacker->GetFinalDamage(rateDmg, isSkill, isCrit, &dmgAble);
  bool hasLanded = dmgAble.CheckTakeDamage(damage, isSkill, isCrit, attacker, true, hasKnockedBackAfterDeath);
  if (dmgAble.IsDead()) {
    // Only the blow that kills has this effect, not one that meets a body already dead.
    if (!wasDead) attacker->CallLastHitEffect(dmgAble.Position(), isSkill);
  } else if (auto* lunar = isCalculateTarget ? attacker->Get<LunarHeroController>() : nullptr) {
    lunar->CheckTargetOnDeadEyeAttack(dmgAble);
  }
  ShowImpactVFX(contactPoint, isCrit);
  attacker->characterAttackLogic->OnAttackOtherCharacter();
  PlayImpactSound();
  // The effect follows only a hit that landed, while the impact above is shown and heard either
  // way.
  if (Node* target = dmgAble.Transform(); hasLanded && attackData && target)
    attackData->ApplyEffect(*target, *attacker, burnVFXPrefab.Get(), effectVfxPrefab.Get());
}

void AttackBox::ShowImpactVFX(Vec3 position, bool isCrit) {
  VFXPoolManager::SpawnVFXSafe(isCrit ? critImpactVfxPrefab : impactVfxPrefab, position);
}

void AttackBox::PlayImpactSound() const {
  SoundManager* sounds = SoundManager::instance.Get();
  if (!sounds) return;
  switch (attackSound) {
    case AttackSound::None:
      return;
    case AttackSound::LunarArrow:
      return sounds->PlayBowImpact();
    case AttackSound::ArielFireball:
      return sounds->PlayFireImpact();
    case AttackSound::SkeletonKingAttack:
      return sounds->PlaySkeletonKingImpact();
    case AttackSound::RicochetArrow:
      return sounds->PlayRicochetArrowHit();
  }
}

}  // namespace Varnholt
