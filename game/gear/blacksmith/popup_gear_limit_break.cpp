#include "game/gear/blacksmith/popup_gear_limit_break.h"

#include "engine/format/number.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/gear/gear_data.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

void PopupGearLimitBreak::OnStart() {
  confirmBtn->clicked.Add(this, [this] { Answer(onConfirm); });
  cancelBtn->clicked.Add(this, [this] { Answer(onDecline); });
}

void PopupGearLimitBreak::Answer(const Callback<>& answer) {
  node->SetActive(false);
  answer();
}

void PopupGearLimitBreak::Show(int oldLevelLimit, int newLevelLimit, Callback<> confirm, Callback<> decline) {
  txtOldLevelLimit->SetText(std::to_string(oldLevelLimit));
  txtNewLevelLimit->SetText(std::to_string(newLevelLimit));
  onConfirm = std::move(confirm);
  onDecline = std::move(decline);
  node->SetActive(true);
}

void PopupGearLimitBreak::SetHpStat(int oldValue, int newValue) {
  SetStat(SpriteDataManager::Instance()->iconHp, "STAT_Health", oldValue, newValue);
}

void PopupGearLimitBreak::SetAtkStat(int oldValue, int newValue) {
  SetStat(SpriteDataManager::Instance()->iconAttack, "STAT_Attack", oldValue, newValue);
}

void PopupGearLimitBreak::SetStat(const Ref<Sprite>& icon, const char* name, int oldValue, int newValue) {
  iconMainStat->SetSprite(icon);
  txtMainStat->SetText(Localized(name));
  txtOldMainStatValue->SetText(MoneyFormat::FormatMoney(oldValue));
  txtNewMainStatValue->SetText("(" + MoneyFormat::FormatMoney(newValue) + ")");
}

void PopupGearLimitBreak::SetBuff(bool isUnlocked, TypeGearBuff type, float value) {
  groupNewStat->SetActive(isUnlocked);
  if (!isUnlocked) return;
  iconTypeBuff->SetSprite(SpriteDataManager::Instance()->GetTypeGearBuffSprite(type));
  txtTypeBuff->SetText(TypeGearBuffFormatter::ToDisplayName(type));
  txtBuffValue->SetText(FormatNumber(value, "0.0%"));
}

}  // namespace Varnholt
