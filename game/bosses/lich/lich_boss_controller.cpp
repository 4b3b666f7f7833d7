/*
 * Steers the lich boss: his speed, his reach, his blows and his answer to each phase. In a frame
 * where he is free to act, ChooseSpeed fits his speed to the skill that is ready, the base class
 * acts, and he turns to his target. A blow is either a swing with the melee box or a fan of
 * skulls, whose number and directions come from `lichNormalAttackSkill`. Phase changes and
 * ChooseSpeed write to the same `generalConfig`, with `originMoveSpeed` as the unscaled speed
 * between them.
 */
#include "game/bosses/lich/lich_boss_controller.h"

#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "game/battle/battle_controller.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/bosses/lich/lich_attack_box.h"
#include "game/bosses/lich/lich_normal_attack_skill.h"
#include "game/bosses/lich/lich_summoning_skills.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/skills/monster_skill_manager.h"

namespace Varnholt {

constexpr float lichOpensAfter = 1;              // seconds
constexpr float fasterSkulls = 2, hurry = 1.5f;  // factors
constexpr float timeBetweenBlowsInRage = 3;      // seconds
constexpr float holdsLongerByOne = 0.5f;         // seconds, from one skull of a fan to the next

// ---- coming and going

void LichBossController::OnEnable() { After("InitSkills", lichOpensAfter); }

// OnEnable calls this by name, so a new name must also go into that string and into METHODS.
void LichBossController::InitSkills() { lichSumonMinionSkill->InstantReady(); }

void LichBossController::OnStart() {
  Lich::OnStart();
  if (meeleAttackBox) meeleAttackBox->SetData(1, this, nullptr);
}

void LichBossController::Dead(DeathType deathType) {
  if (isDead) return;
  Lich::Dead(deathType);
  // Death may break off a spell before it reaches its own EndCharge, so the effect is put out
  // here.
  EndCharge();
  monsterSkillManager->DisableAllSkill();
  SetEnabled(false);
}

// ---- from phase to phase

void LichBossController::OnChangeLevel(int level) {
  CharacterStasConfig& stats = characterStasController->generalConfig;
  if (level == 1) {
    stats.attackProjectileSpeed *= fasterSkulls;
    lichSumonBlinkSkill->UseSkill();
  } else if (level == 2) {
    // Fills `originMoveSpeed` if it is still 0; otherwise the product below would be 0 and he
    // would stand still.
    ChooseSpeed();  // he may have been busy since he came
    // The stored speed grows as well, so later skill multipliers build on it: 4 becomes 6, and a
    // skill with multiplier 2 then gives 12.
    stats.spd = originMoveSpeed *= hurry;
    stats.asp = timeBetweenBlowsInRage;
  }
}

void LichBossController::Charge() {
  SetIsAttacking(true);
  if (chargeVFX) chargeVFX->SetActive(true);
}

void LichBossController::EndCharge() {
  if (chargeVFX) chargeVFX->SetActive(false);
}

// ---- fighting

void LichBossController::OnFrame() {
  if (IsDeveloperRun()) AnswerKeys();
  // The keys are read before this line, so they work even while he is busy.
  if (IsBusy() || isManualControl || IsFrozen()) return;
  ChooseSpeed();
  Lich::OnFrame();
  if (HasTarget() && !IsStunned) LookAt(characterAttackLogic->GetTargetAttackPosition());
}

void LichBossController::AnswerKeys() {
  // The order here is the order of the keys: 1 is the poison ring, 5 the charge attack.
  const Ref<BaseSimpleMonsterSkill> skills[]{lichPoisonRingSkill, lichSumonMinionSkill, lichCalamitousWaveSkill,
                                             lichSumonBlinkSkill, lichChargeAttackSkill};
  // Counting up from Digit1 relies on the digit keys having consecutive values.
  for (size_t i = 0; i < std::size(skills); ++i)
    if (WasKeyPressed(Key(size_t(Key::Digit1) + i)) && skills[i]) skills[i]->UseSkill();
}

/// He runs up to use some of his skills.
void LichBossController::ChooseSpeed() {
  float& speed = characterStasController->generalConfig.spd;
  // Must happen before the first scaling below, or a scaled speed would be kept as the original.
  if (originMoveSpeed == 0) originMoveSpeed = speed;
  const BaseSimpleMonsterSkill* skill = monsterSkillManager->GetSkillReady();
  if (!skill) return;
  // A ready skill need not wait for the cooldown of the last attack.
  characterAttackLogic->attackCooldown = 0;
  // Scaled from the original rather than the current speed, so that calling this every frame does
  // not pile the factors up.
  speed = originMoveSpeed * skill->moveSpeedMultiplier;
}

float LichBossController::GetAttackRange() {
  const BaseSimpleMonsterSkill* skill = monsterSkillManager->GetSkillReady();
  // The ready skill sets how near he must come; without one, or without its data, his general
  // range counts.
  return skill && skill->skillData ? skill->skillData->rangeAttack : characterStasController->generalConfig.range;
}

void LichBossController::Attack() {
  if (isManualControl || !BattleController::IsGamePlaying()) return;
  // Drops a blow still pending from an earlier attack, so that it cannot land within the new one.
  CancelCalls("LogicOnAttackFrame");
  Lich::Attack();
}

void LichBossController::LogicOnAttackFrame() { isMeele ? LogicOnAttackFrameMelee() : Lich::LogicOnAttackFrame(); }

void LichBossController::LogicOnAttackFrameMelee() {
  // The target may have gone, or the attack been broken off, since the swing began.
  if (!HasTarget() || IsAttackBrokenOff()) return;
  LookAt(characterAttackLogic->GetTargetAttackPosition(), true);
  // The box stays active until EndAttackNew switches it off.
  if (meeleAttackBox) meeleAttackBox->node->SetActive(true);
  if (meeleAttackVFX) ShowAnew(*meeleAttackVFX);
}

void LichBossController::EndAttackNew() {
  Lich::EndAttackNew();
  if (meeleAttackBox) meeleAttackBox->node->SetActive(false);
}

ArrowAttackBox* LichBossController::SpawnArrow(Vec3 direction) {
  // Reads the flag and clears it in one step, so it makes just one shot single and the next is a
  // fan again.
  const bool isAlone = std::exchange(isAttackInSummonBlink, false);
  const int count = isAlone ? 1 : lichNormalAttackSkill->NumAttack();
  for (int i = 0; i < count; ++i) {
    // at() throws if there are fewer rotations than skulls; Spread in the skill keeps the two
    // numbers equal.
    const Quat way = LookRotation(direction) * lichNormalAttackSkill->SpreadRotations().at(i);
    auto* skull = Copy(*projectilePrefab->node, posSpawnArrow->Position(), way, CoreBattleSceneStuff::EnvironmentRoot())
                      ->Get<LichAttackBox>();
    if (doubleSize) skull->DoubleSize();
    skull->SetBurnAttack(isBurnAttack);
    skull->SetData(1, this, nullptr);
    skull->SetMove(characterStasController->generalConfig.attackProjectileSpeed);
    // In a fan of three the skulls hang for 0.5, 1 and 1.5 s, and so come back one after another.
    // A lone skull stays on its curve.
    if (count > 1) skull->SetFollowTarget(float(i + 1) * holdsLongerByOne);
  }
  return nullptr;
}

}  // namespace Varnholt
