#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/pve/stages/octopus_behavior_config.h"

namespace Engine {
class BoxCollider;
}

namespace Varnholt {

class BaseSpawnGroup;
class Cage;
class CampaignCustomDataMonster;
class Ship;
class ThemeConfig;
struct MapLevelDesignDto;

/// A hero whom a map lends to the squad.
struct HeroNPCData {
  int heroId = 0, heroLevel = 1;
  Ref<Cage> cage;
  bool lockedInCage = false;
  bool triggerOnFromStart = false;  // else the stage says when the cage can be opened
  bool hasUnlockedSkill1 = false, unlockSkill1Mythic = false, hasUnlockedSkill2 = false, unlockSkill2Mythic = false;
  bool hasUnlockedSkill3 = false, unlockSkill3Mythic = false, hasUnlockedUltimate = false, unlockUltimateMythic = false;
  FIELDS(HeroNPCData, heroId, heroLevel, cage, lockedInCage, triggerOnFromStart, hasUnlockedSkill1, unlockSkill1Mythic,
         hasUnlockedSkill2, unlockSkill2Mythic, hasUnlockedSkill3, unlockSkill3Mythic, hasUnlockedUltimate,
         unlockUltimateMythic)
};

/// Sits on the root of every map of a run: gets the map ready, lets the squad in and starts the fight. What the stage
/// asks of the player is up to the class that derives from it.
class PVEGameState : public Component {
public:
  int themeId = 1;
  int numSkillAtStart = 0;  // cards to pick when the fight starts
  Ref<Node> spawnPoint;     // of the squad
  std::vector<HeroNPCData> heroesData;
  bool hasShip = false;            // which brings the squad, when a battle begins here
  bool hasCustomCutscene = false;  // its bosses enter without the usual introduction

  int ThemeId() const { return themeId; }
  /// Of the campaign's stage; none between two stages, and in other battles.
  static PVEGameState* Current();

  /// Once, behind the curtain; it is done when that begins to open. Cancelled when the map goes meanwhile.
  Task<> LoadMap(Ref<ThemeConfig> themeConfig);
  /// Anew whenever ground has become free.
  void BuildNavMesh();
  /// Numbered from 1, the inactive ones too.
  const std::vector<Ref<BaseSpawnGroup>>& SpawnGroups() const { return spawnGroups; }
  /// May be none.
  CampaignCustomDataMonster* CustomDataMonster() const;

  /// Up to `num` tiles of the island under either place, or else of the nearest. They lie `minDist` tiles apart for as
  /// long as there is room for that.
  std::vector<Vec3> GetListRandomPositions(Vec3 myPos, Vec3 opponentPos, int num, float minDist) const;
  static BoxCollider* GetIslandBoxCollider(Vec3 pos);
  OctopusBehavior GetRandomOctopusBehavior() const { return octopusBehaviourConfig.RandomBehaviour(); }

  /// Writes into the map's record of the battle design what this kind of stage has of its own.
  virtual void ExportLevelDesign(MapLevelDesignDto& mapInfo) const;

  void OnWake() override { CollectInfoMap(); }
  void OnStart() override { BuildNavMesh(); }

protected:
  // In this order.
  virtual void CollectInfoMap();
  virtual Task<> LoadLevelDesign(const MapLevelDesignDto& mapInfo);
  virtual Task<> InitState();
  virtual Task<> SetSpawnPos();
  virtual void StartState();
  /// When the curtain is open.
  virtual Task<> ShowStartGame(Ref<Ship> ship);

  /// After every wait of the load.
  void CancelWhenGone() const;
  Task<> WaitForSquad();
  void OpenCurtain(std::function<void()> onOpened);

private:
  Task<bool> LoadRemoteBattleDesign();
  bool AddModifierToTrees();
  Task<> RegisterMonsterPool();
  Task<> InitHeroNPC(HeroNPCData data);
  BoxCollider* NearestIsland(Vec3 pos) const;

  std::optional<float> surroundHeight;  // without one the sea lies as its theme says
  Vec3 shipOffset{0, -1.2f, -7};        // from the spawn point
  OctopusBehaviorConfig octopusBehaviourConfig;
  FIELDS(PVEGameState, themeId, surroundHeight, numSkillAtStart, spawnPoint, heroesData, octopusBehaviourConfig,
         hasShip, shipOffset, hasCustomCutscene)

  std::vector<Ref<BaseSpawnGroup>> spawnGroups;
};

}  // namespace Varnholt
