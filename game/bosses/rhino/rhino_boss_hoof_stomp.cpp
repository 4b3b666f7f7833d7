/*
 * Fills the phases of a skill with a stomp that hits a cone. The wind-up turns the boss to the
 * nearest hero and shows the indicators, the next phase plays the blow, and the cast deals damage
 * and a slowing effect to those whom the cone detection finds. SetData has to come first, for it
 * supplies the damage rate.
 */
#include "game/bosses/rhino/rhino_boss_hoof_stomp.h"

#include "game/bosses/rhino/rhino_animator_controller.h"
#include "game/bosses/rhino/rhino_boss.h"
#include "game/combat/attacks/attack_data.h"
#include "game/combat/attacks/cone_enemy_detection.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/skills/vfx_indicators.h"

namespace Varnholt {

// The cast is unchecked, so the skill may only sit on a RhinoBoss.
static RhinoAnimatorController& ClipsOf(const BaseMonster& rhino) {
  return static_cast<const RhinoBoss&>(rhino).RhinoAnim();
}

void RhinoBossHoofStomp::SetData(const SkillData& data) {
  Base4PhaseMonsterSkill::SetData(data);
  _rateDmg = data.rateDamage;
}

void RhinoBossHoofStomp::ToggleIndicators(bool isOn) {
  for (const Ref<BaseVFXIndicator>& indicator : indicatorVFX)
    if (indicator) indicator->node->SetActive(isOn);
}

void RhinoBossHoofStomp::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  if (const BaseHeroController* hero = GetNearestHero()) monster->LookAt(hero->Position(), true);
  StandFast();
  ShowChargingVFX();
  ClipsOf(*monster).PlayHoofStompStart();
  // Set before they are switched on, and long enough for both waits: 1 s of charging and 0.5 s to
  // the attack frame make 1.5 s.
  for (const Ref<BaseVFXIndicator>& indicator : indicatorVFX) indicator->timeIndicator = timeCharging + timeFrameAttack;
  ToggleIndicators(true);
}

void RhinoBossHoofStomp::EnterSkillPhase() {
  Base4PhaseMonsterSkill::EnterSkillPhase();
  ClipsOf(*monster).PlayHoofStompEnd();
}

void RhinoBossHoofStomp::CastAttackPhase() {
  for (IDamageable* target : coneEnemyDetection->DetectEnemiesInCone()) {
    if (target->IsDead()) continue;
    // Declared within the loop, so that one target's critical hit does not carry over to the next.
    bool isCrit = false;
    const float damage = monster->GetFinalDamage(_rateDmg, true, isCrit, target);
    target->CheckTakeDamage(damage, true, isCrit, monster.Get());
    ShowImpactVFX(target->Position());
    if (const Ref<AttackData>& effect = skillData.value().attackData; effect && target->Transform())
      effect->ApplyEffect(*target->Transform(), *monster, slowVfxPrefab.Get(), slowVfxPrefab.Get());
  }
  ToggleIndicators(false);
  ShakeCamera();
  VFXPoolManager::SpawnVFXSafe(stompVfxPrefab, node->Position(), node->Rotation());
  monster->ReleaseMovement();
}

void RhinoBossHoofStomp::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  // The cast has hidden them already, unless the stomp was cut short before it.
  ToggleIndicators(false);
}

}  // namespace Varnholt
