/*
 * Brings a boss to where the spawner stands and enters it in the fight. OnStart or ForceSpawn lead
 * to StartSync, which runs Spawn and hands a failure to PVEMapLoader; Spawn loads and copies the
 * model, then calls SetUp and UpdateState. Hold and Release frame an introduction by locking the
 * boss's idle state, and isHeld remembers a Hold that came before the boss.
 */
#include "game/pve/stages/spawning/boss_spawner.h"

#include "engine/assets/text_asset.h"
#include "engine/navigation/navigation.h"
#include "game/battle/battle_controller.h"
#include "game/battle/cameras/cam_mode_config.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/bosses/skeleton_king/skeleton_king_boss_controller.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/tables/level_configs.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/states/boss_states.h"
#include "game/monsters/states/monster_states.h"
#include "game/pve/pve_map_loader.h"
#include "game/pve/stages/pieces/campaign_land.h"
#include "game/pve/stages/pve_boss_fight_manager.h"
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

constexpr float bossGroundWithin = 10;  // metres

void BossSpawner::OnStart() {
  if (autoSpawn && !waitsForMap) ForceSpawn();
}

void BossSpawner::OnDestroy() {
  // A boss that is dead or inactive is left alone.
  if (monsterBoss && monsterBoss->node->IsActive() && !monsterBoss->isDead) Destroy(monsterBoss->node);
}

bool BossSpawner::HasCustomCutscene() const {
  const PVEGameState* state = PVEGameState::Current();
  return BattleController::IsMode(BattleMode::Campaign) && state && state->hasCustomCutscene;
}

bool BossSpawner::IsSquadNear() const { return !land || land->IsActiveRpg(); }

// ---- it comes

void BossSpawner::ForceSpawn() {
  // DisableVirtualCamera gives the joystick back, unless the boss is held by then.
  if (virtualCamera && BattleUIManager::instance) BattleUIManager::instance->ToggleJoystick(false);
  StartSync(true);
}

Task<> BossSpawner::StartSync(bool forceResetSkill) {
  try {
    co_await Spawn();
  } catch (...) {
    // Once the spawner is gone, a failure no longer concerns the stage.
    if (IsAlive()) PVEMapLoader::GiveUpStage(std::current_exception());
  }
  // isDoneInit is still false when Spawn failed or broke off, so the heroes' skills are reset only
  // for a boss that is there.
  if (!IsAlive() || !isDoneInit || !forceResetSkill) co_return;
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll()) hero->ForceResetSkillAtStartBattle();
}

Task<> BossSpawner::Spawn() {
  const Ref<Node> model = co_await InSceneAssetManager::Instance()->LoadAssetAsync<Node>(monsterRef.Key());
  // Checked on the model, before any effect is shown or copy made.
  if (!model->Get<BaseMonster>()) throw std::runtime_error("the boss " + monsterRef.Key() + " is no monster");
  // Only a custom cutscene has the two delays; otherwise effect and boss come as soon as the model
  // is loaded.
  if (HasCustomCutscene()) co_await Seconds(bossSpawnTimeConfig->delayStartSpawnBoss);
  if (!IsAlive()) co_return;
  VFXPoolManager::SpawnVFXSafe(bossSpawnTimeConfig->entranceVFX, node->Position());
  if (HasCustomCutscene()) co_await Seconds(bossSpawnTimeConfig->timeSpawnAfterVFX);
  if (!IsAlive()) co_return;

  if (npc) npc->SetActive(false);
  // Without ground that near, the boss stands exactly where the spawner does.
  const Vec3 place = NearestGround(node->Position(), bossGroundWithin).value_or(node->Position());
  const Quat south = TurnAbout(up, 180);
  monsterBoss = Copy(*model, place, south, EnemySpawner::instance->spawnRoot.Get())->Get<BaseMonster>();
  monsterBoss->InitOnSpawn(place, south);
  SetUp(*monsterBoss);
  UpdateState(*monsterBoss);
  // Set last, so whoever sees it true finds the boss set up and entered in the fight.
  isDoneInit = true;
}

void BossSpawner::SetUp(BaseMonster& boss) {
  std::optional<CharacterStasConfig> stats;
  if (HeroCollectionDB::instance) stats = HeroCollectionDB::instance->GetHeroStatsConfig(boss.id, level);
  // A boss whose land is not active yet starts without targets; LetBossAct can give it the heroes
  // later.
  boss.Init(false, level, nullptr, nullptr, IsSquadNear() ? &BattleController::ListHeroesAll() : nullptr, IsSquadNear(),
            stats ? &*stats : nullptr);
  if (bossConfigJson) boss.LoadOverrideConfig(*bossConfigJson);
  boss.SetAlwaysChase();
  if (land) land->AddEnemy(boss);
  if (auto* king = boss.Get<SkeletonKingBossController>(); king && cutSceneBossTimeline)
    king->DisableJumpSkillWhenLowHP();
}

void BossSpawner::UpdateState(BaseMonster& boss) {
  if (auto* fight = PVEBossFightManager::Current()) fight->AddBoss(boss);
  if (CamModeConfig::instance) CamModeConfig::instance->SetBoss(*boss.node);
  // Must come before Hold, which stops the animation of the intro state.
  if (boss.introState) boss.ChangeState(boss.introState.Get());
  if (isHeld) Hold();
  // The method is named by a string: renaming it means changing this and the METHODS list too.
  After("DisableVirtualCamera", timeIntro);
}

void BossSpawner::DisableVirtualCamera() {
  if (!virtualCamera) return;
  if (!isHeld && BattleUIManager::instance) BattleUIManager::instance->ToggleJoystick(true);
  virtualCamera->SetActive(false);
  if (cutSceneBossTimeline) cutSceneBossTimeline->SetActive(false);
}

// ---- it is introduced

void BossSpawner::Hold() {
  isHeld = true;
  // With no boss yet the flag is enough, as UpdateState calls Hold again once it has come.
  if (!monsterBoss) return;
  monsterBoss->idleState->ToggleStateLocked(true);
  if (monsterBoss->introState)
    monsterBoss->introState->StopPlayIntroAnim();
  else
    monsterBoss->ChangeState(monsterBoss->idleState.Get());
}

void BossSpawner::Release(float delay) {
  // The boss goes to idle now but stays locked there until LetBossAct runs after the delay.
  isHeld = false;
  if (monsterBoss && !monsterBoss->IsDead()) monsterBoss->ChangeState(monsterBoss->idleState.Get());
  After("LetBossAct", delay);
}

void BossSpawner::LetBossAct() {
  if (!monsterBoss) return;
  // The lock goes even when the squad is not near; only the targets are left out then.
  monsterBoss->idleState->ToggleStateLocked(false);
  if (!IsSquadNear()) return;
  // The team may have joined the battle after it.
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll())
    if (!hero->IsDead()) monsterBoss->ForceAddTarget(hero.Get());
  monsterBoss->ChooseTargetAttack();
}

}  // namespace Varnholt
