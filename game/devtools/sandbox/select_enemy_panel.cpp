/*
 * Spawns the selected template through the enemy spawner: singly, in rings around the squad, or as
 * a grid. Each press runs its own coroutine, which notes the template before its first wait, so a
 * later selection does not change what is under way. After a wait the coroutines check that the
 * panel is still alive. Monsters, single or in crowds, are set up by Begin, while buildings need
 * an entry of the catalogue.
 */
#include "game/devtools/sandbox/select_enemy_panel.h"

#include "engine/base/log.h"
#include "engine/format/number.h"
#include "engine/random/random.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/input_field.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/base_building.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/service_container.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

constexpr float distanceOfBuilding = 10;  // metres from the squad
constexpr int spawnsAtOnce = 50;
constexpr float shortestRest = 0.1f, longestRest = 0.3f;  // seconds between them

static int NumberIn(const InputField& field) {
  // Text that is no number counts as 0. The clamp works on 64 bits before the cast, so a negative
  // number becomes 0 and a huge one the largest int.
  return int(std::clamp<int64_t>(ParseInteger(field.Text()).value_or(0), 0, std::numeric_limits<int>::max()));
}

// Flattened first and normalized after, so that a radius multiplied by it is the full distance
// along the ground.
static Vec3 AnyDirection() { return Normalized(Flat(engineRandom.InBall())); }

/// Of those that the tables have.
static int NearestLevel(const BaseMonster& monster, int level) {
  const auto* levels = HeroCollectionDB::instance->GetListHeroStatsConfigs(monster.id);
  // With 20 levels in the table, 35 gives 20 and 0 gives 1. Without a table the typed level
  // stands, but is at least 1.
  return std::max(levels ? std::min(level, int(levels->size())) : level, 1);
}

void SelectEnemyPanel::OnStart() {
  BaseCheatPanel::OnStart();
  spawnButton->clicked.Add(this, [this] { SpawnEnemy(); });
  // A panel without the crowd button stops here, so its items are not named or hidden either.
  // Where that button is set, the idle one must be set too.
  if (!spawnMassiveButton) return;
  spawnMassiveButton->clicked.Add(this, [this] { SpawnMassiveEnemyAroundCenter(); });
  spawnMassiveIdleButton->clicked.Add(this, [this] { SpawnMassiveEnemyIdle(); });
  NameItems();
}

/// "monsters/slime_king" reads "slime king".
static std::string NameOf(const AssetId<Node>& model) {
  // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole key is kept.
  std::string name = model.Key().substr(model.Key().rfind('/') + 1);
  std::ranges::replace(name, '_', ' ');
  return name;
}

void SelectEnemyPanel::NameItems() {
  // Buttons beyond the end of the list are hidden; templates beyond the last button cannot be
  // picked.
  for (size_t i = 0; i < enemyButtons.size(); ++i)
    if (i < listObjects.size())
      enemyButtons[i]->SetName(NameOf(listObjects[i]));
    else
      enemyButtons[i]->node->SetActive(false);
}

AssetId<Node> SelectEnemyPanel::SelectedTemplate() const {
  // The place of the button among its siblings is the index, so the buttons must stand in the
  // order of listObjects. A place beyond the list makes at() throw.
  return listObjects.at(size_t(selectedButton->node->ChildIndex()));
}

Vec3 SelectEnemyPanel::SquadPosition() const { return GetCharacterGroupController()->node->Position(); }

// ---- one

Task<> SelectEnemyPanel::SpawnEnemy() {
  // The same button serves both kinds of panel; isBuilding decides.
  if (isBuilding) co_return co_await SpawnBuilding();
  const int level = NumberIn(*txtInputEnemyLevel);
  const AssetId<Node> model = SelectedTemplate();
  Node* spawned = co_await EnemySpawner::instance->SpawnEnemy(model.Key(), isUsePooling);
  if (!IsAlive()) co_return;
  auto& monster = *spawned->Get<BaseMonster>();
  // A single monster stands at a fixed offset from where the squad is now, after the wait, and not
  // in a random direction like those of a ring.
  Begin(monster, SquadPosition() + forward * spawnRadius, NearestLevel(monster, level));
}

