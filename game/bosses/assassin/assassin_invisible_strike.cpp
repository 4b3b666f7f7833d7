/*
 * Hides the boss in smoke, brings it out near a random hero and sends a slash from there, again
 * and again until countUse runs out. UseSkill() picks the target, the spot and the heading, then
 * runs Vanish() alongside the charging phases; CastAttackPhase() later starts Strike(), which
 * calls UseSkill() again or Rest(). The marks, the blink and the slash all read those picks, so
 * they are made before either routine starts.
 */
#include "game/bosses/assassin/assassin_invisible_strike.h"

#include "engine/random/random.h"
#include "game/bosses/assassin/assassin_boss.h"
#include "game/bosses/assassin/assassin_boss_animation_controller.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/core/helpers/vn_utils.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

constexpr float tooFastToAnnounce = 0.5f;  // seconds of charging
constexpr float groundWithin = 10;
constexpr float spotRadius = 1;

AssassinBoss& AssassinInvisibleStrike::Boss() const { return static_cast<AssassinBoss&>(*monster); }

// ---- its numbers

void AssassinInvisibleStrike::OnWake() {
  Base4PhaseMonsterSkill::OnWake();
  originTimeCharging = timeCharging;
}

void AssassinInvisibleStrike::ResetForReuse() {
  Base4PhaseMonsterSkill::ResetForReuse();
  target = nullptr;
}

void AssassinInvisibleStrike::Configure(const Value& params) {
  Base4PhaseMonsterSkill::Configure(params);
  rateDmg = SkillConfigExtensions::RateDmg(params);
  // maxCountUse stays as it is, and ForgetUse() goes back to that, not to the count given here.
  countUse = SkillConfigExtensions::Count(params, "countUse", 3);
  TakeChargeTime();
  originTimeCharging = timeCharging;
}

// ---- how it comes

void AssassinInvisibleStrike::UseSkillFast() {
  // Strike() counts this down to 0 and rests. The short charge holds until ForgetUse(); at the
  // default 0.5 it isn't above tooFastToAnnounce, so Vanish() draws no marks.
  countUse = 1;
  timeCharging = delayAtkFast;
  UseSkill();
}

void AssassinInvisibleStrike::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  ChooseTarget();
  if (!target) return Rest();
  StartPhases();
  StartRoutine(Vanish());
}

void AssassinInvisibleStrike::ChooseTarget() {
  BaseHeroController* hero = GetRandomHero();
  if (!hero) return;
  target = hero;
  // Both parts lie between 0 and 1, so dir stays in the quarter between +x and +z. With dir (0.6,
  // 0, 0.8), teleportRadius 5 and the hero at (10, 0, 10), the spot is (7, 0, 6) before it is
  // moved onto walkable ground.
  Boss().dir = Normalized({engineRandom.Float(0, 1), 0, engineRandom.Float(0, 1)});
  posAttack = VNUtils::SampleNavMeshPosition(hero->Position() - Boss().dir * teleportRadius, groundWithin);
  lookRot = LookRotation(Flat(hero->Position() - posAttack));
}

Routine AssassinInvisibleStrike::Vanish() {
  StandFast();
  Boss().LookAt(target->Position(), true);
  Boss().AnimationController().PlayAttackSmokeBomb();
  co_await Seconds(delaySpawnSmoke);
  VFXPoolManager::SpawnVFXSafe(vfxSmoke, monster->Position());
  co_await Seconds(delayHideShowAfterSmoke);
  isHiding = true;
  monster->canBeTargeted = false;
  Boss().Steal(true);
  Boss().SetMaterialOpacity(0);
  if (timeCharging > tooFastToAnnounce) MarkStrike();
}

/// The marks are full at the moment of the slash.
void AssassinInvisibleStrike::MarkStrike() {
  // timeFrameAttack counts twice, before the cast and again in Strike(). delayHideShowAfterSmoke
  // cancels out: it passes once before the marks and once after the cast. With a charge of 1, a
  // timeFrameAttack of 0.5 and smoke at 0.3, 1.7 seconds are left.
  const float left = timeCharging + 2 * timeFrameAttack - delaySpawnSmoke;
  Mark(posAttack, lookRot, AOEIndicatorType::LONG, indicatorSize.x / 2, indicatorSize.z, left);
  Mark(posAttack, lookRot, AOEIndicatorType::CIRCLE, spotRadius, 1, left);
}

// ---- how it strikes

void AssassinInvisibleStrike::CastAttackPhase() { StartRoutine(Strike()); }

Routine AssassinInvisibleStrike::Strike() {
  Boss().BlinkToTarget(posAttack);
  VFXPoolManager::SpawnVFXSafe(vfxSmokeShow, posAttack);
  co_await Seconds(delayHideShowAfterSmoke);
  Appear();
  co_await Seconds(timeFrameAttack);
  Slash();
  co_await Seconds(delayReturnIdleAfterSkill);
  // The count falls after the slash, so even a count of 0 or 1 gives one strike. From 3 it reads
  // 2, 1, 0: two more strikes, then rest.
  --countUse > 0 ? UseSkill() : Rest();
}

void AssassinInvisibleStrike::Appear() {
  isHiding = false;
  Boss().Init();
  StandFast();
  Aim();
  Boss().AnimationController().PlayAttackInvisible();
}

void AssassinInvisibleStrike::Aim() {
  if (isShootForward && target) lookRot = LookRotation(Flat(target->Position() - posAttack));
  monster->node->SetRotation(lookRot);
}

void AssassinInvisibleStrike::Slash() {
  // The target may have moved since Appear(). Once isShootForward is cleared, Aim() keeps the
  // heading from ChooseTarget(), along which the mark lies.
  Aim();
  isShootForward = false;
  RemoveIndicator();
  PrefabPoolSpawner* pools = PrefabPoolSpawner::instance.Get();
  if (!pools) return;
  pools->RegisterPrefab(slashPrefab, 1);
  ArrowAttackBox* slash = pools->Spawn(slashPrefab, monster->Position(), lookRot);
  slash->SetData(rateDmg, monster.Get(), nullptr);
  slash->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  slash->SetMove(skillData->damageProjectileSpeed);
  slash->SetMaxDistanceMove(skillData->ConvertProjectileRange());
}

void AssassinInvisibleStrike::Rest() {
  ForgetUse();
  Boss().Init();
  ReturnIdleAfterSkill();
}

/// Also when a blow cuts it short.
void AssassinInvisibleStrike::ForgetUse() {
  countUse = maxCountUse;
  timeCharging = originTimeCharging;
  isHiding = false;
}

void AssassinInvisibleStrike::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  ForgetUse();
}

}  // namespace Varnholt
