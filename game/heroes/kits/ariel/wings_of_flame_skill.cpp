/*
 * Plays the cast animation, releases one phoenix partway through it and returns the hero to idle
 * afterwards. The mythic level changes the prefab, the starting place and a flag on the phoenix,
 * while damage, speed and range come from the same skill data.
 */
#include "game/heroes/kits/ariel/wings_of_flame_skill.h"

#include "game/combat/attacks/character_attack_logic.h"
#include "game/heroes/kits/ariel/ariel_hero_controller.h"
#include "game/heroes/kits/ariel/fire_phoenix_attack_box.h"

namespace Varnholt {

constexpr float mythicHeight = 0.6f;
constexpr float furtherThanItsRow = 2.5f;

void WingsOfFlameSkill::UseSkill() {
  BaseHeroSkill::UseSkill();
  StartRoutine(Cast());
}

Routine WingsOfFlameSkill::Cast() {
  baseHeroOwner->SetIsAttacking(true);
  const float length = baseHeroOwner->PlaySkillAnim(skillData->skillName);
  co_await Seconds(timeEnableAttackCollider);

  SpawnPhoenix();
  GetCharacterAttackLogic().EndAttack();
  // The wait already spent is taken off: an animation of 1.2 seconds with the release at 0.5
  // leaves 0.7.
  co_await Finish(length - timeEnableAttackCollider);
  baseHeroOwner->IdleWhenDoneSkill();
}

void WingsOfFlameSkill::SpawnPhoenix() {
  const Vec3 staff = dynamic_cast<ArielHeroController&>(*baseHeroOwner).StaffPosition();
  const Vec3 place = isUnlockedMythicLevel ? node->Position() + up * mythicHeight : staff;
  FirePhoenixAttackBox* phoenix =
      Copy(isUnlockedMythicLevel ? attackBoxPrefabMythic : attackBoxPrefab, place, node->Rotation(), EnvironmentRoot());
  phoenix->SetData(skillData->rateDamage, baseHeroOwner.Get(), skillData->attackData);
  phoenix->SetOwner(node);
  phoenix->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  phoenix->MoveToTarget(node->Forward(), skillData->damageProjectileSpeed);
  phoenix->SetMaxDistanceMove(skillData->ConvertProjectileRange() * furtherThanItsRow);
  phoenix->SetMythicAttack(isUnlockedMythicLevel);
  // The field is an addition to 1, so 0 passes 1 and 0.5 passes 1.5.
  phoenix->Scale(scale + 1);
}

}  // namespace Varnholt
