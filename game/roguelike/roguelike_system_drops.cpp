// What drops in a battle, and how it is called to the squad.
#include "engine/base/log.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/battle/loot/chest.h"
#include "game/battle/loot/time_base_drop_item.h"
#include "game/buildings/base_building.h"
#include "game/data/service_container.h"
#include "game/economy/chest_data_manager.h"
#include "game/gear/gear_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/pve/item_drop_in_map.h"
#include "game/pve/pve_manager.h"
#include "game/roguelike/custom_resource_drop_rate.h"
#include "game/roguelike/relics/relic_database.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

namespace {

constexpr int orbWaves = 3;
constexpr float shortestWavePause = 0.05f, longestWavePause = 0.149f;  // seconds
constexpr float endGameOrbDelay = 0.25f;                               // seconds: the last kills drop theirs meanwhile
constexpr float itemHeightFactor = 2;                                  // items jump higher than orbs
constexpr float fewestSouls = 0.2f, mostSouls = 0.3f;                  // of a building's splinters
constexpr int firstGearChest = 50000, lastGearChest = 59999;

// Spreads on the ground plane only; the height of the center is kept.
Vec3 Around(Vec3 center, float radius) {
  Vec2 offset = engineRandom.InDisc() * radius;
  return center + Vec3(offset.x, 0, offset.y);
}

/// Coins and souls count only whole, so their orbs get whole shares that add up to the amount.
float ShareOfOrb(ResourceType type, float amount, int index, int count) {
  if (type == ResourceType::EXP) return amount / float(count);
  // Each orb gets the difference between two running totals, so rounding never loses a unit: 10
  // coins in 3 orbs run 3, 6, 10 and give 3, 3 and 4. The amount is widened first so that the
  // product has room.
  auto upTo = [&](int orbs) { return int64_t(amount) * orbs / count; };
  return float(upTo(index + 1) - upTo(index));
}

/// None outside the campaign's stages.
std::optional<CampaignMapType> CurrentMapType() {
  return PVEManager::Exists() ? std::optional(PVEManager::Instance()->currentMapType) : std::nullopt;
}

// Null when nobody lives; the callers then leave the loot where it is.
Node* FirstLivingHero() {
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll())
    if (hero && !hero->IsDead()) return hero->node;
  return nullptr;
}

ResourceType GetRandomItemByWeight(const DictionaryOfResourceWeight& weights) {
  int total = 0;
  for (const auto& [type, weight] : weights) total += std::max(weight, 0);
  int rest = engineRandom.Below(total);
  // Walks through the weights until the drawn number is used up. With weights 2 and 3, a draw of 0
  // or 1 picks the first and 2 to 4 the second. Negative weights count as zero, and a weight of
  // zero is never picked.
  for (const auto& [type, weight] : weights)
    if ((rest -= std::max(weight, 0)) < 0) return type;
  return ResourceType::NOTHING;
}

const GearModel* RandomGearIn(const DropRateItem& chest) {
  const std::pair<CurrencyType, GearType> slots[] = {{CurrencyType::ChestGearWeapon, GearType::Weapon},
                                                     {CurrencyType::ChestGearArmor, GearType::Armor},
                                                     {CurrencyType::ChestGearHelmet, GearType::Helmet},
                                                     {CurrencyType::ChestGearBoots, GearType::Boot}};
  const GearManager& gear = *GearManager::Instance();
  for (auto [id, slot] : slots)
    if (chest.item.id == int(id)) return gear.GetRandomGearByRarityAndSlot(slot, chest.rarity);
  // An id that matches none of the four slots still gives something: common armor.
  return gear.GetRandomGearByRarityAndSlot(GearType::Armor, GameRarity::Common);
}

/// With its amount drawn, and a piece of gear in place of a chest of it. None when no gear fits.
std::optional<DropRateItem> Rolled(DropRateItem drop) {
  drop.item.amount = engineRandom.Int(drop.minAmount, drop.maxAmount);
  // Other drops keep their id and category; only ids from this range, both ends included, are
  // exchanged for a piece of gear.
  if (drop.item.id < firstGearChest || drop.item.id > lastGearChest) return drop;
  const GearModel* model = RandomGearIn(drop);
  if (!model) return std::nullopt;
  drop.item.itemCategory = ItemCategory::Gear;
  drop.item.id = model->id;
  return drop;
}

}  // namespace

// ---- the pool

void RoguelikeSystem::SpawnOrbPool() {
  // Counts the orbs in the map as well as the free ones, so a second call only fills up what is
  // lacking.
  while (orbParentTransform && std::ssize(listOrbInMap) + std::ssize(orbPool) < numOrbInPool)
    orbPool.push_back(Copy(resourceOrbPrefab, orbParentTransform.Get()));
}

