/*
 * An item that hides itself when collected, tells its listeners and then heals, adds gold or
 * raises levels, depending on its type. With a delay it starts out hidden, and ShowItem brings it
 * onto the map later.
 */
#include "game/pve/battle_item.h"

#include "game/battle/battle_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/data/game_resource.h"
#include "game/heroes/base_hero_controller.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

void BattleItem::OnStart() {
  if (healVisual) healVisual->SetActive(battleItemType == BattleItemType::HealPoint);
  if (levelUpVisual) levelUpVisual->SetActive(battleItemType == BattleItemType::LevelUpPoint);
  if (delayShow <= 0) return;
  node->SetActive(false);
  After("ShowItem", delayShow);
}

void BattleItem::CollectItemBattle() {
  // Guards against a second collection: an item that was taken, or still waits for its delay, is
  // inactive and does nothing.
  if (!node->ActiveSelf()) return;
  node->SetActive(false);
  TellCollected();
  if (SoundManager::instance) SoundManager::instance->PlayCollectXp();
  if (battleItemType == BattleItemType::HealPoint) return Heal();
  if (!RoguelikeSystem::instance) return;
  // Fractions are cut off, so 2.9 levels become 2. The gold below is summed in 64 bits, so that
  // the sum can't overflow before Holdable gets it.
  int amount = int(itemData.amountBuff);
  if (battleItemType == BattleItemType::GoldChest)
    RoguelikeSystem::instance->goldCollected = Holdable(int64_t(RoguelikeSystem::instance->goldCollected) + amount);
  else
    for (int i = 0; i < amount; ++i) RoguelikeSystem::instance->ForceLevelUp();
}

void BattleItem::Heal() const {
  // Goes by health points and not by share: a hero with 200 of 200 is weaker here than one with
  // 300 of 1000. Stays null when the whole team is healed or nobody is alive.
  BaseHeroController* weakest = nullptr;
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll()) {
    if (!hero || hero->IsDead()) continue;
    if (itemData.isBuffAllTeam)
      hero->RecoverHP(itemData.amountBuff);
    else if (!weakest || hero->GetCurrentHp() < weakest->GetCurrentHp())
      weakest = hero.Get();
  }
  if (weakest) weakest->RecoverHP(itemData.amountBuff);
}

}  // namespace Varnholt
