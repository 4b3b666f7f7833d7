/*
 * Fills the question whether to raise a gear's level limit: the limits with both answers, one main
 * stat before and after, and a buff. Asking and the buff are left to `Ask` and `ShowBuff`; the
 * stat is written here.
 */
#include "game/gear/blacksmith/popup_gear_limit_break.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

void PopupGearLimitBreak::Show(int oldLevelLimit, int newLevelLimit, Callback<> confirm, Callback<> decline) {
  Ask(oldLevelLimit, newLevelLimit, std::move(confirm), std::move(decline));
}

void PopupGearLimitBreak::SetHpStat(int oldValue, int newValue) {
  SetStat(SpriteDataManager::Instance()->iconHp, "STAT_Health", oldValue, newValue);
}

void PopupGearLimitBreak::SetAtkStat(int oldValue, int newValue) {
  SetStat(SpriteDataManager::Instance()->iconAttack, "STAT_Attack", oldValue, newValue);
}

// Health and attack share this one row, so the later call replaces the earlier. The new value
// stands in parentheses beside the old one.
void PopupGearLimitBreak::SetStat(const Ref<Sprite>& icon, const char* name, int oldValue, int newValue) {
  iconMainStat->SetSprite(icon);
  txtMainStat->SetText(Localized(name));
  txtOldMainStatValue->SetText(MoneyFormat::FormatMoney(oldValue));
  txtNewMainStatValue->SetText("(" + MoneyFormat::FormatMoney(newValue) + ")");
}

void PopupGearLimitBreak::SetBuff(bool isUnlocked, TypeGearBuff type, float value) {
  ShowBuff(isUnlocked, type, value);
}

}  // namespace Varnholt