ResourceOrbController* RoguelikeSystem::GetOrbInPool() {
  if (!orbParentTransform) return nullptr;
  // The pool grows when it runs dry. That can happen because kinds that aren't counted ignore the
  // limit, and because a full map may hold no orb of the wanted kind to take up.
  if (orbPool.empty()) orbPool.push_back(Copy(resourceOrbPrefab, orbParentTransform.Get()));
  ResourceOrbController* orb = orbPool.back().Get();
  orbPool.pop_back();
  return orb;
}

void RoguelikeSystem::ReturnOrb(ResourceOrbController& orb) {
  // An orb is either in the map list or in the pool. Were it left in both, it could be handed out
  // again while it still counts as loot.
  std::erase(listOrbInMap, Ref(&orb));
  orbPool.push_back(&orb);
}

float RoguelikeSystem::TakeUpOldestOrb(ResourceType type) {
  // The list is in order of spawning, so the first match is the oldest. Orbs already following a
  // hero are passed over, since they are about to be collected. When none fits, 0 is returned and
  // the new orb just keeps its own value.
  auto oldest = std::ranges::find_if(
      listOrbInMap, [&](const auto& orb) { return orb && orb->resourceType == type && !orb->IsFollowing(); });
  if (oldest == listOrbInMap.end()) return 0;
  ResourceOrbController& orb = **oldest;
  ReturnOrb(orb);
  return orb.val;
}

ResourceOrbController* RoguelikeSystem::PlaceOrb(ResourceType type, Vec3 pos, float value) {
  // On a full map the new orb takes over the value of an old one, so the number of orbs stays
  // bounded and no loot is lost: an orb of 5 that replaces one of 8 is worth 13. It is usually the
  // very same object, as the pool gives out the last one returned.
  if (IsCounted(type) && std::ssize(listOrbInMap) >= numOrbInPool) value += TakeUpOldestOrb(type);
  ResourceOrbController* orb = GetOrbInPool();
  if (!orb) return nullptr;
  listOrbInMap.push_back(orb);
  orb->node->SetPosition(pos);
  orb->node->SetActive(true);
  orb->Init(type, value, [this](ResourceOrbController& collected) { AddResource(collected); });
  return orb;
}

// ---- orbs

ResourceOrbController* RoguelikeSystem::SpawnResourceOrb(ResourceType type, Vec3 pos, float amount,
                                                         bool moveImmediatelyOnSpawn) {
  ResourceOrbController* orb = instance ? instance->PlaceOrb(type, pos, amount) : nullptr;
  if (orb && moveImmediatelyOnSpawn) orb->StartMove(instance->config->expSpawnRadius, instance->config->expHighestPosY);
  return orb;
}

void RoguelikeSystem::SpawnOrb(ResourceType type, Vec3 pos, float amount, std::optional<float> worth) {
  if (!instance) return;
  const RoguelikeConfig& config = *instance->config;
  if (!IsCounted(type)) {
    // These orbs trigger an effect instead of adding to a sum, so the amount is ignored and the
    // value is a plain 1.
    if (auto* orb = instance->PlaceOrb(type, pos, 1)) orb->StartMove(config.itemSpawnRadius, config.expHighestPosY);
    return;
  }
  float perOrb = worth.value_or(config.dictValPerOrb.Get(type));
  // An amount of 105 at 10 an orb gives 10 orbs, over which ShareOfOrb spreads the full 105; an
  // amount of 9 gives none. The limit is applied before the conversion to int, which a huge
  // quotient would overflow, and a worth of zero or less gives no orbs instead of a division by
  // zero.
  int count = perOrb > 0 ? int(std::min(amount / perOrb, float(instance->numOrbInPool))) : 0;
  // At least 1, or the remainder below would divide by zero for fewer than three orbs. What the
  // division leaves over forms a further short wave: 10 orbs go as 3, 3, 3 and 1.
  int perWave = std::max(count / orbWaves, 1);
  float delay = 0;
  for (int i = 0; i < count; ++i) {
    // The delay adds up, so each wave starts a random pause after the one before it, and the first
    // starts at once.
    if (i > 0 && i % perWave == 0) delay += engineRandom.Float(shortestWavePause, longestWavePause);
    if (auto* orb = instance->PlaceOrb(type, pos, ShareOfOrb(type, amount, i, count)))
      orb->StartMove(config.expSpawnRadius, config.expHighestPosY, delay);
  }
}

void RoguelikeSystem::DropItem(const TimeDropItemConfig& drop) {
  const auto& squad = CharacterGroupController::instance;
  for (int i = 0; squad && i < drop.amount; ++i)
    SpawnOrb(drop.resourceType, Around(squad->node->Position(), drop.radiusFromPlayer), 1);
}

