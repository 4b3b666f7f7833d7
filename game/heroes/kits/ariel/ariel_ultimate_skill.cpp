/*
 * Casts a blast around the skill's node and, when the skill data or the mythic level asks for it,
 * leaves a flame that attacks by itself. UseSkill gives CastUltimate a callback, and that callback
 * starts Cast, which waits for the moment of the hit, strikes, frees the hero and resets both
 * cooldowns.
 */
#include "game/heroes/kits/ariel/ariel_ultimate_skill.h"

#include "game/battle/battle_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/kits/ariel/ariel_hero_controller.h"
#include "game/heroes/kits/ariel/holy_flame_attacker.h"

namespace Varnholt {

constexpr float furtherThanItsRange = 0.5f;  // metres that the blast reaches
constexpr Vec3 besideHer{1.3f, 0, 0.2f};     // where the flame that stays has room

bool ArielUltimateSkill::CanUseSkill() {
  if (BattleController::IsBlockUsingSkillAfterChooseCard() || IsLocked()) return false;
  CharacterAttackLogic& logic = GetCharacterAttackLogic();
  // HasTarget has to come first, because the range test dereferences the target's transform.
  return logic.HasTarget() && IsCooldownReady() &&
         logic.IsTargetInAttackRange(*logic.TargetAttackTransform(), skillData->ConvertRangeAttack());
}

void ArielUltimateSkill::UseSkill() {
  BaseHeroSkill::UseSkill();
  CastUltimate([this] {
    // Cast won't run in this case, so the attacking state is cleared here instead.
    if (baseHeroOwner->IsDead() || BattleController::IsGameEnd()) return baseHeroOwner->SetIsAttacking(false);
    StartRoutine(Cast());
  });
}

Routine ArielUltimateSkill::Cast() {
  // The value that PlaySkillAnim returns is the delay until CastSkillDone.
  After("CastSkillDone", baseHeroOwner->PlaySkillAnim(skillData->skillName));
  co_await Seconds(timeEnableAttackCollider);

  if (skillData->isSpawnAttacker || isUnlockedMythicLevel) SpawnAttacker();
  Explode();
  baseHeroOwner->SetIsAttacking(false);
  baseHeroOwner->ResetCooldown();
  if (onSkillDone) onSkillDone();
  ResetCooldown();
}

void ArielUltimateSkill::Explode() {
  // A range of 4 gives a radius of 4.5, so a target that steps back a little during the wind-up
  // can still be caught.
  SphereCheck(node->Position(), skillData->ConvertRangeAttack() + furtherThanItsRange, true);
  VFXPoolManager::SpawnVFXSafe(explodeVfxPrefab, node->Position());
  if (SoundManager::instance) SoundManager::instance->PlayHolyFlame();
  ShakeCamera();
}

void ArielUltimateSkill::SpawnAttacker() {
  HolyFlameAttacker* flame = Copy(holyFlameAttacker, node->Position() + besideHer, Quat(1, 0, 0, 0), EnvironmentRoot());
  flame->SetData(dynamic_cast<ArielHeroController&>(*baseHeroOwner), skillData->attackerAsp,
                 skillData->attackerTimeActive, skillData->attackerRange, skillData->attackerDmg,
                 isUnlockedMythicLevel);
}

void ArielUltimateSkill::CastSkillDone() { baseHeroOwner->SetIsAttacking(false); }

}  // namespace Varnholt
