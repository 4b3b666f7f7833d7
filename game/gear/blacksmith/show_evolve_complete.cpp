/*
 * Fills a panel with a piece of gear as the manager now holds it, and keeps the player on it for a
 * moment. Show hides the close button and starts a routine that brings it back after timeToLook.
 * Close then hides the panel and runs the callback that Show was given.
 */
#include "game/gear/blacksmith/show_evolve_complete.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/economy/shop/shop_sprite_manager.h"
#include "game/gear/gear_manager.h"
#include "game/gear/views/gear_item_ui.h"
#include "game/gear/views/infor_gear_buff.h"

namespace Varnholt {

constexpr float timeToLook = 0.75f;  // seconds

void ShowEvolveComplete::OnStart() { btnClose->clicked.Add(this, &ShowEvolveComplete::Close); }

void ShowEvolveComplete::Show(const std::shared_ptr<GearData>& gear, Callback<> callback) {
  onClose = std::move(callback);
  btnClose->node->SetActive(false);
  node->SetActive(true);
  // Looked up again by id, so the panel shows what the manager holds, not the object passed in. If
  // nothing is found, the widgets keep their contents and the panel can still be closed.
  const std::shared_ptr<GearData> risen = GearManager::Instance()->GetGearData(gear->uniqueID);
  if (risen) {
    gearItemUI->Setup({.hideUpgradeTag = true, .hideIconHero = true});
    gearItemUI->LoadOnlyVisual(risen);
    txtNameGear->SetText(risen->ShownName());
    txtRarity->SetText(GameRarityExtensions::ToLocalizedName(risen->mergeRarity));
    txtRarity->SetColor(SpriteDataManager::Instance()->GetColorByRarity(risen->GearRarity()));
    bgName->SetLook(ShopSpriteManager::Instance()->GetGearBgName(risen->GearRarity()));
    txtHpBuff->SetHpBuff(*risen, nullptr);
    txtAtkBuff->SetAtkBuff(*risen, nullptr);
  }
  StartRoutine(OfferClose());
}

Routine ShowEvolveComplete::OfferClose() {
  co_await RealSeconds(timeToLook);
  btnClose->node->SetActive(true);
}

void ShowEvolveComplete::Close() {
  node->SetActive(false);
  // Emptied before it runs, so a callback that calls Show again doesn't lose the new one.
  std::exchange(onClose, nullptr)();
}

}  // namespace Varnholt
