#include "game/hero_management/details/popup_hero_limit_break.h"

#include "engine/format/number.h"
#include "engine/graphics/textures/texture.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/helpers/extensions.h"
#include "game/data/gear/gear_data.h"
#include "game/data/sprite_data_manager.h"
#include "game/hero_management/details/limit_break_reward.h"
#include "game/hero_management/details/skill_slot.h"
#include "game/roguelike/cards/base_card.h"

namespace Varnholt {

void PopupHeroLimitBreak::OnStart() {
  confirmBtn->clicked.Add(this, [this] { Answer(onConfirm); });
  cancelBtn->clicked.Add(this, [this] { Answer(onDecline); });
}

void PopupHeroLimitBreak::Answer(const Callback<>& answer) {
  const Callback<> call = answer;
  node->SetActive(false);
  call();
}

void PopupHeroLimitBreak::Open(int oldLevelLimit, int newLevelLimit, Callback<> confirm, Callback<> decline) {
  node->SetActive(true);
  txtOldLevelLimit->SetText(std::to_string(oldLevelLimit));
  txtNewLevelLimit->SetText(std::to_string(newLevelLimit));
  onConfirm = std::move(confirm);
  onDecline = std::move(decline);
}

void PopupHeroLimitBreak::Show(const HeroData& hero, int oldLevelLimit, int newLevelLimit, Callback<> confirm,
                               Callback<> decline) {
  Open(oldLevelLimit, newLevelLimit, std::move(confirm), std::move(decline));
  groupNewSkill->SetActive(true);
  groupNewStat->SetActive(false);
  txtNewStatKind->SetText(LimitBreakReward::Describe(hero));
  ShowSkill(LimitBreakReward::CardOf(hero)).Forget();
}

Task<> PopupHeroLimitBreak::ShowSkill(Ref<BaseCard> card) {
  const int show = ++timesShown;
  const Ref<Sprite> icon = card ? co_await Extensions::LoadIcon(card->cardIconSprite) : nullptr;
  if (IsAlive() && show == timesShown) limitBreakSkillSlot->SetUI(1, 1, icon, nullptr);
}

void PopupHeroLimitBreak::Show(int oldLevelLimit, int newLevelLimit, bool unlockBuff, TypeGearBuff buffType,
                               float buffValue, Callback<> confirm) {
  Open(oldLevelLimit, newLevelLimit, std::move(confirm), nullptr);
  groupNewSkill->SetActive(false);
  groupNewStat->SetActive(unlockBuff);
  if (!unlockBuff) return;
  iconTypeBuff->SetSprite(SpriteDataManager::Instance()->GetTypeGearBuffSprite(buffType));
  txtTypeBuff->SetText(TypeGearBuffFormatter::ToDisplayName(buffType));
  txtOldStatValue->SetText(FormatNumber(buffValue, "0.0%"));
}

}  // namespace Varnholt
