/*
 * Ties the sandworm's own skills and states to what monsters share. Damage taken while a hero is
 * inside is passed on to the gobble state, which weighs it against its threshold. Shots become
 * spit that knows its boss, and the worm step uses SetUnderground to take the worm out of the
 * fight and bring it back.
 */
#include "game/bosses/sandworm/sandworm_boss.h"

#include "game/bosses/sandworm/sandworm_boss_projectile.h"
#include "game/bosses/sandworm/sandworm_boss_states.h"
#include "game/bosses/sandworm/sandworm_worm_step.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/prefab_pool_spawner.h"

namespace Varnholt {

void SandwormBoss::InitState() {
  RangedBoneMonster::InitState();
  Adopt(gobbleState);
}

void SandwormBoss::TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack,
                              bool deadKnockBack, DamageData damageData) {
  RangedBoneMonster::TakeDamage(damage, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack, damageData);
  // Counts the damage as it was passed in, whatever the base made of it. The state is asked after
  // the base call, so a hit that ends the gobble adds nothing.
  if (CurrentState() == gobbleState.Get()) gobbleState->AddDamage(damage);
}

/// No stun keeps a hero inside for longer.
void SandwormBoss::OnFrame() {
  if (IsStunned && CurrentState() == gobbleState.Get()) gobbleState->Tick();
  RangedBoneMonster::OnFrame();
}

// Gives null without a pool, so callers have to expect that. The direction is flattened, and the
// spit flies level.
ArrowAttackBox* SandwormBoss::SpawnArrow(Vec3 direction) {
  if (!PrefabPoolSpawner::instance) return nullptr;
  SandwormBossProjectile* spit =
      PrefabPoolSpawner::instance->Spawn(sandwormProjectile, posSpawnArrow->Position(), LookRotation(Flat(direction)));
  spit->SetBoss(*this);
  return spit;
}

// ---- through the ground

bool SandwormBoss::CanUseWormStep() const { return wormStepSkill->IsSkillReady(); }
void SandwormBoss::UseWormStep() { wormStepSkill->UseSkill(); }

// Whoever sends it down must also bring it up, even when interrupted; otherwise it stays without a
// collider and can't be targeted.
void SandwormBoss::SetUnderground(bool isBelow) {
  canBeTargeted = !isBelow;
  ToggleCollider(!isBelow);
  if (isBelow) {
    RemoveBurn();
    characterHeath->BuffShield();
    characterHeath->ToggleHealthBar(false);
  } else {
    characterHeath->EndBuffShield();
    characterHeath->ShowHeathBar();
  }
}

}  // namespace Varnholt
