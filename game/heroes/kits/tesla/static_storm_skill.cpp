/*
 * Casts storms from a pool. After a wait that depends on the hero's form, one storm is spawned, or
 * two at the mythic level, and set up with the values of the skill's row; from there it moves and
 * strikes without the skill.
 */
#include "game/heroes/kits/tesla/static_storm_skill.h"

#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/kits/tesla/storm_controller.h"
#include "game/heroes/kits/tesla/tesla_hero.h"

namespace Varnholt {

constexpr int stormsAtOnce = 2;

void StaticStormSkill::OnStart() {
  if (PrefabPoolSpawner::instance) PrefabPoolSpawner::instance->RegisterPrefab(stormPrefab, stormsAtOnce);
}

void StaticStormSkill::UnlockSignature(float newAttackTimeMultiplier) {
  hasUnlockSignature = true;
  // Scales the time between strikes of storms spawned from now on: at 0.5 an interval of 0.8 s
  // becomes 0.4.
  attackTimeMultiplier = newAttackTimeMultiplier;
}

void StaticStormSkill::UseSkill() {
  baseHeroOwner->Idle();
  BaseHeroSkill::UseSkill();
  baseHeroOwner->PlaySkillAnim("Static Storm");
  StartRoutine(Show());
  if (SoundManager::instance) SoundManager::instance->PlayStaticStormCast();
}

Routine StaticStormSkill::Show() {
  // Read before the wait, so a change of form during the cast doesn't shift the moment.
  const bool isInRobot = dynamic_cast<TeslaHero&>(*baseHeroOwner).IsInRobot();
  co_await Seconds(isInRobot ? timeAttackInRobotForm : timeEnableAttackCollider);
  SpawnStorm();
  if (isUnlockedMythicLevel) SpawnStorm();
  GetCharacterAttackLogic().EndAttack();
}

void StaticStormSkill::SpawnStorm() {
  StormController* storm =
      PrefabPoolSpawner::instance->Spawn(stormPrefab, spawnPoint->Position(), Quat(1, 0, 0, 0), stormsAtOnce);
  storm->Init(*baseHeroOwner, skillData->damageProjectileSpeed,
              skillData->areaTimeAttackInterval * attackTimeMultiplier, skillData->areaRateDmgAttack,
              skillData->ConvertRangeAreaRadius(), skillData->areaTimeAttack);
}

}  // namespace Varnholt
