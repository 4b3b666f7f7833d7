#pragma once
#include "game/hero_management/details/limit_break_question.h"

namespace Varnholt {

class BaseCard;
class SkillSlot;
struct HeroData;

/// Asks before a hero's limit break, and shows the skill that it brings.
class PopupHeroLimitBreak : public LimitBreakQuestion {
public:
  void Show(const HeroData& hero, int oldLevelLimit, int newLevelLimit, Callback<> onConfirm,
            Callback<> onDecline = nullptr);
  /// With a bonus in place of a skill, if it opens one.
  void Show(int oldLevelLimit, int newLevelLimit, bool unlockBuff, TypeGearBuff buffType, float buffValue,
            Callback<> onConfirm);

private:
  Task<> ShowSkill(Ref<BaseCard> card);

  Ref<Node> groupNewSkill;
  Ref<Label> txtNewStatKind;
  Ref<SkillSlot> limitBreakSkillSlot;
  FIELDS(PopupHeroLimitBreak, groupNewSkill, txtNewStatKind, limitBreakSkillSlot)

  int timesShown = 0;
};

}  // namespace Varnholt
