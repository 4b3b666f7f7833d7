/*
 * Fills the limit break question for two uses: a hero, with the skill or stats he gains, or plain
 * level limits with an optional buff. Each Show switches off the other's part, since the same
 * popup serves both.
 */
#include "game/hero_management/details/popup_hero_limit_break.h"

#include "engine/graphics/textures/texture.h"
#include "engine/ui/label.h"
#include "game/core/helpers/extensions.h"
#include "game/data/shared_types.h"
#include "game/hero_management/details/limit_break_reward.h"
#include "game/hero_management/details/skill_slot.h"
#include "game/roguelike/cards/base_card.h"

namespace Varnholt {

void PopupHeroLimitBreak::Show(const HeroData& hero, int oldLevelLimit, int newLevelLimit, Callback<> confirm,
                               Callback<> decline) {
  Ask(oldLevelLimit, newLevelLimit, std::move(confirm), std::move(decline));
  groupNewSkill->SetActive(true);
  ShowBuff(false, {}, 0);
  txtNewStatKind->SetText(LimitBreakReward::Describe(hero));
  ShowSkill(LimitBreakReward::CardOf(hero)).Forget();
}

Task<> PopupHeroLimitBreak::ShowSkill(Ref<BaseCard> card) {
  // Loading the icon may outlast this showing. The number taken here no longer matches once a
  // later hero is shown, so a late icon can't replace the newer one.
  const int show = ++timesShown;
  const Ref<Sprite> icon = card ? co_await Extensions::LoadIcon(card->cardIconSprite) : nullptr;
  if (IsAlive() && show == timesShown) limitBreakSkillSlot->SetUI(1, 1, icon, nullptr);
}

void PopupHeroLimitBreak::Show(int oldLevelLimit, int newLevelLimit, bool unlockBuff, TypeGearBuff buffType,
                               float buffValue, Callback<> confirm) {
  Ask(oldLevelLimit, newLevelLimit, std::move(confirm), nullptr);
  groupNewSkill->SetActive(false);
  ShowBuff(unlockBuff, buffType, buffValue);
}

}  // namespace Varnholt
