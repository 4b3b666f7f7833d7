/*
 * Throws two rings of shurikens around the boss, the second turned by half a step so that it fills
 * the gaps of the first. ChargingPhase() marks the first ring; Throw() then releases it, marks the
 * second, waits and releases that too. MarkRing() and SpawnRing() work out the same angles from
 * the same offset, so a change to one must be made in the other. The copies are kept in `thrown`
 * until PutAway() destroys those that are left.
 */
#include "game/bosses/assassin/assassin_shuriken_hell.h"

#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/projectiles/boomerang_controller.h"
#include "game/combat/projectiles/chakram_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/monsters/animation/instanced_animation_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void AssassinShurikenHell::Configure(const Value& params) {
  Base4PhaseMonsterProjectileSkill::Configure(params);
  rateDmg = SkillConfigExtensions::RateDmg(params);
  numShuriken = SkillConfigExtensions::Count(params, "numShuriken", numShuriken);
  range = SkillConfigExtensions::Float(params, "shurikenRange", range);
  timeCharging = jsonChargeTime;
}

// ---- the rings

void AssassinShurikenHell::ChargingPhase() {
  Base4PhaseMonsterProjectileSkill::ChargingPhase();
  MarkRing(0, timeCharging + timeFrameAttack);
}

void AssassinShurikenHell::CastAttackPhase() { StartRoutine(Throw()); }

Routine AssassinShurikenHell::Throw() {
  RemoveIndicator();
  HideChargeVFX();
  SpawnRing(0);
  // With three shurikens a step is 120 degrees: the first ring flies at 0, 120 and 240, the second
  // at 60, 180 and 300.
  MarkRing(Step() / 2, delayBetweenTurn);
  co_await Seconds(delayBetweenTurn);
  if (auto* clips = AnimatorController()) clips->PlayAnimation(shootAnimation);
  RemoveIndicator();
  SpawnRing(Step() / 2);
  monster->ReleaseMovement();
  ReturnIdleAfterSkill();
}

void AssassinShurikenHell::MarkRing(float offset, float seconds) {
  for (int i = 0; i < numShuriken; ++i)
    Mark(node->Position(), TurnAbout(up, offset + Step() * float(i)) * node->Rotation(), AOEIndicatorType::LONG, radius,
         range * ConstValue::TILE_TO_MET, seconds);
}

void AssassinShurikenHell::SpawnRing(float offset) {
  if (SoundManager::instance) SoundManager::instance->PlayAvengerShot();
  // A reference, so speed and range are written into the skill's own data and stay there. The
  // range goes in as tiles, while MarkRing() converts it to metres.
  SkillData& data = skillData.value();
  data.damageProjectileSpeed = projectileSpeed;
  data.projectileRange = range;
  // Drops those that are gone already, or the list would grow with every ring.
  std::erase_if(thrown, [](const Ref<Node>& one) { return !one; });
  for (int i = 0; i < numShuriken; ++i) {
    const Quat way = TurnAbout(up, offset + Step() * float(i)) * node->Rotation();
    Node* shuriken = Copy(*shurikenPrefab->node, rootProjectile->Position(), way);
    shuriken->Get<ChakramController>()->SetData(rateDmg, monster.Get(), impactVfxPrefab, interval, timeStay);
    shuriken->Get<BoomerangController>()->SetData(data, node, monster->characterAttackLogic->targetLayerMask, {},
                                                  timeStay);
    thrown.emplace_back(shuriken);
  }
}

/// None comes back to one who has fallen.
void AssassinShurikenHell::PutAway() {
  Base4PhaseMonsterProjectileSkill::PutAway();
  // The list is emptied before the loop, so a second call finds nothing to destroy.
  for (const Ref<Node>& one : std::exchange(thrown, {}))
    if (one) Destroy(one.Get());
}

}  // namespace Varnholt
