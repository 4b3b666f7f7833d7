#pragma once
#include "game/battle/battle_mode.h"
#include "game/battle/loot/resource_drop_rate_config.h"
#include "game/battle/loot/resource_orb_controller.h"
#include "game/combat/character/damageable.h"
#include "game/core/singleton.h"
#include "game/data/tables/drop_configs.h"
#include "game/data/tables/level_configs.h"
#include "game/roguelike/roguelike_config.h"

namespace Varnholt {

class BaseBuilding;
class BaseCard;
class Chest;
class ItemDropInMap;
struct DropRateItem;
struct DropRateItemInLevel;
struct TimeDropItemConfig;

/// What the squad gains in a battle: its real level, which the bar runs after, and all that drops and is picked up.
class RoguelikeSystem : public FastSingleton<RoguelikeSystem> {
public:
  Ref<RoguelikeConfig> config;
  int goldCollected = 0, soulCollected = 0;
  std::vector<ChestData> listChestCollected;
  std::vector<DropRateItem> listItemCollectInMap;
  std::vector<Ref<ResourceOrbController>> listOrbInMap;  // lying or flying, the oldest first
  Event<int, float> onGainExp;                           // level, and experience within it
  Event<float> onGainGold, onGainSoul;

  RoguelikeSystem();
  ~RoguelikeSystem() override;

  /// The squad is there: all who could be loaded.
  bool ReadyToPlay() const { return readyToPlay; }
  /// The share of an aura's damage that a monster takes.
  static float GetPercentRateDmgToMonster(MonsterType monsterType);

  // ---- levels

  int Level() const { return level; }
  float Exp() const { return exp; }
  /// What is shown has caught up.
  bool CheckReachRealLevel(int currentLevel, float currentExp) const {
    return currentLevel >= level && currentExp >= exp;
  }
  /// All that was gathered since that level began.
  float ExpSince(int earlierLevel) const;
  /// Experience beyond the level fills the next ones.
  void SetLevelExp(int newLevel, float newExp);
  /// The bar runs up to the next level, and offers its cards.
  void ForceLevelUp();
  // These move the shown level too.
  /// Offers the cards at once.
  void ForceLevelUpImmediately(std::function<void()> onComplete);
  /// One level, whatever the number, and no experience in it.
  void AddLevel(int numLevelAdded, bool callLevelUp);
  void IncreaseLevel();
  /// For developers: the highest.
  void SetCustomLevel();

  // ---- drops; where there is no system, nothing drops

  /// Throws `amount` out in orbs; less than one orb's worth is lost. Without `worth` that is as configured. Kinds that
  /// aren't counted come as one orb.
  static void SpawnOrb(ResourceType type, Vec3 pos, float amount, std::optional<float> worth = {});
  /// One orb that is worth it all. Unless it moves at once it is hidden until its `StartMove`.
  static ResourceOrbController* SpawnResourceOrb(ResourceType type, Vec3 pos, float amount,
                                                 bool moveImmediatelyOnSpawn);
  /// Around the squad.
  static void DropItem(const TimeDropItemConfig& drop);
  /// Where a monster died there may be an orb that acts at once; no kind comes twice in a short while.
  static void CheckSpawnItemOnDead(Vec3 pos);
  /// In raids, and in the campaign except where it is about surviving.
  static void SpawnItemOnDestroy(int buildingLevel, Vec3 pos);
  /// On the campaign's boss maps.
  static void SpawnItemOnBossDie(int id, int bossLevel, Vec3 pos);
  /// In raids.
  static void SpawnChestOnDestroyTower(const BaseBuilding& building, Vec3 pos);
  /// Souls, coins and wood that are worth nothing.
  static void SpawnRandomResourceToCollect(Vec3 pos, float buildingSize);
  /// It counts only through `onComplete`.
  ItemDropInMap* InstantiateItemDrop(Vec3 pos, const DropRateItem& rateItem,
                                     std::function<void(ItemDropInMap&)> onComplete);
  /// By their weights, with the relic's bonus on gear. None when there are none.
  static const DropRateItem* GetRandomDropItemByRate(const std::vector<DropRateItem>& items);

  // ---- These call loot to the first hero who lives, if any does. Calling it again does no harm.

  void CollectAllOrbs();
  void ForceCollectAllExpOrbs();
  void CollectAllItemDropInMap();

  // ---- what was picked up

  /// Whatever still lies on the map counts as picked up.
  void BringLootIn();
  void CollectCurrencyRewards(std::vector<GameResource>& rewards) const;
  // For a victory: also what lies on the map, or is still on its way to a hero.
  /// Appends the items, then coins and souls.
  void CollectAllRewards(std::vector<GameResource>& rewards) const;
  std::vector<ChestData> AllChests() const;
  std::vector<GameResource> OpenAllChestInBattle(BattleMode mode) const;

  void OnStart() override;
  void OnFrame() override;

private:
  Routine IELockAllSkillAtStart();
  void AddResource(ResourceOrbController& orb);
  void GainExp(float value);
  void ShowLevel();

  void SpawnOrbPool();
  ResourceOrbController* GetOrbInPool();
  ResourceOrbController* PlaceOrb(ResourceType type, Vec3 pos, float value);
  float TakeUpOldestOrb(ResourceType type);
  void ReturnOrb(ResourceOrbController& orb);
  void TestSpawnOrb();

  const DictionaryOfResourceWeight* DropWeights() const;
  bool MayDrop(ResourceType type) const;
  Routine ResetResourceDroppedState(ResourceType type);
  void DropItemsOf(DropRateItemInLevel table, Vec3 pos);
  void CollectItem(ItemDropInMap& item);
  void CollectChest(const ChestData& chest) { listChestCollected.push_back(chest); }
  void CallEndGame();
  void CallOrbEndGame() { CollectAllOrbs(); }

  Ref<Node> orbParentTransform;                  // holds all loot
  Ref<ResourceOrbController> resourceOrbPrefab;  // inactive
  Ref<Chest> chestPrefabs;
  Ref<ItemDropInMap> itemDropPrefabs;
  int numOrbInPool = 200;        // with so many in the map, a new one takes up the oldest of its kind
  int numResourceSmallSize = 6;  // splinters for each unit of a building's size
  bool isInTut = false;          // orbs give nothing
  Ref<BaseCard> hpCard, refreshUltimateCard, shieldCard;  // what the orbs of these kinds do
  Map<CampaignMapType, Ref<ResourceDropRateConfig>> dictDropRateConfigByMapType;
  float resetDictResourceDroppedInterval = 30;    // seconds before a kind drops again
  ResourceType resourceType = ResourceType::EXP;  // what a developer's key drops
  float amount = 0;
  FIELDS(RoguelikeSystem, config, orbParentTransform, resourceOrbPrefab, chestPrefabs, itemDropPrefabs, numOrbInPool,
         numResourceSmallSize, isInTut, hpCard, refreshUltimateCard, shieldCard, dictDropRateConfigByMapType,
         resetDictResourceDroppedInterval, resourceType, amount)
  METHODS(RoguelikeSystem, ForceLevelUp, SetCustomLevel, CollectAllOrbs, CallOrbEndGame)

  int level = 0;
  float exp = 0;
  bool readyToPlay = false;
  std::vector<Ref<ResourceOrbController>> orbPool;  // those that are free
  std::vector<Ref<ItemDropInMap>> listItemDropInMap;
  Map<ResourceType, bool> dictResourceDropped;  // a short while ago
};

}  // namespace Varnholt
