/*
 * Runs a rush for coins or souls, from loading its island to the last wave. LoadLevel draws a
 * pattern of spawn points for each wave, divides the level's reward among all those points by
 * monster weight, then fills the pools, builds the island and places the squad. Once the battle
 * starts, WaitForWave, SpawnWave and GoOn pass control round until _waveIndex has reached the end;
 * clearing the field cuts a wait short. Each point is settled once through OnMonsterDead, which
 * lowers the count and drops its share as orbs, even where no monster could be made.
 */
#include "game/pve/rushes/farm_mode_manager.h"

#include "engine/base/log.h"
#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_start_vfx_manager.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"
#include "game/pve/game_mode_data.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/rushes/farm_mode_ui.h"
#include "game/pve/stages/surround.h"
#include "game/roguelike/relics/relic_database.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

constexpr float firstWaveDelay = 1.5f;  // seconds
constexpr float orbsOfTheLeast = 4;     // that the monster which is worth least bursts into
constexpr int poolOfKind = 4;           // monsters of each kind that are made behind the curtain

void FarmModeManager::OnWake() {
  Singleton::OnWake();
  if (!GameEventManager::Exists()) return;
  GameEventManager& events = *GameEventManager::Instance();
  events.openGameModeTab = true;
  // Whatever the target is, if it isn't Soul it makes a coin rush. Without an event manager the
  // configured resourceType stands.
  resourceType = events.targetMapType == int(FarmResourceType::Soul) ? FarmResourceType::Soul : FarmResourceType::Coin;
}

int FarmModeManager::Level() const {
  return IsCoin() ? CacheGameConfigs::Get().currentFarmCoinLevel : CacheGameConfigs::Get().currentFarmSoulLevel;
}

static const FarmTowerData& Data() { return *PVEDataManager::Instance()->farmTowerData; }

static const FarmPatterns& PatternsOf(FarmWaveType type) {
  const FarmPatterns* patterns = Data().dictPatterns.Find(type);
  if (!patterns) throw std::runtime_error("this rush has no waves of a kind that its levels name");
  return *patterns;
}

// ---- the level

Task<> FarmModeManager::LoadLevel() {
  BattleController& battle = *BattleController::instance;
  battle.battleMode = BattleMode::FarmResources;
  // LoadLevel can run again on the same manager when the stage is retried. Without the removal
  // OnBattleStart would be called twice and start two chains of waves; the gain event below is
  // treated alike, or each orb would be counted twice.
  battle.onBattleStart.RemoveAll(this);
  battle.onBattleStart.Add(this, &FarmModeManager::OnBattleStart);
  // The controller may still hold this callback when the manager has gone, hence the Ref that is
  // tested on each call.
  battle.onClearMonsters = [manager = Ref<FarmModeManager>(this)] {
    if (manager) manager->OnClearMonsters();
  };
  if (VFXPoolManager::instance) VFXPoolManager::instance->Register(vfxPoolItemSo);
  RoguelikeSystem& loot = *RoguelikeSystem::instance;
  Event<float>& gained = IsCoin() ? loot.onGainGold : loot.onGainSoul;
  gained.RemoveAll(this);
  gained.Add(this, &FarmModeManager::OnGainResource);

  // The order matters: ShareReward needs the drawn patterns, FitOrbs the shares, RegisterPools the
  // level data, and the UI made in InstantiateMap is given the number of monsters.
  co_await ChooseWaves();
  ShareReward();
  FitOrbs();
  co_await RegisterPools();
  co_await InstantiateMap();
  co_await SetSpawnPos();
}

/// The nearest one where the design has fewer than the tables.
const FarmTowerLevelSO& FarmModeManager::CurrentLevel() const {
  const auto* ofRush = Data().dictLevels.Find(resourceType);
  if (!ofRush || ofRush->levels.empty()) throw std::runtime_error("this rush has no levels");
  // With 10 levels, level 12 gives index 9 and level 0 gives index 0.
  return ofRush->levels[std::clamp(Level(), 1, int(ofRush->levels.size())) - 1];
}

template <class Things>
static const auto& AnyOf(const Things& things) {
  if (things.empty()) throw std::runtime_error("a wave of this rush has nothing to choose from");
  return things[engineRandom.Below(int(things.size()))];
}

static const AssetId<Node>& RandomWavePattern(FarmWaveType type) { return AnyOf(PatternsOf(type).wavePatterns); }

