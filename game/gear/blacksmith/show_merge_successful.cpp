/*
 * Presents the piece that came out of a merge, with a sound, its name and its rarity. Show then
 * picks one of two details: ShowNewLine if the rarity unlocks a skill, otherwise ShowStat with the
 * values before and after. The node is turned on last, when the widgets are filled.
 */
#include "game/gear/blacksmith/show_merge_successful.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/gear/gear_data.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/gear/views/gear_item_ui.h"

namespace Varnholt {

constexpr float louder = 0.15f;

void ShowMergeSuccessful::OnStart() {
  btnBack->clicked.Add(this, [this] { node->SetActive(false); });
}

void ShowMergeSuccessful::Show(const std::shared_ptr<GearData>& gear) {
  const GearData& data = *gear;
  SoundManager::instance->PlayOpenChest1(louder);
  gearItemUI->Setup({.hideUpgradeTag = true, .hideIconHero = true, .loadStaticOnSetData = true});
  gearItemUI->LoadOnlyVisual(gear);
  txtGearName->SetText(data.ShownName());
  txtGearRarity->SetText(GameRarityExtensions::ToLocalizedName(data.mergeRarity));
  txtGearRarity->SetColor(SpriteDataManager::Instance()->GetColorByRarity(data.GearRarity()));
  const bool isNewRarity = GameLimitBreakConfig::IsRarityUnlockSkill(data.mergeRarity);
  // The stat parts and the buff part exclude each other, and both are set every time, so nothing
  // remains from the piece shown before.
  for (const Ref<Node>& part : {mainStatObj, arrowIcon}) part->SetActive(!isNewRarity);
  buffObj->SetActive(isNewRarity);
  isNewRarity ? ShowNewLine(data) : ShowStat(data);
  node->SetActive(true);
}

void ShowMergeSuccessful::ShowNewLine(const GearData& data) {
  const GearBuff& line = data.GetRarityBuff(data.GearRarity());
  txtTypeBuff->SetText(TypeGearBuffFormatter::ToDisplayName(line.typeGearBuff));
  txtOldBuff->SetText(line.ToDisplay(data.GearRarity(), data.level));
}

void ShowMergeSuccessful::ShowStat(const GearData& data) {
  // Base attack decides: a piece that has both attack and health shows its attack.
  const bool isWeapon = data.baseAtk != 0;
  const GearMergeRarity before = GameLimitBreakConfig::GetPrevGameRarity(data.mergeRarity);
  // Both values use the present level and differ only in rarity, so the gap between them is what
  // the step in rarity brings.
  auto stat = [&](GearMergeRarity rarity) {
    const float value = isWeapon ? data.GetAtk(data.level, rarity) : data.GetHp(data.level, rarity);
    return "+" + MoneyFormat::FormatMoney(value, "F1");
  };
  txtNameStat->SetText(Localized(isWeapon ? "SMITH_MAX_ATTACK" : "SMITH_MAX_HEALTH"));
  txtOldStatMainBuff->SetText(stat(before));
  txtNewStatMainBuff->SetText(stat(data.mergeRarity));
}

}  // namespace Varnholt
