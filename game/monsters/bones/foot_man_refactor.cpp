/*
 * Lets a charge run undisturbed: during an attack the usual frame logic pauses, and hits that
 * would stop it are dropped while the charge skill acts.
 */
#include "game/monsters/bones/foot_man_refactor.h"

#include "game/monsters/skills/monster_charge_skill.h"
#include "game/monsters/skills/normal_attack_skills.h"

namespace Varnholt {

void FootManRefactor::Init(bool isByThrone, int newLevel, ISpawner* sender, std::function<void(BaseMonster&)> onRemove,
                           const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) {
  MeleeMonster::Init(isByThrone, newLevel, sender, std::move(onRemove), listHeroes, isFollowCharacter, newConfig);
  // Comes after the base, so no cooldown begun there can undo it.
  footmanChargeSkill->InstantReady();
  normalAttackSkill->InstantReady();
}

void FootManRefactor::OnFrame() {
  // Manual control skips the base frame just as a running attack does.
  if (!isManualControl && !IsAttacking()) return MeleeMonster::OnFrame();
  ListenToDeveloper();
}

void FootManRefactor::GetStopHit(IDamageable* attacker, bool applyKnockBack) {
  if (!footmanChargeSkill->isActing) MeleeMonster::GetStopHit(attacker, applyKnockBack);
}

void FootManRefactor::Dead(DeathType deathType) {
  MeleeMonster::Dead(deathType);
  footmanChargeSkill->OnDie();
}

}  // namespace Varnholt
