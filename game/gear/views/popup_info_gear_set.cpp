/*
 * Fills a popup about the set that a piece of gear belongs to. Show sets the name, the colours and
 * one view per slot at once, then starts LoadEffect, which waits for the effect database and
 * writes the text later. `shownSetId` ties the two together: a text that arrives for a set no
 * longer shown is dropped.
 */
#include "game/gear/views/popup_info_gear_set.h"

#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/service_container.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/economy/shop/shop_sprite_manager.h"
#include "game/gear/gear_manager.h"
#include "game/gear/sets/gear_sub_effect.h"
#include "game/gear/views/gear_item_ui.h"
#include "game/hero_management/hero_management_ui.h"

namespace Varnholt {

void PopupInfoGearSet::OnStart() {
  BasePopup::OnStart();
  btnStore->clicked.Add(this, &PopupInfoGearSet::OpenStore);
}

void PopupInfoGearSet::Show(const GearData& gear, int heroId) {
  const auto& sets = CacheGameConfigs::Get().gearConfigs.gearSet;
  const auto set = std::ranges::find(sets, gear.gearSetId, &GearSetModel::id);
  // Gear whose set id has no row in the table leaves the popup untouched and unopened.
  if (set == sets.end()) return;
  shownSetId = gear.gearSetId;
  bgNameSet->SetLook(ShopSpriteManager::Instance()->GetGearBgName(gear.initialRarity));
  txtNameSet->SetText(Localized(TextKey("GEAR_SET_", set->name)));
  txtRaritySet->SetText(Localized("RARITY_" + GameRarityExtensions::ToDisplayName(gear.initialRarity)));
  txtRaritySet->SetColor(SpriteDataManager::Instance()->GetColorByRarity(gear.initialRarity));
  for (const auto& [slot, piece] : pieces) SetGearSetData(gear, slot);

  // Counted for the hero who has the gear, not for heroId, which serves the effect's text and
  // colour.
  const int worn = GearManager::Instance()->CountWornOfSet(gear.gearSetId, gear.ownerId);
  // Hidden until LoadEffect has its text, so that the words of the set shown before don't stay in
  // view.
  txtSetInfo->node->SetActive(false);
  btnStore->node->SetActive(ServiceContainer::instance->IsFeatureUnlock("Shop"));
  LoadEffect(gear.gearSetId, heroId, worn == GearSubEffectDatabase::piecesOfSet).Forget();
  node->SetActive(true);
}

// Draws the place of one slot in one of three ways: the owner's own piece if it is of this set,
// else the plain model of the set's piece, and if there is neither, the view is hidden.
void PopupInfoGearSet::SetGearSetData(const GearData& gear, GearType slot) {
  GearItemUI& view = **pieces.Find(slot);
  view.Setup({.hideUpgradeTag = true, .hideIconHero = true, .hidetxtLevel = true});
  const GearList others = GearManager::Instance()->GetGearByOwner(gear.ownerId);
  const auto piece = std::ranges::find(others, slot, &GearData::gearType);
  // A piece of another set in the same slot counts as not on.
  const bool isOn = piece != others.end() && (*piece)->gearSetId == gear.gearSetId;
  const GearModel* model = CacheGameConfigs::Get().gearConfigs.PieceOfSet(gear.gearSetId, slot);
  view.node->SetActive(isOn || model);
  if (isOn)
    view.LoadOnlyVisual(*piece);
  else if (model)
    view.LoadOnlyVisual(model->id, GearMergeRarity::None);
  // Goes through all the gear the player has, whoever wears it, so the count can be 2 while this
  // owner wears none of them.
  const auto owned = std::ranges::count_if(GearManager::Instance()->GetAllItemGear(), [&](const auto& one) {
    return one->gearSetId == gear.gearSetId && one->gearType == slot;
  });
  (*txtOwnedCounts.Find(slot))->SetText(Localized("GEAR_OWNED", {int(owned)}));
}

Task<> PopupInfoGearSet::LoadEffect(int gearSetId, int heroId, bool isComplete) {
  const Ref<GearSubEffectDatabase> effects =
      co_await InSceneAssetManager::Instance()->LoadAssetAsync(gearSubEffectDatabase);
  if (!IsAlive() || gearSetId != shownSetId) co_return;
  const std::string effect = effects->Describe(gearSetId, heroId);
  txtSetInfo->node->SetActive(!effect.empty());
  txtSetInfo->SetText(effect);
  // The plain colour needs both a complete set and an effect that can work for heroId. With one
  // piece short the text is still shown, but grey.
  txtSetInfo->SetColor(
      isComplete && effects->CanWork(gearSetId, heroId) ? Color() : SpriteDataManager::Instance()->grayScaleColor);
}

void PopupInfoGearSet::OpenStore() {
  Close();
  HeroManagementUI::InstanceSafe()->GoToShop(ShopTargetShow::Gacha);
}

}  // namespace Varnholt
