// Levels, and what a picked-up orb does. What drops: roguelike_system_drops.cpp.
#include "game/roguelike/roguelike_system.h"

#include "engine/input/keys.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/loot/chest.h"
#include "game/core/events/event_dispatcher.h"
#include "game/economy/chest_data_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/pve/item_drop_in_map.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

RoguelikeSystem::RoguelikeSystem() = default;
RoguelikeSystem::~RoguelikeSystem() = default;

// The tougher kinds take less: of 100 points a boss takes 25, a Mega or Elite monster 50, and
// others the full 100.
float RoguelikeSystem::GetPercentRateDmgToMonster(MonsterType monsterType) {
  if (monsterType == MonsterType::Boss) return 0.25f;
  return monsterType == MonsterType::Mega || monsterType == MonsterType::Elite ? 0.5f : 1;
}

void RoguelikeSystem::OnStart() {
  StartRoutine(IELockAllSkillAtStart());
  EventDispatcher::RegisterListener(EventID::EndGame, this, &RoguelikeSystem::CallEndGame);
  SpawnOrbPool();
}

// Waits for the battle and the squad to exist, then for the heroes. The tutorial is content once a
// hero is listed; elsewhere the hero factory has to report that it is initialized.
Routine RoguelikeSystem::IELockAllSkillAtStart() {
  co_await Until([this] {
    const auto& squad = CharacterGroupController::instance;
    if (!BattleController::instance || !squad) return false;
    return isInTut ? !squad->ListHeroesAll().empty() : squad->GetBattleHeroFactory().Initialized();
  });
  readyToPlay = true;
}

void RoguelikeSystem::OnFrame() {
  if (WasKeyPressed(Key::Space)) TestSpawnOrb();
}

void RoguelikeSystem::TestSpawnOrb() {
  if (const auto& squad = CharacterGroupController::instance)
    SpawnOrb(resourceType, squad->node->Position(), amount == 0 ? 1 : amount);
}

// ---- picking up

void RoguelikeSystem::AddResource(ResourceOrbController& orb) {
  // Read before the orb goes back to the pool, since from then on a new spawn may take it and give
  // it another value. Returning it first also means that the tutorial, which leaves right after,
  // still recycles its orbs.
  const float value = orb.val;
  ReturnOrb(orb);
  if (isInTut) return;
  switch (orb.resourceType) {
    case ResourceType::EXP:
      if (BattleController::IsGamePlaying()) GainExp(value);
      break;
    case ResourceType::COIN:
      // The fraction is cut off, and the sum is made in 64 bits so that it can't overflow before
      // it is fitted into the int field. Listeners get the uncut value.
      goldCollected = Holdable(goldCollected + int64_t(value));
      onGainGold(value);
      break;
    case ResourceType::SOUL:
      soulCollected = Holdable(soulCollected + int64_t(value));
      onGainSoul(value);
      break;
    case ResourceType::HP:
      if (hpCard) hpCard->ApplyExtra();
      break;
    case ResourceType::REFRESH:
      if (BattleController::instance) BattleController::instance->BlockUsingSkillAfterChooseCard();
      if (refreshUltimateCard) refreshUltimateCard->ApplyExtra();
      break;
    case ResourceType::MAGNET:
      ForceCollectAllExpOrbs();
      break;
    case ResourceType::SHIELD:
      for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll())
        if (hero && !hero->IsDead() && shieldCard) shieldCard->Apply(*hero, true);
      break;
    default:
      break;
  }
}

void RoguelikeSystem::GainExp(float value) {
  // A negative value counts as zero, so experience is never taken away here. With a relic bonus of
  // 0.2, an orb worth 10 adds 12.
  SetLevelExp(level, exp + std::max(value, 0.0f) * (1 + RelicDatabase::RootData().bonusExpRateInBattle));
}

// ---- levels

void RoguelikeSystem::SetLevelExp(int newLevel, float newExp) {
  const std::vector<float>& thresholds = config->experiences;
  level = std::max(newLevel, 0);
  // Each threshold passed is paid for out of the experience, and the rest carries over. With
  // thresholds 10 and 20, 15 points at level 0 give level 1 with 5 left; 35 points pass both and
  // reach level 2.
  for (exp = newExp; level < std::ssize(thresholds) && exp >= thresholds[level]; ++level) exp -= thresholds[level];
  // Beyond the last threshold there is nothing to fill, so the rest is dropped.
  if (level >= std::ssize(thresholds)) exp = 0;
  onGainExp(level, exp);
}

