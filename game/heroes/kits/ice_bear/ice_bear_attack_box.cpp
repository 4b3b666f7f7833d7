#include "game/heroes/kits/ice_bear/ice_bear_attack_box.h"

#include "engine/random/random.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/data/heroes/skill_data.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/reactions/monster_freeze_component.h"

namespace Varnholt {

void IceBearAttackBox::OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) {
  if (!activeSkillData) return;
  AttackBox::OnHitTarget(dmgAble, contactPoint, isSkill);
  auto* monster = dynamic_cast<BaseMonster*>(&dmgAble);
  if (!monster || monster->IsDead() || !activeSkillData) return;  // who strikes back may have ended ice force
  if (hasSignature && !monster->characterStasController->HasPaceOf(*this))
    monster->StartRoutine(IESlowMonster(monster));
  if (monster->freezeComponent && engineRandom.Chance(activeSkillData->rateEffect))
    monster->freezeComponent->Freeze(activeSkillData->effectDuration);
}

/// A routine of the monster: it outlasts the blow, and ends with the monster's life.
Routine IceBearAttackBox::IESlowMonster(Ref<BaseMonster> monster) {
  monster->SetPace(*this, {multiplier, multiplier});
  co_await Seconds(duration);
  monster->TakeBackPace(*this);
}

}  // namespace Varnholt
