/*
 * Fits the melee monster to an attack by charging, while the base class goes on leading it. The
 * skill's own values outlast Init, wide turns are refused unless forced, and a blocked target
 * counts as out of range. The charge itself lives in the skill, which is asked whether it is
 * running.
 */
#include "game/monsters/rhino.h"

#include "engine/navigation/navigation.h"
#include "game/bosses/rhino/rhino_charge_attack.h"
#include "game/combat/attacks/character_attack_logic.h"

namespace Varnholt {

constexpr float smallTurn = 20;  // degrees

RhinoChargeAttack* Rhino::ChargeAttack() const {
  return dynamic_cast<RhinoChargeAttack*>(monsterNormalAttackSkill.Get());
}

void Rhino::Init(bool isByThrone, int atLevel, ISpawner* sender, std::function<void(BaseMonster&)> onRemove,
                 const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) {
  BaseSimpleMonsterSkill& charge = *monsterNormalAttackSkill;
  // Copied before the base Init, which may write the table's values into the skill. A charge
  // without data of its own has nothing to restore and returns early below.
  const std::optional<SkillData> own = charge.skillData;
  MeleeMonster::Init(isByThrone, atLevel, sender, std::move(onRemove), listHeroes, isFollowCharacter, newConfig);
  if (!own) return;
  charge.skillData->rangeAttack = own->rangeAttack;
  charge.skillData->timeCountdown = charge.cooldown = own->timeCountdown;
}

void Rhino::LookAt(Vec3 targetPosition, bool canForceRotate) {
  // A target 15 degrees off is turned to; one 20 degrees off or more is not.
  if (canForceRotate || DegreesBetween(node->Forward(), Flat(targetPosition - Position())) < smallTurn)
    MeleeMonster::LookAt(targetPosition, canForceRotate);
}

float Rhino::GetAttackRange() {
  const float range = MeleeMonster::GetAttackRange();
  const bool isNear = HasTarget() && characterAttackLogic->DistanceToTarget() <= range;
  // The path is searched only for a target within the normal range, as farther off the result
  // would be the same.
  return isNear && HasToWalkRound(characterAttackLogic->GetTargetAttackPosition()) ? 0 : range;
}

/// There is a way to that place, but no straight one.
bool Rhino::HasToWalkRound(Vec3 place) const {
  const Found<Vec3> way = FindPath(Position(), place);
  // Two points are a straight way, and a third means a corner. The end must lie near the place,
  // because a path that stops short doesn't lead round anything.
  return way.size() > 2 && glm::length(Flat(way.back() - place)) < besideGround;
}

bool Rhino::PlacesItself() const { return ChargeAttack() && ChargeAttack()->IsCharging(); }

}  // namespace Varnholt
