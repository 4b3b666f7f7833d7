/*
 * Ties the boss's skills to its life. A hit is turned away while the running skill blocks, the
 * summon is made ready when the battle runs or starts, and the escort is killed once the boss's
 * own death has been handled. Frames reach the usual melee logic when the boss isn't busy.
 */
#include "game/bosses/dancing_bone/dancing_bone_boss.h"

#include "game/battle/battle_controller.h"
#include "game/battle/numbers/battle_text_spawner.h"
#include "game/bosses/dancing_bone/dancing_bone_boss_animation_controller.h"
#include "game/bosses/dancing_bone/dancing_bone_summon.h"
#include "game/bosses/dancing_bone/dancing_dancing_dancing.h"

namespace Varnholt {

DancingBoneBossAnimationController& DancingBoneBoss::Clips() const {
  return *Get<DancingBoneBossAnimationController>();
}

DancingBoneBossAnimationController& DancerClipsOf(const BaseMonster& boss) {
  return static_cast<const DancingBoneBoss&>(boss).Clips();
}

/// It opens with its summon, also where it joins a battle that has begun.
void DancingBoneBoss::OnEnable() {
  if (BattleController::IsGamePlaying())
    summonSkill->InstantReady();
  else if (BattleController::instance)
    BattleController::instance->onBattleStart.Add(summonSkill.Get(), &BaseSimpleMonsterSkill::InstantReady);
}

void DancingBoneBoss::OnFrame() { IsBusy() ? ListenToDeveloper() : MeleeBoss::OnFrame(); }

void DancingBoneBoss::PlaySummonAnim() { Clips().PlayDancingSummonAnim(); }

void DancingBoneBoss::TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack,
                                 bool deadKnockBack, DamageData damageData) {
  // The hit ends here: the base class isn't told of it, so neither its damage nor its knockback is
  // handled there.
  if (dancingDancingSkill->isBlockingDamage)
    return BattleTextSpawner::SpawnBlockTxt(GetDmgTxtSpawnYPosition(), objectDimensionInfo.size);
  MeleeBoss::TakeDamage(damage, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack, damageData);
}

void DancingBoneBoss::Dead(DeathType deathType) {
  if (isDead) return;
  MeleeBoss::Dead(deathType);
  // Ends those who are there now. Minions that arrive later are left to
  // DancingBoneSummon::OnSummoned.
  summonSkill->KillAllSummonedMonsters();
}

}  // namespace Varnholt