void RoguelikeSystem::SpawnRandomResourceToCollect(Vec3 pos, float buildingSize) {
  if (!instance) return;
  int total = int(float(instance->numResourceSmallSize) * buildingSize);
  // A building of size 2 with 6 splinters per unit gives 12: 2 or 3 are souls, half of the rest,
  // rounded down, are coins, and what remains is wood. With 3 souls that makes 4 coins and 5 wood.
  int souls = int(engineRandom.Float(fewestSouls, mostSouls) * float(total)), coins = (total - souls) / 2;
  for (int i = 0; i < total; ++i) {
    ResourceType type = i < souls ? ResourceType::SOUL : i < souls + coins ? ResourceType::COIN : ResourceType::WOOD;
    // The value is 0, but on a full map a splinter of a counted kind takes over the value of the
    // orb it replaces, so real loot survives there.
    if (auto* orb = instance->PlaceOrb(type, pos, 0))
      orb->StartMove(instance->config->resourceSpawnRadius, instance->config->expHighestPosY);
  }
}

// ---- orbs that act at once

const DictionaryOfResourceWeight* RoguelikeSystem::DropWeights() const {
  // Weights set for the scene go before those of mode and map type.
  if (CustomResourceDropRate::instance) return &CustomResourceDropRate::instance->dictResourceWeight;
  std::optional<CampaignMapType> mapType;
  if (BattleController::IsMode(BattleMode::Campaign)) mapType = CurrentMapType();
  if (BattleController::IsMode(BattleMode::Defender)) mapType = CampaignMapType::Defender;
  // Other modes have no weights, and CheckSpawnItemOnDead then drops nothing.
  if (!mapType) return nullptr;
  Ref<ResourceDropRateConfig> rates = dictDropRateConfigByMapType.Get(*mapType);
  if (!rates) LogError("dictDropRateConfigByMapType lacks map type " + std::to_string(int(*mapType)));
  return rates ? &rates->dictResourceWeight : nullptr;
}

bool RoguelikeSystem::MayDrop(ResourceType type) const {
  const auto& ultimates = HeroUtilSkillActionPanel::instance;
  // A refresh orb would be wasted on a squad without an unlocked ultimate.
  if (type == ResourceType::REFRESH && !(ultimates && ultimates->HasUnlockUltimate())) return false;
  return type != ResourceType::NOTHING && !dictResourceDropped.Get(type);
}

void RoguelikeSystem::CheckSpawnItemOnDead(Vec3 pos) {
  const DictionaryOfResourceWeight* weights = instance ? instance->DropWeights() : nullptr;
  if (!weights) return;
  ResourceType type = GetRandomItemByWeight(*weights);
  // A refused kind isn't drawn again. This death then brings no orb, and the chances of the other
  // kinds don't rise while one is waiting.
  if (!instance->MayDrop(type)) return;
  SpawnOrb(type, pos, 1);
  // Set before the routine starts, so the next death already finds the kind blocked. As MayDrop
  // refuses it until the routine clears the flag, no two routines run for the same kind.
  instance->dictResourceDropped[type] = true;
  instance->StartRoutine(instance->ResetResourceDroppedState(type));
}

Routine RoguelikeSystem::ResetResourceDroppedState(ResourceType type) {
  co_await Seconds(resetDictResourceDroppedInterval);
  dictResourceDropped[type] = false;
}

// ---- items and chests

void RoguelikeSystem::SpawnItemOnDestroy(int buildingLevel, Vec3 pos) {
  std::optional<CampaignMapType> mapType = CurrentMapType();
  if (!instance || !mapType) return;
  if (BattleController::IsMode(BattleMode::Pvp) ||
      (BattleController::IsMode(BattleMode::Campaign) && mapType != CampaignMapType::Survival))
    instance->DropItemsOf(ServiceContainer::instance->GetDataDropRateItemInLevel(buildingLevel), pos);
}

void RoguelikeSystem::SpawnItemOnBossDie(int id, int bossLevel, Vec3 pos) {
  if (instance && BattleController::IsMode(BattleMode::Campaign) && CurrentMapType() == CampaignMapType::Boss)
    instance->DropItemsOf(ServiceContainer::instance->GetDataDropRateItemOnBossDie(id, bossLevel), pos);
}

// Takes the table by value because drawn entries are removed from it, which must not reach the
// configured data. An entry can therefore drop only once per call, and the draws end early when
// none are left.
void RoguelikeSystem::DropItemsOf(DropRateItemInLevel table, Vec3 pos) {
  std::vector<DropRateItem>& left = table.dropRateItems;
  for (int draws = engineRandom.Int(table.minCountDrop, table.maxCountDrop); draws > 0 && !left.empty(); --draws) {
    const DropRateItem* drawn = GetRandomDropItemByRate(left);
    // An empty draw uses up its turn but stays in the table, so it can come up again.
    if (drawn->isNoting) continue;
    if (std::optional<DropRateItem> drop = Rolled(*drawn))
      if (auto* item = InstantiateItemDrop(pos, *drop, [this](ItemDropInMap& collected) { CollectItem(collected); }))
        listItemDropInMap.push_back(item);
    // Comes last, since drawn points into this vector. The entry also goes when no gear was found
    // for it, so it isn't tried again.
    left.erase(left.begin() + (drawn - left.data()));
  }
}