Task<> SelectEnemyPanel::SpawnBuilding() {
  const int level = NumberIn(*txtInputEnemyLevel);
  const AssetId<Node> model = SelectedTemplate();
  // Buildings pass true here whatever isUsePooling says.
  Node* spawned = co_await EnemySpawner::instance->SpawnEnemy(model.Key(), true);
  if (!IsAlive()) co_return;
  auto& building = *spawned->Get<BaseBuilding>();
  // The id wins; buildingId counts only where the id is 0.
  const int type = building.id != 0 ? building.id : building.buildingId;
  const BuildingDataEntry* kind = ServiceContainer::instance->GetEntryById(type);
  const BuildingConfig* config = kind ? kind->NearestLevel(level) : nullptr;
  // Catches an unknown type as well as one without a level. The node has already been spawned, so
  // it goes back under the same key instead of standing there without its data.
  if (!config) {
    LogError(Format("{0}: the catalogue has no levels of building {1}", {model.Key(), type}));
    co_return EnemySpawner::instance->DespawnEnemy(model.Key(), *spawned);
  }
  building.InitOnSpawn(SquadPosition() + AnyDirection() * distanceOfBuilding, Quat(1, 0, 0, 0));
  // The level passed is that of the entry found, which may differ from the one typed.
  building.Init(defaultObjectId, type, config->level, config);
  building.FollowCharacter();
}

void SelectEnemyPanel::Begin(BaseMonster& monster, Vec3 place, int level) const {
  monster.InitOnSpawn(place, Quat(1, 0, 0, 0));
  // Takes the address of the list that the squad controller returns, so no copy of the heroes is
  // made here.
  monster.Init(false, level, nullptr, nullptr, &GetCharacterGroupController()->ListHeroesAll(), true, nullptr);
}

// ---- many

Task<BaseMonster*> SelectEnemyPanel::SpawnOfCrowd(AssetId<Node> model, std::function<Vec3()> findPlace) {
  Node* spawned = co_await EnemySpawner::instance->SpawnEnemy(model.Key(), isUsePooling);
  if (!IsAlive()) co_return nullptr;
  auto* monster = spawned->Get<BaseMonster>();
  // The place is asked for only now, after the wait, so a ring follows a squad that has moved
  // meanwhile.
  Begin(*monster, findPlace(), 1);
  monster->characterHeath->isShowHealthOnGetHit = false;
  co_return monster;
}

Task<> SelectEnemyPanel::SpawnRing(AssetId<Node> model, float radius) {
  // Read again for each ring: a number typed while the waves are running counts from the next ring
  // on.
  const int amount = NumberIn(*txtInputAmount);
  for (int i = 1; i <= amount; ++i) {
    // The lambda refers to the radius in this coroutine's frame, which is still there because the
    // call is awaited on the spot. Null means that the panel has gone.
    if (!co_await SpawnOfCrowd(model, [&] { return SquadPosition() + AnyDirection() * radius; })) co_return;
    // With 120 monsters it rests after the 50th and the 100th, which spreads a large crowd over
    // time.
    if (i % spawnsAtOnce == 0) co_await Seconds(engineRandom.Float(shortestRest, longestRest));
    if (!IsAlive()) co_return;
  }
}

Task<> SelectEnemyPanel::SpawnMassiveEnemyAroundCenter() {
  const AssetId<Node> model = SelectedTemplate();
  // With five waves, 1 apart, and a spawnRadius of 6, the rings lie at 6, 7, 8, 9 and 10.
  for (int wave = 0; wave < numWave && IsAlive(); ++wave)
    co_await SpawnRing(model, spawnRadius + distanceBetweenWaves * float(wave));
}

Task<> SelectEnemyPanel::SpawnMassiveEnemyIdle() {
  const AssetId<Node> model = SelectedTemplate();
  const Vec3 origin = BattleController::instance->node->Position();
  for (int i = 0; i < Row * Column; ++i) {
    // Fills row by row: with 10 columns, number 23 stands 3 steps along x and 2 along z from the
    // battle controller.
    const Vec3 place = origin + distanceBetweenObj * Vec3(i % Column, 0, i / Column);
    BaseMonster* monster = co_await SpawnOfCrowd(model, [&] { return place; });
    if (!monster) co_return;
    // Begin has just given the monster the heroes, so its targets are cleared before it is sent
    // wandering.
    monster->characterAttackLogic->ClearAllTarget();
    monster->ChangeState(monster->moveRandomState.Get());
  }
}

}  // namespace Varnholt
