/*
 * Strikes with a sphere check partway through the swing, then ends the attack and waits out the
 * rest of the animation. The mythic level has its own offset, radius and effect.
 */
#include "game/heroes/kits/arthur/arthur_power_strike_skill.h"

#include "engine/base/log.h"
#include "engine/format/number.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

bool ArthurPowerStrikeSkill::Roll() {
  const bool canUse = ArthurSkill::Roll();
  Log(Format("Check skill {0}, rate: {1}, can use: {2}", {skillData->skillName, skillData->rateActiveSkill, canUse}));
  return canUse;
}

void ArthurPowerStrikeSkill::UseSkill() {
  ArthurSkill::UseSkill();
  StartRoutine(Show());
}

Routine ArthurPowerStrikeSkill::Show() {
  const float length = baseHeroOwner->PlaySkillAnim(skillData->skillName);
  if (SoundManager::instance) SoundManager::instance->PlayPowerStrike();
  co_await Seconds(timeEnableAttackCollider);

  ShakeCamera();
  const float offset = isUnlockedMythicLevel ? mythicPowerStrikeCastOffset : basePowerStrikeCastOffset;
  // The sphere's centre lies ahead of the transform, along his facing: an offset of 2 with a
  // radius of 3 reaches 5 metres forward and 1 back.
  SphereCheck(powerStrikeTransform->Position() + node->Forward() * offset,
              isUnlockedMythicLevel ? mythicPowerStrikeRadius : powerStrikeRadius);
  baseHeroOwner->EndAttackNew();
  co_await Finish(length - timeEnableAttackCollider);
}

void ArthurPowerStrikeSkill::ShowCastVfx() {
  // The ordinary prefab decides for both levels: without it, the mythic effect is not shown
  // either.
  if (!castVfxPrefab) return;
  VFXPoolManager::SpawnVFXSafe(isUnlockedMythicLevel ? mythicPowerStrikeVFX : castVfxPrefab, castParent->Position(),
                               node->Rotation());
}

}  // namespace Varnholt
