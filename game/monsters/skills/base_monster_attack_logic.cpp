#include "game/monsters/skills/base_monster_attack_logic.h"

#include "game/combat/attacks/character_attack_checker.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

BaseMonster* BaseMonsterAttackLogic::MonsterOwner() const { return Get<BaseMonster>(); }

void BaseMonsterAttackLogic::OnUpdateTargetAttack(IDamageable* newTarget) {
  CharacterAttackLogic::OnUpdateTargetAttack(newTarget);
  if (BaseMonster* monster = MonsterOwner()) monster->UpdateTargetDestination();
}

void BaseMonsterAttackLogic::OnAttackOtherCharacter() {
  if (BaseMonster* monster = MonsterOwner()) monster->AddDmgUnitToList();
}

void BaseMonsterAttackLogic::SetAttackCheckerInCastle() {
  NoticeWithin(GetAttackRange() + MonsterOwner()->GetBonusATKRange());
}

void BaseMonsterAttackLogic::NoticeWithin(float radius) {
  attackChecker->Init(radius);
  attackChecker->ToggleCollider(true);
}

}  // namespace Varnholt