float RoguelikeSystem::ExpSince(int earlierLevel) const {
  // Undoes the carrying of SetLevelExp by adding back the thresholds passed. At level 1 with 5
  // points and a first threshold of 10, the sum since level 0 is 15. The bound is also held to the
  // table, because IncreaseLevel can take the level past its end.
  float sum = exp;
  for (int passed = earlierLevel; passed < std::min(level, int(config->experiences.size())); ++passed)
    sum += config->experiences[passed];
  return sum;
}

void RoguelikeSystem::ForceLevelUp() { SetLevelExp(level + 1, 0); }

void RoguelikeSystem::ForceLevelUpImmediately(std::function<void()> onComplete) {
  // False leaves onGainExp out, because the choice of cards is opened right here.
  AddLevel(1, false);
  if (!onComplete) onComplete = [] {};
  // Without the UI no popup could ever finish, so the caller is told at once and doesn't wait
  // forever.
  if (!BattleUIManager::instance) return onComplete();
  BattleUIManager::instance->ShowChooseSkillPopup({this, std::move(onComplete)});
}

void RoguelikeSystem::AddLevel(int, bool callLevelUp) {
  // Cleared here and in the bar before the level is shown, or the bar would draw the new level
  // with the old progress.
  exp = 0;
  if (BattleProgressUI* bar = BattleProgressUI::Current()) bar->curExpInCurrentLevel = 0;
  IncreaseLevel();
  if (callLevelUp) onGainExp(level, exp);
}

void RoguelikeSystem::IncreaseLevel() {
  ++level;
  ShowLevel();
}

void RoguelikeSystem::SetCustomLevel() {
  // No threshold exists at this index, so SetLevelExp counts no further.
  level = int(config->experiences.size());
  ShowLevel();
}

void RoguelikeSystem::ShowLevel() {
  if (BattleController::instance) BattleController::instance->currentLevel = level;
  if (BattleProgressUI* bar = BattleProgressUI::Current()) bar->UpdateExperienceProgress();
}

// ---- rewards

void RoguelikeSystem::BringLootIn() {
  // Works on copies of the lists, because CollectItem and AddResource erase from the originals as
  // the loot arrives. Kinds that aren't counted stay where they are: their effects would come too
  // late to matter as rewards.
  for (const Ref<ItemDropInMap>& item : std::vector(listItemDropInMap))
    if (item) item->ArriveAtOnce();
  for (const Ref<ResourceOrbController>& orb : std::vector(listOrbInMap))
    if (orb && IsCounted(orb->resourceType)) orb->ArriveAtOnce();
  for (Chest* chest : FindAll<Chest>()) chest->ArriveAtOnce();
}

static void AppendCurrencies(std::vector<GameResource>& rewards, int64_t coins, int64_t souls) {
  // Sums of zero add no entry, so the rewards don't list a currency that wasn't gained.
  for (auto [type, sum] : {std::pair{CurrencyType::Coin, coins}, {CurrencyType::Soul, souls}})
    if (sum > 0) rewards.push_back({.itemCategory = ItemCategory::Currency, .id = int(type), .amount = Holdable(sum)});
}

void RoguelikeSystem::CollectCurrencyRewards(std::vector<GameResource>& rewards) const {
  AppendCurrencies(rewards, goldCollected, soulCollected);
}

// Changes nothing in the system: what is still on the map is only added to the result, and stays
// there to be collected as usual.
void RoguelikeSystem::CollectAllRewards(std::vector<GameResource>& rewards) const {
  for (const DropRateItem& drop : listItemCollectInMap) rewards.push_back(drop.item);
  for (const Ref<ItemDropInMap>& item : listItemDropInMap)
    if (item) rewards.push_back(item->dataDrop.item);
  Map<ResourceType, int64_t> left;
  // Each orb is cut to whole units by itself, as AddResource does, so the result matches picking
  // them up one by one. The tutorial's orbs are left out for the same reason.
  for (const Ref<ResourceOrbController>& orb : listOrbInMap)
    if (orb && !isInTut) left[orb->resourceType] += int64_t(orb->val);
  AppendCurrencies(rewards, goldCollected + left[ResourceType::COIN], soulCollected + left[ResourceType::SOUL]);
}

std::vector<ChestData> RoguelikeSystem::AllChests() const {
  std::vector<ChestData> chests = listChestCollected;
  for (const Chest* chest : FindAll<Chest>()) chests.push_back(chest->content);
  return chests;
}

std::vector<GameResource> RoguelikeSystem::OpenAllChestInBattle(BattleMode mode) const {
  // Takes only the chests already collected, unlike AllChests, which also looks at those on the
  // map.
  return ChestDataManager::RandomChest(ChestDataManager::GetFlatListChest(listChestCollected, mode));
}

}  // namespace Varnholt
