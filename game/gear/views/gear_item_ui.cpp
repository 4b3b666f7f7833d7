/*
 * Draws one piece of gear in a cell and keeps it up to date. Icon and rarity frame need only a
 * model id and a rarity; level, wearer and upgrade tag need the gear itself, and loading them
 * makes the cell follow it. Gear events then only set a flag, which the next frame turns into a
 * redraw. Pictures arrive later and are checked against the id last asked for. Options are read
 * while loading, so Setup comes first.
 */
#include "game/gear/views/gear_item_ui.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/gear/gear_data.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/economy/shop/shop_sprite_manager.h"
#include "game/gear/gear_manager.h"

namespace Varnholt {

constexpr int nobody = -1;

void GearItemUI::OnStart() {
  if (auto* button = Get<Button>()) button->clicked.Add(this, &GearItemUI::Tap);
  EventDispatcher::RegisterListener(EventID::ChangeGear, this, &GearItemUI::OnChangeGear);
}

void GearItemUI::Setup(GearItemOptions shownParts) {
  options = std::move(shownParts);
  txtLevel->node->SetActive(!options.hidetxtLevel);
}

void GearItemUI::Tap() {
  if (SoundManager::instance) SoundManager::instance->PlayButtonSound2(true);
  options.onClick(data);
}

// ---- what it shows

void GearItemUI::LoadData(std::shared_ptr<GearData> gear) {
  HideToggle();
  LoadOnlyVisual(std::move(gear));
  // With loadStaticOnSetData, LoadOnlyVisual has already done this part, and doing it here too
  // would draw it twice.
  if (!options.loadStaticOnSetData) LoadNonStaticData();
}

void GearItemUI::LoadOnlyVisual(std::shared_ptr<GearData> gear) {
  // Read before the move: afterwards gear is empty and has no rarity to give.
  const GearMergeRarity rarity = gear->mergeRarity;
  LoadOnlyVisual(std::move(gear), rarity);
}

void GearItemUI::LoadOnlyVisual(std::shared_ptr<GearData> gear, GearMergeRarity nextRarity) {
  data = std::move(gear);
  LoadOnlyVisual(data->id, nextRarity);
  if (options.loadStaticOnSetData) LoadNonStaticData();
}

void GearItemUI::LoadOnlyVisual(int modelId, GearMergeRarity nextRarity) {
  // Keeps gear events from redrawing over a preview; LoadNonStaticData turns following on again.
  followsGear = false;
  LoadIcon(modelId).Forget();
  ShowRarity(nextRarity);
}

void GearItemUI::LoadNonStaticData() {
  followsGear = true;
  isOld = false;
  ShowRarity(data->mergeRarity);
  txtLevel->SetText(Localized("LEVEL_SHORT", {data->level}));

  const bool isWorn = data->ownerId != nobody;
  tagEquipped->SetActive(isWorn && !options.hideIconHero);
  tagUpgradeable->SetActive(isWorn && !options.hideUpgradeTag &&
                            GearManager::Instance()->CheckRarityUpAbleGear(data->uniqueID).IsReady());
  if (isWorn && !options.hideIconHero) LoadWearer(data->ownerId).Forget();
}

void GearItemUI::ShowRarity(GearMergeRarity rarity) {
  const GameRarity frame = std::max(GameLimitBreakConfig::ToGameRarity(rarity), GameRarity::Common);
  const Ref<PanelLook> look = ShopSpriteManager::Exists() ? ShopSpriteManager::Instance()->GetGearBg(frame)
                                                          : SpriteDataManager::Instance()->listGearBg.Get(frame);
  gearBG->SetLook(look);
  gearShadowFG->SetLook(look);
  LoadGearMergeRarityVisual(rarity);
}

void GearItemUI::LoadGearMergeRarityVisual(GearMergeRarity rarity) {
  // A ranking of 2 shows the badge with "2"; 0 or less hides it and leaves its old contents alone.
  const int steps = GameLimitBreakConfig::ToRarityRanking(rarity);
  subRarityContainer->SetActive(steps > 0);
  if (steps <= 0) return;
  txtSubRarity->SetText(std::to_string(steps));
  const Ref<Sprite> badge = SpriteDataManager::Instance()->GetIconSubRarity(rarity);
  iconSubRarity->SetSprite(badge);
  gearSubRarityShadowFG->SetSprite(badge);
}

void GearItemUI::Unload() {
  data = nullptr;
  followsGear = false;
  // With the ids back at 0, a picture still on its way no longer matches and is dropped, and the
  // same model loads afresh next time.
  modelShown = wearerShown = 0;
  iconGear->SetSprite(nullptr);
  gearBG->SetLook(nullptr);
  txtLevel->SetText("");
  for (const Ref<Node>& part : {tagEquipped, tagUpgradeable, subRarityContainer}) part->SetActive(false);
}

Task<> GearItemUI::LoadIcon(int modelId) {
  if (std::exchange(modelShown, modelId) == modelId) co_return;
  iconGear->SetSprite(nullptr);
  const Ref<Sprite> icon = co_await SpriteDataManager::Instance()->GetIconGear(modelId);
  // If model 12 was asked for and then 15, the icon of 12 finds modelShown at 15 and is dropped.
  // The cell itself may also be gone by now.
  if (IsAlive() && modelShown == modelId) iconGear->SetSprite(icon);
}

Task<> GearItemUI::LoadWearer(int heroId) {
  if (std::exchange(wearerShown, heroId) == heroId) co_return;
  iconHero->SetSprite(nullptr);
  const Ref<Sprite> portrait = co_await HeroCollectionDB::instance->GetCooldownIconHero(heroId);
  if (IsAlive() && wearerShown == heroId) iconHero->SetSprite(portrait);
}

// ---- what becomes of its gear

void GearItemUI::OnChangeGear(const GearType& changed) {
  // followsGear is tested first because data may be null while the cell follows nothing.
  isOld |= followsGear && (changed == GearType::All || changed == data->gearType);
}

void GearItemUI::OnFrame() {
  // Several changes in one frame cost one redraw; the flag is cleared even if the cell has stopped
  // following.
  if (std::exchange(isOld, false) && followsGear) LoadNonStaticData();
}

// ---- marks

void GearItemUI::ShowForeground(bool isShaded) {
  gearShadowFG->node->SetActive(isShaded);
  // The badge is shaded only while it is visible, so the rarity has to be set before the shade.
  gearSubRarityShadowFG->node->SetActive(isShaded && subRarityContainer->ActiveSelf());
}

void GearItemUI::ShowToggle() {
  ShowForeground(true);
  toggle->SetActive(true);
}

void GearItemUI::HideToggle() {
  ShowForeground(false);
  toggle->SetActive(false);
}

void GearItemUI::ShowNoti(bool isShown) { noti->SetActive(isShown); }

}  // namespace Varnholt
