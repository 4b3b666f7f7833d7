#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

class BaseCard;
class SkillSlot;
struct HeroData;
enum class TypeGearBuff : int;

/// Asks before a limit break: the highest level before and after, and what it brings.
class PopupHeroLimitBreak : public Component {
public:
  void Show(const HeroData& hero, int oldLevelLimit, int newLevelLimit, Callback<> onConfirm,
            Callback<> onDecline = nullptr);
  /// With a bonus in place of a skill, if it opens one.
  void Show(int oldLevelLimit, int newLevelLimit, bool unlockBuff, TypeGearBuff buffType, float buffValue,
            Callback<> onConfirm);

  void OnStart() override;

private:
  void Open(int oldLevelLimit, int newLevelLimit, Callback<> confirm, Callback<> decline);
  Task<> ShowSkill(Ref<BaseCard> card);
  /// The last thing it does: the answer may show it anew.
  void Answer(const Callback<>& answer);

  Ref<Label> txtOldLevelLimit, txtNewLevelLimit;
  Ref<Node> groupNewStat, groupNewSkill;  // one of them shows
  Ref<Label> txtTypeBuff, txtOldStatValue;
  Ref<ImageView> iconTypeBuff;
  Ref<Label> txtNewStatKind;
  Ref<SkillSlot> limitBreakSkillSlot;
  Ref<Button> confirmBtn, cancelBtn;
  FIELDS(PopupHeroLimitBreak, txtOldLevelLimit, txtNewLevelLimit, groupNewStat, groupNewSkill, txtTypeBuff,
         txtOldStatValue, iconTypeBuff, txtNewStatKind, limitBreakSkillSlot, confirmBtn, cancelBtn)

  Callback<> onConfirm, onDecline;
  int timesShown = 0;
};

}  // namespace Varnholt