static const FarmEntriesPattern& RandomEntriesPattern(FarmWaveType type) {
  return AnyOf(PatternsOf(type).entriesPatterns);
}

Task<> FarmModeManager::ChooseWaves() {
  _levelData = CurrentLevel();
  _wavePatterns.clear();
  _waveIndex = 0;
  _numMonster = 0;
  _collectedAmount = 0;
  fraction = 0;
  for (const FarmWaveData& wave : _levelData.wavesData) {
    const Node* places = co_await InSceneAssetManager::Instance()->LoadAssetAsync(RandomWavePattern(wave.type));
    if (!IsAlive()) throw Cancelled();
    _wavePatterns.push_back(places->Get<FarmWavePattern>());
    // Counts spawn points, not monsters that really appear; it fits because a point that stays
    // empty is reported as dead too.
    _numMonster += int(_wavePatterns.back()->points.size());
  }
}

// Each kind gets a share in proportion to its weight, and all points together add up to the
// reward. With 300 coins, ten points of weight 1 and one of weight 5, the total weight is 15, so
// the shares are 20 and 100: 10 * 20 + 100 = 300.
void FarmModeManager::ShareReward() {
  const Map<MonsterType, float>& weights = Data().dictMonsterWeights;
  _dictMonsterResources = {};
  float total = 0;
  for (const Ref<FarmWavePattern>& wave : _wavePatterns)
    for (const FarmSpawnPoint& point : wave->points) {
      total += weights.Get(point.type);
      _dictMonsterResources[point.type] = 0;
    }
  const float amount = AmountOfReward();
  for (auto& [kind, share] : _dictMonsterResources) share = total > 0 ? amount / total * weights.Get(kind) : 0;
}

std::vector<GameResource> FarmModeManager::RewardsOf(FarmResourceType rush, int level) {
  const ServiceContainer& services = *ServiceContainer::instance;
  const bool isCoin = rush == FarmResourceType::Coin;
  auto rewards = isCoin ? services.farmCoinData->GetRewards(level) : services.farmSoulData->GetRewards(level);
  const RelicRootData& relics = RelicDatabase::RootData();
  const double percent = isCoin ? relics.rateBonusCoinGain : relics.rateBonusSoulGain;
  // The fraction is cut off: 255 with a bonus of 10 percent is 280.5 and becomes 280.
  for (GameResource& reward : rewards) reward.amount = Holdable(int64_t(reward.amount * (100 + percent) / 100));
  return rewards;
}

float FarmModeManager::AmountOfReward() const {
  const int currency = int(IsCoin() ? CurrencyType::Coin : CurrencyType::Soul);
  for (const GameResource& reward : Rewards())
    if (reward.itemCategory == ItemCategory::Currency && reward.id == currency) return float(reward.amount);
  // The rush can still be played then: all shares become 0 and worthOfOrb keeps its value.
  LogError("level " + std::to_string(Level()) + " of the rush pays nothing of what it is about");
  return 0;
}

/// However much a level pays, its monsters burst into a handful of orbs each.
void FarmModeManager::FitOrbs() {
  float least = std::numeric_limits<float>::max();
  for (const auto& [kind, share] : _dictMonsterResources)
    if (share > 0) least = std::min(least, share);
  // If the smallest share is 20, an orb is worth 5, and a monster with a share of 100 comes to 20
  // orbs. A smallest share of 2 would give 0.5, which is raised to 1, as orbs carry whole amounts.
  if (least < std::numeric_limits<float>::max()) worthOfOrb = std::max(least / orbsOfTheLeast, 1.0f);
}

// ---- the island

Task<> FarmModeManager::RegisterPools() const {
  // The mix of a wave is drawn only when it spawns, so the entries of all possible mixes are
  // registered. The size is assigned, not added: an entry found in several mixes still gets
  // poolOfKind.
  MonsterPoolConfig config;
  for (const FarmWaveData& wave : _levelData.wavesData)
    for (const FarmEntriesPattern& mix : PatternsOf(wave.type).entriesPatterns)
      for (const auto& [kind, choice] : mix.dictEntries)
        if (kind != MonsterType::Boss)
          for (const FarmSpawnEntry& entry : choice.entries)
            config.dictMonsterSizes[entry.reference.Key()] = poolOfKind;
  return EnemySpawner::instance->Register(std::move(config));
}

