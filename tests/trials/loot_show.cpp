/*
 * Lays out loot on a grid on the ground and fills a list with relic cards. The three steps run
 * once at the start and don't depend on each other. Orbs take row 0 and the rows below it, chests
 * and items rows 1 and 2.
 */
#include "tests/trials/loot_show.h"

#include "engine/ui/controls/control.h"
#include "game/battle/loot/chest.h"
#include "game/gear/gear_manager.h"
#include "game/pve/item_drop_in_map.h"
#include "game/roguelike/relics/card_activate_panel.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "game/roguelike/relics/relic_card_ui.h"
#include "game/roguelike/relics/relic_database.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

constexpr float lootGap = 1.9f;

// Column 2 is the middle. Column 0 in row 1 gives x = -2 * 1.9 = -3.8 and z = 1.9 * 1.3 = 2.47.
static Vec3 LootPlace(int column, int row) { return {float(column - 2) * lootGap, 0, float(row) * lootGap * 1.3f}; }

void LootShow::OnStart() {
  DropOrbs();
  DropChestsAndItems();
  ListRelics();
}

void LootShow::DropOrbs() {
  // Five kinds fill a row, and the division truncates towards zero: kind 4 lies in row 0, kind 5
  // in row -1.
  for (int kind = 0; kind < int(ResourceType::NOTHING); ++kind)
    RoguelikeSystem::SpawnResourceOrb(ResourceType(kind), LootPlace(kind % 5, -kind / 5), 1, false)->StartMove(0, 2);
  // Columns 0, 2 and 4 of row -3, which kinds from 15 on would share.
  for (int column = 0; column < 5; column += 2) RoguelikeSystem::SpawnOrb(ResourceType::EXP, LootPlace(column, -3), 8);
}

void LootShow::DropChestsAndItems() {
  for (int rarity = 0; rarity < 5; ++rarity) {
    Copy(GetAsset<Node>("battle/loot/dropped_chest"))
        ->Get<Chest>()
        ->Init(LootPlace(rarity, 1), {0, GameRarity(rarity)}, {});
    DropRateItem drop;
    drop.rarity = GameRarity(rarity);
    // Rarity and slot advance together, so no two of the five drops ask for the same pair. Where
    // no gear fits, a coin lies there instead.
    const GearModel* gear = GearManager::Instance()->GetRandomGearByRarityAndSlot(GearType(rarity + 1), drop.rarity);
    drop.item = gear ? GameResource{ItemCategory::Gear, gear->id} : GameResource{.id = int(CurrencyType::Coin)};
    Copy(GetAsset<Node>("battle/loot/dropped_item"))->Get<ItemDropInMap>()->Init(drop, LootPlace(rarity, 2), 3, {});
  }
}

void LootShow::ListRelics() {
  for (const Ref<BaseRelicCard>& card : RelicDatabase::Instance()->relicCardDB->relicCards) {
    card->Unlock();
    Node& shown = *Copy(cell, relics.Get());
    shown.SetActive(true);
    shown.GetInChildren<RelicCardUI>(true)->SetData({card->id, card->maxLevel});
    // Each button captures its own card, so the panel gets that card's id and description.
    shown.Get<Button>()->clicked.Add(
        this, [card] { CardActivatePanel::ShowCardActivatePanel(card->id, card->GetDescription(), {}); });
  }
}

}  // namespace Varnholt
