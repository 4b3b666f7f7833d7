/*
 * Charges, then throws several fans of blades along marked lanes, and ends by starting the
 * invisible strike. The charging phase turns the boss and marks the lanes, the next one plays the
 * clip, and the attack phase starts the routine that repeats the volleys. Marks and blades share
 * the lane numbers and the angle between them, so what is shown is where the blades fly.
 */
#include "game/bosses/assassin/assassin_grim_tooth.h"

#include "game/bosses/assassin/assassin_boss.h"
#include "game/bosses/assassin/assassin_boss_animation_controller.h"
#include "game/bosses/assassin/assassin_invisible_strike.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

// Multiples of disRo: at 15 degrees the fan runs from -30 to 30.
constexpr int lanes[] = {-2, -1, 0, 1, 2};

AssassinBoss& AssassinGrimTooth::Boss() const { return static_cast<AssassinBoss&>(*monster); }

void AssassinGrimTooth::Configure(const Value& params) {
  Base4PhaseMonsterSkill::Configure(params);
  // Comes after the base has been configured, as value() throws while skillData is empty.
  skillData.value().rateDamage = SkillConfigExtensions::Float(params, "rateDmg", 1.5f);
  TakeChargeTime();
}

void AssassinGrimTooth::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  StandFast();
  AssassinBoss& boss = Boss();
  FaceTarget();
  // Turns to the target first, which holds if no hero is found. Lanes take their direction from
  // the node's rotation, so the turning must precede the marking.
  if (const BaseHeroController* hero = GetRandomHero()) boss.LookAt(hero->Position() + boss.dir, true);
  boss.AnimationController().PlayChargeGrimTooth();
  ShowChargingVFX();
  // Long enough for the charge and the part of the clip before the blades appear.
  MarkLanes(timeCharging + timeFrameAttack);
}

void AssassinGrimTooth::MarkLanes(float seconds) {
  for (int lane : lanes)
    Mark(node->Position(), TurnAbout(up, disRo * float(lane)) * node->Rotation(), AOEIndicatorType::LONG,
         indicatorSize.x / 2, indicatorSize.z, seconds);
}

void AssassinGrimTooth::EnterSkillPhase() {
  Base4PhaseMonsterSkill::EnterSkillPhase();
  Boss().AnimationController().PlayAttackGrimTooth();
}

void AssassinGrimTooth::CastAttackPhase() { StartRoutine(Volleys()); }

/// Each is announced anew: who has left a lane must know whether to come back.
Routine AssassinGrimTooth::Volleys() {
  AssassinBossAnimationController& clips = Boss().AnimationController();
  for (int left = NUM_ATTACK; left > 0; --left) {
    RemoveIndicator();
    SpawnGrimTooth();
    // After the last volley no lanes are marked, since none follows: 3 attacks have 2 waits
    // between them.
    if (left == 1) break;
    MarkLanes(delayBetweenAttack);
    // The wait is split so that the clip starts timeFrameAttack before the blades. With a delay of
    // 1 s and 0.3 s for the clip, it waits 0.7, plays, then waits 0.3. The delay must not be the
    // shorter one.
    co_await Seconds(delayBetweenAttack - timeFrameAttack);
    clips.PlayAttackGrimTooth();
    co_await Seconds(timeFrameAttack);
  }
  co_await Seconds(delayCallEndAttack);
  invisibleStrikeSkill->UseSkillFast();
}

void AssassinGrimTooth::SpawnGrimTooth() {
  VFXPoolManager::SpawnVFXSafe(vfxAttack, monster->Position(), node->Rotation());
  PrefabPoolSpawner* pools = PrefabPoolSpawner::instance.Get();
  // Without pools just the effect appears, and the volleys keep their timing.
  if (!pools) return;
  // Asks for one blade per lane, so the count follows the array when lanes are added.
  pools->RegisterPrefab(grimToothAttackBox, int(std::size(lanes)));
  for (int lane : lanes) {
    ArrowAttackBox* blade =
        pools->Spawn(grimToothAttackBox, node->Position(), TurnAbout(up, disRo * float(lane)) * node->Rotation());
    blade->SetData(skillData->rateDamage, monster.Get(), nullptr);
    blade->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
    blade->hasKnockedBackAfterDeath = true;
    blade->SetMove(projectileSpeed);
    blade->SetMaxDistanceMove(projectileRange);
  }
}

}  // namespace Varnholt
