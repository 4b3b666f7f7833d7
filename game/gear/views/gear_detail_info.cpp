/*
 * Fills the panel for one piece of gear: its name, rarity, level and buffs, and the set it belongs
 * to. LoadDataGear takes a new piece and prepares the views, and LoadDataUpGrade then fetches the
 * piece again by its id and writes everything out. A change elsewhere does not redraw at once but
 * waits for OnFrame. The text on the set comes last, as its database is loaded asynchronously.
 */
#include "game/gear/views/gear_detail_info.h"

#include "engine/format/number.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/economy/shop/shop_sprite_manager.h"
#include "game/gear/gear_manager.h"
#include "game/gear/sets/gear_sub_effect.h"
#include "game/gear/views/gear_item_ui.h"
#include "game/gear/views/infor_gear_buff.h"
#include "game/gear/views/popup_info_gear_set.h"
#include "game/hero_management/details/hero_detail_ui.h"

namespace Varnholt {

constexpr const char* setInfoForm = "<size=64><sprite name=\"{0}\"> <size=41.4>{1}";

static const GearConfig& Tables() { return CacheGameConfigs::Get().gearConfigs; }

int GearDetailInfo::CurHeroId() {
  // -1 stands for no hero, when that screen does not exist or is not shown.
  return HeroDetailUI::Exists() && HeroDetailUI::Instance()->IsShown() ? HeroDetailUI::Instance()->CurHeroId() : -1;
}

void GearDetailInfo::OnStart() {
  btnDetailSet->clicked.Add(this, [this] { popupInfoGearSet->Show(*data, Wearer()); });
  EventDispatcher::RegisterListener(EventID::UpdateGear, this, &GearDetailInfo::OnChange);
  EventDispatcher::RegisterListener(EventID::ChangeGear, this, &GearDetailInfo::OnChange);
}

void GearDetailInfo::OnFrame() {
  // The mark is cleared as it is read, so several changes before a frame cost one reload. The
  // comparison is not kept in a reload.
  if (std::exchange(isOld, false)) LoadDataUpGrade(nullptr);
}

void GearDetailInfo::LoadDataGear(std::shared_ptr<GearData> gear, const GearData* comparingTarget) {
  // A reload still pending would come in the next frame without comparingTarget and wipe out the
  // comparison shown here.
  isOld = false;
  data = std::move(gear);
  content->SetActive(true);
  gearUI->Setup({.hideUpgradeTag = true, .hidetxtLevel = true});
  for (const auto& [slot, piece] : setPieces)
    piece->Setup({.hideUpgradeTag = true, .hideIconHero = true, .hidetxtLevel = true});
  LoadDataUpGrade(comparingTarget);
}

void GearDetailInfo::LoadDataUpGrade(const GearData* comparingTarget) {
  // The piece may have been replaced or removed since. If it is gone, the panel keeps its last
  // contents, and later reloads do nothing until another piece is loaded.
  if (data) data = GearManager::Instance()->GetGearData(data->uniqueID);
  if (!data) return;
  gearUI->LoadData(data);
  bgNameGear->SetLook(ShopSpriteManager::Instance()->GetGearBgName(data->GearRarity()));
  txtNameGear->SetText(data->ShownName());
  txtDescriptionGear->SetText(Localized(data->description));
  txtRarity->SetText(GameRarityExtensions::ToLocalizedName(data->mergeRarity));
  txtLevel->SetText(Localized("GEAR_LEVEL", {data->level}));
  if (data->baseAtk != 0)
    txtMainBuff->SetAtkBuff(*data, comparingTarget);
  else
    txtMainBuff->SetHpBuff(*data, comparingTarget);
  for (const auto& [rarity, line] : rarityBuffs) line->SetData(*data, rarity);
  FillGearSetData();
}

// ---- its set

int GearDetailInfo::Wearer() const { return data->ownerId != -1 ? data->ownerId : CurHeroId(); }

void GearDetailInfo::FillGearSetData() {
  const auto set = std::ranges::find(Tables().gearSet, data->gearSetId, &GearSetModel::id);
  // A set that is not in the table, or has no buff, hides the whole section.
  const bool hasEffect = set != Tables().gearSet.end() && set->buffId;
  gearSetContainer->SetActive(hasEffect);
  if (!hasEffect) return;
  for (const auto& [slot, piece] : setPieces) SetGearSetData(*piece, slot);

  const int count = GearManager::Instance()->CountWornOfSet(data->gearSetId, data->ownerId);
  const int all = GearSubEffectDatabase::piecesOfSet;
  // The count goes by the real owner and is blank without one, whereas slots and description go by
  // Wearer() and so may show what the hero on the screen would have.
  txtSetOwnedCount->SetText(data->ownerId != -1 ? Format("({0}/{1})", {count, all}) : "");
  LoadSetInfo(count == all).Forget();
}

void GearDetailInfo::SetGearSetData(GearItemUI& slotUi, GearType slot) {
  const int wearer = Wearer();
  const std::shared_ptr<GearData> piece = wearer > 0 ? GearManager::Instance()->GetGearInSlot(slot, wearer) : nullptr;
  // A piece of this set that the hero wears is shown as it is, with the toggle. Otherwise the
  // table's model stands in its place without one, and a slot for which the set has no model is
  // hidden.
  if (piece && piece->gearSetId == data->gearSetId) {
    slotUi.node->SetActive(true);
    slotUi.LoadOnlyVisual(piece, GearMergeRarity::None);
    return slotUi.ShowToggle();
  }
  const GearModel* model = Tables().PieceOfSet(data->gearSetId, slot);
  slotUi.node->SetActive(model);
  if (!model) return;
  slotUi.LoadOnlyVisual(model->id, GearMergeRarity::None);
  slotUi.HideToggle();
}

Task<> GearDetailInfo::LoadSetInfo(bool isComplete) {
  // Held across the wait to see whether the panel still shows the same piece. As long as it is
  // held, no other piece can come to lie at its address, so comparing the pointers is enough.
  const std::shared_ptr<GearData> shown = data;
  const Ref<GearSubEffectDatabase> effects =
      co_await InSceneAssetManager::Instance()->LoadAssetAsync(gearSubEffectDatabase);
  if (!IsAlive() || shown != data) co_return;
  const std::string effect = effects->Describe(data->gearSetId, Wearer());
  // Having all pieces is not sufficient: the effect must also be able to work for this hero, or
  // the text stays grey with the lock.
  isComplete = isComplete && effects->CanWork(data->gearSetId, Wearer());
  txtSetInfo->node->SetActive(!effect.empty());
  txtSetInfo->SetText(Format(setInfoForm, {isComplete ? "daily_login_icon_claimed" : "lock off", effect}));
  txtSetInfo->SetColor(isComplete ? Color() : SpriteDataManager::Instance()->grayScaleColor);
}

}  // namespace Varnholt
