/// A squad's arena with the game's own buildings, their effects, and pools.
#pragma once
#include "game/buildings/base_building.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/map/map_config.h"
#include "tests/heroes/test_squad.h"

namespace Varnholt {

// Place and FromPool hand the current config to Init, so a test has to change it before the call.
// Both return a building that is already set up at level 1.
class BuildingSite : public TestSquad {
public:
  /// What the next building gets. Towers reach 8 m; houses send soldiers.
  BuildingConfig config{.health = 300,
                        .canBeDamaged = true,
                        .level = 1,
                        .attackDamage = 40,
                        .attackSpeed = 1,
                        .attackRange = 4,
                        .unitSpawnInterval = 2,
                        .unitSpawnNo = 2,
                        .unitSpawnMaxNo = 5,
                        .unitSpawnMaxRadius = 4,
                        .unitSpawnMinRadius = 2,
                        .unitSpawnRadius = 2,
                        .towerProjectileSpeed = 14,
                        .expDrop = 10};
  // Built before the constructor's body runs, and so before a building can ask it for soldiers.
  Ref<EnemySpawner> pools = Copy(GetAsset<Node>("monsters/enemy_spawner"))->Get<EnemySpawner>();

  BuildingSite() {
    // The sole entry, so a draw by weight can give nothing but this soldier.
    config.unitSpawns["monsters/bone_soldier"] = 1;
    battle->mapConfig = &GetAsset<MapConfig>("map_config");
    // Rubble gets a parent of its own, so that Ruins can count fallen buildings as its children.
    battle->rubbleParentTransform = NewNode("Rubble");
  }

  template <class Building = BaseBuilding>
  Building& Place(const std::string& slug, Vec3 place, float turn = 0) {
    auto& building = *Copy(GetAsset<Node>("buildings/" + slug), place, TurnAbout(up, turn))->Get<Building>();
    building.Init(1, building.buildingId, 1, &config);
    return building;
  }
  template <class Building = BaseBuilding>
  Building& FromPool(const std::string& slug, Vec3 place) {
    // Await runs until the pool has delivered. The object may be one that stood here before, so
    // its place and then its health and level are set anew.
    auto& building = *Await(pools->SpawnEnemy("buildings/" + slug, true))->Get<Building>();
    building.InitOnSpawn(place, Quat(1, 0, 0, 0));
    building.Init(building.buildingId, 0, 1, &config);
    return building;
  }
  int Ruins() const { return battle->rubbleParentTransform->ChildCount(); }
};

}  // namespace Varnholt
