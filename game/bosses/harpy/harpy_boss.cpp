/*
 * Keeps the harpy boss hovering while her towers stand, and swaps her chain of skills as her
 * health falls. Her first frame in a battle places the towers, and each one's fall calls back to
 * break off her skill, stun her and let her sink. Each frame moves her height first and looks at
 * her level last, so a stun or a change of level holds up the fighting but not the falling. Reuse
 * restores the first chain and the starting level.
 */
#include "game/bosses/harpy/harpy_boss.h"

#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/bosses/harpy/harpy_boss_tower.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/helpers/vn_utils.h"
#include "game/monsters/animation/harpy_animator_controller.h"
#include "game/monsters/phases/skill_configs.h"
#include "game/monsters/skills/base_simple_monster_skill.h"
#include "game/monsters/skills/monster_skill_manager.h"

namespace Varnholt {

constexpr float fallsAt = 9, climbsAt = 3;  // metres a second
constexpr float groundForTower = 10;        // metres

// The cast is to a reference, so an animator of another kind throws instead of giving null.
HarpyAnimatorController& HarpyBoss::Anim() const {
  return dynamic_cast<HarpyAnimatorController&>(*characterVisual->animatorControl);
}

// ---- coming and going

void HarpyBoss::OnWake() {
  Harpy::OnWake();
  // ChangeLevel overwrites monsterSkillManager, so the first chain is remembered here for
  // ResetForReuse to put back.
  firstSkillManager = monsterSkillManager;
}

void HarpyBoss::ResetForReuse() {
  Harpy::ResetForReuse();
  HarpyBossLife::operator=({});
  monsterSkillManager = firstSkillManager;
}

void HarpyBoss::Dead(DeathType deathType) {
  Harpy::Dead(deathType);
  for (const Ref<HarpyBossTower>& standing : listTower) standing->Remove(true);
  RemoveTowers();
}

// ---- her towers

/// In her first frame, when she is as strong as her document says.
void HarpyBoss::PlaceTowers() {
  BuildingConfig config = tower->GetBuildingConfig();
  // Cut to a whole number: 0.1 of 1255 gives 125. The lower bound of 1 keeps a very small share
  // from making a tower without health.
  config.health = std::max(int(towerHealth * characterHeath->maxHp), 1);
  for (const Vec3 offset : towerPositions) {
    const Vec3 place = VNUtils::SampleNavMeshPosition(Position() + offset, groundForTower);
    auto* placed =
        Copy(*tower->node, place, Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot())->Get<HarpyBossTower>();
    placed->ApplyBuildingStats(config);
    placed->onDestroy.Add(this, &HarpyBoss::OnTowerFall);
    listTower.emplace_back(placed);
  }
}

void HarpyBoss::RemoveTowers() {
  for (const Ref<HarpyBossTower>& placed : std::exchange(listTower, {}))
    if (placed) Destroy(placed->node);
}

/// The end of each fall ends whatever stun she is in.
void HarpyBoss::OnTowerFall() {
  if (IsDead()) return;
  // The running skill and the pending attack frame are stopped before the stun begins, or a blow
  // already under way could still land from the ground.
  if (skillInUse) skillInUse->BreakOff();
  CancelCalls("LogicOnAttackFrame");
  isStunningInGround = true;
  characterMovementController->SetEnabledController(false);
  Anim().PlayStartStun();
  After("EndStun", timeStun);
}

void HarpyBoss::EndStun() {
  if (IsDead()) return;
  Anim().EndStun();
  isCancelAllActionByMove = isStunningInGround = false;
  ReleaseMovement();
}

// ---- frame by frame

void HarpyBoss::OnFrame() {
  if (!isDead) {
    // Fallen towers stay in the list, so it is empty only before the first placing or after
    // RemoveTowers. That keeps new ones from rising in the middle of a fight.
    if (listTower.empty() && BattleController::instance) PlaceTowers();
    // Down three times as fast as up: a hoverHeight of 3 is lost in a third of a second and
    // regained in one. The clamp stops her at the ground and at hoverHeight.
    const float step = Time::Frame() * (isStunningInGround ? -fallsAt : climbsAt);
    SetHeight(std::clamp(Height() + step, 0.0f, hoverHeight));
  }
  if (!isDead && (isChanggingState || IsBusy())) return;
  Harpy::OnFrame();
  CheckLevel();
}

void HarpyBoss::NormalAttack() {
  if (HasTarget()) ThrowFeather();
}

// ---- from level to level

int HarpyBoss::DueLevel() const {
  const std::vector<float>& milestones = bossHpConfig->percentHPMilestones;
  const float health = characterHeath->GetCurrentHpPercentage();
  // Walks back from the last milestone while health is not below it. With milestones of 100, 60
  // and 30, a health of 45 passes over 30, stops at 60 and gives level 1. The first entry is never
  // compared, and an empty list gives 0.
  int level = int(milestones.size()) - 1;
  while (level > 0 && health >= milestones[size_t(level)]) --level;
  return std::max(level, 0);
}

void HarpyBoss::CheckLevel() {
  if (IsBusy() || IsDead()) return;
  const int due = DueLevel();
  // Healing never takes her back to an earlier chain.
  if (due <= currBossLevel) return;
  if (due == 1) ChangeLevel(*level2SkillManager);
  if (due == 2) ChangeLevel(*level3SkillManager);
}

void HarpyBoss::ChangeLevel(MonsterSkillManager& chain) {
  ++currBossLevel;
  monsterSkillManager = &chain;
  isChanggingState = true;
  // She can't be hurt until EndCharge runs, so a Charge(true) needs an EndCharge after it; here
  // the delayed call sees to that.
  Charge(true);
  EndChargeDelay(timeChangeStateAnim);
}

void HarpyBoss::Charge(bool isSetImmortal) {
  SetIsAttacking(true);
  isImmortal = isSetImmortal;
  if (chargeVFX) ShowAnew(*chargeVFX);
}

void HarpyBoss::EndCharge() {
  SetIsAttacking(false);
  isChanggingState = isImmortal = false;
  if (chargeVFX) chargeVFX->SetActive(false);
}

void HarpyBoss::EndChargeDelay(float delay) { After("EndCharge", delay); }

}  // namespace Varnholt