Task<> FarmModeManager::InstantiateMap() {
  InSceneAssetManager& assets = *InSceneAssetManager::Instance();
  const FarmTheme theme = dictThemes.Get(resourceType);
  Node* model = co_await assets.LoadAssetAsync(theme.mapRef);
  if (!IsAlive()) throw Cancelled();
  const Ref<Node> map = Copy(*model, Vec3(0), Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot());
  GenerateSurround(map, theme.propConfig, surroundHeight);
  co_await NextFrame();  // it has its ground
  // A map destroyed during that frame shows as an empty Ref. The navigation is built only now,
  // after the surround has been generated.
  if (!map) throw Cancelled();
  if (auto* surface = map->Get<NavSurface>()) surface->Build();

  Node* hud = co_await assets.LoadAssetAsync(uiReference);
  if (!IsAlive()) throw Cancelled();
  _ui = Copy(*hud, BattleUIManager::instance->SpecifyUI())->Get<FarmModeUI>();
  _ui->SetData(resourceType, _numMonster);
}

Task<> FarmModeManager::SetSpawnPos() {
  const Ref<CharacterGroupController> squad = CharacterGroupController::instance;
  squad->SetAgentState(false);
  squad->CheckAndShowAllHero();
  co_await Until([&] { return !IsAlive() || squad->IsFactoryInited(); });
  if (!IsAlive()) throw Cancelled();
  squad->SetStartPos(Vec3(0));
  squad->ForceSetCamFollowTarget(Vec3(0));
  BattleController::instance->CheckLevel();
  // LoadLevel doesn't wait for the curtain: BeginBattle is handed over as a callback, and the
  // waves begin later still, with onBattleStart.
  TransitionFX::Instance()->EndFade({this, &FarmModeManager::BeginBattle});
  if (auto* bar = BattleProgressUI::Current()) bar->ToggleTopUIs(false, false, false);
}

void FarmModeManager::BeginBattle() {
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll()) hero->ForceResetSkillAtStartBattle();
  if (const auto& opening = BattleStartVFXManager::instance) opening->numSkillAtStart = Data().startLevel;
  BattleController::instance->ShowStartGame();
}

// ---- the waves

void FarmModeManager::OnBattleStart() {
  _ui->ShowMonsterCount();
  StartRoutine(WaitForWave());
}

void FarmModeManager::OnClearMonsters() {
  // While a wave is still arriving an empty field means nothing, and GoOn looks at it again
  // afterwards. After the last wave there is nothing left to send.
  if (_isSpawningMonsters || _waveIndex >= _wavePatterns.size() || !BattleController::IsGamePlaying()) return;
  // Drops the pending WaitForWave, which would otherwise send a wave of its own as well.
  StopAllRoutines();
  StartRoutine(SpawnWave());
}

Routine FarmModeManager::WaitForWave() {
  // The delay comes on top of the wave's own time: with an autoSpawnTime of 10 the first wave
  // starts after 11.5 seconds.
  if (_waveIndex == 0) co_await Seconds(firstWaveDelay);
  co_await Seconds(_levelData.wavesData[_waveIndex].autoSpawnTime);
  co_await SpawnWave();
}

/// By weight. It fills a point of that kind.
static const FarmSpawnEntry* RandomSpawnEntry(const FarmEntriesPattern& mix, MonsterType kind) {
  const SpawnEntryArraySO* choice = mix.dictEntries.Find(kind);
  if (!choice || choice->entries.empty()) return nullptr;
  float total = 0;
  for (const FarmSpawnEntry& entry : choice->entries) total += entry.weight;
  // With weights 1 and 3, a roll of 2.5 leaves 1.5 after the first entry and falls below 0 at the
  // second, which is taken. If the roll equals the total, or all weights are 0, the loop finds
  // none and the first entry serves.
  float rest = engineRandom.Float(0, total);
  for (const FarmSpawnEntry& entry : choice->entries)
    if ((rest -= entry.weight) < 0) return &entry;
  return &choice->entries.front();
}

