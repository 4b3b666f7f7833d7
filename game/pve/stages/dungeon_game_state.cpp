/*
 * Leads the stage from a guarded chest to an ambush. InitState listens to the land around the
 * chest, and StartState settles what the chest holds. Once the land is cleared, EnableChest lets
 * the chest be opened; CallReturnWave then sets off SpawnItem, which sets off SpawnReturnWave, and
 * clearing that wave calls EndStage. _chestItem must be settled before SpawnItem shows it.
 */
#include "game/pve/stages/dungeon_game_state.h"

#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_start_vfx_manager.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/gear/gear_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/pve/item_drop_in_map.h"
#include "game/pve/stages/pieces/campaign_land.h"
#include "game/pve/stages/pieces/dungeon_chest.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

constexpr float chestLandWithin = 0.5f;  // metres

static void ShowDungeonObjective(const char* key) {
  if (auto* bar = BattleProgressUI::Current()) bar->SetTextObjective(Localized(key));
}

Task<> DungeonGameState::InitState() {
  co_await PVEGameState::InitState();
  CancelWhenGone();
  if (auto* bar = BattleProgressUI::Current()) bar->ToggleTopUIs(true, true, false);
  ShowDungeonObjective("BATTLE_OBJECTIVE_CLEAR");
  bool hasLand = false;
  // The chest holds no link to its land, so the land is looked up by the triggers that reach the
  // chest's place. If several overlap there, the first to be cleared enables the chest.
  for (Collider* near : OverlapSphere(dungeonChest->node->Position(), chestLandWithin, LayerMask{"RPGTrigger"}))
    if (auto* land = near->Get<CampaignLand>()) {
      land->onCleared.Add(this, &DungeonGameState::EnableChest);
      hasLand = true;
    }
  // Without a land nothing would enable the chest and the stage could not be finished, so the map
  // fails at once.
  if (!hasLand) throw std::runtime_error("the chest of " + node->name + " lies in no land");
}

// ---- what is in the chest

/// Only now, so that a map that is loaded again after a failure pays once.
void DungeonGameState::StartState() {
  PVEGameState::StartState();
  const VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  // With rpgLevel 5, playing level 3 is a replay and draws its gear at random, while playing level
  // 5 gives the fixed first reward.
  const bool isReplay = profile.currentRpgLevel < profile.rpgLevel;
  if (isReplay) _chestItem.rarity = GetRandomRarity();
  const int gearId = isReplay ? GetRandomGearId(_chestItem.rarity) : firstWinGearRewardId;
  _chestItem.item = {.itemCategory = ItemCategory::Gear, .id = gearId, .amount = 1};
  _chestItem.minAmount = _chestItem.maxAmount = 1;
  RoguelikeSystem::instance->listItemCollectInMap.push_back(_chestItem);
}

// Draws by weight. With weights 70, 25 and 5 and a draw of 80, the first leaves 10 and the second
// takes it to -15, so the second is chosen. An empty table, or one of zeros, takes nothing below
// zero and gives Common.
GameRarity DungeonGameState::GetRandomRarity() const {
  int total = 0;
  for (const auto& [rarity, weight] : dictGearRarityWeights) total += weight;
  int drawn = total > 0 ? engineRandom.Below(total) : 0;
  for (const auto& [rarity, weight] : dictGearRarityWeights)
    if ((drawn -= weight) < 0) return rarity;
  return GameRarity::Common;
}

int DungeonGameState::GetRandomGearId(GameRarity rarity) const {
  const auto slot = GearType(int(GearType::Weapon) + engineRandom.Below(int(GearType::Boot)));
  const GearModel* model = GearManager::Instance()->GetRandomGearByRarityAndSlot(slot, rarity);
  // If no gear fits both slot and rarity, the first reward stands in, so the chest is not left
  // without an id.
  return model ? model->id : firstWinGearRewardId;
}

// ---- chest and ambush

void DungeonGameState::EnableChest() {
  // MaySpawn is asked first, so a refused call leaves the flag untouched. The flag keeps a second
  // cleared land from repeating the announcement.
  if (!SpawnGroupManager::MaySpawn() || std::exchange(isChestEnabled, true)) return;
  ShowDungeonObjective("BATTLE_OBJECTIVE_CHEST");
  dungeonChest->EnableCollider();
  if (BattleUIManager::instance) BattleUIManager::instance->ShowLastBuildingIndicator(dungeonChest->node);
}

void DungeonGameState::SpawnItem() {
  shownItem = RoguelikeSystem::instance->InstantiateItemDrop(dungeonChest->node->Position(), _chestItem, nullptr);
  if (BattleUIManager::instance) BattleUIManager::instance->HideLastBuildingIndicator();
  // Counted from the opening of the chest, the ambush comes after 2.05 + 1 = 3.05 seconds.
  After("SpawnReturnWave", TIME_SPAWN_RETURN_WAVE);
}

void DungeonGameState::SpawnReturnWave() {
  // The battle may have ended during the delay; then neither the wave nor its announcement comes.
  if (!SpawnGroupManager::MaySpawn()) return;
  returnSpawnGroupManager->onAllGroupCleared.Add(this, &DungeonGameState::EndStage);
  returnSpawnGroupManager->StartSpawn();
  ShowDungeonObjective("BATTLE_OBJECTIVE_CLEAR");
  if (BattleStartVFXManager::instance) BattleStartVFXManager::instance->PlayAmbushVFX();
  if (SoundManager::instance) SoundManager::instance->PlaySingleSound("Stage_Ambush.ogg");
}

void DungeonGameState::EndStage() {
  const Heroes living = CharacterGroupController::instance->GetAllHeroAlive();
  // Only the item's flight needs a living hero; the end of the stage is announced without one too.
  if (shownItem && !living.empty()) shownItem->FollowEndGame(*living.front()->node);
  GameEventManager::Raise(&GameEventManager::onCallEndGame);
}

void DungeonGameState::OnDestroy() {
  // The shown item is a node of its own making, so the stage takes it away when it goes itself.
  if (shownItem) Destroy(shownItem->node);
}

}  // namespace Varnholt
