#pragma once
#include "game/hero_management/details/limit_break_question.h"

namespace Engine {
class Sprite;
}

namespace Varnholt {

/// Asks whether a piece of gear shall be able to reach higher levels, and tells what comes with them.
class PopupGearLimitBreak : public LimitBreakQuestion {
public:
  void Show(int oldLevelLimit, int newLevelLimit, Callback<> confirm, Callback<> decline = nullptr);
  void SetHpStat(int oldValue, int newValue);
  void SetAtkStat(int oldValue, int newValue);
  void SetBuff(bool isUnlocked, TypeGearBuff type, float value);

private:
  void SetStat(const Ref<Sprite>& icon, const char* name, int oldValue, int newValue);

  Ref<Label> txtMainStat, txtOldMainStatValue, txtNewMainStatValue;
  Ref<ImageView> iconMainStat;
  FIELDS(PopupGearLimitBreak, txtMainStat, txtOldMainStatValue, txtNewMainStatValue, iconMainStat)
};

}  // namespace Varnholt