Routine FarmModeManager::SpawnWave() {
  if (BattleController::IsDecided()) co_return;
  _isSpawningMonsters = true;
  const FarmWaveData wave = _levelData.wavesData[_waveIndex];
  const std::vector<FarmSpawnPoint> points = _wavePatterns[_waveIndex]->points;
  // One mix serves all points of the wave, while the entry is drawn anew for each point.
  const FarmEntriesPattern mix = RandomEntriesPattern(wave.type);
  for (const FarmSpawnPoint& point : points) VFXPoolManager::SpawnVFXSafe(spawnIndicator, point.position);
  co_await Seconds(delayBeforeSpawn);
  if (BattleController::IsDecided()) co_return;

  std::vector<Task<>> arrivals;
  // All arrivals are started before the first is awaited, so the monsters load side by side. A
  // point whose kind has no entry in this mix pays its share at once, which keeps the count and
  // the total reward right.
  for (const FarmSpawnPoint& point : points)
    if (const FarmSpawnEntry* entry = RandomSpawnEntry(mix, point.type))
      arrivals.push_back(SpawnMonster(*entry, point, wave.level));
    else
      OnMonsterDead(point.position, _dictMonsterResources.Get(point.type));
  for (Task<>& arrival : arrivals) co_await arrival;
  _isSpawningMonsters = false;
  ++_waveIndex;
  GoOn();
}

/// The field may be empty already: whoever fell while the others still came has told nobody.
void FarmModeManager::GoOn() {
  BattleController& battle = *BattleController::instance;
  const bool isEmpty = battle.listMonsters.empty();
  if (_waveIndex < _wavePatterns.size()) return void(StartRoutine(isEmpty ? SpawnWave() : WaitForWave()));
  // Set only when the last wave is out; before that an empty field just calls the next one. If it
  // is empty already, no further death will report it, so the end is called here.
  battle.endGameByClearMonsters = true;
  if (isEmpty) battle.CallEndGame();
}

Task<> FarmModeManager::SpawnMonster(FarmSpawnEntry entry, FarmSpawnPoint point, int level) {
  const float amount = _dictMonsterResources.Get(point.type);
  BaseMonster* monster = nullptr;
  try {
    monster = (co_await EnemySpawner::instance->SpawnEnemy(entry.reference.Key(), true))->Get<BaseMonster>();
    if (!monster) LogError(entry.reference.Key() + " is no monster");
  } catch (const Cancelled&) {
    co_return;
  } catch (...) {
    LogError("while " + entry.reference.Key() + " was spawned", std::current_exception());
  }
  if (!IsAlive()) co_return;
  // A failed spawn is logged and then treated as a kill, so the player doesn't lose its share and
  // the counter can still reach 0.
  if (!monster) co_return OnMonsterDead(point.position, amount);

  monster->InitOnSpawn(NearestGround(point.position, 100).value_or(point.position), Quat(1, 0, 0, 0));
  std::optional<CharacterStasConfig> stats = entry.statConfig;
  // The entry's own stats come first, then those for the monster's id at the wave's level; with
  // neither, Init gets null.
  if (!stats) stats = HeroCollectionDB::instance->GetHeroStatsConfig(monster->id, level);
  auto onRemove = [manager = Ref<FarmModeManager>(this), amount](BaseMonster& dead) {
    if (manager) manager->OnMonsterDead(dead.Position(), amount);
  };
  monster->Init(false, level, nullptr, onRemove, &BattleController::ListHeroesAll(), true, stats ? &*stats : nullptr);
  if (point.type == MonsterType::Boss && entry.configJson) monster->LoadOverrideConfig(*entry.configJson);
  monster->characterHeath->isShowHealthOnGetHit = true;
  monster->SetAlwaysChase();
}

// ---- the harvest

void FarmModeManager::OnMonsterDead(Vec3 pos, float amount) {
  if (_ui) _ui->UpdateTextCount(--_numMonster);
  constexpr double roundingError = 0.01;
  // Orbs carry whole amounts, so the rest waits for the next death: shares of 2.4 drop 2, 2 and 3,
  // leaving 0.2. The small tolerance lets a sum such as 99.99999 count as 100; fraction then goes
  // slightly below 0 and evens out later.
  fraction += amount;
  const double whole = std::floor(fraction + roundingError);
  fraction -= whole;
  RoguelikeSystem::SpawnOrb(IsCoin() ? ResourceType::COIN : ResourceType::SOUL, Flat(pos), float(whole), worthOfOrb);
}

void FarmModeManager::OnGainResource(float amount) {
  // Adds up what the gain event reports, not what monsters dropped, so the shown number follows
  // the orbs as they are gained.
  _collectedAmount += amount;
  if (_ui) _ui->SetTextResource(int(_collectedAmount));
}

}  // namespace Varnholt
