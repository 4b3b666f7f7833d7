/*
 * Strikes once with a box that is switched on for a moment, and may leave a damaging area where it
 * struck. Show runs the cast: it waits for the clip's strike time, lets Strike size and activate
 * the box, and switches it off after boxTime. When Finish is done, SpawnLavaAttackBox adds the
 * lasting area and notes it in listAttackLava, from which ForceDestroyLavaAttack can clear it
 * early.
 */
#include "game/heroes/kits/arthur/grand_cross_skill.h"

#include "game/combat/attacks/continuous_attack_box.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr float boxTime = 0.1f;  // seconds in which the cross hits

void GrandCrossSkill::SetData(SkillData& data, BaseHeroController& hero, AttackType atkType) {
  ArthurSkill::SetData(data, hero, atkType);
  attackBox->SetData(skillData->rateDamage, &hero, nullptr);
}

void GrandCrossSkill::UnlockSignature(float rateDmg, float duration) {
  hasUnlockSignature = true;
  lavaRateDmg = rateDmg;
  lavaDuration = duration;
}

void GrandCrossSkill::UseSkill() {
  ArthurSkill::UseSkill();
  StartRoutine(Show());
}

Routine GrandCrossSkill::Show() {
  const float length = baseHeroOwner->PlaySkillAnim(skillData->skillName);
  co_await Seconds(timeEnableAttackCollider);

  Strike();
  // Kept from the moment of the strike, because the lava comes after Finish, when the box may be
  // elsewhere.
  const Vec3 pos = attackBox->node->Position();
  const Quat dir = attackBox->node->Rotation();
  co_await Seconds(boxTime);

  attackBox->node->SetActive(false);
  baseHeroOwner->SetIsAttacking(false);
  co_await Finish(length - timeEnableAttackCollider);
  // Both flags are read this late, so setting isForceDisableBurnEffect during a cast still stops
  // its lava.
  if (hasUnlockSignature && !isForceDisableBurnEffect) SpawnLavaAttackBox(pos, dir);
}

void GrandCrossSkill::Strike() {
  ShakeCamera();
  if (SoundManager::instance) SoundManager::instance->PlayPowerStrike();
  Node& box = *attackBox->node;
  attackBox->SetRateDmg(skillData->rateDamage);  // cards raise it
  // Sized before it is switched on, so that its first contacts already count at full size.
  box.SetLocalScale(Size());
  box.SetActive(true);
  if (Node* effect = VFXPoolManager::SpawnVFXSafe(attackVfxPrefab, box.Position(), box.Rotation()))
    effect->SetLocalScale(Size());
}

void GrandCrossSkill::SpawnLavaAttackBox(Vec3 pos, Quat dir) {
  ContinuousAttackBox* lava = Copy(lavaAttackBoxPrefab, pos, dir, EnvironmentRoot());
  lava->SetData(lavaRateDmg, baseHeroOwner.Get(), interval);
  lava->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  lava->node->SetLocalScale(Size());
  // Lava that has burned out leaves an empty Ref behind; dropping those keeps the list from
  // growing with each cast.
  std::erase_if(listAttackLava, [](const Ref<ContinuousAttackBox>& earlier) { return !earlier; });
  listAttackLava.push_back(lava);
  Destroy(lava->node, lavaDuration);
}

void GrandCrossSkill::ForceDestroyLavaAttack() {
  for (const Ref<ContinuousAttackBox>& lava : std::exchange(listAttackLava, {}))
    if (lava) Destroy(lava->node);
}

}  // namespace Varnholt
