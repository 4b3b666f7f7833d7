/*
 * Holds what the lich boss's spells share on top of the four-phase skill. Each phase runs the base
 * version first; charging then switches on the boss's charge, entering the skill ends it, and
 * putting away hides the warnings. Derived spells add their own animations and use the helpers for
 * loops, indicators and damage.
 */
#include "game/bosses/lich/base_4_phase_lich_monster_skill.h"

#include "game/bosses/lich/lich_boss_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/animation/lich_instanced_animation_controller.h"
#include "game/monsters/skills/skill_config_extensions.h"
#include "game/monsters/skills/vfx_indicators.h"

namespace Varnholt {

void Base4PhaseLichMonsterSkill::OnWake() {
  Base4PhaseMonsterSkill::OnWake();
  // The skill has to sit under the boss's node, because the phases use `lich` without checking it.
  lich = node->GetInParents<LichBossController>();
}

void Base4PhaseLichMonsterSkill::Configure(const Value& params) {
  Base4PhaseMonsterSkill::Configure(params);
  rateDmg = SkillConfigExtensions::RateDmg(params);
  TakeChargeTime();
}

LichInstancedAnimationController& Base4PhaseLichMonsterSkill::LichAnim() const { return lich->LichAnim(); }

// ---- its phases

void Base4PhaseLichMonsterSkill::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  lich->Charge();
}

void Base4PhaseLichMonsterSkill::EnterSkillPhase() {
  Base4PhaseMonsterSkill::EnterSkillPhase();
  lich->EndCharge();
}

void Base4PhaseLichMonsterSkill::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  HideIndicators();
}

Routine Base4PhaseLichMonsterSkill::PlayLoopAfter(float seconds, Loop loop) {
  co_await Seconds(seconds);
  // Asked after the wait, as he may die during it and the loop must not replace his death
  // animation.
  if (!lich->IsDead()) (LichAnim().*loop)();
}

// ---- its warnings

void Base4PhaseLichMonsterSkill::ShowIndicator(BaseVFXIndicator& indicator, float time) const {
  ShowAnew(*indicator.node);
  indicator.timeIndicator = time;
}

void Base4PhaseLichMonsterSkill::ShowIndicators() const {
  for (const Ref<BaseVFXIndicator>& indicator : indicatorVFX) ShowIndicator(*indicator, timeCharging);
}

// Runs from OnDisable too, when an indicator may already be gone, so empty references are passed
// over.
void Base4PhaseLichMonsterSkill::HideIndicators() const {
  for (const Ref<BaseVFXIndicator>& indicator : indicatorVFX)
    if (indicator) indicator->Hide();
}

// ---- its blow

void Base4PhaseLichMonsterSkill::Strike(IDamageable& target) {
  bool isCrit = false;
  const float damage = monster->GetFinalDamage(rateDmg, true, isCrit, &target);
  // Read before the hit, which may fell the target. The impact is shown there whether or not the
  // hit was taken.
  const Vec3 place = target.Position();
  target.CheckTakeDamage(damage, true, isCrit, monster.Get());
  ShowImpactVFX(place);
}

}  // namespace Varnholt
