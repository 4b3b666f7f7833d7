/*
 * Links the general attack logic to the monster on the same object: a change of target makes the
 * monster update its destination, and a blow is passed on to it. It also picks the point to strike
 * and sets how far the attack checker notices targets.
 */
#include "game/monsters/skills/base_monster_attack_logic.h"

#include "engine/physics/collider.h"
#include "game/combat/attacks/character_attack_checker.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

BaseMonster* BaseMonsterAttackLogic::MonsterOwner() const { return Get<BaseMonster>(); }

Vec3 BaseMonsterAttackLogic::GetTargetAttackPosition() const {
  const Vec3 middle = targetAttack->Position();
  if (targetAttack->GetUnitType() != UnitType::BUILDING) return middle;
  const auto* walls = targetAttack->Transform()->Get<Collider>();
  const Vec3 nearest = walls ? walls->ClosestPoint(node->Position()) : middle;
  // The closest point equals the monster's own place when it already touches or stands within the
  // walls. The middle then still gives it a direction.
  return nearest == node->Position() ? middle : nearest;
}

void BaseMonsterAttackLogic::OnUpdateTargetAttack(IDamageable* newTarget) {
  CharacterAttackLogic::OnUpdateTargetAttack(newTarget);
  if (BaseMonster* monster = MonsterOwner()) monster->UpdateTargetDestination();
}

void BaseMonsterAttackLogic::OnAttackOtherCharacter() {
  if (BaseMonster* monster = MonsterOwner()) monster->AddDmgUnitToList();
}

void BaseMonsterAttackLogic::SetAttackCheckerInCastle() {
  // A range of 2 with a bonus of 0.5 gives a radius of 2.5.
  NoticeWithin(GetAttackRange() + MonsterOwner()->GetBonusATKRange());
}

void BaseMonsterAttackLogic::NoticeWithin(float radius) {
  attackChecker->Init(radius);
  attackChecker->ToggleCollider(true);
}

}  // namespace Varnholt
