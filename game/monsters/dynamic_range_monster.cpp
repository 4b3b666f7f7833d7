/*
 * Lets a monster change between melee and shooting and leads each attack down the path of its
 * mode. SwitchRangeAttack sets isMelee and the matching ranges; PlayAttackAnimation then picks
 * animation and damage logic by it, and LogicOnAttackFrame strikes or shoots.
 */
#include "game/monsters/dynamic_range_monster.h"

#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

void DynamicRangeMonster::SwitchRangeAttack(bool toMelee) {
  isMelee = toMelee;
  onSwitchRangeAttack.Run(*node);
  CharacterStasConfig& stats = characterStasController->generalConfig;
  stats.range = isMelee ? meleeModeAttackRange : rangeModeAttackRange;
  stats.detechRange = isMelee ? meleeModeAttackDetect : rangeModeAttackDetect;
  // The skill data has a range of its own, which would otherwise stay that of the former mode.
  if (monsterNormalAttackSkill && monsterNormalAttackSkill->skillData)
    monsterNormalAttackSkill->skillData->rangeAttack = stats.range;
}

void DynamicRangeMonster::HideAttackBox() {
  if (attackBox) attackBox->node->SetActive(false);
}

void DynamicRangeMonster::PlayAttackAnimation() {
  const bool isShot = !isMelee && IsAttackRanged();
  isShot ? PlayRangeAttackAnimation() : characterVisual->PlayAttackAnimation();
  // A shooter whose target isn't at range gets here with isShot and isMelee both false, and so
  // takes the melee logic.
  isShot || isMelee ? ProcessLogicNormalAttack() : ProcessLogicNormalAttackMelee();
}

void DynamicRangeMonster::PlayRangeAttackAnimation() { characterVisual->PlayAttackAnimation(); }

void DynamicRangeMonster::LogicOnAttackFrame() {
  if (IsAttackBrokenOff()) return;
  if (isMelee) {
    PlayAttackSound();
    if (characterAttackLogic->CastNormalAttack()) onMeleeAttacked.Run(*node);
  } else if (HasTarget()) {
    SpawnArrow(Flat(node->Forward()));
    onRangeAttacked.Run(*node);
  }
}

ArrowAttackBox* DynamicRangeMonster::SpawnArrow(Vec3 direction) {
  ArrowAttackBox* arrow = RangedBoneMonster::SpawnArrow(direction);
  if (!arrow) return nullptr;
  // Turns only the look of the arrow to its spawn point; its flight follows `direction`.
  arrow->SetRenderRotation(posSpawnArrow->Rotation());
  if (projectileMaxDistanceMove > 0) arrow->SetMaxDistanceMove(projectileMaxDistanceMove);
  return arrow;
}

void DynamicRangeMonster::OnFrame() {
  if (IsDeveloperRun() && WasKeyPressed(Key::J) && !IsDead()) JumpToGroupHero();
  // A boss that controls it takes over from the normal update.
  if (!isControlByBoss) RangedBoneMonster::OnFrame();
}

}  // namespace Varnholt
