/*
 * Gives the lich boss three spells: a poison puddle, a wave through a cone, and three beams.
 * SetData takes their numbers from the skill data. In each, ChargingPhase starts the gathering
 * animation and the warning, EnterSkillPhase plays the cast, and CastAttackPhase does the harm or
 * lays the puddle. The charging and entering overrides call the base version, which also switches
 * the boss's charge on and off.
 */
#include "game/bosses/lich/lich_spells.h"

#include "game/battle/core_battle_scene_stuff.h"
#include "game/bosses/lich/lich_boss_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/attacks/cone_enemy_detection.h"
#include "game/combat/attacks/poison_puddle.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/animation/lich_instanced_animation_controller.h"
#include "game/monsters/skills/collider_utils.h"
#include "game/monsters/skills/vfx_indicators.h"
#include "game/monsters/slimes/ground_hazard.h"

namespace Varnholt {

constexpr float ringWarnsLonger = 0.2f, beamsShine = 1;  // seconds
constexpr float heightOfBeams = 0.5f;

// ---- the poison ring

void LichPoisonRingSkill::SetData(const SkillData& data) {
  Base4PhaseLichMonsterSkill::SetData(data);
  _puddleInterval = data.damageInterval;
  _puddleTime = data.effectDuration;
  _slowdownSpeedMultiplier = data.movementSpeedExtra;
}

void LichPoisonRingSkill::ChargingPhase() {
  const Vec3 squad = SquadPosition();
  Base4PhaseLichMonsterSkill::ChargingPhase();
  LichAnim().PlayPoisonRingCharge();
  StartRoutine(PlayLoopAfter(delayChangeToChargeLoop, &LichInstancedAnimationController::PlayPoisionRingLoop));
  BaseVFXIndicator& indicator = *indicatorVFX.at(0);
  // The place is fixed as the charge begins, and CastAttackPhase lays the puddle where this
  // indicator stands. A squad that walks away in the meantime is not followed.
  indicator.node->SetPosition(squad);
  ShowIndicator(indicator, timeCharging + ringWarnsLonger);
}

void LichPoisonRingSkill::EnterSkillPhase() {
  Base4PhaseLichMonsterSkill::EnterSkillPhase();
  LichAnim().PlayPoisonRing();
}

void LichPoisonRingSkill::CastAttackPhase() {
  Node* puddle = Copy(*poisingRingPrefab->node, indicatorVFX.at(0)->node->Position(), Quat(1, 0, 0, 0),
                      CoreBattleSceneStuff::EnvironmentRoot());
  auto& poison = *puddle->Get<PoisonPuddle>();
  poison.SetData(rateDmg, monster.Get(), _puddleInterval);
  poison.SetSlowDownSpeed(_slowdownSpeedMultiplier);
  // The puddle hangs under the environment root and not under the lich, so it does not go with
  // him; this timed call takes it away.
  GroundHazard::Remove(*puddle, _puddleTime);
}

// ---- the wave

void LichCalamitousWaveSkill::SetData(const SkillData& data) {
  Base4PhaseLichMonsterSkill::SetData(data);
  // Set after the base call, so that this rate is the one that stays.
  rateDmg = data.rateDamage;
}

void LichCalamitousWaveSkill::ChargingPhase() {
  Base4PhaseLichMonsterSkill::ChargingPhase();
  const float length = LichAnim().PlayCalamitousCharge();
  ShowIndicators();
  // The loop takes over slightly before the clip ends, so no gap shows: a clip of 1 s with a delay
  // of 0.15 changes at 0.85 s. The poison ring waits for the bare delay instead.
  StartRoutine(PlayLoopAfter(length - delayChangeToChargeLoop, &LichInstancedAnimationController::PlayCalamitousLoop));
}

void LichCalamitousWaveSkill::EnterSkillPhase() {
  Base4PhaseLichMonsterSkill::EnterSkillPhase();
  LichAnim().PlayCalamitous();
  // Runs beside the phase, so `delaySpawnVFX` moves only the effect and not the damage.
  StartRoutine(ShowWave());
}

Routine LichCalamitousWaveSkill::ShowWave() {
  co_await Seconds(delaySpawnVFX);
  VFXPoolManager::SpawnVFXSafe(vfx, node->Position(), node->Rotation());
}

void LichCalamitousWaveSkill::CastAttackPhase() {
  // The cone chooses by place; CanAttackThis still has to allow each target.
  for (IDamageable* target : coneEnemyDetection->DetectEnemiesInCone())
    if (monster->CanAttackThis(*target)) Strike(*target);
}

// ---- the beams

void LichChargeAttackSkill::SetData(const SkillData& data) {
  Base4PhaseLichMonsterSkill::SetData(data);
  length = data.projectileRange;
  radius = data.damageRadius;
}

void LichChargeAttackSkill::ChargingPhase() {
  Base4PhaseLichMonsterSkill::ChargingPhase();
  const float clip = LichAnim().PlayChargeAttackCharge();
  ShowIndicators();
  StartRoutine(
      PlayLoopAfter(clip - delayChangeToChargeLoop, &LichInstancedAnimationController::PlayChargeAttackChargeLoop));
}

void LichChargeAttackSkill::EnterSkillPhase() {
  Base4PhaseLichMonsterSkill::EnterSkillPhase();
  const float clip = LichAnim().PlayChargeAttackAttack();
  // Here the loop waits for the whole clip, unlike the one for charging.
  StartRoutine(PlayLoopAfter(clip, &LichInstancedAnimationController::PlayChargeAttackAttackLoop));
}

void LichChargeAttackSkill::CastAttackPhase() {
  ShowBeams(true);
  // Only the sight of the beams lasts this long. The damage falls once, in the loop below.
  After("HideBeams", beamsShine);
  for (const Ref<Node>& point : {centerPoint, leftPoint, rightPoint}) CheckBeam(*point);
}

void LichChargeAttackSkill::CheckBeam(const Node& point) {
  // The middle lies half a length ahead, so the box starts at the lich. With a length of 10 it is
  // centred 5 m away and covers 0 to 10 m.
  const Vec3 middle = node->Position() + point.Forward() * (length / 2) + up * heightOfBeams;
  // These are half sizes: radius 1 and length 10 give a box 2 m wide, 2 m high and 10 m long, from
  // 0.5 m below his position to 1.5 m above it. A reference is checked when its turn comes, as an
  // earlier hit may have removed that target.
  for (const Ref<IDamageable>& target : ColliderUtils::BoxCheck(middle, {radius, 1, length / 2}, point.Rotation(),
                                                                monster->characterAttackLogic->targetLayerMask))
    if (target && monster->CanAttackThis(*target)) Strike(*target);
}

void LichChargeAttackSkill::ShowBeams(bool isOn) const {
  for (const Ref<Node>& ray : {rayCenter, rayLeft, rayRight}) Show(ray, isOn);
}

void LichChargeAttackSkill::PutAway() {
  Base4PhaseLichMonsterSkill::PutAway();
  // The spell may be put away before the timed call has hidden the beams.
  HideBeams();
}

}  // namespace Varnholt
