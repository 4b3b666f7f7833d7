#pragma once
#include "engine/assets/asset.h"
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class TextAsset;
}

namespace Varnholt {

class BaseMonster;
class BossSpawnTimeConfig;
class CampaignLand;

/// Puts a boss where it stands, looking south, and enters it in the boss fight. The boss goes with it.
class BossSpawner : public Component {
public:
  int spawnGroupId = 0;  // within its map
  AssetId<Node> monsterRef;
  Ref<TextAsset> bossConfigJson;  // its stats and phases
  int level = 1;
  bool autoSpawn = true;
  bool waitsForMap = false;  // whose state says when: the battle design comes first
  Ref<BaseMonster> monsterBoss;
  bool isDoneInit = false;  // the boss is there

  /// As at the start of a stage.
  void ForceSpawn();
  /// When the boss can't be had, the player may try the stage again or go home.
  Task<> StartSync(bool forceResetSkill);
  /// Its boss stands still for an introduction, also one that is yet to come.
  void Hold();
  void Release(float delay);
  /// Its camera shows how it comes.
  bool IsInCutScene() const { return virtualCamera && virtualCamera->ActiveSelf(); }

  void OnStart() override;
  void OnDestroy() override;

private:
  bool HasCustomCutscene() const;
  bool IsSquadNear() const;
  Task<> Spawn();
  void SetUp(BaseMonster& boss);
  void UpdateState(BaseMonster& boss);
  void LetBossAct();
  void DisableVirtualCamera();

  Ref<CampaignLand> land;  // in which it waits for the squad; without one it attacks at once
  Ref<BossSpawnTimeConfig> bossSpawnTimeConfig;
  Ref<Node> npc;  // stands in its place until it comes
  Ref<Node> virtualCamera, cutSceneBossTimeline;
  float timeIntro = 3;  // seconds of those two
  FIELDS(BossSpawner, monsterRef, bossConfigJson, level, autoSpawn, land, bossSpawnTimeConfig, npc, virtualCamera,
         cutSceneBossTimeline, timeIntro)
  METHODS(BossSpawner, ForceSpawn, LetBossAct, DisableVirtualCamera)

  bool isHeld = false;
};

}  // namespace Varnholt
