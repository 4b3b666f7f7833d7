/*
 * Runs a stage that ends when its pickups are collected. CollectInfoMap fills itemsLeft and
 * subscribes to each pickup, which must be done before InitState takes the total; StartState hands
 * their drops to the roguelike run. Each pickup then goes through CheckListCleared, which shrinks
 * itemsLeft, and both the objective text and the pointer are worked out from what remains.
 */
#include "game/pve/stages/bonus_game_state.h"

#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/pve/base_item.h"
#include "game/pve/item_drop_in_map.h"
#include "game/pve/level_design.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

constexpr float bonusEndDelay = 0.5f;  // seconds after the last pickup

void BonusGameState::CollectInfoMap() {
  PVEGameState::CollectInfoMap();
  for (const Ref<Node>& listed : listItems)
    for (BaseItem* item : listed->GetAllInChildren<BaseItem>()) {
      // The cast to a reference throws std::bad_cast for an item that is no Component, so no null
      // node gets into the list.
      itemsLeft.push_back(dynamic_cast<Component&>(*item).node);
      item->onCollected.Add(this, &BonusGameState::CheckListCleared);
    }
}

Task<> BonusGameState::InitState() {
  co_await PVEGameState::InitState();
  CancelWhenGone();
  if (itemsLeft.empty()) throw std::runtime_error("the map " + node->name + " has nothing in its listItems");
  // Taken once, while the list is full: with 5 here and 3 left later, the objective counts 2 of 5.
  itemsToCollect = itemsLeft.size();
  if (auto* bar = BattleProgressUI::Current()) bar->ToggleTopUIs(false, true, false);
  ShowObjective();
}

/// Only now, so that a map that is loaded again after a failure pays once.
void BonusGameState::StartState() {
  PVEGameState::StartState();
  for (const Ref<Node>& item : itemsLeft)
    if (auto* drop = item->Get<ItemDropInMap>()) {
      drop->SetVisual();
      RoguelikeSystem::instance->listItemCollectInMap.push_back(drop->dataDrop);
    }
}

void BonusGameState::CheckListCleared(BaseItem& item) {
  std::erase(itemsLeft, Ref<Node>(dynamic_cast<Component&>(item).node));
  ShowObjective();
  // EndStage is called by its name as a string, so a new name has to be changed here and in
  // METHODS too.
  if (itemsLeft.empty()) After("EndStage", bonusEndDelay);
  PointToNearest();
}

void BonusGameState::ShowObjective() const {
  const int all = int(itemsToCollect), collected = all - int(itemsLeft.size());
  if (auto* bar = BattleProgressUI::Current()) bar->SetTextObjective(Localized("BATTLE_COLLECT", {collected, all}));
}

/// So that none is overlooked. Those that are yet to appear come last.
void BonusGameState::PointToNearest() const {
  if (!BattleUIManager::instance || !BattleController::instance) return;
  const Vec3 squad = BattleController::instance->GetHeroesCenterPoint();
  auto order = [squad](const Ref<Node>& item) {
    // False sorts before true, so distance decides only between items that are equally active: an
    // active one 9 metres away beats an inactive one at 1.
    return std::pair(!item->IsActive(), LengthSquared(item->Position() - squad));
  };
  // The empty list is handled first because std::ranges::min needs at least one element.
  if (itemsLeft.empty())
    BattleUIManager::instance->HideLastBuildingIndicator();
  else
    BattleUIManager::instance->ShowLastBuildingIndicator(std::ranges::min(itemsLeft, {}, order));
}

void BonusGameState::EndStage() { GameEventManager::Raise(&GameEventManager::onCallEndGame); }

void BonusGameState::ExportLevelDesign(MapLevelDesignDto& mapInfo) const {
  PVEGameState::ExportLevelDesign(mapInfo);
  for (const Ref<Node>& item : itemsLeft)
    if (const auto* drop = item->Get<ItemDropInMap>()) {
      const DropRateItem& data = drop->dataDrop;
      mapInfo.dropOnBonuses.push_back(
          {.itemCategory = data.item.itemCategory, .id = data.item.id, .amount = data.minAmount});
    }
}

}  // namespace Varnholt
