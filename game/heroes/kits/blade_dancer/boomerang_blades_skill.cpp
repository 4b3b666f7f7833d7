/*
 * Runs the throw as a routine: the animation, a wait for the release, the blades, a second wait,
 * then full hands, the cooldown and the catch effect. The dancer's hands are emptied and filled by
 * these timers, not by the flight of the blades. SpawnBoomerangBlades stands apart from the cast,
 * so that another node can throw while the dancer stays the owner of the blades.
 */
#include "game/heroes/kits/blade_dancer/boomerang_blades_skill.h"

#include "game/battle/battle_controller.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/boomerang_controller.h"
#include "game/heroes/kits/blade_dancer/blade_dancer_controller.h"

namespace Varnholt {

bool BoomerangBladesSkill::CanUseSkill() {
  // A free use skips the cooldown and the roll, but the lock and the block still hold.
  if (isFreeToUse) return !IsLocked() && !BattleController::IsBlockUsingSkillAfterChooseCard();
  return IsReadyAndLucky(skillData->rateActiveSkill + bonusSkillChance);
}

void BoomerangBladesSkill::UseSkill() {
  BladeDancerSkill::UseSkill();
  StartRoutine(Show());
}

Routine BoomerangBladesSkill::Show() {
  // At the mythic level a free use keeps the normal animation, so the release time has to be
  // chosen by the same flag as the clip.
  const bool isFast = isFreeToUse && !isUnlockedMythicLevel;
  BladeDancerController& dancer = Dancer();
  dancer.PlaySkillAnim(isFast ? boomerang100 : skillData->skillName);
  co_await Seconds(isFast ? timeBoomerang100SkillCastAttack : timeEnableAttackCollider);

  dancer.SetIsAttacking(false);
  SpawnBoomerangBlades(*dancer.node, dancer.node->Forward(), skillData->rateDamage);
  dancer.SetActiveBladeObjects(false);
  co_await Seconds(timeEndSkillAfterFrameAttack);

  dancer.SetActiveBladeObjects(true);
  ResetCooldown();
  if (onSkillDone) onSkillDone();
  VFXPoolManager::SpawnVFXSafe(catchVfxPrefab, dancer.Position(), dancer.node->Rotation());
}

void BoomerangBladesSkill::SpawnBoomerangBlades(Node& thrower, Vec3 direction, float rateDmg,
                                                const std::function<void(Vec3)>& onCatch) {
  const Vec3 start = thrower.Position() + Dancer().GetBoomerangLocalPosition();
  for (Quat way : Fan(direction, isUnlockedMythicLevel ? spreadAmount : 1, spreadAngle)) {
    AttackBox* blade = Copy(attackBoxPrefab, start, way, EnvironmentRoot());
    blade->SetData(rateDmg, baseHeroOwner.Get(), nullptr);
    blade->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
    auto* flight = blade->Get<BoomerangController>();
    // `onCatch` goes to each blade of the fan, three at the default mythic spread, and not once
    // per throw.
    flight->SetData(*skillData, &thrower, LayerAttack(), onCatch);
    flight->SetScale(boomerangScale);
  }
}

}  // namespace Varnholt
