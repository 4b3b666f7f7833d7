/*
 * Carries out the harpy boss's two repeated attacks, three tornadoes side by side and a rain of
 * feathers, on a shared frame of phases. Charging turns her to the stored target and holds her in
 * place; the enter phase then starts a routine that aims, marks, waits and strikes once per round.
 * The routine ends the skill itself, and PutAway clears marks, effects and grown sizes that a
 * routine cut short would leave behind.
 */
#include "game/bosses/harpy/harpy_boss_skills.h"

#include "game/battle/core_battle_scene_stuff.h"
#include "game/bosses/harpy/harpy_boss.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/combat/projectiles/rain_particle_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/monsters/animation/harpy_animator_controller.h"

namespace Varnholt {

constexpr float afterTornadoes = 0.6f, afterFeathers = 0.9f, rainFalls = 1;  // seconds

// ---- what both have in common

void HarpyBossSkill::OnWake() {
  Base4PhaseMonsterSkill::OnWake();
  boss = node->GetInParents<HarpyBoss>();
}

void HarpyBossSkill::OnFrame() {
  Base4PhaseMonsterSkill::OnFrame();
  // Turns her toward the stored point, which moves only when Aim runs, so a hero who walks on is
  // not followed.
  if (isCharging) monster->LookAt(targetAttack, true);
}

// Without a hero it returns false and leaves the old target as it was; the casting loops stop on
// that.
bool HarpyBossSkill::Aim() {
  const Node* hero = GetNearestHeroTransform();
  if (hero) targetAttack = hero->Position();
  return hero;
}

void HarpyBossSkill::ChargingPhase() {
  monster->LookAt(targetAttack, true);
  Base4PhaseMonsterSkill::ChargingPhase();
  ShowChargingVFX();
  isCharging = true;
  StandFast();
}

void HarpyBossSkill::EnterSkillPhase() {
  Base4PhaseMonsterSkill::EnterSkillPhase();
  isCharging = false;
  StartRoutine(Casts());
}

void HarpyBossSkill::CastAttackPhase() {
  if (SoundManager::instance) SoundManager::instance->PlayAvengerShot();
}

void HarpyBossSkill::End() {
  ReturnIdleAfterSkill();
  monster->ReleaseMovement();
}

void HarpyBossSkill::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  isCharging = false;
}

// ---- the tornadoes

void HarpyBossDustTornado::SetData(const SkillData& data) {
  HarpyBossSkill::SetData(data);
  indicatorSize = {2 * radius, 1, length};
}

void HarpyBossDustTornado::ChargingPhase() {
  // Comes first, because the shared phase turns her to targetAttack at once.
  Aim();
  HarpyBossSkill::ChargingPhase();
  boss->Anim().PlayStartTornado();
}

Routine HarpyBossDustTornado::Casts() {
  // Aim runs before each round, so she turns to whoever is nearest by then. When no hero is left
  // the loop ends early, but the closing wait and End still follow and free her.
  for (int i = 0; i < maxCountAttack && Aim(); ++i) {
    monster->LookAt(targetAttack, true);
    // Stored once per round and used for both the marks and the throw, so the tornadoes take the
    // marked directions even if she turns in between.
    roTarget = monster->node->Rotation();
    ShowWays();
    co_await Seconds(delayChangeToChargeLoop);
    const float clip = boss->Anim().AttackTornado();
    co_await Seconds(timeFrameAttack);
    HideWays();
    Throw();
    // Waits out the rest of the clip: at 1.5 seconds with a timeFrameAttack of 0.5, one more
    // second passes before the next round.
    co_await Seconds(clip - timeFrameAttack);
  }
  co_await Seconds(afterTornadoes);
  End();
}

std::array<Quat, 3> HarpyBossDustTornado::Ways() const {
  // With a disRo of 30 the ways lie 30 degrees to one side, straight ahead and 30 degrees to the
  // other.
  return {TurnAbout(up, -disRo) * roTarget, roTarget, TurnAbout(up, disRo) * roTarget};
}

void HarpyBossDustTornado::ShowWays() {
  const Vec3 size(2 * radius, 1, skillData->ConvertProjectileRange());
  for (const Quat& way : Ways())
    aoeIndicators.emplace_back(
        InstantiateAOEIndicator(node->Position(), way, AOEIndicatorType::LONG, size, delayChangeToChargeLoop));
}

void HarpyBossDustTornado::HideWays() {
  for (const Ref<AOEIndicator>& mark : std::exchange(aoeIndicators, {}))
    if (mark) mark->Destroy();
}

void HarpyBossDustTornado::Throw() {
  for (const Quat& way : Ways()) {
    auto* tornado =
        Copy(*attackbox->node, boss->GetPosSpawnArrow()->Position(), way, CoreBattleSceneStuff::EnvironmentRoot())
            ->Get<ArrowAttackBox>();
    tornado->SetData(skillData->rateDamage, monster.Get(), nullptr);
    tornado->SetMove(skillData->damageProjectileSpeed);
  }
}

void HarpyBossDustTornado::PutAway() {
  HarpyBossSkill::PutAway();
  HideWays();
}

// ---- the feathers

void HarpyBossFeatherRain::UseSkill() {
  HarpyBossSkill::UseSkill();
  Show(vfxFeather, true);
}

void HarpyBossFeatherRain::ChargingPhase() {
  HarpyBossSkill::ChargingPhase();
  boss->Anim().PlayStartFeatherRain();
}

Routine HarpyBossFeatherRain::Casts() {
  for (int i = 0; i < maxCountAttack && Aim(); ++i) {
    monster->LookAt(targetAttack, true);
    // Lasts for both waits below, up to the moment the rain starts. The target isn't aimed at
    // again before then, so the rain falls on its mark.
    aoeIndicator = InstantiateAOEIndicator(targetAttack, AOEIndicatorType::CIRCLE, {2 * radius, 2 * radius, 1},
                                           delayChangeToChargeLoop + timeFrameAttack);
    co_await Seconds(delayChangeToChargeLoop);
    // Keeps the radius just drawn and widens the next round by 1. From a radiusDefault of 2 the
    // rounds measure 2, 3 and 4, and the rain is scaled by 1, 1.5 and 2.
    const float marked = radius++;
    const float clip = boss->Anim().PlayAttackFeatherRain();
    co_await Seconds(timeFrameAttack);
    RemoveIndicator();
    HideChargeVFX();
    Rain(marked / radiusDefault);
    co_await Seconds(clip - timeFrameAttack);
  }
  co_await Seconds(afterFeathers);
  Show(vfxFeather, false);
  radius = radiusDefault;
  End();
}

/// As wide as its mark.
void HarpyBossFeatherRain::Rain(float scale) {
  RainParticleController* rain =
      Copy(prefabsUltimateArrow, targetAttack, Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot());
  rain->node->SetLocalScale(scale);
  rain->SetOwner(monster.Get(), skillData->projectileRange, skillData->rateDamage, rainFalls);
}

void HarpyBossFeatherRain::PutAway() {
  HarpyBossSkill::PutAway();
  Show(vfxFeather, false);
  // Reset here as well as at the end of the routine, or a use broken off after two rounds would
  // leave the next one starting 2 wider.
  radius = radiusDefault;
}

}  // namespace Varnholt