const DropRateItem* RoguelikeSystem::GetRandomDropItemByRate(const std::vector<DropRateItem>& items) {
  // A single entry wins whatever its rate, even zero. The result points into the caller's vector
  // and holds only until that changes.
  if (items.size() < 2) return items.empty() ? nullptr : &items.front();
  auto isGear = [](const DropRateItem& one) { return !one.isNoting && one.item.itemCategory == ItemCategory::Gear; };
  float total = 0, gearRates = 0, gearCount = 0;
  for (const DropRateItem& one : items) {
    total += float(one.rate);
    if (isGear(one)) gearRates += float(one.rate), ++gearCount;
  }
  // The bonus raises the rates of all gear together and is then split evenly among the pieces, not
  // by their rates. With gear at 10 and 30, coins at 60 and a bonus of 0.5, 20 is added: the gear
  // counts 20 and 40, and its chance goes from 40 in 100 to 60 in 120.
  float bonus = gearRates * RelicDatabase::RootData().bonusGearDropRateInCampaign;
  float wanted = engineRandom.Float(0, total + bonus), sum = 0;
  for (const DropRateItem& one : items)
    if ((sum += float(one.rate) + (isGear(one) ? bonus / gearCount : 0)) > wanted) return &one;
  // Reached when no running sum exceeds the drawn number, as with rates that are all zero or
  // through rounding.
  return &items.front();
}

ItemDropInMap* RoguelikeSystem::InstantiateItemDrop(Vec3 pos, const DropRateItem& rateItem,
                                                    std::function<void(ItemDropInMap&)> onComplete) {
  // All loot hangs below this node; without it there is nowhere to put the item.
  if (!orbParentTransform) return nullptr;
  ItemDropInMap* item = Copy(itemDropPrefabs, orbParentTransform.Get());
  item->node->SetPosition(pos);
  item->Init(rateItem, Around(pos, config->expSpawnRadius), itemHeightFactor * config->expHighestPosY,
             std::move(onComplete));
  return item;
}

void RoguelikeSystem::CollectItem(ItemDropInMap& item) {
  // The data is copied out first and the node destroyed last, as the item is still needed to find
  // its entry in the list. Items aren't pooled as orbs are.
  listItemCollectInMap.push_back(item.dataDrop);
  std::erase(listItemDropInMap, Ref(&item));
  Destroy(item.node);
}

void RoguelikeSystem::SpawnChestOnDestroyTower(const BaseBuilding& building, Vec3 pos) {
  if (!instance || !instance->orbParentTransform || !BattleController::IsMode(BattleMode::Pvp)) return;
  for (const ChestData& chest : ChestDataManager::CalculateChest(building.level, GameRarity::Common))
    Copy(instance->chestPrefabs, instance->orbParentTransform.Get())->Init(pos, chest, [system = instance, chest] {
      if (system) system->CollectChest(chest);
    });
}

// ---- calling it all

void RoguelikeSystem::CollectAllOrbs() {
  // Drops the references to orbs that no longer exist, so the loop below can use each one
  // unchecked.
  std::erase_if(listOrbInMap, [](const auto& orb) { return !orb; });
  if (Node* hero = FirstLivingHero())
    for (const Ref<ResourceOrbController>& orb : listOrbInMap) orb->FollowEndGame(*hero);
}

void RoguelikeSystem::ForceCollectAllExpOrbs() {
  if (Node* hero = FirstLivingHero())
    for (const Ref<ResourceOrbController>& orb : listOrbInMap)
      if (orb && orb->resourceType == ResourceType::EXP) orb->FollowEndGame(*hero);
}

void RoguelikeSystem::CollectAllItemDropInMap() {
  Node* hero = FirstLivingHero();
  if (!hero) return;
  for (const Ref<ItemDropInMap>& item : listItemDropInMap)
    if (item) item->FollowEndGame(*hero);
  // Chests are kept in no list until they are collected, so they are looked up in the scene.
  for (Chest* chest : FindAll<Chest>()) chest->FollowEndGame(*hero);
}

void RoguelikeSystem::CallEndGame() {
  // Items and chests are called at once, orbs only after the delay. The call goes by name, so
  // CallOrbEndGame has to stay listed under METHODS in the header.
  After("CallOrbEndGame", endGameOrbDelay);
  CollectAllItemDropInMap();
}

}  // namespace Varnholt
